#include "modules/top_bar/PanelInsurance.h"

#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/role/HandlerRole.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelInsurance, PanelParser>("PanelInsurance");

void PanelInsurance::initInsurance() {
    HandlerAutoGrowingCoin::getInstance()->registerEvent(HandlerAutoGrowingCoinEvent::AUTO_COIN_RECOVER_NOTIFY, this,
                                                         &PanelInsurance::onCoinsRefilled);
}

void PanelInsurance::onCoinsRefilled() {
    auto* role = HandlerRole::getInstance();
    role->decAddCoinsForDisplay(HandlerAutoGrowingCoin::getInstance()->getAutoRecoverValue());
    role->notifyCoinsUpdate();
}
