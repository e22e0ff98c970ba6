/*
 * Turns the handler's events into changes of a two-sided gauge and of the score the buff has
 * gathered. onChanged serves both: updateUi compares type and level with m_current and queues a
 * pair of states for playNextSwitch, while updateBuffScores writes the total or lets a new gain
 * fly. The two run on separate slots and don't wait for each other. clearAnims takes the gauge
 * back to an empty state, so an update right after it is measured against nothing.
 */
#include "modules/pvp/room/PanelPvpBuff.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "custom_controls/ClipPanel.h"
#include "modules/msg_box/AmountText.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpBuff, PanelParser>("PanelPvpBuff");

namespace {

// The sign of the level is dropped, as the state tells the side. Without a buff, level 2 gives 2/4
// = 0.5 and level -3 gives 3/6 = 0.5; an ice buff is full at 3 already, and whatever lies beyond
// full is cut to 1.
float getBuffProgress(HandlerPvp::BUFF_TYPE type, int level) {
    const float fullLevel = type == HandlerPvp::BUFF_FIRE ? 6 : type == HandlerPvp::BUFF_ICE ? 3 : level > 0 ? 4 : 6;
    return std::min(std::abs(static_cast<float>(level)) / fullLevel, 1.0f);
}

}  // namespace

bool PanelPvpBuff::postAttachedFromXml() {
    bindSide(m_fire, "Fire", "m_Pic_FireIcon");
    bindSide(m_ice, "Ice", "m_Pic_IconIce");
    bind(m_Pic_Demiter, "m_Pic_Demiter");
    bind(m_Lbl_Percent, "m_Pic_Demiter/m_Lbl_Percent");
    bind(m_Panel_FrontEffect, "m_Panel_FrontEffect");

    using Event = HandlerPvpEvent;
    auto* pvp = HandlerPvp::getInstance();
    for (const auto& id : {Event::PVP_UPDATE_SCORE, Event::PVP_UPDATE_DISPLAY_VALUE, Event::PVP_BUFF_ADD_SCORE,
                           Event::PVP_REMOVE_BUFF_EFFECT}) {
        pvp->registerEvent(id, this, &PanelPvpBuff::onChanged);
    }
    pvp->registerEvent(Event::PVP_ENTER_ROOM_RETURN, this, &PanelPvpBuff::onEnterRoom);
    pvp->registerEvent(Event::PVP_END, this, &PanelPvpBuff::onMatchEnd);
    pvp->registerEvent(Event::PVP_LEAVE_ROOM, this, &PanelPvpBuff::onLeaveRoom);
    pvp->registerEvent(Event::PVP_RESET, this, &PanelPvpBuff::onLeaveRoom);
    // Emptied before the first updateUi, so that a match already under way is played in from the
    // middle.
    clearAnims();
    updateUi();
    return true;
}

void PanelPvpBuff::bindSide(Side& side, const std::string& name, const std::string& iconId) {
    bind(side.bar, formatText("m_Panel_BuffBar/m_Panel_%sBar", name));
    bind(side.icon, iconId);
    bind(side.summary, formatText("m_Panel_Score/m_Pic_%sSummary", name));
    bind(side.summaryLabel, formatText("m_Panel_Score/m_Pic_%sSummary/m_Lbl_%sSummary", name, name));
    bind(side.addScoreLabel, formatText("m_Panel_Score/m_Pic_%sAddScore/m_Lbl_%sAddScore", name, name));
    if (!bind(side.addScore, formatText("m_Panel_Score/m_Pic_%sAddScore", name))) return;
    // Noted once, since each flight moves the window; the next one starts from here again and not
    // from where the last one ended.
    side.addScorePlace = side.addScore->getPosition();
    side.addScore->setAlpha(0);
}

PanelPvpBuff::Side* PanelPvpBuff::findSide(HandlerPvp::BUFF_TYPE type) {
    return type == HandlerPvp::BUFF_FIRE ? &m_fire : type == HandlerPvp::BUFF_ICE ? &m_ice : nullptr;
}

void PanelPvpBuff::onChanged() {
    updateUi();
    updateBuffScores();
}

void PanelPvpBuff::onEnterRoom() {
    // Cleared before onChanged, because a switch started there asks it whether boxes may come up.
    m_isMatchOver = false;
    onChanged();
}

void PanelPvpBuff::onLeaveRoom() {
    clearAnims();
    onChanged();
}

void PanelPvpBuff::clearAnims() {
    m_lStateSwitchInfo.clear();
    m_switch.remove();
    m_current = {};
    // The clips leave their windows through m_clips, so this must come before the references are
    // dropped.
    for (int type = 0; type < NUM_MC_TYPE; ++type) removeClip(static_cast<MC_TYPE>(type));
    m_clips = {};
    showPercent(0);
    for (Side* side : {&m_fire, &m_ice}) {
        showProgress(*side, 0);
        showIfPresent(side->summary, false);
        enableIfPresent(side->icon, false);
    }
}

