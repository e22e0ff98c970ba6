#include "modules/game_events/HandlerEventsModule.h"

#include "utils/OnlyOne.h"

HandlerEventsModule* HandlerEventsModule::getInstance() { return onlyOne<HandlerEventsModule>(); }
