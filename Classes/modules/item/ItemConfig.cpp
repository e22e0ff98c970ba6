/*
 * Answers questions about items from two separate tables: looks, read from XML along with the
 * lists of supported and always displayed ids, and types with parameters, which reading the XML
 * leaves untouched. An id may therefore be known to one table and not to the other, and both
 * lookups answer with blank defaults for an unknown id.
 */
#include "modules/item/ItemConfig.h"

#include <algorithm>

#include "engine/files/Xml.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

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

bool ItemConfig::isSupportedItem(int itemId) const { return std::ranges::count(m_supportedItems, itemId) > 0; }

bool ItemConfig::isPersisDisplayItem(int itemId) const { return std::ranges::count(m_persisDisplayItems, itemId) > 0; }

void ItemConfig::fromXml(const engine::XmlElement& root) {
    // Emptied first so that a second load replaces the old contents and doesn't add to them.
    m_looks.clear();
    m_supportedItems.clear();
    m_persisDisplayItems.clear();
    for (const engine::XmlElement& item : root.getChildren("item")) {
        // Names and descriptions are translated now, so a change of language shows only after
        // another load.
        m_looks.insert(
            {item.getInt("id"),
             {item.getAttribute("picid"), item.getAttribute("bigpicid"),
              locateGetTranslation(item.getAttribute("name")), locateGetTranslation(item.getAttribute("desc"))}});
    }
    readItemIds(m_supportedItems, root.getChild("supportItem").getAttribute("ids"));
    readItemIds(m_persisDisplayItems, root.getChild("persisDisplayItem").getAttribute("ids"));
}

void ItemConfig::readItemIds(std::vector<int>& ids, const std::string& text) {
    std::vector<std::string> numbers;
    StringUtil::splitString(numbers, text, ",");
    for (const std::string& number : numbers) StringUtil::str2int(ids.emplace_back(), number);
}

ItemConfig::_ST_ITEM_CONFIG ItemConfig::findConfig(int itemId) const {
    auto found = m_items.find(itemId);
    return found == m_items.end() ? _ST_ITEM_CONFIG() : found->second;
}

const ItemConfig::_ST_ITEM_PIC_ID& ItemConfig::findLook(int itemId) const {
    // Static because a reference is returned: it has to outlive the call.
    static const _ST_ITEM_PIC_ID none;
    auto found = m_looks.find(itemId);
    return found == m_looks.end() ? none : found->second;
}
