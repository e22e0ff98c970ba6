#pragma once

#include <utility>
#include <variant>

#include "modules/msg_box/MsgBoxATL.h"

// What waits in the pop-up sequencer: the one box of a class, and what it is to show when its turn comes.
//
//     class NewsMsgATL : public PopUpATL<NewsMsgATL, MsgBoxNews, std::string> {
//         using PopUpATL::PopUpATL;
//         void setupBox() override { box().setupUi(m_info); }
//     };
template <class PopUp, class Box, class Info = std::monostate>
class PopUpATL : public MsgBoxATL {
  public:
    using INFO_tag = Info;

    PopUpATL(const std::string& name, Info info) : MsgBoxATL(Box::getInstance(), name), m_info(std::move(info)) {}
    static PopUp* createATL(const std::string& name, Info info = {}) { return new PopUp(name, std::move(info)); }

  protected:
    Box& box() const { return *static_cast<Box*>(getBox()); }

    const Info m_info;
};
