#pragma once

#include <map>

#include "messages/PlantMessages.h"
#include "net/IMsgHandler.h"

struct HandlerPlantEvent : IEvent {
    HandlerPlantEvent(const std::string& id, const IMsg* message) : IEvent(id), message(message) {}
    const IMsg* message;  // that caused it

    inline static const std::string PLANT_INIT = "PLANT_INIT";
    inline static const std::string PLANUT_UNLOCK = "PLANUT_UNLOCK";
    inline static const std::string PLANT_UPDATE = "PLANT_UPDATE";
    inline static const std::string PLANT_HARVEST_RETURN = "PLANT_HARVEST_RETURN";
};

// The plants that can be harvested for coins. No window shows them: what the server says is only kept, from one login
// to the next.
class HandlerPlant : public IMsgHandler {
  public:
    struct PLANT_STATE {
        uint32_t plantId = 0;
        int8_t state = 0;
        int32_t plantValue = 0;
        int64_t sinceMicroseconds = 0;  // when it came, or was last harvested
        int32_t remainSeconds = 0;
    };

    static HandlerPlant* getInstance();
    bool initialize() override;
    void terminate() override;
    bool reset() override { return true; }

    bool isInit() const { return m_isInit; }
    const PLANT_STATE* getPlantState(uint32_t plantId) const;  // null for an unknown one
    void harvest(uint32_t plantId);

  private:
    void onMsgPlantInit(const MsgPlantInit& message);
    void onMsgPlantUnlock(const MsgPlantUnlock& message);
    void onMsgPlantUpdate(const MsgPlantUpdate& message);
    void onMsgPlantHarvestReturn(const MsgPlantHarvestReturn& message);

    bool m_isInit = false;
    std::map<uint32_t, PLANT_STATE> m_plants;
};
