#include "modules/in_game/HandlerFreeSpinControl.h"

#include "modules/role/HandlerRole.h"
#include "utils/OnlyOne.h"

HandlerFreeSpinControl* HandlerFreeSpinControl::getInstance() { return onlyOne<HandlerFreeSpinControl>(); }

bool HandlerFreeSpinControl::initialize() { return true; }

bool HandlerFreeSpinControl::reset() {
    resetFreeSpinState();
    return true;
}

void HandlerFreeSpinControl::initFreeSpinState(int freeCount) {
    m_freeCount = freeCount;
    m_notFreeSpinning = freeCount <= 0;
}

void HandlerFreeSpinControl::updateFreeSpinState(int freeCount) {
    m_notFreeSpinning = m_freeCount <= 0;
    m_freeCount = freeCount;
}

void HandlerFreeSpinControl::resetFreeSpinState() {
    m_notFreeSpinning = true;
    m_freeCount = 0;
    m_totalCoins = m_addCoinsBase = 0;
    m_bigWinMultiple = 0;
}

void HandlerFreeSpinControl::addFreeSpinCoins(int64_t coins) {
    m_addCoinsBase = m_totalCoins;
    m_totalCoins += coins;
}

void HandlerFreeSpinControl::setResultDisplayCoins() {
    HandlerRole::getInstance()->setAddCoinsForDisplay(m_totalCoins);
}
