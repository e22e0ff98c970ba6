/*
 * Takes the player into and out of a theme and keeps what the server reports about it. A request
 * moves m_state forward and the matching answer settles it, raising an event chosen by the theme's
 * id. Leaving can also be the first half of a move to another theme: m_leaveReason then decides
 * where to go, and m_enterOrigin remembers that there is no old theme to fall back on. Viking
 * themes share the enter and leave messages but are answered by their own handler, so their
 * successful answers are passed over here. A separate part reads theme names and resource ids from
 * a config file.
 */
#include "modules/in_game/HandlerTheme.h"

#include <algorithm>

#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/GameGateway.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/mise/HandlerMise.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "platform/IUiInterface.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

constexpr int GAME_PLAY_VIKING = 2;

// What the server's log knows of entering a theme.
constexpr int LOG_ENTER_THEME = 1;
// These numbers go to the server's log, so they can't be renumbered freely. STEP_NOT_SENT ends an
// attempt at once; STEP_SENT is followed by the outcome when the answer is handled here.
enum ENTER_STEP { STEP_SENT = 3, STEP_NOT_SENT = 4, STEP_ENTERED = 5, STEP_REFUSED = 6 };
enum FAILED_REASON { NO_FAILURE = 0, NO_CONNECTION = 1, REFUSED = 2 };

// The special themes are told apart by their events.
struct ThemeEvents {
    // The defaults serve the ordinary themes; eventsOf replaces all four for a special one.
    std::string entered = HandlerThemeEvent::ENTER_THE_THEME;
    std::string enterFailed = HandlerThemeEvent::ENTER_THE_THEME_FAILED;
    std::string left = HandlerThemeEvent::LEAVE_THE_THEME;
    std::string leaveFailed = HandlerThemeEvent::LEAVE_THE_THEME_FAILED;
};

ThemeEvents eventsOf(int themeId) {
    using Event = HandlerThemeEvent;
    switch (themeId) {
        case GameDefine::THEME_AGE_OF_STEAM:
            return {Event::ENTER_THE_AGEOFSTEAM, Event::ENTER_THE_AGEOFSTEAM_FAILED, Event::LEAVE_THE_AGEOFSTEAM,
                    Event::LEAVE_THE_AGEOFSTEAM_FAILED};
        case GameDefine::THEME_NEW_MEOWING:
            return {Event::ENTER_THE_NEWMEOWING, Event::ENTER_THE_NEWMEOWING_FAILED, Event::LEAVE_THE_NEWMEOWING,
                    Event::LEAVE_THE_NEWMEOWING_FAILED};
        case GameDefine::THEME_ZEUS:
            return {Event::ENTER_THE_ZEUS, Event::ENTER_THE_ZEUS_FAILED, Event::LEAVE_THE_ZEUS,
                    Event::LEAVE_THE_ZEUS_FAILED};
        default:
            // An empty list keeps the default members, which are the events of the ordinary
            // themes.
            return {};
    }
}

void returnToLobby() {
    LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_THEME);
}

// Goes by the game play that the lobby lists for the theme, not by one fixed id.
bool isVikings(int themeId) { return HandlerLobby::getInstance()->getGamePlayFromThemeId(themeId) == GAME_PLAY_VIKING; }

void enterNextTheme(int themeId) { PanelLobby::getInstance()->requestEnterTheme(themeId); }

}  // namespace

HandlerTheme* HandlerTheme::getInstance() { return onlyOne<HandlerTheme>(); }

bool HandlerTheme::initialize() {
    subscribe(&HandlerTheme::onEnterThemeReturn);
    subscribe(&HandlerTheme::onLeaveThemeReturn);
    subscribe(&HandlerTheme::onSyncThemeInfo);
    subscribe(&HandlerTheme::onLevelupUpdateBetInfo);
    subscribe(&HandlerTheme::onFreeSpinEnd);
    subscribe(&HandlerTheme::onThemeSpecialIconInfo);
    subscribe(&HandlerTheme::onBoostConsumeInfo);
    subscribe(&HandlerTheme::onSpecificIconRate);
    // A viking theme is left through its own handler, so these two events take the place of
    // onLeaveThemeReturn when another theme is to follow.
    auto* viking = HandlerViking::getInstance();
    viking->registerEvent(HandlerVikingEvent::REQUEST_ENTERTHEME_FROM_VIKING_THEME, this,
                          &HandlerTheme::onVikingLeftForTheme);
    viking->registerEvent(HandlerVikingEvent::REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT, this,
                          &HandlerTheme::onVikingLeftForTournament);
    return true;
}

