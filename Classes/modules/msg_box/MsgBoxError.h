#pragma once

#include <string>

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// An error that the player may want help with.
class MsgBoxError : public MsgBoxBase {
  public:
    static std::string STR_OK;  // translated when the box is made

    MsgBoxError();
    static MsgBoxError* getInstance();

    // Without an error id none is shown.
    void setupUi(const std::string& title, const std::string& errorId, const std::string& description,
                 const std::string& okText = STR_OK);

    bool postAttachedFromXml() override;

  private:
    void onOk();
    void onLiveSupport();

    Label* m_LblTitle = nullptr;
    Panel* m_PanelContent = nullptr;
    Label* m_LbErrorId = nullptr;
    Label* m_LbErrorDes = nullptr;
    Button* m_BtnLiveSupport = nullptr;
    Button* m_BtnOk = nullptr;
};