// --- The gauge

void PanelPvpBuff::updateUi() {
    const auto* pvp = HandlerPvp::getInstance();
    const auto type = pvp->getBuffTypeForDisplay();
    const int level = pvp->getBuffRateForDisplay();
    // An unchanged reading has nothing to show, and an operation already taken isn't taken again
    // when several events report it. As m_current starts with OPERATE_ID_NONE, a reading with that
    // id is passed over too.
    if ((type == m_current.type && level == m_current.level) || pvp->getSelfOperateId() == m_current.operateId) {
        return LogUtil::getInstance()->debug("**PanelPvpBuff::updateUi is return");
    }
    const STATE_tag state{type, level, getBuffProgress(type, level), pvp->getSelfOperateId()};
    // m_current moves on when a change is queued, not when it has been played, so the pairs join
    // up: levels 1, 2 and 4 in quick succession give 1 to 2, then 2 to 4.
    m_lStateSwitchInfo.push_back({std::exchange(m_current, state), state});
    playNextSwitch();
}

// Both bars grow away from the middle of the gauge.
void PanelPvpBuff::showProgress(Side& side, float progress) {
    if (!side.bar || !m_fire.bar) return;
    const Size full = m_fire.bar->getSize();
    const float height = std::abs(progress) * full.height;
    // With a height of 200 and a progress of 0.25, fire shows y 150 to 200 and ice y 0 to 50. Both
    // use the size of fire's bar. The height was made positive above, as an eased move can swing
    // below zero.
    side.bar->setClipRect(false, {0, &side == &m_fire ? full.height - height : 0, full.width, height});
}

void PanelPvpBuff::showPercent(float progress) {
    // The cast cuts off the fraction: level 1 of 6 reads 16%.
    setTextIfPresent(m_Lbl_Percent, formatTranslated("%d%%", static_cast<int>(progress * 100)));
}

// --- What the buff brings

void PanelPvpBuff::updateBuffScores() {
    const auto* pvp = HandlerPvp::getInstance();
    // Writes the total of the previous call first, which the label doesn't have yet if a flight
    // was started for it.
    showGatheredScores();
    const uint32_t shownBefore = std::exchange(m_scoreOperateId, pvp->getLastBuffScoreOperateIdForDislpay());
    m_gatheredScores = pvp->getAccumulateBuffScoresForDisplay();
    m_scoreType = pvp->getBuffTypeForDisplay();
    // No flight for an operation already shown, for none at all, or for a gain of zero; the label
    // then gets the total at once.
    if (m_scoreOperateId == shownBefore || m_scoreOperateId == HandlerPvp::OPERATE_ID_NONE ||
        pvp->getBuffAddScores() == 0) {
        return showGatheredScores();
    }
    flyBuffScores();
}

void PanelPvpBuff::showGatheredScores() {
    if (auto* side = findSide(m_scoreType)) setTextIfPresent(side->summaryLabel, AmountText::whole(m_gatheredScores));
}

void PanelPvpBuff::flyBuffScores() {
    using namespace OverlayAction;
    const int64_t scores = HandlerPvp::getInstance()->getBuffAddScores();
    for (Side* side : {&m_fire, &m_ice}) {
        // A flight that is replaced midway would otherwise leave its window half visible.
        if (side->addScore) side->addScore->setAlpha(0);
    }
    IAction* flight = nullptr;
    const bool isFire = m_scoreType == HandlerPvp::BUFF_FIRE;
    // Fire flies for a positive gain alone, ice for whatever gain gets here. Without a flight the
    // group holds just the last step, so the scores are still added.
    if (auto* side = findSide(m_scoreType); side && side->addScore && (!isFire || scores > 0)) {
        const float seconds = isFire ? TIME_FIRE_BUFF_SCORE : TIME_ICE_BUFF_SCORE;
        const Point end = side->addScorePlace + Point{0, isFire ? FIRE_SCORE_OFFSETY : ICE_SCORE_OFFSETY};
        setTextIfPresent(side->addScoreLabel, formatText("+%s", AmountText::whole(scores)));
        flight = together({new ActionMoveTo(side->addScore, side->addScorePlace, end, seconds),
                           new ActionAlphaTo(side->addScore, 1, 0, seconds)});
    }
    m_flight.run(inOrder({flight, call([scores] {
                              HandlerPvp::getInstance()->addScore(scores);
                              HandlerPvp::getInstance()->updateBuffScoreDisplayValueToLatest();
                          })}));
}
