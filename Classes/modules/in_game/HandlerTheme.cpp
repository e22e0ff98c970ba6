#include "modules/in_game/HandlerTheme.h"

#include <algorithm>

#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

HandlerTheme* HandlerTheme::getInstance() { return onlyOne<HandlerTheme>(); }

bool HandlerTheme::initialize() { return true; }

bool HandlerTheme::reset() {
    m_state = NONE;
    m_currThemeId = 0;
    m_unlockLevel = m_maxLines = m_defaultLines = 0;
    m_defaultBet = 0;
    m_freeCount = m_bonusGameCount = 0;
    m_freeSpinState = m_freeSpinJustEnded = false;
    m_freeSpinsPlayed = 0;
    m_freeSpinTotalWin = 0;
    m_fixedMaxBet = false;
    m_specialWildBaseBet = 0;
    m_numItem.clear();
    m_specificIconRates.clear();
    m_leaveReason = LEAVE_TO_LOBBY;
    m_enterOrigin = 8;
    m_specialIconConfig = {};
    return true;
}

int64_t HandlerTheme::getBetCoins(int index) const {
    return index >= 0 && index < getNumBetIndex() ? m_betInfo[index] : 0;
}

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
    m_themeInfoXml = *text;
    fromXml();
}

bool HandlerTheme::fromXml() {
    engine::XmlDocument document(m_themeInfoXml, "theme info");
    auto theme = document.getRoot().getChild("themeinfo");
    if (!document.getRoot()) return false;
    m_themes.clear();
    for (; theme; theme = theme.getNext()) {
        int themeId = theme.getInt("themeid");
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
    for (auto& [themeId, theme] : m_themes) {
        if (theme.resid == resId) return theme.name;
    }
    return "";
}
