#include "modules/item/HandlerItem.h"

#include "utils/OnlyOne.h"

HandlerItem* HandlerItem::getInstance() { return onlyOne<HandlerItem>(); }

bool HandlerItem::initialize() { return subscribe(&HandlerItem::onItemConfig); }

bool HandlerItem::reset() {
    m_spinAssItemInUse = 0;
    return true;
}

void HandlerItem::onItemConfig(const MsgItemConifg& message) {
    m_itemConfig.clearItemConfig();
    for (auto& item : message.items) m_itemConfig.addItemConfig(item.itemId, item.itemType, item.itemParam);
    dispatchEvent(HandlerItemEvent(HandlerItemEvent::ITEM_CFG_INIT));
}
