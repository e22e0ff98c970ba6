#pragma once

#include "messages/ItemMessages.h"
#include "modules/item/ItemConfig.h"
#include "net/IMsgHandler.h"

struct HandlerItemEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ITEM_CFG_INIT = "ITEM_CFG_INIT";
};

// The player's items. It knows what each is; none is held or in use.
class HandlerItem : public IMsgHandler {
  public:
    static HandlerItem* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    const ItemConfig& getItemConfig() const { return m_itemConfig; }
    int getItemType(int itemId) const { return m_itemConfig.getItemType(itemId); }
    int64_t getItemParam(int itemId) const { return m_itemConfig.getItemParam(itemId); }
    int getSpinAssItemInUse() const { return m_spinAssItemInUse; }  // the boost that helps every spin; 0 for none

  private:
    void onItemConfig(const MsgItemConifg& message);

    ItemConfig m_itemConfig;
    int m_spinAssItemInUse = 0;
};
