/*
 * Answers questions about boost counts by asking the item, theme and boost panel singletons each
 * time, and stores nothing itself.
 */
#include "modules/boost/BoostCounts.h"

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/item/HandlerItem.h"

int BoostCounts::getHeld(int itemId) { return HandlerItem::getInstance()->getItemNum(itemId); }

int64_t BoostCounts::getShown(int itemId) {
    const auto* button = PanelBoostMainNew::getInstance();
    // Without the boost panel just the held items count. The sum is widened to 64 bits before
    // adding.
    return int64_t{getHeld(itemId)} + (button ? button->getNumSpinAssItemsBeingUsed(itemId) : 0);
}

int BoostCounts::getSpinCost(int itemId) {
    return HandlerTheme::getInstance()->getNumItemToBeConsumed(HandlerItem::getInstance()->getItemType(itemId));
}
