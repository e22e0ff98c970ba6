#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>

#include "timeline/TimeLine.h"

using PopUpFactory = std::function<TimeLine*(const std::any& data)>;
std::map<std::string, PopUpFactory>& getPopUpFactories();

// Lets the pop-up sequencer make a timeline that shows a box. One line in the source file of its class, with what it is
// told, if it is told anything:
//
//     static const bool registered = registerPopUp<PushAwardMsgATL, MsgNotifyPushRewardInfo>("PushAwardMsgATL");
//
// The class has a static createATL(name, data) or createATL(name); null means that there is nothing to show.
template <class PopUp, class Data = void>
bool registerPopUp(const std::string& name) {
    return getPopUpFactories()
        .emplace(name,
                 [name](const std::any& data) -> TimeLine* {
                     if constexpr (std::is_void_v<Data>) {
                         return PopUp::createATL(name);
                     } else {
                         return PopUp::createATL(name, std::any_cast<const Data&>(data));
                     }
                 })
        .second;
}
