/*
 * Fills a general message box whose texts, buttons and check box are chosen anew for each use.
 * setupUi() sets the controls and fits the message, then arrange() moves what lies below the text
 * and resizes the box. Both build on the controls and measures that postAttachedFromXml() takes
 * from the layout.
 */
#include "modules/msg_box/MsgBoxCommon.h"

#include "ui/controls/ToggleButton.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

std::string MsgBoxCommon::STR_YES;
std::string MsgBoxCommon::STR_OK;
std::string MsgBoxCommon::STR_NO;
std::string MsgBoxCommon::STR_CHECK_BOX;

MsgBoxCommon::MsgBoxCommon() : SharedMsgBox("ui/huds/1280x720/MsgBoxCommon.xml") {
    // STR_OK marks that the shared texts are filled, so later boxes skip the lookups.
    if (!STR_OK.empty()) return;
    STR_YES = locateGetTranslation("Yes");
    STR_OK = locateGetTranslation("OK");
    STR_NO = locateGetTranslation("No");
    STR_CHECK_BOX = locateGetTranslation("DON'T SHOW THIS MESSAGE AGAIN");
}

MsgBoxCommon* MsgBoxCommon::getInstance() { return onlyOne<MsgBoxCommon>(); }

void MsgBoxCommon::terminate() {
    SharedMsgBox::terminate();
    if (this == getInstance()) m_lMsgBox.clear();
}

// Its buttons are silent. Whoever is told may show the shared box again; it closes all the same.
bool MsgBoxCommon::postAttachedFromXml() {
    bind(m_LblTitle, "m_LblTitle");
    bind(m_LblMessage, "m_LblMessage");
    bind(m_LblCheckBoxMsg, "m_LblCheckBoxMsg");
    bind(m_TgbCheckBox, "m_TgbCheckBox");
    m_BtnYes = bindButton("m_BtnYes", MsgBoxEvent::BUTTON_YES, CLOSES_AFTER);
    m_BtnOk = bindButton("m_BtnOk", MsgBoxEvent::BUTTON_OK, CLOSES_AFTER);
    m_BtnNo = bindButton("m_BtnNo", MsgBoxEvent::BUTTON_NO, CLOSES_AFTER);
    m_BtnClose = bindButton("m_BtnClose", MsgBoxEvent::BUTTON_CLOSE, CLOSES_AFTER);
    m_message.attach(m_LblMessage);
    // This height and the buttons' position are the fixed base for arrange(), so repeated setups
    // don't add up.
    m_leastHeight = getSize().height;
    if (m_BtnOk) m_buttonsY = m_BtnOk->getPosition().y;
    return true;
}

void MsgBoxCommon::setupUi(const std::string& message, const std::string& title, uint32_t flags,
                           const std::string& yesText, const std::string& okText, const std::string& noText,
                           const std::string& checkText, bool checked) {
    // The texts are captured by value, so the closure doesn't depend on the caller's strings.
    fill([=, this] {
        m_LblTitle->setText(title);
        m_BtnYes->setText(yesText);
        m_BtnOk->setText(okText);
        m_BtnNo->setText(noText);
        m_LblCheckBoxMsg->setText(checkText);
        m_TgbCheckBox->setChecked(checked, false);
        m_BtnYes->setVisible(flags & FLAG_YES);
        m_BtnNo->setVisible(flags & FLAG_NO);
        m_BtnOk->setVisible(flags & FLAG_OK);
        m_BtnClose->setVisible(flags & FLAG_CLOSE);
        m_LblCheckBoxMsg->setVisible(flags & FLAG_CHECK_BOX);
        m_TgbCheckBox->setVisible(flags & FLAG_CHECK_BOX);
        arrange(m_message.setAndFit(message), flags & FLAG_CHECK_BOX);
    });
}

// With 40 more text and a check box, the check box row moves down by 40, and the buttons and the
// lower edge by 100. Without one, both move by 40.
void MsgBoxCommon::arrange(float moreText, bool hasCheckBox) {
    constexpr float CHECK_BOX_ROW = 60;
    const auto place = [](IWindow* window, float y) { window->setPosition(window->getPosition().x, y); };
    place(m_TgbCheckBox, m_buttonsY + moreText);
    place(m_LblCheckBoxMsg, m_buttonsY + moreText);
    const float more = moreText + (hasCheckBox ? CHECK_BOX_ROW : 0);
    // Hidden buttons move too, so all three stay in one row whichever of them the flags show.
    for (Button* button : {m_BtnYes, m_BtnOk, m_BtnNo}) place(button, m_buttonsY + more);
    resize(m_leastHeight + more);
}

void MsgBoxCommon::showNotice(const std::string& message) {
    setupUi(message, locateGetTranslation("Notice"));
    show();
}

// Reads the control itself, so ask before the next setupUi() sets the tick anew or terminate()
// removes the control.
bool MsgBoxCommon::isChecked() const { return m_TgbCheckBox->isChecked(); }
