/*
 * Holds three lists of news ids, all, unread and read, and hands them out by reference with their
 * sizes. Loading, marking as read and reset each end in NEWS_UPDATE, the sign to read them again.
 */
#pragma once

#include <vector>

#include "events/IEventDispatcher.h"

class LoadDataEvent;

struct HandlerNewsEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string NEWS_UPDATE = "NEWS_UPDATE";
};

// The news items, and which of them the player has read.
class HandlerNews : public IEventDispatcher {
  public:
    using NewsIds = std::vector<std::string>;

    static HandlerNews* getInstance();
    bool initialize();
    void terminate() {}
    void reset();

    // Returns false when the request was already made, and then starts nothing.
    bool queryNewsInfo();  // once a login
    void openNewsPage();   // all of them are read then
    void markUnReadNewsAsRead();

    // These references show later changes too; copy the list to keep a state.
    const NewsIds& getTotalNewsIds() const { return m_newsIds; }
    const NewsIds& getUnReadNewsIds() const { return m_unreadIds; }
    const NewsIds& getReadNewsIds() const { return m_readIds; }
    int getNumTotalNews() const { return static_cast<int>(m_newsIds.size()); }
    int getNumUnReadNews() const { return static_cast<int>(m_unreadIds.size()); }
    int getNumReadNews() const { return static_cast<int>(m_readIds.size()); }

  private:
    void onNewsInfo(LoadDataEvent& event);
    void formatNewsIdString(std::string& out, const NewsIds& ids) const;
    void analyzeNewsIdString(NewsIds& ids, const std::string& text) const;
    void analyzeUnReadNewsId(NewsIds& unread, const NewsIds& all, const NewsIds& read) const;

    NewsIds m_newsIds;
    // Derived from the other two: the ids in m_newsIds that m_readIds lacks.
    NewsIds m_unreadIds;
    NewsIds m_readIds;
    bool m_isRequested = false;
};
