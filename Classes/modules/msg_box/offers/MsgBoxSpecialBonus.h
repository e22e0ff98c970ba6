#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/WaitingIcon.h"

class Picture;

// The offer that is on sale for a while. Each time it is shown it waits for the store's word on it.
class MsgBoxSpecialBonus : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_BUY = 6 };

    MsgBoxSpecialBonus() : MsgBoxBase("ui/huds/1280x720/special.xml") {}
    static MsgBoxSpecialBonus* getInstance();

    void setupUi(const std::string& timeLeft, const std::string& product, int64_t coins, float price);
    void removeLoadingAct();

    void terminate() override;
    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override { m_waitingIcon.stop(); }

  private:
    Label* m_LblTime = nullptr;
    Label* m_LblPoint = nullptr;
    Label* m_LblForOnly = nullptr;
    Label* m_LblPrice = nullptr;
    Button* m_BtnGetCoinsNow = nullptr;
    Picture* m_PicLoading = nullptr;
    WaitingIcon m_waitingIcon;
    std::string m_coinsFormat;
    std::string m_product;
};
