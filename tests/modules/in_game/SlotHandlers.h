/*
 * Gives the slot room tests a running set of handlers, a real connection to a local server and
 * shortcuts for the usual exchanges. Requests go out to the server, which records them, while the
 * answers are delivered by the test itself, so each step happens when the test says so. The
 * handlers are singletons that outlive a test, and are therefore reset both before and after it.
 */
#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <vector>

#include "engine/input/Dialogs.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "server/MessageServer.h"
#include "tests/support/Deliver.h"
#include "tests/support/WaitUntil.h"

// The handlers of the slot rooms, connected to a server that answers nothing: a test delivers what it would say.
struct SlotHandlers : testing::Test {
    SlotHandlers() {
        GameSettingMgr::getInstance()->initialize();
        manager->initialize();
        for (auto* handler : handlers) {
            handler->initialize();
            handler->reset();
        }
        engine::Dialogs::getInstance().setPresenter(
            {.showMessage = [this](const std::string&, const std::string& text) { assertErrors.push_back(text); },
             .showTextInput = {}});
    }
    ~SlotHandlers() override {
        // The presenter holds a pointer to this fixture and writes to assertErrors, so it has to
        // be replaced before the members are destroyed.
        engine::Dialogs::getInstance().setPresenter({});
        for (auto* handler : handlers) handler->reset();
        manager->terminate();
    }
    void SetUp() override {
        // Fatal assertions return from the function, which a constructor does not allow, so
        // connecting happens here. If it fails, the test body is skipped.
        ASSERT_TRUE(manager->connectToServer("127.0.0.1", server.listen()));
        ASSERT_TRUE(waitUntil([&] { return manager->isConnected(); }));
    }

    // Goes all the way into the room, with limits that allow the 25 lines at 100 coins that
    // spinWith() asks for.
    void enterTheme(int themeId, int freeCount = 0) {
        theme->requestEnterTheme(themeId);
        deliver<MsgEnterThemeReturn>([&](auto& m) {
            m.themeId = themeId;
            m.maxLines = 25;
            m.bets = {100, 200};
            m.freeCount = freeCount;
        });
    }
    // The answer to a spin, whose lines follow.
    void spinWith(const std::vector<int>& icons, int64_t coins = 0) {
        game->requestSpin(25, 100);
        deliver<MsgStartSpinReturn>([&](auto& m) {
            m.winCoins = coins;
            m.rows = 3;
            m.columns = 5;
            for (const int icon : icons) m.icons.push_back({0, static_cast<uint8_t>(icon)});
        });
    }
    // The last line ends the spin that spinWith() left open.
    void closeSpin() {
        deliver<MsgSpinRewardLineReturn>([](auto& m) { m.isLast = true; });
    }

    // Writes down the events of a handler.
    struct Events : IEventDispatcher {
        Events(IEventDispatcher* source, const std::vector<std::string>& ids) {
            for (auto& id : ids) source->registerEvent(id, this, &Events::onEvent);
        }
        void onEvent(IEvent& event) { heard.push_back(event.getId()); }
        // Returns the events since the last call and leaves the list empty.
        std::vector<std::string> take() { return std::exchange(heard, {}); }
        std::vector<std::string> heard;
    };

    MessageServer server;
    std::vector<std::string> assertErrors;
    IMsgMgr* manager = IMsgMgr::getInstance();
    HandlerTheme* theme = HandlerTheme::getInstance();
    HandlerGame* game = HandlerGame::getInstance();
    HandlerNewRolling* strips = HandlerNewRolling::getInstance();
    HandlerScatterGame* scatter = HandlerScatterGame::getInstance();
    HandlerFreeSpinControl* freeSpins = HandlerFreeSpinControl::getInstance();
    HandlerRole* role = HandlerRole::getInstance();
    HandlerLobby* lobby = HandlerLobby::getInstance();
    // Built from the pointers above, which members initialise in order of declaration, so it has
    // to stay below them.
    IMsgHandler* handlers[7] = {role, lobby, theme, game, strips, scatter, freeSpins};
};
