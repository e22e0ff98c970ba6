/*
 * Keeps what the server says of the lobby's themes and answers questions about it. Messages fill
 * the lists, then an event tells the listeners, who read the new state through the getters; so the
 * data must be complete before each dispatch. m_themes is the list as shown, shortcuts included,
 * and m_levelEventThemes holds copies with the level limits of events. While a level event runs,
 * most lookups give the copy instead of the plain theme. Pointers handed out lead into these
 * containers and must not be kept past the next message or reset.
 */
#include "modules/lobby/themes/HandlerLobby.h"

#include <algorithm>

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "utils/OnlyOne.h"

namespace {

// The first page is filled to this size with themes and shortcuts together.
constexpr size_t ICONS_A_PAGE = 8;

// Gives a pointer into the map, not a copy, so it ends with its entry.
template <class Map>
auto* findOrNull(Map& map, int key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

// Gives the first match in list order, as a pointer that a rebuilt list makes invalid.
template <class Themes, class Match>
auto* findTheme(Themes& themes, Match match) {
    auto found = std::find_if(themes.begin(), themes.end(), match);
    return found == themes.end() ? nullptr : &*found;
}

// Lock type 2 stands for every one but NEVER_PRELOADED.
bool isOfLockType(int themeLockType, int lockType) {
    return lockType == 2 ? themeLockType != HandlerLobby::NEVER_PRELOADED : themeLockType == lockType;
}

}  // namespace

HandlerLobby* HandlerLobby::getInstance() { return onlyOne<HandlerLobby>(); }

bool HandlerLobby::initialize() {
    subscribe(&HandlerLobby::onThemeList);
    subscribe(&HandlerLobby::onRecommendThemeInfo);
    subscribe(&HandlerLobby::onThemeEnterInfoUpdate);
    subscribe(&HandlerLobby::onUnlockTheme);
    subscribe(&HandlerLobby::onThemeAppendInfo);
    subscribe(&HandlerLobby::onCashUnlockThemeInfo);
    subscribe(&HandlerLobby::onCashUnlockThemeRet);
    subscribe(&HandlerLobby::onThemeFeatureInfo);
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(HandlerEventsModuleEvent::THEME_EVNETS_START, this, &HandlerLobby::onThemeEvent);
    events->registerEvent(HandlerEventsModuleEvent::THEME_EVNETS_END, this, &HandlerLobby::onThemeEvent);
    events->registerEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO, this, &HandlerLobby::onEventList);
    return true;
}

bool HandlerLobby::reset() {
    m_themes.clear();
    m_levelEventThemes.clear();
    // Until the next theme list arrives, an event list must not build copies from the empty
    // m_themes.
    m_isInitThemeLvEventInfo = false;
    m_visits.clear();
    m_appends.clear();
    // Sent last, so that listeners who ask at once find the lists already empty.
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::LOBBY_RESET));
    return true;
}

// The index counts shortcuts too. A shortcut is returned as it stands even during a level event;
// an ordinary theme gives way to its event copy. The result is null for a bad index, and also when
// an event has started but no copy has been built.
const HandlerLobby::THEME_INFO_SYNTHESIZE_tag* HandlerLobby::getThemeInfo(int index) const {
    if (index < 0 || index >= getNumThemes()) return nullptr;
    auto& theme = m_themes[index];
    if (theme.isShortcut || !hasStartedLevelEvent(theme.themeId)) return &theme;
    return getThemeLvEventInfo(theme.themeId);
}

const HandlerLobby::THEME_INFO_SYNTHESIZE_tag* HandlerLobby::findThemeInfo(int themeId, bool ignoreEvent) const {
    // Zero stands for no theme in these lookups.
    if (themeId == 0) return nullptr;
    if (!ignoreEvent && hasStartedLevelEvent(themeId)) return getThemeLvEventInfo(themeId);
    return findTheme(m_themes, [&](auto& theme) { return theme.themeId == themeId; });
}