// Forgets the theme but not everything: the bets and the pay table stay until the next theme
// replaces them, and the names from the config file stay because they belong to no single theme.
bool HandlerTheme::reset() {
    m_state = NONE;
    m_currThemeId = 0;
    m_unlockLevel = m_maxLines = m_defaultLines = 0;
    m_defaultBet = 0;
    m_freeCount = 0;
    m_bonusGameCount = 0;
    m_freeSpinState = m_freeSpinJustEnded = false;
    m_freeSpinsPlayed = 0;
    m_freeSpinTotalWin = 0;
    m_fixedMaxBet = false;
    m_specialWildBaseBet = 0;
    m_numItem.clear();
    m_specificIconRates.clear();
    m_leaveReason = LEAVE_TO_LOBBY;
    m_enterOrigin = FROM_LOBBY;
    m_specialIconConfig = {};
    return true;
}

bool HandlerTheme::requestEnterTheme(int themeId) {
    // Entering from inside another theme isn't possible; that one must be left first, which brings
    // the state back to NONE.
    if (m_state != NONE) return false;
    MsgEnterTheme request;
    request.themeId = themeId;
    if (!IMsgMgr::getInstance()->sendMessage(&request)) {
        HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_NOT_SENT, NO_CONNECTION);
        return false;
    }
    // State and theme change only after the message has gone out, so a failed send leaves the
    // player where they were and the request can be repeated.
    m_state = ENTERING;
    m_currThemeId = themeId;
    HandlerNewRolling::getInstance()->setCurThemeId(themeId);
    LogUtil::getInstance()->info("HandlerTheme::requestEnterTheme theme id = %d", themeId);
    HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_SENT, NO_FAILURE);
    return true;
}

bool HandlerTheme::requestLeaveTheme(int themeId, int reason) {
    // A due bonus game keeps the player in the theme. One that was put off doesn't count, or a
    // failing bonus game would lock the player in.
    if (m_state != IN_THEME || isBonusGameDue()) return false;
    MsgLeaveTheme request;
    request.themeId = themeId;
    if (!IMsgMgr::getInstance()->sendMessage(&request)) return false;
    m_leaveReason = reason;
    m_state = LEAVING;
    return true;
}

void HandlerTheme::onEnterThemeReturn(const MsgEnterThemeReturn& message) {
    // Refusals are dealt with before the viking check below, so a refused viking theme ends here
    // as well.
    if (message.result != 0) {
        m_state = NONE;
        m_currThemeId = 0;
        HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_REFUSED, REFUSED, message.themeId);
        LogUtil::getInstance()->info("HandlerTheme::onEnterThemeReturn failed theme id = %d", message.themeId);
        // After a level-up or for a tournament the old theme is already gone, so everything about
        // the attempt is cleared, m_enterOrigin included.
        if (m_enterOrigin != FROM_LOBBY) reset();
        if (LoadingMgr::getInstance()->isLoading()) returnToLobby();
        // The theme's id comes from the message because m_currThemeId is already 0.
        dispatchEvent(HandlerThemeEvent(eventsOf(message.themeId).enterFailed));
        return;
    }
    if (isVikings(message.themeId)) return AnswerWatch::getInstance()->keepWaiting();  // it has an answer of its own
    m_state = IN_THEME;
    m_currThemeId = message.themeId;
    m_unlockLevel = message.unlockLevel;
    // Must come before setDefaultLines, which limits its value by m_maxLines.
    m_maxLines = std::clamp<int>(message.maxLines, 0, GameDefine::MAX_LINES);
    setDefaultLines(message.defaultLines);
    m_defaultBet = message.defaultBet;
    m_iconInfo = message.icons;
    setBets(message.bets);
    m_fixedMaxBet = message.fixedMaxBet == 1;
    m_specialWildBaseBet = message.specialWildBaseBet;
    setFreeCount(message.freeCount);
    HandlerGame::getInstance()->reset();  // a spin of the last room may have been lost
    HandlerGame::getInstance()->initNextFreeSpinBet(message.nextFreeSpinBetMultiple);
    HandlerFreeSpinControl::getInstance()->initFreeSpinState(message.freeCount);
    HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_ENTERED, NO_FAILURE);
    LogUtil::getInstance()->info("HandlerTheme::onEnterThemeReturn success");

    // One set of events for each special theme lets its screens ignore the others. Only the
    // ordinary event has to say which theme was entered.
    const std::string eventId = eventsOf(message.themeId).entered;
    if (eventId == HandlerThemeEvent::ENTER_THE_THEME) {
        dispatchEvent(HandlerThemeEvent(eventId, message.themeId));
    } else {
        dispatchEvent(HandlerThemeEvent(eventId));
    }
}

