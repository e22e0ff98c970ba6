#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/promotions/PromotedPlace.h"

// An announcement in words, with a button that leads to what it is about.
class MsgBoxAds : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_CLAIM = 6 };

    MsgBoxAds() : MsgBoxBase("ui/huds/1280x720/MsgBoxAds.xml", TYPE_PROMOTION) {}
    static MsgBoxAds* getInstance();

    void setupUi(const std::string& title, const std::string& content, int action, const std::string& siteUrl,
                 const std::string& appUrl, const std::string& extra);
    bool isGotAdsInfo() const { return m_isFilled; }
    bool isChangeDay() const;  // since it was last shown

    void terminate() override;
    bool postAttachedFromXml() override;
    void onShow() override;

  private:
    void onClaim();

    Label* m_LblTitle = nullptr;
    Label* m_LblContent = nullptr;
    Button* m_BtnClaim = nullptr;
    std::string m_layoutCaption;
    PromotedPlace m_place;
    bool m_isFilled = false;
};
