#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;
class Picture;
struct MsgPvpEnd;

// The player's place and prize in a match that is over.
class MsgBoxPvpResult : public MsgBoxBase {
  public:
    MsgBoxPvpResult() : MsgBoxBase("ui/huds/1280x720/MsgBoxPvpResult.xml") {}
    static MsgBoxPvpResult* getInstance();
    bool postAttachedFromXml() override;
    void setupUi(bool inMatchRoom, const MsgPvpEnd* end);

  private:
    Label* m_Lbl_Earn = nullptr;
    Label* m_Lbl_BetterLuck = nullptr;
    Picture* m_PicThemeIcon = nullptr;
    Label* m_Lbl_Rank = nullptr;
    Button* m_Btn_Ok = nullptr;
};
