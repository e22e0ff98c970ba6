#include "messages/PlantMessages.h"

static const bool registered = registerMessages(PlantMessages());
