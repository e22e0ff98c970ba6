/*
 * Plays the Viking room through its real panels against a test server that answers spins from a
 * queue of texts. The constructor registers the answer to the spin request; a test then calls
 * enter() and spin(), which queues one text and taps the button. The handler turns that text into
 * a grid, has VikingMachine evaluate it and sends the result, so the test chooses the icons but
 * not the pays. Afterwards the expect methods compare the room with the server's account and the
 * scripted grid. The queue and the accounts are shared with the server, so the methods here that
 * reach them from the test take its lock first.
 */
#pragma once

#include <gmock/gmock.h>

#include <deque>
#include <sstream>

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/viking/Viking.h"
#include "tests/support/SlotRun.h"

// The whole game in the Viking room. The server plays what the test says, with its own pays.
class VikingRun : public SlotRun {
  public:
    static constexpr int THEME = VikingGameDefine::VIKING_THEME_ID;
    // The columns from the left, each from the top.
    static constexpr const char* NOTHING = "F4 F4 F5|F6 F7 F6 F7|F8 M2 F8 M2 F8|F4 F5 F6 F7|M3 F8 M3";
    // F4 stands in the first three columns and not in the fourth. In NOTHING no icon of the first
    // column recurs in the second.
    static constexpr const char* SMALL_WIN = "F4 F5 M3|F6 F4 F6 F7|F8 M2 F8 F4 F8|F8 F5 F6 F7|M3 F8 M3";
    static constexpr const char* BIG_ICONS = "M1 M1 M1|F6 WD WD WD|F8 M1 F8 M2 F7|F4 F5 F6 F7|M3 F8 M3";
    // BN stands in the first four columns and is missing from the last. FREE_SPINS differs from
    // this in one icon, the BN in the middle of the fifth column.
    static constexpr const char* NEAR_WIN = "F4 BN F5|BN F7 F6 F7|F8 M2 F8 M2 BN|F4 F5 BN F7|M3 F8 M3";
    static constexpr const char* FREE_SPINS = "F4 BN F5|BN F7 F6 F7|F8 M2 F8 M2 BN|F4 F5 BN F7|M3 BN M3";

    explicit VikingRun(const Options& options = {}) : SlotRun(options) {
        server().answerPlayer<MsgSpeciThemeSpin>([this](Player& player, MsgSpeciThemeSpin& request) {
            // The text is copied before pop_front() destroys it. An empty queue plays NOTHING, so
            // a spin that no test scripted still gets an answer.
            const std::string next = m_script.empty() ? NOTHING : m_script.front();
            if (!m_script.empty()) m_script.pop_front();
            // REFUSAL is not a grid, so it has to be told apart before toGrid() sees the text.
            if (next != REFUSAL) return playVikingSpin(player, VikingMachine::evaluate(toGrid(next)), request.bet);
            MsgSpeciThemeSpinRet refusal;
            refusal.result = 1;
            player.send(std::move(refusal));
        });
        // ASSERT cannot be used in a constructor, so a timeout after 60 seconds is recorded as a
        // failure and the test goes on.
        EXPECT_TRUE(waitFor([] { return ThemeResMgr::checkThemeResUpToDate(THEME); }, 60));
    }
    // The registered answer captures this and uses m_script, so it has to go before the queue
    // does.
    ~VikingRun() { server().ignore<MsgSpeciThemeSpin>(); }

    static constexpr const char* REFUSAL = "refusal";
    // Replaces what is left of an earlier script instead of adding to it.
    void script(const std::vector<std::string>& spins) {
        const auto guard = server().lock();
        m_script.assign(spins.begin(), spins.end());
    }
    // Splits at the bars, then at the spaces: "F4 F5|F6" fills the first column with F4 and F5 and
    // the second with F6. The text needs as many columns as the grid, because a read past its end
    // leaves the previous column in place.
    static VikingMachine::Grid toGrid(const std::string& text) {
        VikingMachine::Grid grid;
        std::istringstream columns(text);
        std::string column;
        for (auto& icons : grid) {
            std::getline(columns, column, '|');
            std::istringstream codes(column);
            icons.assign(std::istream_iterator<std::string>(codes), {});
        }
        return grid;
    }

    // The next such request gets this answer; those after it the server's own.
    template <class Request, class Answer>
    void answerOnce(const Answer& answer) {
        server().answerOnce<Request>([answer](Connection& client, Request&) {
            // The captured answer is const inside the lambda, so a copy that can be changed is
            // sent.
            Answer copy = answer;
            client.send(copy);
        });
    }

    bool enter() {
        PanelLobby::getInstance()->requestEnterTheme(THEME);
        const bool isThere = waitForScene(SceneMgr::SCENE_VIKING, 20);
        pass(0.1f);
        return isThere;
    }
    bool leave() {
        pressBack();
        return waitForScene(SceneMgr::SCENE_LOBBY, 5);
    }
    // The script has to be in place before the tap, because the tap sends the request. True means
    // that the handler has reached SPIN_READY; waitForRest() is the one that waits until the
    // button can be pressed again.
    bool spin(const std::string& icons) {
        script({icons});
        tap("m_BtnSpin");
        return waitForAnswer();
    }
    bool waitForAnswer() {
        return waitFor([] { return handler().getSpinState() == HandlerViking::SPIN_READY; }, 5);
    }
    bool waitUntilPressable(const std::string& path, float seconds = 15) {
        return waitFor([&] { return Finger::canPress(path); }, seconds);
    }
    // Gives false without tapping when the path stays unpressable for the whole time.
    bool press(const std::string& path, float seconds = 15) {
        if (!waitUntilPressable(path, seconds)) return false;
        tap(path);
        return true;
    }
    bool waitForRest() { return waitUntilPressable("m_BtnSpin"); }
    // Nothing covers the room, and the player sees the coins that the server has.
    void expectRest() {
        // ASSERT needs a function that returns void, so a failure here shows in the test's result
        // and not in a return value.
        ASSERT_TRUE(waitFor([] { return SceneMgr::getInstance()->getCurrentSubSceneId() == 0; }, 10));
        pass(0.2f);
        EXPECT_FALSE(find("PanelSelMiniGame"));
        EXPECT_TRUE(find("m_ChestParent/m_PicChests"));
        ASSERT_TRUE(waitForRest());
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), getServersCoins());
    }
    // And a spin goes through.
    void expectPlayable() {
        expectRest();
        ASSERT_TRUE(spin(NOTHING));
        ASSERT_TRUE(waitForRest());
        EXPECT_EQ(getShownGrid(), toGrid(NOTHING));
    }

    template <class Call>
    auto withAccount(const Call& call) {
        // The lock lasts until the call has returned. The plain auto return type drops references,
        // so the coins come back as a copy taken under the lock.
        const auto guard = server().lock();
        return call(server().accountOf(HandlerRole::getInstance()->getOrvId()));
    }
    int64_t getServersCoins() {
        return withAccount([](Account& account) { return account.coins; });
    }

    static HandlerViking& handler() { return *HandlerViking::getInstance(); }
    static PanelVikingGameRoom& room() { return *PanelVikingGameRoom::getInstance(); }
    static PanelVikingRoller& column(int index) { return *getVikingColumn(room().getRollers(), index); }
    static VikingMachine::Grid getShownGrid() {
        VikingMachine::Grid grid;
        for (int i = 0; i < VikingMachine::COLUMNS; ++i) grid[i] = column(i).getShownIcons();
        return grid;
    }

  private:
    std::deque<std::string> m_script;
};