void HandlerTheme::onLeaveThemeReturn(const MsgLeaveThemeReturn& message) {
    // While a viking theme is current, its own handler deals with the answer.
    if (isVikings(m_currThemeId)) return;  // the answer may name no theme
    if (isVikings(message.themeId)) return AnswerWatch::getInstance()->keepWaiting();
    // Kept because m_state is set to NONE before it is known whether the player may go.
    const int stateBefore = m_state;
    if (stateBefore != LEAVING) ASSERT_ERROR();
    const bool hasLeft = message.result == 0;
    // Copied because reset() puts m_leaveReason back to LEAVE_TO_LOBBY, while the choice between
    // the next themes is made after it.
    const int reason = m_leaveReason;
    m_state = NONE;

    if (reason == LEAVE_TO_LOBBY) {
        if (hasLeft) {
            // Raised before reset() so that listeners can still read the theme's data; the event
            // after it finds them cleared.
            dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::PRE_LEAVE_THE_THEME));
            reset();
            dispatchEvent(HandlerThemeEvent(eventsOf(message.themeId).left));
        } else {
            m_state = stateBefore == LEAVING ? IN_THEME : stateBefore;  // the player plays on, and may ask again
            dispatchEvent(HandlerThemeEvent(eventsOf(message.themeId).leaveFailed));
        }
    } else if (reason == LEAVE_TO_UNLOCKED_THEME || reason == LEAVE_TO_TOURNAMENT) {
        GameGateway::getInstance()->endGame();  // no other room may follow
        HandlerFreeSpinControl::getInstance()->breakOffFreeSpins();
        // Done whether or not the server agreed: the player is on the way out and the old theme is
        // given up. A refusal therefore ends in the lobby, not back in the theme.
        reset();
        if (!hasLeft) {
            returnToLobby();
            return;
        }
        LoadingMgr::getInstance()->setLoadingPercent(0, locateGetTranslation("entering the theme..."));
        if (reason == LEAVE_TO_UNLOCKED_THEME) {
            // Set after reset(), which would turn it back into FROM_LOBBY, and before the request
            // whose refusal is judged by it.
            m_enterOrigin = AFTER_LEVEL_UP;
            enterNextTheme(HandlerLobby::getInstance()->getLastUnlockThemeId());
            return;
        }
        const int nextThemeId = HandlerNewTournaments::getInstance()->getNextEnterThemeId();
        // The viking theme isn't requested from here; listeners of this event are told to start
        // it.
        if (nextThemeId == GameDefine::THEME_VIKING) {
            dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::REQUEST_ENTER_VIKING_THEME));
        } else {
            m_enterOrigin = FOR_TOURNAMENT;
            enterNextTheme(nextThemeId);
        }
    }
}

void HandlerTheme::onSyncThemeInfo(const MsgSyncThemeInfo& message) {
    // Limited by the m_maxLines that came with the answer to entering, since this message brings
    // no new maximum.
    setDefaultLines(message.defaultLines);
    m_defaultBet = message.defaultBet;
    updateBonusGameCount(message.bonusGameCount);
    setFreeCount(message.freeCount);
    HandlerFreeSpinControl::getInstance()->updateFreeSpinState(message.freeCount);
    dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::THEME_INFO_UPDATED));
}

void HandlerTheme::onLevelupUpdateBetInfo(const MsgLevelUpUpdateBetInfo& message) {
    setBets(message.bets);
    dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::LEVLUP_UPDATE_BET_INFO));
}

void HandlerTheme::onFreeSpinEnd(const MsgFreeSpinEnd& message) {
    // No event is raised; the flag stays up until resetFreeSpinEndState or reset, so the end can
    // be shown at a fitting moment.
    m_freeSpinJustEnded = true;
    m_freeSpinState = false;
    m_freeSpinsPlayed = message.freeSpinsPlayed;
    m_freeSpinTotalWin = message.freeSpinTotalWin;
}

