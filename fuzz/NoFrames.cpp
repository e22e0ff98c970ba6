// Takes the place of the engine where the message layer is built by itself: no frames pass, so the queue is dispatched
// by hand, and no scripts run.
#include "net/ScheduleProxy.h"
#include "platform/IUiInterface.h"

ScheduleProxy::~ScheduleProxy() = default;
void ScheduleProxy::unscheduleUpdate() {}
void ScheduleProxy::start(float interval) {}

IUiInterface* IUiInterface::getInstance() { return nullptr; }
