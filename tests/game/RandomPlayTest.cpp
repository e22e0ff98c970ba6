// A player who taps whatever he sees, on a line that is slow and breaks, and a server that talks nonsense. Other
// troubles:
//
//     RANDOM_PLAY_SEED=17 build/test/bin/test_game --gtest_filter='*/RandomPlay.*/0'
#include <gmock/gmock.h>

#include <cstdlib>
#include <random>

#include "app/CreateApplication.h"
#include "app/ReelHarbor.h"
#include "engine/graphics/View.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "messages/SpinMessages.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "player/Tour.h"
#include "tests/support/GameRun.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"

using engine::Director;
using engine::Input;

namespace {

constexpr int LOBBY = 0;

// The parameter is the theme in which the trouble begins.
class RandomPlay : public testing::TestWithParam<int> {
  protected:
    static uint32_t chooseSeed() {
        const char* given = std::getenv("RANDOM_PLAY_SEED");
        return static_cast<uint32_t>(100 * (given ? std::atoi(given) : 0) + GetParam());
    }
    uint32_t below(size_t limit) { return static_cast<uint32_t>(m_random() % limit); }

    // --- The finger

    static void collectButtons(IWindow* window, std::vector<IWindow*>& buttons) {
        if (!window->isVisible() || !window->isEnable()) return;
        const Point center = window->getScreenPositionCenter();
        const Size& screen = UiSystem::getInstance()->getDeviceScreenSize();
        if (dynamic_cast<Button*>(window) && Rect{0, 0, screen.width, screen.height}.contains(center)) {
            buttons.push_back(window);
        }
        for (uint32_t i = 0; i < window->getNumChildren(); ++i) collectButtons(window->getChild(i), buttons);
    }
    Point anywhere() { return {static_cast<float>(below(1280)), static_cast<float>(below(720))}; }
    void touch(const Point& from, const Point& to) {
        Input::getInstance().touchBegan(0, from);
        game.step();
        if (to != from) Input::getInstance().touchMoved(0, to);
        Input::getInstance().touchEnded(0, to);
        game.step();
    }
    void tapAnyButton() {
        const auto* system = UiSystem::getInstance();
        IWindow* layer = system->getCurrentScreen();
        for (IWindow* modal : {system->getModalLayer(), system->getStickyModalLayer()}) {
            if (modal->isVisible()) layer = modal;
        }
        std::vector<IWindow*> buttons;
        if (layer) collectButtons(layer, buttons);
        Point point = anywhere();
        if (!buttons.empty() && below(4) > 0) {
            const IWindow* button = buttons[below(buttons.size())];
            LogUtil::getInstance()->debug("FINGER %s", button->getId().c_str());
            point = {button->getScreenPositionCenter().x, 720 - button->getScreenPositionCenter().y};
        }
        touch(point, point);
    }
    bool tryTap(const std::string& path) {
        Finger finger;
        if (!Finger::canPress(path) || !finger.press(path)) return false;
        LogUtil::getInstance()->debug("FINGER %s", path.c_str());
        game.step();
        finger.release();
        return true;
    }

    // --- The troubles

    void doAnything() {
        const uint32_t what = below(200);
        if (what < 45) {
            if (!tryTap("m_BtnSpinStart") && !tryTap("m_BtnSpin")) takeAnyWayOn();
        } else if (what < 160) {
            tapAnyButton();
        } else if (what < 172) {
            touch(anywhere(), anywhere());
        } else if (what < 180) {
            LogUtil::getInstance()->debug("FINGER back");
            game.pressBack();
        } else if (what < 194) {
            game.server().holdAnswers(below(3) == 0);
        } else if (what < 196) {
            game.server().nextSpin({.refusal = static_cast<uint8_t>(below(2) ? 1 : 3)});
        } else if (what < 199) {
            Director::getInstance().enterBackground();
            game.run(1);
            if (below(4) == 0 && engine::View::getInstance().recreateContext()) {
                Director::getInstance().surfaceCreated(createApplication);
            }
            Director::getInstance().enterForeground();
        } else {
            game.server().withClient([](Connection& client) { client.cut(); });
        }
        constexpr float PAUSES[] = {0, 0, 0.1F, 0.3F, 1, 3};
        game.run(PAUSES[below(std::size(PAUSES))]);
        if (Director::getInstance().isEnding()) game.startAgain();
    }

    // Mostly small numbers, so that it gets past the first checks.
    void sendNonsense() {
        uint16_t id = 0;
        while (!IMsgMgr::getInstance()->findMsgFuncCreator(id)) id = static_cast<uint16_t>(1000 + below(300));
        const uint16_t header[] = {static_cast<uint16_t>(4 + below(160)), id};
        std::string frame(reinterpret_cast<const char*>(header), sizeof header);
        while (frame.size() < header[0]) {
            const uint32_t kind = below(20);
            if (kind == 0) frame.append(below(8), '\xff');
            frame += static_cast<char>(kind == 0 ? 0x7f + below(2) : kind < 13 ? 0 : kind < 19 ? below(6) : below(256));
        }
        frame.resize(header[0]);
        game.server().withClient([&](Connection& client) { client.sendBytes(frame); });
    }

    // --- The way back

