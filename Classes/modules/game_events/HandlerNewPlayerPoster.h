#pragma once

#include "modules/game_events/PosterDates.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

// The poster for new players, with the gift that it brings.
class HandlerNewPlayerPoster : public IMsgHandler {
  public:
    struct NEWPLAYER_POSTER_INFO_tag {
        PosterDates dates;
        std::string imgName;
        std::string imgUrl;
        int actionType = 0;  // 0 is not shown
        int actionStatus = 0;
        int64_t awardValue = 0;
    };

    static HandlerNewPlayerPoster* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    void translatNewPlayerPosterInfo(const JsonValue& config);
    const NEWPLAYER_POSTER_INFO_tag* getEventPosterInfo() const;  // null when it isn't its time

  private:
    NEWPLAYER_POSTER_INFO_tag m_poster;
};