const HandlerLobby::THEME_INFO_SYNTHESIZE_tag* HandlerLobby::getThemeInfoSynthesizeFromLobbyThemeId(
    int lobbyThemeId) const {
    if (lobbyThemeId == 0) return nullptr;
    // Lobby ids tell a theme from its shortcut: theme 37 is 37 and its shortcut 37000, though both
    // have the same themeId.
    auto* found = findTheme(m_themes, [&](auto& theme) { return theme.lobbyThemeId == lobbyThemeId; });
    return found && hasStartedLevelEvent(found->themeId) ? getThemeLvEventInfoLobbyThemeId(lobbyThemeId) : found;
}

const HandlerLobby::THEME_INFO_SYNTHESIZE_tag* HandlerLobby::getThemeLvEventInfo(int themeId) const {
    // Shortcuts are copied for events too, so they are passed over here to reach the theme itself.
    return findTheme(m_levelEventThemes, [&](auto& theme) { return theme.themeId == themeId && !theme.isShortcut; });
}

const HandlerLobby::THEME_INFO_SYNTHESIZE_tag* HandlerLobby::getThemeLvEventInfoLobbyThemeId(int lobbyThemeId) const {
    return findTheme(m_levelEventThemes, [&](auto& theme) { return theme.lobbyThemeId == lobbyThemeId; });
}

int HandlerLobby::getThemeResId(int themeId) const {
    auto* theme = findThemeInfo(themeId, false);
    return theme ? theme->resId : DEFAULT_RES_ID;
}

int HandlerLobby::getMiniGameId(int themeId) const {
    auto* theme = findThemeInfo(themeId, false);
    return theme ? theme->miniGameId : 1;
}

bool HandlerLobby::isUnlocked(int themeId) const {
    // Without a running event only the state bit counts. With one, level 12 opens a theme whose
    // event limit is 10, even if its own limit is 30.
    if (!hasStartedLevelEvent(themeId)) return !isLocked(themeId);
    auto* theme = getThemeLvEventInfo(themeId);
    return theme && (theme->isUnlocked() || HandlerRole::getInstance()->getLevel() >= theme->levelLimit);
}

// Looks past events, so during one a theme can be locked here and unlocked by isUnlocked. An
// unknown theme counts as locked.
bool HandlerLobby::isLocked(int themeId) const {
    auto* theme = findThemeInfo(themeId, true);
    return !theme || !theme->isUnlocked();
}

int HandlerLobby::getMaxUnlockThemeId(int lockType) const {
    if (m_themes.empty()) return 0;
    int themeId = DEFAULT_THEME_ID;
    for (auto& theme : m_themes) {
        // The last match in list order wins, not the highest id: 5, 9 and 7, all unlocked, give 7.
        // With no match the default theme remains; an empty list gives 0.
        if (!theme.isShortcut && theme.isUnlocked() && isOfLockType(theme.lockType, lockType)) themeId = theme.themeId;
    }
    return themeId;
}

int HandlerLobby::getMinLockedThemeId(int lockType) const {
    if (m_themes.empty()) return 0;
    const THEME_INFO_SYNTHESIZE_tag* lowest = nullptr;
    for (auto& theme : m_themes) {
        if (theme.isShortcut || theme.isUnlocked() || !isOfLockType(theme.lockType, lockType)) continue;
        // The lowest level limit wins, and the first of equals stays: limits of 20, 15 and 15 give
        // the second theme.
        if (!lowest || theme.levelLimit < lowest->levelLimit) lowest = &theme;
    }
    return lowest ? lowest->themeId : DEFAULT_THEME_ID;
}

// Zero means nothing to load: the index is outside the list or that theme is never preloaded. It
// doesn't search on from there.
int HandlerLobby::getNextThemeIdFromIndex(int index) const {
    if (index < 0 || index >= getNumThemes() || m_themes[index].lockType == NEVER_PRELOADED) return 0;
    return m_themes[index].themeId;
}

bool HandlerLobby::isFeature(int themeId, THEME_FEATURE feature) const {
    auto* info = findOrNull(m_features, themeId);
    // Features are bits in one number: 6 holds 2 and 4, so a test for 2 is true and one for 1 is
    // false.
    return info && (info->features & feature) != 0;
}

