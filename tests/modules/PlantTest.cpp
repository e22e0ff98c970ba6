/*
 * Sends plant messages to the handler singleton and reads back what it holds: of two entries for
 * plant 1 the first counts (value 10, not 20), news about the unlisted plant 2 adds nothing, and
 * reset() keeps the list.
 */
#include <gtest/gtest.h>

#include "modules/plant/HandlerPlant.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"

TEST(Plant, KeepsWhatTheServerSaysOfThoseItListed) {
    GameRun game;
    auto* plants = HandlerPlant::getInstance();
    EXPECT_FALSE(plants->isInit());
    deliver<MsgPlantInit>([](auto& init) { init.plants = {{1, 0, 10, 60}, {1, 2, 20, 70}}; });
    deliver<MsgPlantUnlock>([](auto& unlock) { unlock.plantId = 2; });
    deliver<MsgPlantUpdate>([](auto& update) { update.plantId = 2; });
    plants->reset();
    EXPECT_FALSE(plants->getPlantState(2));
    const auto* plant = plants->getPlantState(1);
    ASSERT_TRUE(plant);
    EXPECT_EQ(plant->plantValue, 10);

    const int64_t since = plant->sinceMicroseconds;
    game.run(1);
    // Result 1 goes first, while the old 60 seconds must still stand; result 0 then sets 900 and a
    // later start time.
    for (const uint8_t result : {1, 0}) {
        deliver<MsgPlantHarvestReturn>([=](auto& answer) {
            answer.result = result;
            answer.plantId = 1;
            answer.remainSeconds = 900;
        });
        EXPECT_EQ(plant->remainSeconds, result == 0 ? 900 : 60);
        EXPECT_EQ(plant->sinceMicroseconds > since, result == 0);
    }
}
