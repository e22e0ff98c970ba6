#pragma once

#include <vector>

#include "modules/game_events/PosterDates.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

// The posters for holidays and events, and the advertisement that stands in for them. One is due when both have been
// configured and the server has told its date.
class HandlerEventPoster : public IMsgHandler {
  public:
    struct EVENT_POSTER_INFO_tag {
        PosterDates dates;
        std::string imageName;
        std::string linkAddress;
        int userGroup = 0;
        int status = 0;     // 0 is not shown
        int isTextPop = 0;  // the advertisement is shown as well
        int action = 0;
        std::string siteUrl;
        std::string appUrl;
        std::string extra;
    };

    static HandlerEventPoster* getInstance();
    bool initialize() override;
    void terminate() override { m_posters.clear(); }
    bool reset() override;

    void translatEventPosterInfo(const JsonValue& config);
    const EVENT_POSTER_INFO_tag* getEventPosterInfo() const;  // today's; null for none

  private:
    void onSynServerTimeFormat();
    void onReceivedAdsInfo();
    void noticeShowAdsOrHolidayMsgBox();

    std::vector<EVENT_POSTER_INFO_tag> m_posters;
    bool m_hasAds = false;
    bool m_hasConfig = false;
    bool m_hasDate = false;
};
