/*
 * Keeps the plants by id and turns the server's four messages about them into events. The init
 * message fills the map, updates and harvest answers change entries already in it, and terminate()
 * empties it. Changes to the map come before the event, so a listener can already read them
 * through getPlantState().
 */
#include "modules/plant/HandlerPlant.h"

#include "engine/base/Clock.h"
#include "net/IMsgMgr.h"
#include "utils/OnlyOne.h"

HandlerPlant* HandlerPlant::getInstance() { return onlyOne<HandlerPlant>(); }

bool HandlerPlant::initialize() {
    subscribe(&HandlerPlant::onMsgPlantInit);
    subscribe(&HandlerPlant::onMsgPlantUnlock);
    subscribe(&HandlerPlant::onMsgPlantUpdate);
    subscribe(&HandlerPlant::onMsgPlantHarvestReturn);
    return true;
}

void HandlerPlant::terminate() {
    m_isInit = false;
    m_plants.clear();
}

// The pointer leads into the map: it survives later inserts, but not terminate().
const HandlerPlant::PLANT_STATE* HandlerPlant::getPlantState(uint32_t plantId) const {
    const auto found = m_plants.find(plantId);
    return found == m_plants.end() ? nullptr : &found->second;
}

// This only asks; the countdown restarts when the server's answer comes.
void HandlerPlant::harvest(uint32_t plantId) {
    MsgPlantHarvest request;
    request.plantId = static_cast<int32_t>(plantId);
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerPlant::onMsgPlantInit(const MsgPlantInit& message) {
    m_isInit = true;
    for (const auto& plant : message.plants) {
        const auto id = static_cast<uint32_t>(plant.plantId);
        // The seconds left are stored with the local time of arrival, because the number itself
        // isn't counted down here.
        m_plants.insert(
            {id, {id, plant.state, plant.plantValue, engine::Clock::nowMicroseconds(), plant.remainSeconds}});
    }
    dispatchEvent(HandlerPlantEvent(HandlerPlantEvent::PLANT_INIT, &message));
}

void HandlerPlant::onMsgPlantUnlock(const MsgPlantUnlock& message) {
    dispatchEvent(HandlerPlantEvent(HandlerPlantEvent::PLANUT_UNLOCK, &message));
}

void HandlerPlant::onMsgPlantUpdate(const MsgPlantUpdate& message) {
    if (const auto found = m_plants.find(message.plantId); found != m_plants.end()) {
        found->second.state = message.state;
        found->second.plantValue = message.plantValue;
    }
    dispatchEvent(HandlerPlantEvent(HandlerPlantEvent::PLANT_UPDATE, &message));
}

void HandlerPlant::onMsgPlantHarvestReturn(const MsgPlantHarvestReturn& message) {
    // A result other than 0 leaves the countdown alone, but the event still goes out, so listeners
    // must check the result.
    if (const auto found = m_plants.find(message.plantId); found != m_plants.end() && message.result == 0) {
        found->second.sinceMicroseconds = engine::Clock::nowMicroseconds();
        found->second.remainSeconds = message.remainSeconds;
    }
    dispatchEvent(HandlerPlantEvent(HandlerPlantEvent::PLANT_HARVEST_RETURN, &message));
}
