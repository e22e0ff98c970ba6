#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/promotions/DownloadedPicture.h"

class ToggleButton;

// Another application of the maker, as a poster or in words. Its owner closes it.
class MsgBoxOrvPromotion : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_DOWNLOAD = 6 };

    MsgBoxOrvPromotion() : MsgBoxBase("ui/huds/1280x720/MsgBoxOrvPromotion.xml") {}
    static MsgBoxOrvPromotion* getInstance();

    void setupUi(const std::string& title, const std::string& content, const std::string& img,
                 const std::string& points, const std::string& pointName, const std::string& targetAppSign,
                 const std::string& clickUrl);
    bool isNotShowNetxtTime() const;
    bool isAlreadyShowed() const { return m_wasShown; }

    void terminate() override;
    bool postAttachedFromXml() override;
    void onClose() override { m_poster.release(); }

  private:
    void onDownload();

    Panel* m_PanelPoster = nullptr;
    Picture* m_PicPoster = nullptr;
    Picture* m_PicLoading = nullptr;
    ToggleButton* m_Tgb_NotShowNextTime_poster = nullptr;
    Panel* m_PanelCommon = nullptr;
    Label* m_LblTitle = nullptr;
    Label* m_LblMessage = nullptr;
    ToggleButton* m_Tgb_NotShowNextTime_common = nullptr;
    DownloadedPicture m_poster;
    std::string m_clickUrl;
    bool m_wasShown = false;
};
