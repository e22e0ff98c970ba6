/*
 * Declares the earned coins box; the button only reports, and closing is left to the code that
 * opened it.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// Coins that the player has earned. Its owner closes it.
class MsgBoxEarnCoins : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_COLLECT = 6 };

    // Unlike the other reward boxes here, this one passes a box type to the base.
    MsgBoxEarnCoins() : MsgBoxBase("ui/huds/1280x720/MsgBoxEarnCoins.xml", TYPE_LEVEL_UP) {}
    static MsgBoxEarnCoins* getInstance();

    void setupUi(const std::string& title, int64_t coins);

    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override;

  private:
    Label* m_LbTitle = nullptr;
    Label* m_LbCoins = nullptr;
};
