#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// What the board of the meta game has paid.
class MsgboxMetagameAward : public MsgBoxBase {
  public:
    MsgboxMetagameAward() : MsgBoxBase("ui/huds/1280x720/MsgBoxMetaGameAward.xml") {}
    static MsgboxMetagameAward* getInstance();

    void setupUi(int multiplier, int64_t bet);

    bool postAttachedFromXml() override;

  private:
    Label* m_LbAwardCoins = nullptr;
    Label* m_LbFormulas = nullptr;
};
