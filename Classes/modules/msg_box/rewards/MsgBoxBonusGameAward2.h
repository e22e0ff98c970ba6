/*
 * Declares the award box for a total that is already worked out.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// What a bonus game has won.
class MsgBoxBonusGameAward2 : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_COLLECT = 6 };

    MsgBoxBonusGameAward2() : MsgBoxBase("ui/huds/1280x720/MsgBoxBonusGameAward2.xml") {}
    static MsgBoxBonusGameAward2* getInstance();

    void setupUi(int64_t total);

    bool postAttachedFromXml() override;

  private:
    // Leaving by the back key still collects, just as the button does.
    void onBack() override { closeWith(BUTTON_COLLECT); }

    Label* m_LbTotalBonusCoins = nullptr;
};
