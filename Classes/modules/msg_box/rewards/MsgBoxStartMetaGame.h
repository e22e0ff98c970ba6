#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class ToggleButton;

// The rules of the meta game's board, until the player has seen enough of them.
class MsgBoxStartMetaGame : public MsgBoxBase {
  public:
    MsgBoxStartMetaGame() : MsgBoxBase("ui/huds/1280x720/MsgBoxStartMetaGame.xml") {}
    static MsgBoxStartMetaGame* getInstance();

    bool postAttachedFromXml() override;

  private:
    void onToggled();

    ToggleButton* m_TB = nullptr;
};
