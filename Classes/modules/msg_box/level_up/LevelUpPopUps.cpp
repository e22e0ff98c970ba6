/*
 * Chooses the box for a new level and carries out what the player picks in it. LevelUpMsgATL holds
 * one sub-timeline: the plain box when unlockThemeId is 0, otherwise the box with the opened
 * theme. When that second box reports its enter button, the choice is logged, and the player
 * leaves for the new theme by way of the lobby's loading screen unless something keeps him in the
 * room.
 */
#include "modules/msg_box/level_up/LevelUpPopUps.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/RequestEnterThemeATL.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/level_up/MsgBoxLevelUp.h"
#include "modules/msg_box/level_up/MsgBoxLevelupAndThemeUnlock.h"
#include "modules/scene/Whereabouts.h"
#include "utils/Localization.h"

namespace {

// One of the four reasons is enough. They are asked when the button is reported, not when the box
// was queued, so they hold for the room as it is then.
bool isKeptInTheRoom() {
    const auto* theme = HandlerTheme::getInstance();
    return Whereabouts::getInstance()->isCompeting() || theme->isBonusGameDue() ||
           HandlerScatterGame::getInstance()->isAvailableIn(theme->getCurrThemeId()) ||
           HandlerMetaGame::getInstance()->isAllowPlayMetagame();
}

// The box may have waited from one room to the next. The answer to the request leads on into the theme that was opened
// last, and meanwhile the player may have bought another one.
void leaveForTheNewTheme(int newThemeId) {
    if (!canGoOnTo(newThemeId)) return;
    const int themeId = HandlerTheme::getInstance()->getCurrThemeId();
    const bool isAsked =
        themeId == GameDefine::THEME_VIKING
            ? HandlerViking::getInstance()->requestLeaveTheme(themeId, HandlerViking::LEAVE_TO_UNLOCKED_THEME)
            : HandlerTheme::getInstance()->requestLeaveTheme(themeId, HandlerTheme::LEAVE_TO_UNLOCKED_THEME);
    // If the request was not made, no answer will lead on, so neither the target theme is noted
    // nor the loading screen started.
    if (!isAsked) return;
    HandlerLobby::getInstance()->setLastUnlockThemeId(newThemeId);
    auto* loading = LoadingMgr::getInstance();
    loading->setLoadingPercent(0, locateGetTranslation("switching to next theme..."));
    loading->startLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_THEME);
}

class PureLevelUpMsgATL : public PopUpATL<PureLevelUpMsgATL, MsgBoxLevelUp, MsgLevelupRewardInfo> {
    using PopUpATL::PopUpATL;
    void setupBox() override { box().setupUi(m_info.award1, m_info.award2, m_info.award3, m_info.items); }
};

class LevelUpAndUnlockThemeATL
    : public PopUpATL<LevelUpAndUnlockThemeATL, MsgBoxLevelupAndThemeUnlock, LevelUpMsgATL::INFO_tag> {
    using PopUpATL::PopUpATL;

    void onStart() override {
        // A theme the lobby doesn't find, or one whose lock is of another kind, never reaches the
        // base class's start.
        const auto* theme = HandlerLobby::getInstance()->findThemeInfo(m_info.rewards.unlockThemeId, false);
        if (theme && theme->lockType == HandlerLobby::LOCKED_BY_LEVEL) PopUpATL::onStart();
    }
    void setupBox() override {
        const auto& rewards = m_info.rewards;
        // The box may have waited until the player had found the way himself. Nobody is led on who rose in the lobby.
        const bool isThere = HandlerTheme::getInstance()->getCurrThemeId() == rewards.unlockThemeId;
        // A themeId of 0 means that he rose in the lobby. Having risen in theme 3 with theme 5
        // opened, he gets the button in theme 3, but not once he is in theme 5.
        const bool canEnter = m_info.canSwitchTheme && m_info.themeId != 0 && !isThere;
        box().setupUi(rewards.unlockThemeId, rewards.award1, rewards.award2, rewards.award3, rewards.items, canEnter);
    }
    void onReported(uint32_t code) override {
        constexpr int LOG_ENTER_THEME = 1, STEP_FROM_LEVEL_UP = 2;
        if (code != MsgBoxLevelupAndThemeUnlock::BUTTON_ENTER_NEW_GAME) return;
        // The log gets the newest theme opened by level, which may differ from the one in the box,
        // and it is written even if the player is then kept in the room.
        const int newest = HandlerLobby::getInstance()->getMaxUnlockThemeId(HandlerLobby::LOCKED_BY_LEVEL);
        HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_FROM_LEVEL_UP, 0, newest);
        if (!isKeptInTheRoom()) leaveForTheNewTheme(m_info.rewards.unlockThemeId);
    }
};

}  // namespace

LevelUpMsgATL* LevelUpMsgATL::createATL(const std::string& name, const INFO_tag& info) {
    const int unlocked = info.rewards.unlockThemeId;
    // Tested before the timeline is created, so returning null leaves nothing to free. A caller
    // has to expect null.
    if (unlocked != 0 && !HandlerLobby::getInstance()->isValidThemeId(unlocked)) return nullptr;
    auto* levelUp = new LevelUpMsgATL(name);
    if (unlocked == 0) {
        levelUp->addSubTimeLine(PureLevelUpMsgATL::createATL("LevelUpMsgATL:PureLevelUpMsgATL", info.rewards));
    } else {
        levelUp->addSubTimeLine(LevelUpAndUnlockThemeATL::createATL("LevelUpMsgATL:LevelUpAndUnlockThemeATL", info));
    }
    return levelUp;
}

UnlockFeatureATL* UnlockFeatureATL::createATL(const std::string& name, int feature) {
    // The box shows the matches for whatever is not the jackpot, so an unknown number has to be
    // stopped here.
    const bool hasBox =
        feature == MsgBoxNewFeatureUnlock::UNLOCKED_JACKPOT || feature == MsgBoxNewFeatureUnlock::UNLOCKED_PVP;
    return hasBox ? PopUpATL::createATL(name, feature) : nullptr;
}
