#pragma once

#include <gtest/gtest.h>

#include "app/ReelHarbor.h"
#include "modules/mall/PanelMall.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/SlotRun.h"
#include "ui/UiSystem.h"

// A player in the first room, for the games that are played beside it.
class SideGameRun : public SlotRun {
  public:
    explicit SideGameRun(uint32_t extras = 0) : SlotRun({.server = {.extras = extras, .hasFixedLuck = true}}) {
        EXPECT_TRUE(enterTheme(1));
    }

    void spinFor(const NextSpin& spin) {
        server().nextSpin(spin);
        EXPECT_TRUE(waitForIdle(20));
        EXPECT_TRUE(pressSpin());
    }
    // As soon as it can be pressed, and has come to rest.
    void press(const std::string& path, float after = 0.1F) {
        ASSERT_TRUE(waitFor([&] { return Finger::canPress(path); }, 30)) << path;
        pass(after);
        tap(path);
    }
    template <class Msg>
    size_t count() {
        return server().received<Msg>().size();
    }
    void changeAccount(const std::function<void(Account&)>& change) {
        const auto guard = server().lock();
        change(server().accountOf(HandlerRole::getInstance()->getOrvId()));
    }

    // He has been sent to the shop for gems, and closes it.
    void leaveGemShopFor(int subSceneId) {
        ASSERT_TRUE(waitForWindow("PanelMall", 5));
        EXPECT_EQ(PanelMall::getInstance()->getCurrentPage(), PanelMall::PAGE_CASH);
        pressBack();
        pass(0.3F);
        EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), subSceneId);
    }

    // The coins that he has, once he can spin again and they are on show.
    int64_t comeBackToRoom() {
        const auto isInRoom = [] {
            return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_GAME &&
                   SceneMgr::getInstance()->getCurrentSubSceneId() == 0;
        };
        EXPECT_TRUE(waitFor(isInRoom, 20) && waitForIdle(20));
        int64_t coins = 0;
        changeAccount([&](Account& account) { coins = account.coins; });
        EXPECT_TRUE(waitFor([&] { return HandlerRole::getInstance()->getCoinsForDisplay() == coins; }, 5))
            << HandlerRole::getInstance()->getCoinsForDisplay() << " are shown of " << coins;
        return coins;
    }
    void restartAndReachLobby() {
        ReelHarbor::restartGame(0, false);
        ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOADING, 5) && waitForScene(SceneMgr::SCENE_LOBBY, 60));
        pass(3);
        EXPECT_EQ(UiSystem::getInstance()->getCurrentScreen()->getScreenId(), SceneMgr::SCENE_LOBBY);
        EXPECT_FALSE(Finger::isBoxOpen());
    }
};