const MsgThemeAppendInfo::THEME_APPEND_INFO_tag* HandlerLobby::getThemeAppendInfo(int themeId) const {
    return findOrNull(m_appends, themeId);
}

bool HandlerLobby::isShowIntroduceDialog(int themeId) const {
    auto* append = getThemeAppendInfo(themeId);
    return append && append->showIntroduction != 0;
}

int HandlerLobby::getGamePlayFromThemeId(int themeId) const {
    auto* append = getThemeAppendInfo(themeId);
    return append ? append->gamePlay : 0;
}

const HandlerLobby::THEME_VIST_INFO_tag* HandlerLobby::getThemeVisitInfo(int themeId) const {
    return findOrNull(m_visits, themeId);
}

void HandlerLobby::setShowIntroductionMark(int themeId, bool isShown) {
    // A theme that no list has brought yet has no entry, and the mark is dropped.
    if (auto* visit = findOrNull(m_visits, themeId)) visit->isIntroductionShown = isShown;
}

// True means that a request was sent and THEME_CASH_UNLOCK_RET will tell the outcome. False means
// nothing was sent, because the theme is open already, be it by a level event.
bool HandlerLobby::requestUnlockThemeWithCash(int themeId) {
    if (isUnlocked(themeId)) return false;
    MsgCashUnlockTheme request;
    request.themeId = themeId;
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

const HandlerLobby::UNLOCK_THEME_CASH_INFO_tag* HandlerLobby::getUnlockThemeCashInfo(int themeId) const {
    return findOrNull(m_gemPrices, themeId);
}

bool HandlerLobby::hasStartedLevelEvent(int themeId) const {
    return HandlerEventsModule::getInstance()->isStartThemeLvEvent(themeId);
}

// The shortcuts to the recommended themes take the last places of the first page.
void HandlerLobby::onThemeList(const MsgThemeList& message) {
    m_lastEnterThemeId = message.lastEnterThemeId;
    m_themes.clear();
    auto& themes = message.themes;
    size_t shortcuts = std::min(m_recommendThemeIds.size(), ICONS_A_PAGE);
    // With 3 recommended themes and 20 in the list, 5 come first, then the 3 shortcuts, then the
    // other 15. The cap at 8 above keeps this unsigned subtraction from wrapping; with 10
    // recommended all 10 still go in and run over onto the second page.
    size_t beforeShortcuts = std::min(ICONS_A_PAGE - shortcuts, themes.size());
    auto append = [&](size_t from, size_t to) {
        for (size_t i = from; i < to; ++i) m_themes.push_back({themes[i], themes[i].themeId, false});
    };

    append(0, beforeShortcuts);
    for (int themeId : m_recommendThemeIds) {
        // One that the list doesn't hold shows as coming soon.
        auto* theme = findTheme(themes, [&](auto& info) { return info.themeId == themeId; });
        // The clamp keeps the product at 1,000,000,000 at most, which fits a 32-bit int. A theme
        // that isn't in the list gets lobby id 0, which lookups refuse.
        m_themes.push_back({theme ? *theme : MsgThemeList::THEME_INFO_tag(),
                            theme ? std::clamp(themeId, 0, 1'000'000) * 1000 : 0, true});
    }
    append(beforeShortcuts, themes.size());
    // insert leaves an entry that is already there alone, so an introduction marked as shown stays
    // marked when the list comes again.
    for (auto& theme : themes) m_visits.insert({theme.themeId, {theme.themeId, false}});
    // Has to come before the dispatch, as listeners may ask for a theme with a running event and
    // need its copy.
    buildLevelEventThemes();
    HandlerMise::getInstance()->platformLog(HandlerMise::LOG_THEME_LIST_RECEIVED);
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::THEME_LIST_UPDATE));
}

