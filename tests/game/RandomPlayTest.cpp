// A player who taps whatever he sees, on a line that is slow and breaks. A seed names one such evening: the places he
// goes to, what he does there, and his luck. Any other seed is played by
//
//     RANDOM_PLAY_SEED=17 build/test/bin/test_game --gtest_filter='*RandomPlay*'
#include <gmock/gmock.h>

#include <atomic>
#include <cstdlib>
#include <deque>
#include <iostream>
#include <random>
#include <set>

#include "app/CreateApplication.h"
#include "engine/graphics/View.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "messages/DailyPvpMessages.h"
#include "messages/HostBillingMessages.h"
#include "messages/PvpMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/VikingMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "player/DailyEntry.h"
#include "player/Tour.h"
#include "tests/support/GameRun.h"
#include "tests/support/RefuseWith.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"

using engine::Director;
using engine::Input;

namespace {

constexpr int WIDTH = 1280;
constexpr int HEIGHT = 720;

// Where a burst begins: a theme's id, or one of these.
enum Place { LOBBY = 0, SHOP = -1, PVP = -2, DAILY_TOURNAMENT = -3, TIMED_TOURNAMENT = -4 };
constexpr int PLACES[] = {1, PVP, 44, LOBBY, 43, DAILY_TOURNAMENT, 45, SHOP, 2, TIMED_TOURNAMENT, 46, 3};
constexpr uint32_t BURSTS = 3;  // so four seeds in a row go everywhere

// --- What he sees

bool isAt(Whereabouts::PLACE place) { return Whereabouts::getInstance()->getPlace() == place; }
bool isLoadingScreen() { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOADING; }
bool isShop() { return SceneMgr::getInstance()->getCurrentSubSceneId() == SceneMgr::SCENE_MALL; }
bool isInRoom() { return isAt(Whereabouts::IN_ROOM) && !isLoadingScreen(); }
bool isInLobby() {
    return isAt(Whereabouts::IN_LOBBY) && Tour::isInLobby() && SceneMgr::getInstance()->getCurrentSubSceneId() == 0;
}
bool isIn(int place) {
    if (place == SHOP) return isShop();
    if (!isInRoom()) return false;
    if (HandlerPvp::getInstance()->isInPvpRoom()) return place == PVP;
    if (HandlerDailyPvp::getInstance()->isInDailyPvpRoom()) return place == DAILY_TOURNAMENT;
    const bool isViking = SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_VIKING;
    return place == TIMED_TOURNAMENT || place == (isViking ? 43 : HandlerTheme::getInstance()->getCurrThemeId());
}
bool isCalmLobby() { return isInLobby() && !Finger::isBoxOpen(); }
bool isAskedToExit() { return Finger::getText("MsgBoxCommon/m_LblMessage").starts_with("Do you really want to exit"); }

std::vector<IWindow*> listBoxes() {
    std::vector<IWindow*> boxes;
    for (IWindow* layer : {UiSystem::getInstance()->getModalLayer(), UiSystem::getInstance()->getStickyModalLayer()}) {
        for (uint32_t i = 0; layer->isVisible() && i < layer->getNumChildren(); ++i) {
            if (layer->getChild(i)->isVisible()) boxes.push_back(layer->getChild(i));
        }
    }
    return boxes;
}

// The one thing he never does is to end the game, as the wrong answer to one of these boxes would.
bool mustAnswerWithCare() {
    const auto boxes = listBoxes();
    if (boxes.empty()) return false;
    if (isLoadingScreen()) return true;
    return boxes.back()->getId() == "MsgBoxCommon" && (isAskedToExit() || !IMsgMgr::getInstance()->isConnected());
}

std::vector<std::string> describeScreen() {
    const auto* scenes = SceneMgr::getInstance();
    std::vector<std::string> names{"scene" + std::to_string(scenes->getCurrSceneId())};
    if (scenes->getCurrentSubSceneId() != 0) names.push_back("scene" + std::to_string(scenes->getCurrentSubSceneId()));
    for (const IWindow* box : listBoxes()) names.push_back(box->getId());
    return names;
}

int64_t readNumber(const std::string& label) {
    std::string digits = Finger::getText(label);
    std::erase(digits, ',');
    return digits.empty() ? -1 : std::stoll(digits);
}

Point getMiddle(const IWindow* window) {
    return {window->getScreenPositionCenter().x, HEIGHT - window->getScreenPositionCenter().y};
}

void collectWindows(IWindow* window, bool onlyButtons, std::vector<IWindow*>& found) {
    if (!window->isVisible() || !window->isEnable()) return;
    const bool fits = onlyButtons ? dynamic_cast<Button*>(window) != nullptr : window->getNumChildren() == 0;
    if (fits && Rect{0, 0, WIDTH, HEIGHT}.contains(getMiddle(window))) found.push_back(window);
    for (uint32_t i = 0; i < window->getNumChildren(); ++i) collectWindows(window->getChild(i), onlyButtons, found);
}

class RandomPlay : public testing::TestWithParam<uint32_t> {
  protected:
    uint32_t below(size_t limit) { return static_cast<uint32_t>(m_random() % limit); }
    // A login may take a frame more or less. What that shifts must not shift all that follows.
    void takeNextDice() {
        std::seed_seq seeds{GetParam(), ++m_diceTaken};
        m_random.seed(seeds);
    }
    bool oneIn(size_t times) { return below(times) == 0; }

