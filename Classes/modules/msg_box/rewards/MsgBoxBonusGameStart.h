#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;
class Picture;

// Says what a bonus game is about, before it begins.
class MsgBoxBonusGameStart : public MsgBoxBase {
  public:
    MsgBoxBonusGameStart() : MsgBoxBase("ui/huds/1280x720/MsgBoxBonusGameStart.xml") {}
    static MsgBoxBonusGameStart* getInstance();

    // The background is a picture file; the style "bs_" and its bare name shows it.
    void setupUi(const std::string& welcome, const std::string& description, const std::string& background);

    bool postAttachedFromXml() override;
    bool onKeyPressed(int /*key*/) override { return true; }

  private:
    void onStart();

    Picture* m_PicBg = nullptr;
    Label* m_LblWelcome = nullptr;
    Label* m_LblDesc = nullptr;
    Button* m_BtnStart = nullptr;
};
