#pragma once

#include <memory>
#include <vector>

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/promotions/PanelQvaPromotion.h"

class ScrollContainer;

// The studio's other games, side by side; a single one gets a page of its own.
class MsgboxQvaPromotion : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_DOWNLOAD = 6, BUTTON_PLAY = 7 };

    MsgboxQvaPromotion() : MsgBoxBase("ui/huds/1280x720/MsgBoxQVAPromotion.xml") {}
    static MsgboxQvaPromotion* getInstance();

    void setPromotionInfon();
    void updateAppInstalledState();

    void terminate() override;
    bool postAttachedFromXml() override;
    void onShow() override;

  private:
    PanelQvaPromotion* addEntry();
    void onDownload() { closeWith(BUTTON_DOWNLOAD); }
    void onPlay() { closeWith(BUTTON_PLAY); }

    ScrollContainer* m_ScrollContainer1 = nullptr;
    PanelQvaPromotion* m_PanelQvaPromotionOnlyOne = nullptr;
    std::unique_ptr<PanelQvaPromotion> m_template;  // null when the layout lacks something
    Point m_firstPosition;
    float m_step = 0;                           // from one entry to the next
    std::vector<PanelQvaPromotion*> m_entries;  // one for each game
};