    // It has answered what was asked before, so that its thread's speed decides nothing.
    SampleServer& server() {
        game.server().catchUp(game.server().getGamePort());
        return game.server();
    }

    void note(const std::string& action) {
        constexpr size_t KEPT = 40;
        std::string line = action + " in";
        for (const std::string& name : describeScreen()) line += " " + *m_met.insert(name).first;
        LogUtil::getInstance()->debug("random player: %s", line.c_str());
        m_lastActions.push_back(line);
        if (m_lastActions.size() > KEPT) m_lastActions.pop_front();
    }

    // --- The finger

    Point anywhere() { return {static_cast<float>(below(WIDTH)), static_cast<float>(below(HEIGHT))}; }
    void touch(const std::string& what, const Point& from, const Point& to, float seconds = 0) {
        if (mustAnswerWithCare()) return getPastBox();
        note(what + " at " + std::to_string(static_cast<int>(from.x)) + "," + std::to_string(static_cast<int>(from.y)));
        Input::getInstance().touchBegan(0, from);
        game.step();
        if (to != from) {
            Input::getInstance().touchMoved(0, {(from.x + to.x) / 2, (from.y + to.y) / 2});
            game.step();
            Input::getInstance().touchMoved(0, to);
        }
        game.pass(seconds);
        Input::getInstance().touchEnded(0, to);
        game.step();
    }
    void tapAnything() {
        const auto boxes = listBoxes();
        std::vector<IWindow*> windows;
        collectWindows(boxes.empty() ? UiSystem::getInstance()->getCurrentScreen() : boxes.back(), !oneIn(4), windows);
        const IWindow* window = windows.empty() || oneIn(10) ? nullptr : windows[below(windows.size())];
        const std::string name = window ? window->getId() : "anywhere";
        const Point point = window ? getMiddle(window) : anywhere();
        if (oneIn(10)) return touch("hold " + name, point, point, 2);
        touch("tap " + name, point, point);
        if (oneIn(5)) touch("tap again", point, point);
    }
    bool tryTap(const std::string& path) {
        Finger finger;
        if (!Finger::canPress(path) || !finger.press(path)) return false;
        note("tap " + path);
        game.step();
        finger.release();
        game.step();
        return true;
    }
    bool tryAny(const std::vector<std::string>& paths) {
        return std::ranges::any_of(paths, [this](const std::string& path) { return tryTap(path); });
    }
    void pressBack() {
        if (isLoadingScreen() || (mustAnswerWithCare() && !isAskedToExit())) return;  // it would end the game
        note("back");
        game.pressBack();
    }

    // --- What a sensible player does

