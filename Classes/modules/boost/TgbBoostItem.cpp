/*
 * Shows one boost with its picture and count, or a label for an empty place. Setting an item and
 * binding the layout both end in updateItem(), which can be repeated whenever the counts change.
 */
#include "modules/boost/TgbBoostItem.h"

#include "modules/boost/BoostCounts.h"
#include "modules/item/HandlerItem.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<TgbBoostItem, ToggleButtonParser>("TgbBoostItem");

bool TgbBoostItem::postAttachedFromXml() {
    bind(m_PicNormal, "m_PanelNormal/m_PicNormal");
    bind(m_LblComming, "m_PanelNormal/m_LblComming");
    bind(m_LblBoostCount, "m_LblBoostCount");
    updateItem();
    return true;
}

void TgbBoostItem::setItemId(int itemId) {
    m_itemId = itemId;
    updateItem();
}

void TgbBoostItem::updateItem() {
    const bool hasItem = m_itemId != 0;
    showIfPresent(m_LblComming, !hasItem);
    showIfPresent(m_PicNormal, hasItem);
    showIfPresent(m_LblBoostCount, hasItem);
    // A place can be pressed if it shows enough for one spin: at a cost of 3, a count of 2
    // disables it.
    setEnable(hasItem && BoostCounts::getShown(m_itemId) >= BoostCounts::getSpinCost(m_itemId));
    if (!hasItem) return;
    if (m_PicNormal) m_PicNormal->setPieceInfo(HandlerItem::getInstance()->getItemPicID(m_itemId));
    setTextIfPresent(m_LblBoostCount, std::to_string(BoostCounts::getShown(m_itemId)));
}
