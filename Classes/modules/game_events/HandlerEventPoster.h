#pragma once

#include <vector>

#include "modules/game_events/PosterDates.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

// The posters for holidays and events.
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
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    void translatEventPosterInfo(const JsonValue& config);
    const EVENT_POSTER_INFO_tag* getEventPosterInfo() const;  // today's; null for none

  private:
    std::vector<EVENT_POSTER_INFO_tag> m_posters;
};
