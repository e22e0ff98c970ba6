/*
 * Shows an icon by turning its theme and icon id into a picture name, and plays a sweep of light
 * over it on demand.
 */
#include "modules/in_game/reels/RollIcon.h"

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/in_game/GameDefine.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

namespace {

const bool registered = registerWindow<RollIcon, PictureParser>("RollIcon");

constexpr int ICON_METAGAME = 15;
constexpr int DEFAULT_METAGAME_EVENT = 13;

std::string getPieceName(int themeId, int iconId) {
    const auto* events = HandlerEventsModule::getInstance();
    // Ids up to ICON_BONUS have a picture in each theme: resource id 3 with icon 1 gives
    // ingame_icon_03_01.
    if (iconId <= GameDefine::ICON_BONUS) {
        return formatText("ingame_icon_%02d_%02d", HandlerLobby::getInstance()->getThemeResId(themeId), iconId);
    }
    if (iconId == GameDefine::ICON_JACKPOT) {
        return formatText("ingame_icon_jackpot_%02d", events->getJackPotEventId());
    }
    if (iconId == ICON_METAGAME) {
        const int event = events->getMetagameEventId(themeId);
        // An event id of 0 or less falls back to 13, which gives ingame_icon_metagame_13.
        return formatText("ingame_icon_metagame_%02d", event > 0 ? event : DEFAULT_METAGAME_EVENT);
    }
    return {};
}

}  // namespace

void RollIcon::setIcon(int themeId, int iconId) {
    // The name is built only when the pair changes. Both ids start at 0, so setIcon(0, 0) on a new
    // icon does nothing.
    if (themeId == m_themeId && iconId == m_iconId) return;
    m_themeId = themeId;
    m_iconId = iconId;
    setPieceInfo(getPieceName(themeId, iconId));
}

void RollIcon::playSweepAnimation(bool on) {
    if (!on) {
        if (!m_sweep) return;
        m_sweep->stop();
        // Unbound but kept in m_sweep, so the next sweep reuses the clip.
        m_sweep->bindToWindow(nullptr);
        return;
    }
    if (!m_sweep) {
        m_sweep = MovieClipParticle::create("movie_clips/icon_sfx_1.xml");
        if (!m_sweep) return;
        m_sweep->setBlendFunc(BLEND_ADDITIVE);
    }
    m_sweep->bindToWindow(this, EFFECT_CENTERED);
    m_sweep->play(0, true);
}
