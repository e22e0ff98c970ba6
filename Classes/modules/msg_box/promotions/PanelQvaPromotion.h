#pragma once

#include "custom_controls/TemplateCell.h"
#include "modules/msg_box/promotions/DownloadedPicture.h"
#include "modules/sound/SoundPanel.h"
#include "ui/controls/Button.h"

struct PanelQvaPromotionEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DOWN_APK = "DOWN_APK";
    inline static const std::string PLAY_GAME = "PLAY_GAME";
};

// One of the studio's other games: to be downloaded for a reward, or played.
class PanelQvaPromotion : public TemplateCell<PanelQvaPromotion, SoundPanel> {
  public:
    using TemplateCell::TemplateCell;

    void setPromotion(const std::string& name, const std::string& logoUrl, const std::string& description,
                      const std::string& downloadUrl, bool installed, const std::string& packageName, bool awarded);
    void updateAppInstalledState(bool installed);

    bool postAttachedFromXml() override;

  private:
    void onLogoShown();
    void onDownloadBtnClicked();
    void onPlayBtnClicked();

    Label* m_LbGameName = nullptr;
    Picture* m_PicGameLogo = nullptr;
    Picture* m_PicTip = nullptr;
    Picture* m_PicLoading = nullptr;
    Label* m_LbAwardDes = nullptr;
    Button* m_BtnDownload = nullptr;
    Button* m_btnPlay = nullptr;
    DownloadedPicture m_logo;
    std::string m_downloadUrl;  // with places for the device's identifiers
    std::string m_packageName;
};
