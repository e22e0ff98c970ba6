#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// What a bonus game has won.
class MsgBoxBonusGameAward2 : public MsgBoxBase {
  public:
    MsgBoxBonusGameAward2() : MsgBoxBase("ui/huds/1280x720/MsgBoxBonusGameAward2.xml") {}
    static MsgBoxBonusGameAward2* getInstance();

    void setupUi(int64_t total);

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

  private:
    void onOk();

    Label* m_LbTotalBonusCoins = nullptr;
    Button* m_BtnOk = nullptr;
};
