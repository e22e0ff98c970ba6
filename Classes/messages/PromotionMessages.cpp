#include "messages/PromotionMessages.h"

static const bool registered = registerMessages(PromotionMessages());
