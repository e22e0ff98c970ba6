#pragma once

#include <cstdint>
#include <string>

#include "events/EventCallback.h"
#include "modules/msg_box/MsgBoxATL.h"

// Shows a common box of its own and ends when that closes.
class MsgBoxCommonATL : public MsgBoxATL {
  public:
    struct INFO_tag {
        std::string message;
        std::string title;
        uint32_t flags = 0;
        std::string yesText;
        std::string okText;
        std::string noText;
        std::string checkText;
        bool checked = false;
        EventCallback callback;  // told how it closed
    };

    MsgBoxCommonATL(const std::string& name, INFO_tag info);

    void setCallback(const EventCallback& callback) { m_info.callback = callback; }

  protected:
    ~MsgBoxCommonATL() override;

  private:
    void setupBox() override;
    void onReported(uint32_t code) override;

    INFO_tag m_info;
};
