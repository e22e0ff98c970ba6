// A running game whose server and host talk nonsense. Whatever it makes of that, it does no harm, and a new start is a
// clean one. For other nonsense, and more of it:
//
//     HOSTILE_SEED=17 HOSTILE_BURSTS=50 HOSTILE_ROUNDS=200 build/test/bin/test_game --gtest_filter='*/Hostile*'
#include <cstdlib>

#include "engine/scene/Director.h"
#include "modules/mall/PanelMall.h"
#include "tests/game/Forger.h"
#include "tests/game/Gambler.h"
#include "tests/support/Memory.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"

namespace {

// Where the nonsense begins: in a place, or once a window has come up there.
struct Station {
    int place;
    const char* window = nullptr;
    NextSpin spin = {};  // that leads to it, unless the fixed order of luck does
    const char* button = nullptr;
};

struct Ground {
    const char* name;
    std::vector<Station> stations;
};

const NextSpin BONUS{.bonusGames = 1};
const char* const RULES = "MsgBoxBonusGameStart";

const Ground GROUNDS[] = {
    {"LobbyAndStandardRooms",
     {{Gambler::LOBBY},
      {Gambler::LOBBY, "PanelMall"},
      {1, nullptr, {.winTimesBet = 30, .scatterSpins = 2}},
      {1, RULES, BONUS},
      {2, RULES, BONUS},
      {1, "PanelDsa", {.winTimesBet = 3}, "m_BtnDoubleSpecialA"},
      {2, "PanelMetaGame"},
      {Gambler::PVP_MATCH},
      {Gambler::DAILY_TOURNAMENT}}},
    {"SpecialRooms",
     {{Gambler::VIKING},
      {Gambler::VIKING, "PanelMlpBonus"},
      {Gambler::VIKING, "PanelFortKnox", {}, "m_BtnFortKnox"},
      {44, nullptr, {.winTimesBet = 2, .freeSpins = 2}},
      {44, RULES, BONUS},
      {45, RULES, BONUS},
      {46, RULES, BONUS}}},
};

int readSetting(const char* name, int otherwise) {
    const char* given = std::getenv(name);
    return given ? std::atoi(given) : otherwise;
}

void collectButtons(IWindow* window, std::vector<std::string>& ids) {
    if (!window->isVisible() || !window->isEnable()) return;
    if (dynamic_cast<Button*>(window)) ids.push_back(window->getParent()->getId() + "/" + window->getId());
    for (uint32_t i = 0; i < window->getNumChildren(); ++i) collectButtons(window->getChild(i), ids);
}

class HostileMessages : public testing::TestWithParam<Ground> {
  protected:
    bool reach(const Station& station) {
        if (!game.enter(station.place)) return false;
        if (station.spin.bonusGames > 0 || station.spin.winTimesBet > 0) game.server().nextSpin(station.spin);
        if (!station.window) return true;
        if (station.place == Gambler::LOBBY) return game.insist("m_BtnRecharge");
        return game.spinUntil([&] {
            if (station.button && !game.tryTap(station.button)) game.tryTap("MsgBoxCommon/m_BtnYes");
            return game.find(station.window) != nullptr;
        });
    }

    // So that what the handlers have kept is shown.
    void tapAnyButton() {
        const auto* system = UiSystem::getInstance();
        IWindow* layer = system->getCurrentScreen();
        for (IWindow* modal : {system->getModalLayer(), system->getStickyModalLayer()}) {
            if (modal->isVisible()) layer = modal;
        }
        std::vector<std::string> buttons;
        if (layer) collectButtons(layer, buttons);
        std::erase_if(buttons, [](const std::string& path) { return path.ends_with("/m_BtnLobby"); });
        if (!buttons.empty()) game.tryTap(buttons[forger.below(buttons.size())]);
    }

    // Spoilt answers first, while the game still plays on, then more and more that nobody asked for.
    void talkNonsense() {
        const auto rounds = static_cast<uint32_t>(readSetting("HOSTILE_ROUNDS", 40));
        forger.spoilAnswers(1U << forger.below(5));
        for (uint32_t round = 0; round < rounds && !engine::Director::getInstance().isEnding(); ++round) {
            if (round > rounds / 4 && forger.below(rounds) < round) forger.repeatRecent();
            for (uint32_t count = round < rounds / 2 ? 0 : forger.below(20); count > 0; --count) forger.sendAny();
            if (round + 4 == rounds) forger.sendDisruptive();
            if (forger.below(4) == 0 || (!game.takeWayOn() && !game.trySpin())) tapAnyButton();
            game.pass(0.4F);
            if (round % 40 == 34) game.draw();
        }
        forger.spoilAnswers(0);
    }

    // The server keeps a bonus game, a match or free spins for who comes back.
    bool startAfresh() {
        isAccountSpoilt = true;
        return game.startOver() && forger.initialize();
    }

    void SetUp() override {
        const auto guard = game.server().lock();
        game.server().hooks.loggingIn.add([this](Account& account) {
            if (!isAccountSpoilt.exchange(false)) return;
            static_cast<Parts&>(account) = {};
            account.freeSpins.clear();
            account.scatterGame = {};
            account.luck = Luck(true, {});
            Gambler::makeRich(account);
            while (game.server().takeNextSpin()) continue;
        });
    }

    std::atomic<bool> isAccountSpoilt = false;
    const uint32_t seed = static_cast<uint32_t>(readSetting("HOSTILE_SEED", 0));
    Forger forger{seed};
    Gambler game{ALL_EXTRAS};
};

TEST_P(HostileMessages, DoNoHarm) {
    constexpr size_t MOST_GROWTH = 200'000'000;
    const auto& stations = GetParam().stations;
    ASSERT_TRUE(game.reachLobby());
    const size_t bytesBefore = countMemory();
    const int bursts = readSetting("HOSTILE_BURSTS", static_cast<int>(stations.size()));
    for (int burst = 0; burst < bursts; ++burst) {
        SCOPED_TRACE(burst);
        if (!reach(stations[(seed + burst) % stations.size()])) {
            const std::string picture = std::string("hostile_") + GetParam().name + std::to_string(seed);
            game.savePicture(picture);
            FAIL() << "the station is not reached, see pictures/" << picture << ".png";
        }
        talkNonsense();
        EXPECT_LT(countMemory(), bytesBefore + MOST_GROWTH);
        ASSERT_TRUE(startAfresh());
        EXPECT_TRUE(game.showsTheServersAmounts());
    }
}

INSTANTIATE_TEST_SUITE_P(In, HostileMessages, testing::ValuesIn(GROUNDS), [](auto& test) { return test.param.name; });

}  // namespace
