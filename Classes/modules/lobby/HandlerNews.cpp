/*
 * Fetches the ids of the news, takes away those stored as read and tells listeners that the lists
 * have changed. queryNewsInfo starts the load and onNewsInfo fills the lists from its answer and
 * the settings. Opening the page marks all loaded ids as read and stores them for the next start.
 */
#include "modules/lobby/HandlerNews.h"

#include <algorithm>

#include "loader/LoaderMgr.h"
#include "messages/HostMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "utils/Json.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

HandlerNews* HandlerNews::getInstance() { return onlyOne<HandlerNews>(); }

bool HandlerNews::initialize() {
    m_newsIds.clear();
    m_unreadIds.clear();
    m_readIds.clear();
    m_isRequested = false;
    return true;
}

void HandlerNews::reset() {
    // This also clears m_isRequested, so the news can be queried again.
    initialize();
    dispatchEvent(HandlerNewsEvent(HandlerNewsEvent::NEWS_UPDATE));
}

bool HandlerNews::queryNewsInfo() {
    if (m_isRequested) return false;
    // Set before the answer is known and left set when the load fails, so a failure is not
    // followed by another request until reset.
    m_isRequested = true;
    const auto& config = Config::get();
    LoaderMgr::getInstance()->loadData(formatLoaded(config.ORV_NEWS_NUM_URL, "%s", config.GAME_ID), this,
                                       &HandlerNews::onNewsInfo);
    return true;
}

void HandlerNews::onNewsInfo(LoadDataEvent& event) {
    if (!event.isSuccess()) return;
    const auto answer = JsonValue::parse(event.getData());
    if (!answer.isObject()) return;
    analyzeNewsIdString(m_newsIds, answer["list"].asString());
    analyzeNewsIdString(m_readIds,
                        GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_READ_NEWS_IDS));
    // Needs both lists filled above. A failed or unreadable answer returns earlier, leaves the
    // lists alone and sends no event.
    analyzeUnReadNewsId(m_unreadIds, m_newsIds, m_readIds);
    dispatchEvent(HandlerNewsEvent(HandlerNewsEvent::NEWS_UPDATE));
}

void HandlerNews::openNewsPage() {
    const auto& config = Config::get();
    const auto token = GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_LAST_ACCESS_TOKEN);
    MsgShowView message;
    // The token is encoded because characters such as & or + would change the meaning of the
    // address.
    message.url = formatLoaded(config.ORV_NEWS_URL, "%s%s", config.GAME_ID, StringUtil::encodeUrlString(token));
    ISystemUtil::getInstance()->sendLocalMessage(&message);
    markUnReadNewsAsRead();
}

void HandlerNews::markUnReadNewsAsRead() {
    // Ids no longer in the news drop out of the stored text: with 1,2 stored and 2,3 loaded, 2,3
    // is kept, so it does not grow for ever.
    m_readIds = m_newsIds;
    m_unreadIds.clear();
    std::string ids;
    formatNewsIdString(ids, m_readIds);
    GameSettingMgr::getInstance()->setString(GameSettingMgrEvent::SETTING_READ_NEWS_IDS, ids);
    dispatchEvent(HandlerNewsEvent(HandlerNewsEvent::NEWS_UPDATE));
}

void HandlerNews::formatNewsIdString(std::string& out, const NewsIds& ids) const {
    out = StringUtil::joinString(ids, ",");
}

void HandlerNews::analyzeNewsIdString(NewsIds& ids, const std::string& text) const {
    ids.clear();
    StringUtil::splitString(ids, text, ",");
}

void HandlerNews::analyzeUnReadNewsId(NewsIds& unread, const NewsIds& all, const NewsIds& read) const {
    unread.clear();
    // Keeps the order of all: 1,2,3 with 2 read gives 1,3.
    std::copy_if(all.begin(), all.end(), std::back_inserter(unread),
                 [&](const std::string& id) { return std::find(read.begin(), read.end(), id) == read.end(); });
}