    bool trySpin() { return !Finger::isBoxOpen() && tryAny({"m_BtnSpinStart", "m_BtnSpin", "m_BtnPvpMaxBet"}); }
    // He answers what he is asked, and tries something else when that doesn't help.
    void getPastBox() {
        if (isAskedToExit() && tryTap("MsgBoxCommon/m_BtnNo")) return;
        if (tryAny({"MsgBoxCommon/m_BtnOk", "MsgBoxError/m_BtnOk"})) return;
        if (!mustAnswerWithCare() && oneIn(6)) return tapAnything();
        if (!isAskedToExit() && tryAny({"m_BtnYes", "m_BtnNo"})) return;
        if (!tryAny({mustAnswerWithCare() ? "m_BtnOk" : "m_BtnClose", "m_BtnOk"})) pressBack();
    }
    // False when nothing stands in his way.
    bool getOn() {
        if (tryAny(Tour::listWaysOn())) return true;
        if (!Finger::isBoxOpen()) return false;
        getPastBox();
        return true;
    }
    bool carryOnUntil(const std::function<bool()>& isThere, const std::function<void()>& makeForIt) {
        constexpr float PATIENCE = 900;
        constexpr float PAUSE = 0.5F;
        for (float waited = 0; waited < PATIENCE && !Director::getInstance().isEnding(); waited += PAUSE) {
            if (isThere()) return true;
            if (!getOn()) makeForIt();
            game.pass(PAUSE);
        }
        return false;
    }
    void makeForLobby() {
        if (!isInLobby() && !isLoadingScreen()) oneIn(8) ? tapAnything() : pressBack();
    }
    bool reachLobby() {
        constexpr int CALM_LOOKS = 4;
        int calm = 0;
        return carryOnUntil([&] { return (calm = isCalmLobby() ? calm + 1 : 0) >= CALM_LOOKS; },
                            [this] { makeForLobby(); });
    }
    void knockAt(int place) {
        auto* lobby = PanelLobby::getInstance();
        note("make for place " + std::to_string(place));
        if (place == SHOP) {
            if (!tryTap("m_BtnRecharge")) tapAnything();
        } else if (place == PVP) {
            if (!tryTap("m_Scr_Themes/m_Btn_Template") && !tryTap("m_Panel_Main/m_Btn_Prev") &&
                !tryTap("m_Panel_Main/m_TabBar/tab0")) {
                lobby->quickPvpEntrance();
            }
            if (oneIn(4)) lobby->quickPvpEntrance();
            game.pass(1);
            tryTap("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
        } else if (place == DAILY_TOURNAMENT) {
            m_daily.enter();
        } else if (place == TIMED_TOURNAMENT) {
            if (!tryAny({"m_PanelDailyPvpIcon/m_BtnIcon", "m_BtnPre"})) tapAnything();
            game.pass(1);
            tryTap("PanelTournmentsList/m_BtnStretch");
            game.pass(1);
            tryTap("PanelTournmentsList/theme" + std::to_string(oneIn(2) ? 2 : 43));
        } else if (Tour::isThemeReady(place)) {
            lobby->requestEnterTheme(place);
        }
    }
    bool enter(int place) {
        if (place == LOBBY) return true;
        return carryOnUntil([=] { return isIn(place); }, [=, this] { isInLobby() ? knockAt(place) : makeForLobby(); });
    }
    // Until something is going on, or for a while.
    void playSensibly() {
        for (uint32_t turns = below(120); turns > 0 && isInRoom(); --turns) {
            if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0 && oneIn(6)) return;
            if (Finger::isBoxOpen() && oneIn(6)) return;
            if (oneIn(2)) tryAny({"m_BtnFortKnox", "m_BtnDoubleSpecialA", "m_BtnGamble"});
            if (!getOn() && !trySpin() && isShop()) pressBack();
            game.pass(0.5F);
        }
    }

    // --- The troubles

