#include "modules/mise/HandlerMise.h"

#include "engine/base/Clock.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

HandlerMise* HandlerMise::getInstance() { return onlyOne<HandlerMise>(); }

HandlerMise::~HandlerMise() = default;

bool HandlerMise::initialize() {
    m_sessionId = std::to_string(engine::Clock::nowSeconds());
    return true;
}

bool HandlerMise::reset() {
    dispatchEvent(HandlerMiseEvent(HandlerMiseEvent::RESET_GAME));
    return true;
}

void HandlerMise::platformLog(int step) { LogUtil::getInstance()->debug("start-up step %d", step); }
