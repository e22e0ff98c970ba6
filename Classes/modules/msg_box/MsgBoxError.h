#pragma once

#include <string>

#include "modules/msg_box/SharedMsgBox.h"
#include "modules/msg_box/WrappedText.h"

// An error that the player may want help with.
class MsgBoxError : public SharedMsgBox {
  public:
    static std::string STR_OK;  // translated when the box is made

    MsgBoxError();
    static MsgBoxError* getInstance();

    // Without an error id none is shown.
    void setupUi(const std::string& title, const std::string& errorId, const std::string& description,
                 const std::string& okText = STR_OK);

    bool postAttachedFromXml() override;

  private:
    void onLiveSupport();

    Label* m_LblTitle = nullptr;
    Panel* m_PanelContent = nullptr;
    Label* m_LbErrorId = nullptr;
    Label* m_LbErrorDes = nullptr;
    Button* m_BtnLiveSupport = nullptr;
    Button* m_BtnOk = nullptr;
    WrappedText m_description;
    float m_moreText = 0;  // than the layout has room for
};
