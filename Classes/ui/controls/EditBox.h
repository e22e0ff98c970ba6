#pragma once

#include "ui/controls/Label.h"

// Shows what the player entered in the host's input box.
class EditBox : public Label {
  public:
    enum EDIT_BOX_STATE : uint32_t {
        EDIT_BOX_STATE_PASSWORD = 1,
        EDIT_BOX_STATE_EMAIL = 2,
        EDIT_BOX_STATE_NUMERIC = 4,
    };
    static constexpr int MAX_LENGTH = 128;

    explicit EditBox(IWindow* parent = nullptr) : Label(parent) {}

    bool setText(const std::string& text) override;
    const std::string& getText() const override { return m_entered; }
    void onTouchEnd(const Point& point) override;
    void onChar(const std::string& text) override;

    void setTips(const std::string& hint);  // shown as long as there is no text
    const std::string& getTips() const { return m_tips; }
    bool setEditBoxState(uint32_t bits, bool on);
    bool checkEditBoxState(uint32_t bits) const { return (m_editState & bits) == bits; }

  private:
    void updateLabel();

    std::string m_tips;
    std::string m_entered;
    uint32_t m_editState = 0;
};
