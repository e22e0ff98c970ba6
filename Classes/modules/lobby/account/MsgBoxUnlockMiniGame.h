#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// A theme that opens to players with a Facebook account, and the way to get one.
class MsgBoxUnlockMiniGame : public MsgBoxBase {
  public:
    MsgBoxUnlockMiniGame();
    static MsgBoxUnlockMiniGame* getInstance();

    void setupUi(int themeId) { m_themeId = themeId; }

    bool postAttachedFromXml() override;

  private:
    void onLoginWithFacebook();

    int m_themeId = 0;
    Panel* m_PanelContent = nullptr;
    Button* m_BtnLoginWithFacebook = nullptr;
};
