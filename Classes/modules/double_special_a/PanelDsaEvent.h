#pragma once

#include "events/IEvent.h"

// What the player chooses at the card table, raised by the panel where he does.
struct PanelDsaEvent : IEvent {
    explicit PanelDsaEvent(const std::string& id, int guess = -1, bool retry = false)
        : IEvent(id), guess(guess), retry(retry) {}
    int guess;
    bool retry;

    inline static const std::string CARD_SELECT = "CARD_SELECT";
    inline static const std::string RETRY_RESULT = "RETRY_RESULT";
    inline static const std::string REQUEST_CLOSE = "REQUEST_CLOSE";
    inline static const std::string PRE_CLOSE = "PRE_CLOSE";  // he takes what he has
};
