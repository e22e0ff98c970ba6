#pragma once

#include "net/Message.h"

// From the server: the player's plants.
struct MsgPlantInit : Message<MsgPlantInit, 1043> {
    struct PLANT_INFO_tag {
        int32_t plantId = 0;
        int8_t state = 0;
        int32_t plantValue = 0;
        int32_t remainSeconds = 0;

        void body(auto& wire) { wire(plantId, state, plantValue, remainSeconds); }
    };

    std::vector<PLANT_INFO_tag> plants;

    void body(auto& wire) { wire(list<uint8_t>(plants)); }
};

// From the server: a new plant.
struct MsgPlantUnlock : Message<MsgPlantUnlock, 1044> {
    int32_t plantId = 0;
    int8_t state = 0;
    int32_t plantValue = 0;
    int32_t remainSeconds = 0;

    void body(auto& wire) { wire(plantId, state, plantValue, remainSeconds); }
};

// From the server when a plant changes.
struct MsgPlantUpdate : Message<MsgPlantUpdate, 1045> {
    int32_t plantId = 0;
    int8_t state = 0;
    int32_t plantValue = 0;

    void body(auto& wire) { wire(plantId, state, plantValue); }
};

// The player harvests a plant.
struct MsgPlantHarvest : Message<MsgPlantHarvest, 1046> {
    int32_t plantId = 0;

    void body(auto& wire) { wire(plantId); }
};

// Answers MsgPlantHarvest.
struct MsgPlantHarvestReturn : Message<MsgPlantHarvestReturn, 1047> {
    uint8_t result = 0;  // 0 success
    int32_t plantId = 0;
    int64_t coins = 0;
    int32_t remainSeconds = 0;

    void body(auto& wire) { wire(result, plantId, coins, remainSeconds); }
};

using PlantMessages = MessageList<MsgPlantInit, MsgPlantUnlock, MsgPlantUpdate, MsgPlantHarvest, MsgPlantHarvestReturn>;
