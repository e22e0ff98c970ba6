#include "modules/mall/HandlerRecharge.h"

#include "messages/HostBillingMessages.h"
#include "platform/ISystemUtil.h"
#include "utils/OnlyOne.h"

HandlerRecharge* HandlerRecharge::getInstance() { return onlyOne<HandlerRecharge>(); }

bool HandlerRecharge::initialize() { return true; }

bool HandlerRecharge::reset() {
    m_isPurchasePending = false;
    return true;
}

bool HandlerRecharge::requestBilling(const std::string& productId) {
    MsgBillingRequest request;
    request.productId = productId;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
    m_isPurchasePending = true;
    return true;
}