void HandlerTheme::onThemeSpecialIconInfo(const MsgThemSpcialIconInfo& message) {
    m_specialIconConfig = message;
    dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::THEME_SPECIAL_ICON_INFO));
}

void HandlerTheme::onBoostConsumeInfo(const MsgBoostConsumeInfo& message) {
    m_numItem = message.consumes;
    dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::BOOST_CONSUME_INFO));
}

void HandlerTheme::onVikingLeftForTheme() { enterNextTheme(HandlerLobby::getInstance()->getLastUnlockThemeId()); }

void HandlerTheme::onVikingLeftForTournament() {
    enterNextTheme(HandlerNewTournaments::getInstance()->getNextEnterThemeId());
}

void HandlerTheme::setFreeCount(int count) {
    m_freeCount = count;
    // A count of 0 doesn't end the state, because the last free spin may still be running;
    // onFreeSpinEnd does.
    if (count > 0) m_freeSpinState = true;
}

// The inner max keeps the upper bound from falling below the lower one, which std::clamp doesn't
// allow. With m_maxLines 25, a value of 30 becomes 25 and 0 becomes 1; with m_maxLines 0 the
// result is 1.
void HandlerTheme::setDefaultLines(int lines) { m_defaultLines = std::clamp(lines, 1, std::max(m_maxLines, 1)); }

void HandlerTheme::setBets(const std::vector<int64_t>& bets) {
    m_betInfo = bets;
    // The remaining bets keep the server's order, on which the bet indexes and getCurMaxBetCoins
    // rest.
    if (std::erase_if(m_betInfo, [](int64_t bet) { return !GameDefine::isBet(bet); }) > 0) {
        LogUtil::getInstance()->error("theme %d has bets that nobody can make", m_currThemeId);
    }
}

int64_t HandlerTheme::getBetCoins(int index) const {
    return index >= 0 && index < getNumBetIndex() ? m_betInfo[index] : 0;
}

// With bets 100, 200 and 500, a default of 200 gives index 1, while 300 isn't found and gives 0.
// An empty list also gives 0, for which getBetCoins then answers 0 coins.
int HandlerTheme::getDefaultBetIndex() const {
    auto found = std::find(m_betInfo.begin(), m_betInfo.end(), m_defaultBet);
    return found == m_betInfo.end() ? 0 : static_cast<int>(found - m_betInfo.begin());
}

int HandlerTheme::getNumItemToBeConsumed(int itemType) const {
    for (auto& item : m_numItem) {
        if (item.itemType == itemType) return item.itemNum;
    }
    return 1;
}

void HandlerTheme::loadThemeNameXml() {
    auto text = engine::FileSystem::getInstance().readText("config/themeInfo.xml");
    if (!text) return;
    // The text is kept so that fromXml can build the table again without reading the file.
    m_themeInfoXml = *text;
    fromXml();
}

bool HandlerTheme::fromXml() {
    engine::XmlDocument document(m_themeInfoXml, "theme info");
    auto theme = document.getRoot().getChild("themeinfo");
    // Leaving before the clear keeps the old table when the text can't be parsed.
    if (!document.getRoot()) return false;
    m_themes.clear();
    for (; theme; theme = theme.getNext()) {
        int themeId = theme.getInt("themeid");
        // insert ignores an id that is already there, so the first of two entries with the same
        // themeid wins. The name is translated now; a later change of language shows only after
        // fromXml runs again.
        m_themes.insert({themeId, {themeId, theme.getInt("resid"), locateGetTranslation(theme.getAttribute("name"))}});
    }
    return true;
}

int HandlerTheme::getResIdFromThemeId(int themeId) const {
    auto found = m_themes.find(themeId);
    return found == m_themes.end() ? 0 : found->second.resid;
}

bool HandlerTheme::isVaildTheme(int themeId) const { return m_themes.count(themeId) != 0; }

std::string HandlerTheme::getThemeNameFromId(int resId) const {
    // Walks in order of theme id, so when themes share a resource id the lowest theme id gives the
    // name.
    for (auto& [themeId, theme] : m_themes) {
        if (theme.resid == resId) return theme.name;
    }
    return "";
}
