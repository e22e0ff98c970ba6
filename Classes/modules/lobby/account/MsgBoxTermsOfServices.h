#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// What a new player agrees to. It comes back at every login until he has.
class MsgBoxTermsOfServices : public MsgBoxBase {
  public:
    MsgBoxTermsOfServices();
    static MsgBoxTermsOfServices* getInstance();

    bool postAttachedFromXml() override;

  private:
    void onTermsOfService();
    void onOk();

    Button* m_BtnTermsOfService = nullptr;
    Button* m_BtnOk = nullptr;
};
