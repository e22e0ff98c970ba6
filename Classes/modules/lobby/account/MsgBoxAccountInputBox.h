#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class EditBox;
class Label;

// Account and password, for an account that there is or for a new one. It closes with what can be sent.
class MsgBoxAccountInputBox : public MsgBoxBase {
  public:
    enum MODE { MODE_SIGN_IN = 0, MODE_SIGN_UP = 1 };

    MsgBoxAccountInputBox();
    static MsgBoxAccountInputBox* getInstance();

    void setupUi(MODE mode);
    void reset();
    MODE getMode() const { return m_mode; }
    std::string getEmail() const;
    std::string getPassword() const;

    bool postAttachedFromXml() override;

  private:
    void onReset();
    void onOk();
    bool checkAccount() const;
    bool checkPassword();

    Label* m_LblTitle = nullptr;
    EditBox* m_EdtAccount = nullptr;
    EditBox* m_EdtPassword = nullptr;
    Button* m_BtnReset = nullptr;
    Button* m_BtnOk = nullptr;
    MODE m_mode = MODE_SIGN_IN;
};