void HandlerLobby::buildLevelEventThemes() {
    auto* events = HandlerEventsModule::getInstance();
    m_levelEventThemes.clear();
    for (auto& theme : m_themes) {
        if (!events->isThemeLvEvent(theme.themeId)) continue;
        m_levelEventThemes.push_back(theme);
        // Only the copy takes the event's limit: a theme at 30 with an event limit of 10 is 10
        // here and stays 30 in m_themes.
        m_levelEventThemes.back().levelLimit = events->getThemeEventLimitLv(theme.themeId);
    }
    m_isInitThemeLvEventInfo = true;
}

// The events may arrive after the themes.
void HandlerLobby::onEventList() {
    // Before the first list there is nothing to copy, and onThemeList will build the copies
    // itself.
    if (m_isInitThemeLvEventInfo) buildLevelEventThemes();
}

// The ids wait here for the next theme list; the one already built isn't changed.
void HandlerLobby::onRecommendThemeInfo(const MsgRecommendThemeInfo& message) {
    m_recommendThemeIds.clear();
    for (int themeId : message.themeIds) {
        if (HandlerTheme::getInstance()->isVaildTheme(themeId)) m_recommendThemeIds.push_back(themeId);
    }
}

void HandlerLobby::onThemeEnterInfoUpdate(const MsgThemeEnterInfoUpdate& message) {
    if (!setStateBit(message.themeId, ENTERED)) return;
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::UPDATE_THEME_ENTER_INFO, message.themeId, message.enterState));
}

void HandlerLobby::onUnlockTheme(const MsgUnlockTheme& message) {
    // Remembered even when the list doesn't hold the theme and no event follows.
    m_lastUnlockThemeId = message.themeId;
    if (!setStateBit(message.themeId, UNLOCKED)) return;
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE, message.themeId));
}

// On the theme and its shortcut. False when the list doesn't hold it.
bool HandlerLobby::setStateBit(int themeId, STATE_BIT bit) {
    bool isThere = false;
    // The event copies are separate objects, so a bit set in one list alone would make the lookups
    // disagree.
    for (auto* list : {&m_themes, &m_levelEventThemes}) {
        for (auto& theme : *list) {
            if (theme.themeId != themeId) continue;
            theme.stateBits |= bit;
            isThere = true;
        }
    }
    return isThere;
}

void HandlerLobby::onThemeAppendInfo(const MsgThemeAppendInfo& message) {
    m_appends.clear();
    for (auto& [themeId, append] : message.appends) {
        if (HandlerTheme::getInstance()->isVaildTheme(themeId)) m_appends[themeId] = append;
    }
}

// Replaces all prices. A theme with price 0 gets an entry too, but one marked as not for sale; if
// an id comes twice, the first is kept.
void HandlerLobby::onCashUnlockThemeInfo(const MsgUnlockCashInfo& message) {
    m_gemPrices.clear();
    for (auto& price : message.themes) {
        m_gemPrices.insert({price.themeId, {price.themeId, price.gemPrice > 0, price.gemPrice}});
    }
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::UPDATE_CASH_UNLOCK_THEME_INFO));
}

void HandlerLobby::onCashUnlockThemeRet(const MsgCashUnlockThemeRet& message) {
    // Stored before the dispatch because listeners such as CashUnlockThemeATL fetch it from here;
    // the event doesn't carry it.
    m_cashUnlockResult = static_cast<uint8_t>(message.result);
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::THEME_CASH_UNLOCK_RET));
}

void HandlerLobby::onThemeFeatureInfo(const MsgThemeFeatureInfo& message) { m_features = message.themes; }

void HandlerLobby::onThemeEvent(HandlerEventsModuleEvent& event) {
    if (event.themeId <= 0) return;
    // Only the start of a level event may set bits below; ends and other kinds of event just pass
    // on to the dispatch.
    bool opensThemes = event.getId() == HandlerEventsModuleEvent::THEME_EVNETS_START &&
                       event.eventType == HandlerEventsModule::ET_THEME_LEVEL;
    for (auto& theme : m_levelEventThemes) {
        if (opensThemes && theme.levelLimit < HandlerRole::getInstance()->getLevel()) theme.stateBits |= UNLOCKED;
    }
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::UPDATE_SPECIFIC_THEME_INFO, event.themeId));
}
