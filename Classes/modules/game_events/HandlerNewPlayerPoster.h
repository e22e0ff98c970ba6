#pragma once

#include <optional>
#include <vector>

#include "messages/GiftMessages.h"
#include "modules/game_events/PosterDates.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

// The poster for new players, with the gift that it brings. It is due when the configuration, the server's date and the
// gift have all come.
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
    bool initialize() override;
    void terminate() override { m_posters.clear(); }
    bool reset() override;

    void translatNewPlayerPosterInfo(const JsonValue& config);
    const NEWPLAYER_POSTER_INFO_tag* getEventPosterInfo() const;  // null when it isn't its time
    const NEWPLAYER_POSTER_INFO_tag& getCurrentPoster() const { return m_currentPoster; }  // with the server's gift
    static bool isValidACT(int status) { return status >= 1 && status <= 3; }
    void requestGife();

  private:
    void onSynServerTimeFormat();
    void onReceiveLoginTypeGift(const MsgLoginTypeGift& message);
    void onGiveTypeGiftRet(const MsgGiveTypeGiftRet& /*message*/) {}  // the coins are told by themselves
    void noticeShowAdsOrHolidayMsgBox();

    std::vector<NEWPLAYER_POSTER_INFO_tag> m_posters;
    NEWPLAYER_POSTER_INFO_tag m_currentPoster;
    bool m_hasConfig = false;
    bool m_hasDate = false;
    std::optional<MsgLoginTypeGift> m_gift;
};
