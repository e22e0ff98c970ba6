#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// The platform's account has been played with before. The player may change to it, or stay a guest.
class MsgBoxWelcomeBack : public MsgBoxBase {
  public:
    static constexpr uint32_t BUTTON_SIGN_IN = 6;

    MsgBoxWelcomeBack() : MsgBoxBase("ui/huds/1280x720/MsgBoxWelcomeBack.xml") {}
    static MsgBoxWelcomeBack* getInstance();

    void setupUi(const std::string& platformName, uint32_t level, uint32_t unlockedThemes);

    bool postAttachedFromXml() override;

  private:
    void onPlayAsGuest() { close(); }

    Label* m_LbMsgDes = nullptr;
    Label* m_LbLv = nullptr;
    Label* m_LbUnlockedNum = nullptr;
};
