#include "ui/controls/EditBox.h"

#include <utility>

#include "platform/IUiInterface.h"
#include "ui/UiSystem.h"
#include "utils/Utf8.h"

bool EditBox::setText(const std::string& text) {
    m_entered = text;
    updateLabel();
    return true;
}

void EditBox::setTips(const std::string& hint) {
    m_tips = hint;
    updateLabel();
}

bool EditBox::setEditBoxState(uint32_t bits, bool on) {
    const uint32_t state = on ? m_editState | bits : m_editState & ~bits;
    if (std::exchange(m_editState, state) == state) return false;
    updateLabel();
    return true;
}

void EditBox::updateLabel() {
    const bool hidden = checkEditBoxState(EDIT_BOX_STATE_PASSWORD);
    Label::setText(m_entered.empty() ? m_tips : hidden ? std::string(m_entered.size(), '*') : m_entered);
}

void EditBox::onTouchEnd(const Point& /*point*/) {
    UiSystem::getInstance()->setFocusedWindow(this);
    const auto mode = checkEditBoxState(EDIT_BOX_STATE_NUMERIC) ? IUiInterface::INPUT_BOX_MODE_NUMERIC
                      : checkEditBoxState(EDIT_BOX_STATE_EMAIL) ? IUiInterface::INPUT_BOX_MODE_EMAIL
                                                                : IUiInterface::INPUT_BOX_MODE_SINGLE_LINE;
    const auto flag = checkEditBoxState(EDIT_BOX_STATE_PASSWORD) ? IUiInterface::INPUT_BOX_FLAG_PASSWORD
                                                                 : IUiInterface::INPUT_BOX_FLAG_SENSITIVE;
    // The player may take longer than this box lives.
    const auto setAnswer = [box = LivePtr<EditBox>(this)](const std::string& text, void*) {
        if (box) box->setText(text);
    };
    IUiInterface::getInstance()->showInputBox(m_tips, m_entered, mode, flag, MAX_LENGTH, setAnswer, nullptr);
}

void EditBox::onChar(const std::string& text) {
    if (text == "\b") {
        m_entered.resize(utf8::lastCharacter(m_entered));
    } else {
        m_entered += text;
    }
    updateLabel();
}
