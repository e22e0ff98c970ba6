/*
 * Passes subscriptions on to the message manager and withdraws them all when the handler is
 * destroyed.
 */
#include "net/IMsgHandler.h"

#include "net/IMsgMgr.h"

IMsgHandler::~IMsgHandler() { IMsgMgr::getInstance()->unsubscribeMessage(this); }

bool IMsgHandler::subscribeId(uint16_t id, std::function<void(IMsg*)> call) {
    return IMsgMgr::getInstance()->subscribeMessage(id, this, std::move(call));
}
