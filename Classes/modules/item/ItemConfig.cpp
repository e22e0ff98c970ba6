#include "modules/item/ItemConfig.h"

bool ItemConfig::isSpinAssItemType(int type) {
    switch (type) {
        case IT_MULTIPLIER_BOOST:
        case IT_BOOST_7:
        case IT_BOOST_8:
        case IT_BOOST_9:
        case IT_MULTIPLIER_BOOST_12:
            return true;
        default:
            return false;
    }
}

ItemConfig::_ST_ITEM_CONFIG ItemConfig::find(int itemId) const {
    auto found = m_items.find(itemId);
    return found == m_items.end() ? _ST_ITEM_CONFIG() : found->second;
}
