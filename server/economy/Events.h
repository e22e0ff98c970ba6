#pragma once

#include <cstdint>

#include "modules/game_events/HandlerEventsModule.h"

struct Account;

using EventType = HandlerEventsModule::EVENT_TYPE;

// The amount as the event of that type raises it, if one runs for him: the time bonus, the rewards of the rankings,
// and with a theme its experience and its jackpot.
int64_t withEvent(const Account& account, EventType type, int64_t amount, int32_t themeId = 0);
bool isOpenedByEvent(const Account& account, int32_t themeId);
int32_t getSaleSeconds(const Account& account, int32_t itemId);  // how long it is still on sale; 0 when it is not
