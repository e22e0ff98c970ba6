#pragma once

#include <string>

#include "custom_controls/LoadingPicture.h"
#include "modules/head_image/HeadImageMgr.h"

struct HandlerOtherUserInfoEvent;

// The picture of a player, by account id.
class UserImage : public LoadingPicture {
  public:
    inline static const std::string DEFAULT_PIC_ID = HeadImageMgr::DEFAULT_PIC_ID;  // a player without a picture
    inline static const std::string DEFAULT_GRAY_PIC_ID = "slots_border_avatar4";   // nobody yet

    using LoadingPicture::LoadingPicture;

    bool postAttachedFromXml() override;
    void setOrvId(long long orvId);
    long long getOrvId() const { return m_orvId; }
    void updateImg();
    // Of a player whose picture's address is known already; the default one without an address.
    void showPicture(long long orvId, const std::string& url);
    // The key is the picture's name below the external folder, whatever its format.
    void setRemotePieceId(const std::string& key, const std::string& url);
    void setNormalHeadPic() { setPieceInfo(DEFAULT_GRAY_PIC_ID); }

  private:
    void onGetUserInfo(HandlerOtherUserInfoEvent& event);

    long long m_orvId = 0;
    std::string m_pieceId;
    HeadImage m_image;
};
