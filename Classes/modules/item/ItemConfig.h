#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine {
class XmlElement;
}

// What each item is, as the server says, and how it looks, as "config/ItemConfig.xml" says.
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
    struct _ST_ITEM_PIC_ID {
        std::string picId;
        std::string bigPicId;
        std::string name;  // translated, like the next
        std::string desc;
    };

    virtual ~ItemConfig() = default;

    // 0 and empty for an unknown item.
    int getItemType(int itemId) const { return findConfig(itemId).type; }
    int getItemParam(int itemId) const { return findConfig(itemId).param; }
    const std::string& getItemPicID(int itemId) const { return findLook(itemId).picId; }
    const std::string& getItemBigPicID(int itemId) const { return findLook(itemId).bigPicId; }
    const std::string& getItemName(int itemId) const { return findLook(itemId).name; }
    const std::string& getItemdDesc(int itemId) const { return findLook(itemId).desc; }

    static bool isSpinAssItemType(int type);  // in use it helps the spins that follow
    static bool isInstantEffectItemType(int type) { return type == IT_INSTANT_EFFECT; }
    bool isSpinAssItem(int itemId) const { return isSpinAssItemType(getItemType(itemId)); }
    bool isInstantEffectItem(int itemId) const { return isInstantEffectItemType(getItemType(itemId)); }

    bool isSupportedItem(int itemId) const;  // this version of the game can show it
    const std::vector<int>& getSupportedItems() const { return m_supportedItems; }
    bool isPersisDisplayItem(int itemId) const;  // the boost panel shows it to who has none, too
    const std::vector<int>& getPersisDisplayItem() const { return m_persisDisplayItems; }

    void addItemConfig(int itemId, int type, int param) { m_items.insert({itemId, {type, param}}); }
    void clearItemConfig() { m_items.clear(); }
    void fromXml(const engine::XmlElement& root);
    static void readItemIds(std::vector<int>& ids, const std::string& text);

  private:
    _ST_ITEM_CONFIG findConfig(int itemId) const;
    const _ST_ITEM_PIC_ID& findLook(int itemId) const;

    std::map<int, _ST_ITEM_CONFIG> m_items;
    std::map<int, _ST_ITEM_PIC_ID> m_looks;
    std::vector<int> m_supportedItems;
    std::vector<int> m_persisDisplayItems;
};
