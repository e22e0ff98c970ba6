#pragma once

#include <string>

#include "modules/msg_box/MsgBoxPool.h"
#include "modules/msg_box/SharedMsgBox.h"
#include "modules/msg_box/WrappedText.h"

class ToggleButton;

// A title, a message and up to four buttons. One is shared by everybody; who needs its own for a while takes it from
// the pool.
class MsgBoxCommon : public SharedMsgBox {
  public:
    enum UI_FLAG : uint32_t {
        FLAG_YES = 1,
        FLAG_NO = 2,
        FLAG_OK = 4,
        FLAG_CLOSE = 8,
        FLAG_CHECK_BOX = 16,
        FLAG_OK_CLOSE = FLAG_OK | FLAG_CLOSE,
        FLAG_YES_NO_CLOSE = FLAG_YES | FLAG_NO | FLAG_CLOSE,
    };
    // Translated when the first box is made.
    static std::string STR_YES;
    static std::string STR_OK;
    static std::string STR_NO;
    static std::string STR_CHECK_BOX;

    MsgBoxCommon();
    static MsgBoxCommon* getInstance();

    void setupUi(const std::string& message, const std::string& title, uint32_t flags = FLAG_OK,
                 const std::string& yesText = STR_YES, const std::string& okText = STR_OK,
                 const std::string& noText = STR_NO, const std::string& checkText = STR_CHECK_BOX,
                 bool checked = false);
    bool isChecked() const;
    void showNotice(const std::string& message);  // nothing to choose

    // A box for the caller alone, and back.
    static MsgBoxCommon* checkOutMsgBox() { return m_lMsgBox.checkOut(); }
    static bool checkInMsgBox(MsgBoxCommon* box) { return m_lMsgBox.checkIn(box); }

    void terminate() override;
    bool postAttachedFromXml() override;

  private:
    void arrange(float moreText, bool hasCheckBox);

    static inline MsgBoxPool<MsgBoxCommon> m_lMsgBox;

    Label* m_LblTitle = nullptr;
    Label* m_LblMessage = nullptr;
    Button* m_BtnYes = nullptr;
    Button* m_BtnOk = nullptr;
    Button* m_BtnNo = nullptr;
    Label* m_LblCheckBoxMsg = nullptr;
    ToggleButton* m_TgbCheckBox = nullptr;
    WrappedText m_message;
    float m_leastHeight = 0;  // with the shortest text and no check box
    float m_buttonsY = 0;
};
