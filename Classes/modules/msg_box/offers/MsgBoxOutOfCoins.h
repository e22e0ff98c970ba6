#pragma once

#include "modules/msg_box/MsgBoxCommon.h"

// The player has no coins for a spin. It tells so; there is nothing to buy in it.
class MsgBoxOutOfCoins : public MsgBoxCommon {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_BACK_TO_GAME = 6, BUTTON_BUY = 7, BUTTON_BUY_NOW = 8 };

    static MsgBoxOutOfCoins* getInstance();

    void showBankrupcyprotect(const std::string& text);  // with what was granted
    void showRechargeUi(const std::string& text);
    const std::string& getPcId() const { return m_productId; }  // of the offer that is shown

  private:
    std::string m_productId;
};
