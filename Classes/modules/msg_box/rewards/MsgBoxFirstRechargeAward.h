/*
 * Declares the first purchase gift box. It stores no award data itself: setupUi and updateButtons
 * read HandlerMise each time they run.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// The gift that comes with the first purchase.
class MsgBoxFirstRechargeAward : public MsgBoxBase {
  public:
    MsgBoxFirstRechargeAward() : MsgBoxBase("ui/huds/1280x720/MsgBoxFirstRechargeAward.xml") {}
    static MsgBoxFirstRechargeAward* getInstance();

    void setupUi();

    void terminate() override;
    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override;

  private:
    void updateButtons();
    void onGetCoins();
    void onCollect();

    Label* m_LbCoins = nullptr;
    Label* m_LbBoosts = nullptr;
    // Shares its place in the flow with the collect button; updateButtons shows one of them.
    Button* m_BtnGetCoinsNow = nullptr;
    Button* m_BtnCollectRewards = nullptr;
};
