/*
 * Turns a token over: a strike, a change from the plain face to the one of its level, and then the
 * name of the level. A click on the front disables the token and is sent on as the token's own,
 * but the turning itself waits until the owner asks for it with a level. The faces lie on top of
 * one another and differ by alpha, and reset() brings the plain one back.
 */
#include "modules/in_game/vikingTheme/mlp/MlpToken.h"

#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/sound/SoundMgr.h"
#include "ui/registerWindow.h"

namespace {

const bool registered = registerWindow<MlpToken, ButtonParser>("MlpToken");

// The higher the level, the harder its name comes down and the brighter the token flashes.
struct LevelLook {
    const char* nameStyle;
    const char* nameTween;
    // Null for level 1, which gets no flash and no gathering or burst either.
    const char* flashTween;
};
// Read at level - 1, like TOKEN_STYLE: level 3 uses entry 2, whose name starts at scale 3 and
// whose flash reaches tint 3. Both tables need the same length, since the check against
// TOKEN_STYLE guards this one too.
constexpr std::array<LevelLook, 4> LEVEL_LOOKS{{
    {"bs_ingame_icon_43_053", "t=0,a=0.1,s=1.3|t=0.2,a=1,s=1", nullptr},
    {"bs_ingame_icon_43_052", "t=0,a=0.1,s=2|t=0.2,a=1,s=1", "t=0,tint=1|t=0.2,tint=2|t=0.5,tint=2|t=0.7,tint=1"},
    {"bs_ingame_icon_43_051", "t=0,a=0.1,s=3|t=0.2,a=1,s=1", "t=0,tint=1|t=0.2,tint=3|t=0.5,tint=3|t=0.7,tint=1"},
    {"bs_ingame_icon_43_050", "t=0,a=0.1,s=3.5|t=0.2,a=1,s=1", "t=0,tint=1|t=0.2,tint=4|t=0.5,tint=4|t=0.7,tint=1"},
}};

}  // namespace

bool MlpToken::postAttachedFromXml() {
    bind(m_Front, "m_Front");
    m_Front->bind(m_BtnNormal, "m_BtnNormal");
    m_Front->bind(m_BtnLv, "m_BtnLv");
    bind(m_BtnLvFont, "m_BtnLvFont");
    bind(m_SelMcHost, "m_SelMcHost");
    for (IWindow* look : {m_BtnNormal, m_BtnLv, m_BtnLvFont}) look->setWindowState(WINDOW_STATE_VIRTUAL, true);
    onClick(m_Front, &MlpToken::onFront);
    reset();
    return true;
}

void MlpToken::reset() {
    for (IWindow* look : {m_BtnNormal, m_BtnLv, m_BtnLvFont}) {
        look->setVisible(true);
        // The faces stay visible and are told apart by alpha alone, as the tweens that turn the
        // token change nothing else.
        look->setAlpha(look == m_BtnNormal ? 1 : 0);
    }
    m_BtnLvFont->setScale(1);
    m_Front->setAlpha(1);
    setEnable(true);
}

std::string MlpToken::getBgStyleByJackpotLvl(int level) {
    // Levels 1 to 4 use entries 0 to 3, while 0 and 5 give an empty style.
    return level >= 1 && level <= std::ssize(TOKEN_STYLE) ? TOKEN_STYLE[level - 1] : "";
}

void MlpToken::onFront() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_MLP_SELECT_CARD);
    // Disabled before the event goes out, so a quick second click doesn't reach the owner; reset()
    // enables it again.
    setEnable(false);
    dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
}

TimeLine* MlpToken::createShowTokenATL(int level) {
    constexpr float BEFORE_NAME = 0.45f;
    const std::string style = getBgStyleByJackpotLvl(level);
    // Set even without a level, so that the picture of an earlier game doesn't come back.
    m_BtnLv->setBgStyle(style.empty() ? "null" : style);

    auto* show = new TimeLine("MlpToken::ShowTokenATL");
    auto* strike =
        addAfter(show, nullptr,
                 createClipATL("MlpToken::StrikeATL",
                               {.file = "theme43/movie_clips/choosebonus_FK.xml", .window = this, .movement = 1}));
    // The two faces cross over in the same 0.3 s, so that one of them is in view throughout.
    addAfter(show, strike, new TweenTimeLine(m_BtnNormal, "t=0,a=1|t=0.3,a=0"));
    addAfter(show, strike, new TweenTimeLine(m_BtnLv, "t=0,a=0|t=0.3,a=1"));
    // There is no name to show, and level - 1 would lie outside LEVEL_LOOKS.
    if (style.empty()) return show;

    const LevelLook& look = LEVEL_LOOKS[level - 1];
    m_BtnLvFont->setBgStyle(look.nameStyle);
    // Begins 0.15 s after the faces have crossed over, and the sound marks the moment when the
    // name has landed.
    addAfter(show, strike, new WatchedTween(m_BtnLvFont, look.nameTween), BEFORE_NAME)->whenStopped = [] {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WIN_PANEL_SCROLL_NUM);
    };
    if (!look.flashTween) return show;

    // The highest level comes first in these clips: level 4 plays movement 0, level 3 plays 1 and
    // level 2 plays 2.
    const int movement = static_cast<int>(LEVEL_LOOKS.size()) - level;
    addAfter(show, strike,
             createClipATL("MlpToken::GatherATL",
                           {.file = "theme43/movie_clips/choosebonus_FKa.xml", .window = this, .movement = movement}),
             0.15f);
    addAfter(show, strike, new TweenTimeLine(m_Front, look.flashTween), BEFORE_NAME);
    addAfter(show, strike,
             createClipATL(
                 "MlpToken::BurstATL",
                 {.file = "theme43/movie_clips/choosebonus_FKa_2.xml", .window = m_SelMcHost, .movement = movement}),
             BEFORE_NAME);
    return show;
}
