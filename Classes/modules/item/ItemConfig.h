#pragma once

#include <cstdint>
#include <map>

// What each item is, as the server says.
class ItemConfig {
  public:
    enum ITEM_TYPE {
        IT_NONE = 0,
        IT_MULTIPLIER_BOOST = 1,
        IT_COINS = 2,
        IT_INSTANT_EFFECT = 6,
        IT_BOOST_7 = 7,
        IT_BOOST_8 = 8,
        IT_BOOST_9 = 9,
        IT_EXP = 10,
        IT_STAR_EXP = 11,
        IT_MULTIPLIER_BOOST_12 = 12,
        IT_SHOP_ITEM = 13,
        IT_MINUTES = 14,
    };
    struct _ST_ITEM_CONFIG {
        int type = IT_NONE;
        int param = 0;  // what one piece is worth
    };

    int getItemType(int itemId) const { return find(itemId).type; }
    int getItemParam(int itemId) const { return find(itemId).param; }
    static bool isSpinAssItemType(int type);  // in use it helps the spins that follow
    static bool isInstantEffectItemType(int type) { return type == IT_INSTANT_EFFECT; }
    bool isSpinAssItem(int itemId) const { return isSpinAssItemType(getItemType(itemId)); }
    bool isInstantEffectItem(int itemId) const { return isInstantEffectItemType(getItemType(itemId)); }

    void addItemConfig(int itemId, int type, int param) { m_items.insert({itemId, {type, param}}); }
    void clearItemConfig() { m_items.clear(); }

  private:
    _ST_ITEM_CONFIG find(int itemId) const;

    std::map<int, _ST_ITEM_CONFIG> m_items;
};
