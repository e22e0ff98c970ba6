#pragma once

#include "events/IEvent.h"
#include "messages/MiniGameMessages.h"

// Of the pick bonus in Age of Steam.
struct HandlerMiniAgeOfSteamEvent : IEvent {
    using IEvent::IEvent;

    inline static const std::string ENTER_MINI_AGEOFSTEAM_RET = "ENTER_MINI_AGEOFSTEAM_RET";
    inline static const std::string END_MINI_AGEOFSTEAM_RET = "END_MINI_AGEOFSTEAM_RET";
    // Raised by HandlerMiniGame, and the only one with an answer.
    inline static const std::string MINI_AGEOFSTEAM_CHOICE_SELECT = "MINI_AGEOFSTEAM_CHOICE_SELECT";

    MsgMiniGameChoiceBetReturn answer;
};
