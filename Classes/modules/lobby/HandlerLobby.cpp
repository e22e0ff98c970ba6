/*
 * Answers questions about themes by looking up their id in maps. initialize subscribes to two
 * messages, each of which replaces one of these maps as a whole. An unknown id is no error: the
 * lookups give null or a default. The pointers handed out lead into the maps, so they must not be
 * kept beyond the next message or reset.
 */
#include "modules/lobby/HandlerLobby.h"

#include "utils/OnlyOne.h"

namespace {

// Uses find because operator[] would insert an entry for an unknown id. For a const map the result
// points to const.
template <class Map>
auto* findOrNull(Map& map, int key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

HandlerLobby* HandlerLobby::getInstance() { return onlyOne<HandlerLobby>(); }

bool HandlerLobby::initialize() {
    subscribe(&HandlerLobby::onThemeAppendInfo);
    subscribe(&HandlerLobby::onThemeFeatureInfo);
    return true;
}

bool HandlerLobby::reset() {
    m_themes.clear();
    m_levelEventThemes.clear();
    m_isInitThemeLvEventInfo = false;
    m_visits.clear();
    m_appends.clear();
    // Sent last, so that listeners who ask at once find the cleared maps.
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::LOBBY_RESET));
    return true;
}

int HandlerLobby::getThemeResId(int themeId) const {
    auto* theme = findThemeInfo(themeId, false);
    return theme ? theme->resId : DEFAULT_RES_ID;
}

int HandlerLobby::getMiniGameId(int themeId) const {
    auto* theme = findThemeInfo(themeId, false);
    return theme ? theme->miniGameId : 1;
}

bool HandlerLobby::isFeature(int themeId, THEME_FEATURE feature) const {
    auto* info = findOrNull(m_features, themeId);
    // The features are bits: 6 & 2 gives 2 and is true, 4 & 2 gives 0 and is false.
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
    // Without a visit entry the mark is dropped; none is created.
    if (auto* visit = findOrNull(m_visits, themeId)) visit->isIntroductionShown = isShown;
}

const HandlerLobby::UNLOCK_THEME_CASH_INFO_tag* HandlerLobby::getUnlockThemeCashInfo(int themeId) const {
    return findOrNull(m_gemPrices, themeId);
}

void HandlerLobby::onThemeAppendInfo(const MsgThemeAppendInfo& message) { m_appends = message.appends; }

void HandlerLobby::onThemeFeatureInfo(const MsgThemeFeatureInfo& message) { m_features = message.themes; }
