#pragma once

#include <cstdint>

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// The account is locked, and whom the player can write to. Only its button closes it.
class MsgBoxAccountFreeze : public MsgBoxBase {
  public:
    MsgBoxAccountFreeze();
    static MsgBoxAccountFreeze* getInstance();

    void setupUi(int64_t orvId);

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

  private:
    void onOk();

    Label* m_LblUnlock = nullptr;
    Button* m_BtnOk = nullptr;
};
