#include "modules/lobby/HandlerNews.h"

#include "utils/OnlyOne.h"

HandlerNews* HandlerNews::getInstance() { return onlyOne<HandlerNews>(); }

bool HandlerNews::initialize() {
    m_newsIds.clear();
    m_unreadIds.clear();
    m_readIds.clear();
    m_isRequested = false;
    return true;
}

void HandlerNews::reset() {
    initialize();
    dispatchEvent(HandlerNewsEvent(HandlerNewsEvent::NEWS_UPDATE));
}
