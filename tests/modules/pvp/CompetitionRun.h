/*
 * Starts a game against a test server with fixed luck, switches the introductions off and opens
 * the PvP feature, so that a test can go straight for a room. withPlayer works on the server's own
 * players under its lock, and getCoins uses it to check that the game and the server agree on the
 * balance.
 */
#pragma once

#include <gtest/gtest.h>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/Levels.h"
#include "tests/support/SlotRun.h"

// A player in the lobby, who has read the introductions to PvP and to the daily tournament.
class CompetitionRun : public SlotRun {
  public:
    CompetitionRun() : SlotRun(Options{.server = {.hasFixedLuck = true}}) {
        using Setting = GameSettingMgrEvent;
        for (const int setting : {Setting::SETTING_SHOW_PVP_INTRODUCTION, Setting::SETTING_SHOW_PVP_BUFF_INTRODUCTION,
                                  Setting::SETTING_SHOW_DAILY_PVP_INTRODUCTION}) {
            GameSettingMgr::getInstance()->setBool(setting, false);
        }
        withPlayer([](Player& player) { openEarly(FEATURE_PVP, player); });
        run(1);
    }

    void withPlayer(const std::function<void(Player&)>& call) {
        const auto lock = server().lock();
        server().forEachPlayer(call);
    }
    void tapWhenReady(const std::string& path) {
        ASSERT_TRUE(waitFor([&] { return Finger::canPress(path); }, 30)) << path;
        tap(path);
    }
    // The server's, which the game has to show.
    int64_t getCoins() {
        // Each player visited overwrites the value, so it is meant for a server with one player.
        int64_t coins = 0;
        withPlayer([&](Player& player) { coins = player.account.coins; });
        EXPECT_EQ(HandlerRole::getInstance()->getCoins(), coins);
        return coins;
    }
};
