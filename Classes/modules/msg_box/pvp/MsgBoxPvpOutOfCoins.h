#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// The player has spun all credits away, and the match goes on.
class MsgBoxPvpOutOfCoins : public MsgBoxBase {
  public:
    MsgBoxPvpOutOfCoins() : MsgBoxBase("ui/huds/1280x720/MsgBoxPvpOutOfCoins.xml") {}
    static MsgBoxPvpOutOfCoins* getInstance();
    bool postAttachedFromXml() override;
    void setupUi();
    void updateTime();

  private:
    void onStay() { close(); }
    void onBackToLobby();

    Label* m_Lbl_Rank = nullptr;
    Label* m_Lbl_Remain = nullptr;
};