    bool takeAnyWayOn() {
        return std::ranges::any_of(Tour::listWaysOn(), [this](const std::string& path) { return tryTap(path); });
    }
    static bool isCalmLobby() {
        return Whereabouts::getInstance()->getPlace() == Whereabouts::IN_LOBBY && Tour::isInLobby() &&
               SceneMgr::getInstance()->getCurrentSubSceneId() == 0 && !Finger::isBoxOpen();
    }
    // He answers what he is asked, and tries something else when that doesn't help.
    void getPastBox() {
        const bool isInRoom = Whereabouts::getInstance()->getPlace() == Whereabouts::IN_ROOM;
        if (below(10) == 0) return tapAnyButton();
        if (tryTap("MsgBoxCommon/m_BtnOk") || tryTap(isInRoom ? "m_BtnYes" : "m_BtnNo") ||
            tryTap("MsgBoxError/m_BtnOk"))
            return;
        if (!tryTap("m_BtnClose") && !tryTap("m_BtnOk")) game.pressBack();
    }
    bool carryOnUntil(const std::function<bool()>& isThere, bool wantsOut) {
        constexpr float PATIENCE = 900;
        int calm = 0;
        for (float waited = 0; waited < PATIENCE && calm < 4; waited += 0.5F) {
            calm = isThere() ? calm + 1 : 0;
            if (calm == 0 && !takeAnyWayOn()) {
                if (Finger::isBoxOpen()) {
                    getPastBox();
                } else if (wantsOut && !isCalmLobby() && !LoadingMgr::getInstance()->isLoading()) {
                    below(10) == 0 ? tapAnyButton() : game.pressBack();
                }
            }
            game.run(0.5F);
            if (Director::getInstance().isEnding()) game.startAgain();
        }
        if (calm < 4) game.savePicture("stuck_" + std::to_string(m_seed));
        return calm >= 4;
    }
    bool reachLobby() { return carryOnUntil(isCalmLobby, true); }
    bool waitForSpinButton() {
        return carryOnUntil([] { return Tour::canSpin() && !Finger::isBoxOpen(); }, false);
    }
    bool enter(int themeId) {
        if (themeId == LOBBY) return true;
        if (!carryOnUntil([=] { return Tour::isThemeReady(themeId) && isCalmLobby(); }, false)) return false;
        PanelLobby::getInstance()->requestEnterTheme(themeId);
        return waitForSpinButton();
    }

    // So that every feature is open to him, and no burst ends for want of coins.
    void makeRich() {
        game.server().forEachPlayer([](Player& player) {
            player.account.coins += 100'000'000;
            player.account.gems += 200;
            player.account.level = std::max(player.account.level, 6);
            player.account.exp = std::max(player.account.exp, getExpOfLevel(player.account.level));
        });
        ReelHarbor::restartGame(0, false);
    }
    void expectTheServersCoins() {
        const auto* role = HandlerRole::getInstance();
        const auto getKept = [&] {
            const auto guard = game.server().lock();
            return game.server().accountOf(role->getOrvId()).coins;
        };
        game.waitFor([&] { return role->getCoinsForDisplay() == getKept(); }, 15);
        EXPECT_EQ(role->getCoinsForDisplay(), getKept());
    }
    void expectThatHeCanPlay() {
        game.server().holdAnswers(false);
        ASSERT_TRUE(reachLobby()) << "see stuck_" << m_seed << ".png";
        expectTheServersCoins();
        ASSERT_TRUE(enter(1));
        game.server().forgetReceived();
        ASSERT_TRUE(carryOnUntil(
            [&] { return !game.server().received<MsgStartSpin>().empty() || tryTap("m_BtnSpinStart"); }, false));
        ASSERT_TRUE(reachLobby());
        expectTheServersCoins();
    }

    void SetUp() override {
        srand48(m_seed);
        ASSERT_TRUE(reachLobby());
        makeRich();
        ASSERT_TRUE(reachLobby());
    }

    const uint32_t m_seed = chooseSeed();
    std::mt19937 m_random{m_seed};
    GameRun game{{.withServer = true, .server = {.extras = ALL_EXTRAS, .hasFixedLuck = true}}};
};

TEST_P(RandomPlay, NeverLocksThePlayerInOrLosesHisCoins) {
    constexpr int BURSTS = 3;
    constexpr int ACTIONS = 80;
    for (int burst = 0; burst < BURSTS && !HasFailure(); ++burst) {
        SCOPED_TRACE(burst);
        ASSERT_TRUE(enter(GetParam()));
        for (int action = 0; action < ACTIONS; ++action) doAnything();
        expectThatHeCanPlay();
        EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
    }
}

// Whatever the game makes of it, it does no harm, and a new start is a clean one.
TEST_P(RandomPlay, SurvivesAServerThatTalksNonsense) {
    constexpr int BURSTS = 3;
    constexpr int MESSAGES = 150;
    for (int burst = 0; burst < BURSTS && !HasFailure(); ++burst) {
        SCOPED_TRACE(burst);
        ASSERT_TRUE(enter(GetParam()));
        for (int message = 0; message < MESSAGES; ++message) {
            sendNonsense();
            if (message % 5 == 0) doAnything();
        }
        game.draw();
        game.server().holdAnswers(false);
        ReelHarbor::restartGame(0, false);
        ASSERT_TRUE(reachLobby());
    }
    expectThatHeCanPlay();
}

INSTANTIATE_TEST_SUITE_P(Everywhere, RandomPlay, testing::Values(LOBBY, 1, 2, 43, 44, 45, 46));

}  // namespace
