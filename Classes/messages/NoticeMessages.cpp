#include "messages/NoticeMessages.h"

static const bool registered = registerMessages(NoticeMessages());
