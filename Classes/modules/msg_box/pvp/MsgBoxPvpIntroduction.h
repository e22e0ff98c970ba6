#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class ToggleButton;

// An explanation that the player may ask not to be shown again.
class MsgBoxDismissible : public MsgBoxBase {
  protected:
    MsgBoxDismissible(std::string layoutFile, int setting) : MsgBoxBase(std::move(layoutFile)), m_setting(setting) {}
    void bindChoice(const std::string& togglePath, const std::string& buttonPath);

  private:
    void onOk();

    int m_setting;
    ToggleButton* m_toggle = nullptr;
};

// How a PvP match goes.
class MsgBoxPvpIntroduction : public MsgBoxDismissible {
  public:
    MsgBoxPvpIntroduction();
    static MsgBoxPvpIntroduction* getInstance();
    bool postAttachedFromXml() override;
};

// What fire and ice are.
class MsgBoxPvpBuffIntroduction : public MsgBoxDismissible {
  public:
    MsgBoxPvpBuffIntroduction();
    static MsgBoxPvpBuffIntroduction* getInstance();
    bool postAttachedFromXml() override;
};
