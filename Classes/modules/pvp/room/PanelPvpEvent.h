#pragma once

#include "events/IEvent.h"

struct PanelPvpEvent : IEvent {
    explicit PanelPvpEvent(const std::string& id, int place = 0) : IEvent(id), place(place) {}
    int place;

    inline static const std::string PLAYER_SELECTED = "PLAYER_SELECTED";              // by a row
    inline static const std::string CLICK_RETURN_TO_LOBBY = "CLICK_RETURN_TO_LOBBY";  // the title bar asks the gateway
};
