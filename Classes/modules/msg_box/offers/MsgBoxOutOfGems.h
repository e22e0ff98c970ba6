#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// The player has too few gems to reset the board of the meta game.
class MsgBoxOutOfGems : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_BUY = 6 };

    MsgBoxOutOfGems() : MsgBoxBase("ui/huds/1280x720/MsgBoxOutOfGems.xml") {}
    static MsgBoxOutOfGems* getInstance();

    void updateUi(int gems);

    bool postAttachedFromXml() override;

  private:
    void onBack() override { close(); }

    Label* m_LbResetDes = nullptr;
};