    void holdAnswers(bool hold) {
        note(hold ? "the line stalls" : "the line flows");
        server().holdAnswers(hold);
    }
    void refuseSomething() {
        if (!oneIn(3)) {
            note("the next spin is refused");
            return server().nextSpin({.refusal = static_cast<uint8_t>(oneIn(2) ? 1 : 3)});
        }
        note("the next entry is refused");
        server().answerOnce<MsgEnterTheme>(refuseWith<MsgEnterThemeReturn>());
    }
    // As the host does it.
    void payOrCancel(const MsgBillingRequest& request) {
        constexpr int32_t CANCELLED = 7;
        MsgBillingResponse answer;
        if (oneIn(3)) {
            answer.resultType = CANCELLED;
        } else {
            const std::string url = Config::get().paymentServiceHost + "/api/receipt?pc_id=" + request.productId +
                                    "&order=" + std::to_string(m_random()) +
                                    "&orvid=" + std::to_string(HandlerRole::getInstance()->getOrvId());
            LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
        }
        ToldHost::tell(answer);
    }
    void bringSomethingAbout() {
        const NextSpin rare[] = {{.winTimesBet = 30}, {.freeSpins = 2}, {.scatterSpins = 2}, {.isJackpot = true}};
        if (oneIn(2)) {
            const uint32_t which = below(std::size(rare));
            note("the next spin is rare one " + std::to_string(which));
            return server().nextSpin(rare[which]);
        }
        note("the next level is near");
        server().forEachPlayer(
            [](Player& player) { addExp(player, getExpOfLevel(player.account.level + 1) - 1 - player.account.exp); });
    }
    void goAway() {
        const bool losesContext = oneIn(3);
        note(losesContext ? "background, and the context is lost" : "background");
        Director::getInstance().enterBackground();
        game.step(oneIn(3) ? 100 : 1);
        if (losesContext && engine::View::getInstance().recreateContext()) {
            Director::getInstance().surfaceCreated(createApplication);
        }
        Director::getInstance().enterForeground();
        if (losesContext) game.draw();
    }
    void doAnything() {
        const uint32_t what = below(200);
        if (what < 35) {
            if (!trySpin()) tryAny(Tour::listWaysOn());
        } else if (what < 152) {
            tapAnything();
        } else if (what < 155) {
            bringSomethingAbout();
        } else if (what < 167) {
            const Point from = anywhere();
            touch("drag", from, anywhere());
        } else if (what < 177) {
            pressBack();
        } else if (what < 192) {
            holdAnswers(oneIn(2));
        } else if (what < 195) {
            refuseSomething();
        } else if (what < 198) {
            goAway();
        } else if (oneIn(2)) {
            note("the line is cut");
            server().withClient([](Connection& client) { client.cut(); });
        }
        constexpr float PAUSES[] = {0, 0, 0.1F, 0.3F, 0.6F, 1, 3};
        game.pass(PAUSES[below(std::size(PAUSES))]);
    }
    void setCoins(int64_t coins) {
        note("his coins become " + std::to_string(coins));
        server().forEachPlayer([=](Player& player) {
            player.account.coins = coins;
            updateCoins(player);
        });
    }

    // --- The evening

    // He begins at a level at which every room is open to him.
    void prepare(GameRun& run) {
        constexpr int LEVEL = 6;
        const auto guard = run.server().lock();
        run.server().hooks.loggingIn.add([](Account& account) {
            if (account.level >= LEVEL) return;
            account.level = LEVEL;
            account.exp = getExpOfLevel(LEVEL);
        });
        run.server().hooks.spinShown.add([this](Player&, const PlayedSpin&) { ++m_spins; });
        run.host.answer<MsgBillingRequest>([this](const MsgBillingRequest& request) { payOrCancel(request); });
    }
    void playBurst(int place) {
        constexpr int ROUNDS = 3;
        constexpr int ACTIONS = 40;
        for (int round = 0; round < ROUNDS; ++round) {
            takeNextDice();
            if (!isInRoom() && !isShop()) {
                holdAnswers(false);
                ASSERT_TRUE(reachLobby());
                ASSERT_NO_FATAL_FAILURE(expectTheServersAmounts());
                setCoins(RICH);
                ASSERT_TRUE(enter(place)) << "place " << place;
                if (oneIn(8)) setCoins(below(2000));
            }
            if (!oneIn(4)) {
                holdAnswers(false);
                if (oneIn(2)) {
                    ASSERT_NO_FATAL_FAILURE(expectThatTheRoomGoesOn());
                }
            }
            playSensibly();
            for (int action = 0; action < ACTIONS; ++action) {
                takeNextDice();
                doAnything();
                ASSERT_FALSE(Director::getInstance().isEnding());
            }
        }
    }
    // In the top bar, which shows whole coins.
    void expectTheServersAmounts() {
        const auto* role = HandlerRole::getInstance();
        const auto getShown = [&] {
            return std::tuple(role->getCoinsForDisplay(), readNumber("m_LblCoins"), readNumber("m_LblCash"));
        };
        const auto getKept = [&] {
            const auto guard = server().lock();
            const Account& account = server().accountOf(role->getOrvId());
            return std::tuple(account.coins, account.coins / 100, int64_t{account.gems});
        };
        for (int second = 0; second < 15 && getShown() != getKept(); ++second) {
            getOn();
            game.pass(1);
        }
        ASSERT_EQ(getShown(), getKept());
    }
    size_t countSpins() {
        return server().received<MsgStartSpin>().size() + server().received<MsgSpeciThemeSpin>().size() +
               server().received<MsgPvpStartSpin>().size() + server().received<MsgDailyPvpStartSpin>().size();
    }
    // The way out would hide reels that never come to rest.
    void expectThatTheRoomGoesOn() {
        server().forgetReceived();
        const auto goesOn = [this] {
            return !isInRoom() || countSpins() > 0 || Tour::canSpin() || Finger::canPress("m_BtnPvpMaxBet");
        };
        ASSERT_TRUE(carryOnUntil(goesOn, [this] {
            if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0) makeForLobby();
        }));
    }
    void expectThatHeCanPlay() {
        holdAnswers(false);
        ASSERT_NO_FATAL_FAILURE(expectThatTheRoomGoesOn());
        ASSERT_TRUE(reachLobby());
        ASSERT_NO_FATAL_FAILURE(expectTheServersAmounts());
        setCoins(RICH);
        const int spinsBefore = m_spins;
        ASSERT_TRUE(carryOnUntil([&] { return m_spins > spinsBefore; },
                                 [this] {
                                     if (isInLobby()) return knockAt(1);
                                     const bool isPvp = HandlerPvp::getInstance()->isInPvpRoom();
                                     if (isPvp || isShop() || (!trySpin() && oneIn(40))) makeForLobby();
                                 }));
        ASSERT_TRUE(reachLobby());
        expectTheServersAmounts();
    }

    void TearDown() override {
        std::cout << "He met:";
        for (const std::string& name : m_met) std::cout << ' ' << name;
        std::cout << '\n';
        if (!HasFailure()) return;
        note("the end, at place " + std::to_string(Whereabouts::getInstance()->getPlace()) + ",");
        const std::string picture = "random_play_" + std::to_string(GetParam());
        game.savePicture(picture);
        std::cout << "RANDOM_PLAY_SEED=" << GetParam() << " failed, see pictures/" << picture << ".png. At last:\n";
        for (const std::string& line : m_lastActions) std::cout << "    " << line << '\n';
    }

    static constexpr int64_t RICH = 100'000'000;

    std::mt19937 m_random{GetParam()};
    uint32_t m_diceTaken = 0;
    std::deque<std::string> m_lastActions;
    std::set<std::string> m_met;
    std::atomic<int> m_spins = 0;  // that the server has played
    GameRun game{{.width = WIDTH,
                  .height = HEIGHT,
                  .withServer = true,
                  .server = {.extras = ALL_EXTRAS, .hasFixedLuck = true, .seed = GetParam()},
                  .prepare = [this](GameRun& run) { prepare(run); }}};
    DailyEntry m_daily;
};

TEST_P(RandomPlay, NeverLocksThePlayerInOrLosesHisCoins) {
    ASSERT_TRUE(reachLobby());
    for (uint32_t burst = 0; burst < BURSTS; ++burst) {
        ASSERT_NO_FATAL_FAILURE(playBurst(PLACES[(GetParam() * BURSTS + burst) % std::size(PLACES)]));
        ASSERT_NO_FATAL_FAILURE(expectThatHeCanPlay());
        ASSERT_THAT(game.assertBoxes, testing::IsEmpty());
    }
}

std::vector<uint32_t> chooseSeeds() {
    const char* given = std::getenv("RANDOM_PLAY_SEED");
    if (given) return {static_cast<uint32_t>(std::atoi(given))};
    return {0, 1, 2, 3};
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, testing::ValuesIn(chooseSeeds()));

}  // namespace
