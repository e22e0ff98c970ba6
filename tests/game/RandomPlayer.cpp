/*
 * Plays the game partly at random and partly towards a goal, and keeps the last actions for a
 * failing test to tell. Random taps and drags go through touch, which steps aside when a wrong tap
 * could end the game. The way to a goal rests on carryOnUntil: it looks whether the goal is
 * reached, clears what stands in the way with getOn, and otherwise takes a step towards it. Random
 * choices share one generator, so an added or moved draw changes what follows until the next
 * takeNextDice.
 */
#include "tests/game/RandomPlayer.h"

#include <iostream>

#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "player/Tour.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"

using engine::Director;
using engine::Input;

namespace {

// The window, the touches and the check for what is on screen share this size, so a point drawn
// with below(WIDTH) has an x of 1279 at most and lies inside.
constexpr int WIDTH = 1280;
constexpr int HEIGHT = 720;

bool isAt(Whereabouts::PLACE place) { return Whereabouts::getInstance()->getPlace() == place; }
bool isShop() { return SceneMgr::getInstance()->getCurrentSubSceneId() == SceneMgr::SCENE_MALL; }
bool isLoadingScreen() { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOADING; }
// Known by the beginning of its text, since MsgBoxCommon carries other messages too. If that
// wording changes, this has to change with it.
bool isAskedToExit() { return Finger::getText("MsgBoxCommon/m_LblMessage").starts_with("Do you really want to exit"); }

// The modal layer comes first and the sticky one after it, so the last entry is the box that he
// deals with. A hidden layer adds nothing, even if its children count as visible.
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
    // While the game loads, any box is handled with care. Later it is just a MsgBoxCommon at the
    // end of the list, when it asks about the exit or the connection is gone.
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

// Windows count y from the opposite edge to touches: a middle at y 100 is touched at 620.
Point getMiddle(const IWindow* window) {
    return {window->getScreenPositionCenter().x, HEIGHT - window->getScreenPositionCenter().y};
}

// A hidden or disabled window takes its whole branch with it. One that doesn't fit is left out,
// but its children are still looked at, since a panel that is no button may hold buttons.
void collectWindows(IWindow* window, bool onlyButtons, std::vector<IWindow*>& found) {
    if (!window->isVisible() || !window->isEnable()) return;
    const bool fits = onlyButtons ? dynamic_cast<Button*>(window) != nullptr : window->getNumChildren() == 0;
    if (fits && Rect{0, 0, WIDTH, HEIGHT}.contains(getMiddle(window))) found.push_back(window);
    for (uint32_t i = 0; i < window->getNumChildren(); ++i) collectWindows(window->getChild(i), onlyButtons, found);
}

}  // namespace

// The base is built before m_seed, so it gets the parameter. The server's luck hangs on the same
// seed as the player's choices.
RandomPlayer::RandomPlayer(uint32_t seed)
    : GameRun({.width = WIDTH,
               .height = HEIGHT,
               .withServer = true,
               .server = {.extras = ALL_EXTRAS, .hasFixedLuck = true, .seed = seed}}),
      m_seed(seed) {}

// The generator starts afresh from the seed and the number of calls. With seed 17 the third call
// uses {17, 3}, however many numbers were drawn before it.
void RandomPlayer::takeNextDice() {
    std::seed_seq seeds{m_seed, ++m_diceTaken};
    m_random.seed(seeds);
}

// Hides the base's method, and has to name the base inside or it would call itself.
SampleServer& RandomPlayer::server() {
    SampleServer& server = GameRun::server();
    server.catchUp(server.getGamePort());
    return server;
}

// --- What he sees

bool RandomPlayer::isInRoom() { return isAt(Whereabouts::IN_ROOM) && !isLoadingScreen(); }

// The last condition is needed because a sub-scene such as the shop can be open over the lobby.
bool RandomPlayer::isInLobby() {
    return isAt(Whereabouts::IN_LOBBY) && Tour::isInLobby() && SceneMgr::getInstance()->getCurrentSubSceneId() == 0;
}

bool RandomPlayer::isIn(int place) {
    if (place == SHOP) return isShop();
    if (!isInRoom()) return false;
    // These two checks come before that of the theme: in such a room he is in no theme, whatever
    // id HandlerTheme may hold.
    if (HandlerPvp::getInstance()->isInPvpRoom()) return place == PVP;
    if (HandlerDailyPvp::getInstance()->isInDailyPvpRoom()) return place == DAILY_TOURNAMENT;
    const bool isViking = SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_VIKING;
    // Any theme's room will do for a timed tournament. In Viking the id is given as 43 and not
    // asked of HandlerTheme.
    return place == TIMED_TOURNAMENT || place == (isViking ? 43 : HandlerTheme::getInstance()->getCurrThemeId());
}

void RandomPlayer::note(const std::string& action) {
    constexpr size_t KEPT = 40;
    std::string line = action + " in";
    // insert gives back the entry whether it is new or known, so the line is written and m_met
    // filled in one go.
    for (const std::string& name : describeScreen()) line += " " + *m_met.insert(name).first;
    LogUtil::getInstance()->debug("random player: %s", line.c_str());
    m_lastActions.push_back(line);
    if (m_lastActions.size() > KEPT) m_lastActions.pop_front();
}

void RandomPlayer::tellWhatHeMet() const {
    std::cout << "He met:";
    for (const std::string& name : m_met) std::cout << ' ' << name;
    std::cout << '\n';
}

void RandomPlayer::tellWhatHeDid() {
    // Noted first, so that the screen at the end is the last line told.
    note("the end, at place " + std::to_string(Whereabouts::getInstance()->getPlace()) + ",");
    const std::string picture = "random_play_" + std::to_string(m_seed);
    savePicture(picture);
    std::cout << "RANDOM_PLAY_SEED=" << m_seed << " failed, see pictures/" << picture << ".png. At last:\n";
    for (const std::string& line : m_lastActions) std::cout << "    " << line << '\n';
}

// --- The finger

Point RandomPlayer::anywhere() { return {static_cast<float>(below(WIDTH)), static_cast<float>(below(HEIGHT))}; }

void RandomPlayer::touch(const std::string& what, const Point& from, const Point& to, float seconds) {
    // getPastBox can't lead back here while care is needed: it calls tapAnything only when it
    // isn't, and tryTap doesn't pass through touch.
    if (mustAnswerWithCare()) return getPastBox();
    note(what + " at " + std::to_string(static_cast<int>(from.x)) + "," + std::to_string(static_cast<int>(from.y)));
    Input::getInstance().touchBegan(0, from);
    step();
    if (to != from) {
        // The finger moves by way of the middle, with a step between: from 0,0 to 200,100 it
        // passes 100,50.
        Input::getInstance().touchMoved(0, {(from.x + to.x) / 2, (from.y + to.y) / 2});
        step();
        Input::getInstance().touchMoved(0, to);
    }
    pass(seconds);
    Input::getInstance().touchEnded(0, to);
    step();
}

void RandomPlayer::tapAnything() {
    const auto boxes = listBoxes();
    std::vector<IWindow*> windows;
    // With a box open only the last one is searched. Three times in four just buttons are
    // candidates, otherwise whatever has no children.
    collectWindows(boxes.empty() ? UiSystem::getInstance()->getCurrentScreen() : boxes.back(), !oneIn(4), windows);
    // One tap in ten goes to any point. The test for an empty list comes first, as below(0) would
    // divide by zero.
    const IWindow* window = windows.empty() || oneIn(10) ? nullptr : windows[below(windows.size())];
    // Name and point are taken before the touch, since the window may be gone by the second tap.
    const std::string name = window ? window->getId() : "anywhere";
    const Point point = window ? getMiddle(window) : anywhere();
    if (oneIn(10)) return touch("hold " + name, point, point, 2);
    touch("tap " + name, point, point);
    if (oneIn(5)) touch("tap again", point, point);
}

// The note is written before the first step, while the screen is still the one he tapped.
bool RandomPlayer::tryTap(const std::string& path) {
    Finger finger;
    if (!Finger::canPress(path) || !finger.press(path)) return false;
    note("tap " + path);
    step();
    finger.release();
    step();
    return true;
}

bool RandomPlayer::tryAny(const std::vector<std::string>& paths) {
    // any_of stops at the first tap that works, so the order of the paths is the order of
    // preference.
    return std::ranges::any_of(paths, [this](const std::string& path) { return tryTap(path); });
}

void RandomPlayer::dragAnywhere() {
    const Point from = anywhere();
    touch("drag", from, anywhere());
}

void RandomPlayer::pressBack() {
    if (isLoadingScreen() || (mustAnswerWithCare() && !isAskedToExit())) return;  // it would end the game
    note("back");
    GameRun::pressBack();
}

// --- What a sensible player does

bool RandomPlayer::trySpin() {
    return !Finger::isBoxOpen() && tryAny({"m_BtnSpinStart", "m_BtnSpin", "m_BtnPvpMaxBet"});
}

// He answers what he is asked, and tries something else when that doesn't help.
void RandomPlayer::getPastBox() {
    // The question about the exit goes first, before an OK can be tried on it.
    if (isAskedToExit() && tryTap("MsgBoxCommon/m_BtnNo")) return;
    if (tryAny({"MsgBoxCommon/m_BtnOk", "MsgBoxError/m_BtnOk"})) return;
    // Now and then something else is tapped, so that a box which its usual button doesn't close
    // can't hold him for good.
    if (!mustAnswerWithCare() && oneIn(6)) return tapAnything();
    if (!isAskedToExit() && tryAny({"m_BtnYes", "m_BtnNo"})) return;
    if (!tryAny({mustAnswerWithCare() ? "m_BtnOk" : "m_BtnClose", "m_BtnOk"})) pressBack();
}

// False when nothing stands in his way.
bool RandomPlayer::getOn() {
    // True says that he was busy with something, not that the way is free now. Callers have to
    // look again.
    if (tryAny(Tour::listWaysOn())) return true;
    if (!Finger::isBoxOpen()) return false;
    getPastBox();
    return true;
}

// The limit counts pauses alone: 900 by 0.5 makes at most 1800 looks, whatever time the steps take
// in between. A game that is ending gives false at once. makeForIt runs in each round in which
// getOn had nothing to clear, so it has to bear being called many times.
bool RandomPlayer::carryOnUntil(const std::function<bool()>& isThere, const std::function<void()>& makeForIt) {
    constexpr float PATIENCE = 900;
    constexpr float PAUSE = 0.5F;
    for (float waited = 0; waited < PATIENCE && !Director::getInstance().isEnding(); waited += PAUSE) {
        if (isThere()) return true;
        if (!getOn()) makeForIt();
        pass(PAUSE);
    }
    return false;
}

void RandomPlayer::makeForLobby() {
    // Back may not help on some screens, so one time in eight he taps something instead.
    if (!isInLobby() && !isLoadingScreen()) oneIn(8) ? tapAnything() : pressBack();
}

bool RandomPlayer::reachLobby() {
    constexpr int CALM_LOOKS = 4;
    int calm = 0;
    // Wants four looks in a row, half a second apart. A box that opens late sets the count back to
    // 0, so he isn't taken to be there a moment before it appears.
    return carryOnUntil([&] { return (calm = isInLobby() && !Finger::isBoxOpen() ? calm + 1 : 0) >= CALM_LOOKS; },
                        [this] { makeForLobby(); });
}

bool RandomPlayer::tapFavouriteMatch() {
    IWindow* page = Finger::find("m_Scr_Themes");
    std::vector<IWindow*> matches;
    if (page && !Finger::isBoxOpen()) collectWindows(page, true, matches);
    if (matches.empty()) return false;
    // Chosen by seed and not by dice, so he comes back to the same position while the list keeps
    // its length: seed 17 among 5 matches picks index 2.
    const IWindow* match = matches[m_seed % matches.size()];
    touch("tap " + match->getId(), getMiddle(match), getMiddle(match));
    return true;
}

// Asks for the place and doesn't wait to arrive; enter calls it again until he has. For a theme
// that isn't ready it just leaves the note.
void RandomPlayer::knockAt(int place) {
    auto* lobby = PanelLobby::getInstance();
    note("make for place " + std::to_string(place));
    if (place == SHOP) {
        if (!tryTap("m_BtnRecharge")) tapAnything();
    } else if (place == PVP) {
        // Tried from left to right until one tap works. quickPvpEntrance is for when none does.
        if (!tapFavouriteMatch() && !tryTap("m_Panel_Main/m_Btn_Prev") && !tryTap("m_Panel_Main/m_TabBar/tab0")) {
            lobby->quickPvpEntrance();
        }
        if (oneIn(4)) lobby->quickPvpEntrance();
        pass(1);
        tryTap("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
    } else if (place == DAILY_TOURNAMENT) {
        m_daily.enter();
    } else if (place == TIMED_TOURNAMENT) {
        if (!tryAny({"m_PanelDailyPvpIcon/m_BtnIcon", "m_BtnPre"})) tapAnything();
        pass(1);
        tryTap("PanelTournmentsList/m_BtnStretch");
        pass(1);
        tryTap("PanelTournmentsList/theme" + std::to_string(oneIn(2) ? 2 : 43));
    } else if (Tour::isThemeReady(place)) {
        lobby->requestEnterTheme(place);
    }
}

bool RandomPlayer::enter(int place) {
    // True without a look or a move, so a caller who needs him in the lobby has to call
    // reachLobby.
    if (place == LOBBY) return true;
    return carryOnUntil([=] { return isIn(place); }, [=, this] { isInLobby() ? knockAt(place) : makeForLobby(); });
}

void RandomPlayer::turnRoundAtOnce() {
    note("turns round at once");
    // Waits up to 29 steps, so the turn falls at different moments after his arrival.
    for (uint32_t wait = below(30); wait > 0; --wait) step();
    // Ten tries and no promise that he gets out, so the caller follows with reachLobby.
    for (int i = 0; i < 10 && !isInLobby(); ++i) {
        if (!tryTap("MsgBoxCommon/m_BtnNo")) pressBack();  // "Leave"
        step();
    }
    pass(1);
}

void RandomPlayer::playSensibly() {
    // At most 119 turns of half a second, so about a minute, and none when 0 is drawn.
    for (uint32_t turns = below(120); turns > 0 && isInRoom(); --turns) {
        // Stopping here or at an open box leaves it to the random actions that follow.
        if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0 && oneIn(6)) return;
        if (Finger::isBoxOpen() && oneIn(6)) return;
        if (oneIn(2)) tryAny({"m_BtnFortKnox", "m_BtnDoubleSpecialA", "m_BtnGamble"});
        if (!getOn() && !trySpin() && isShop()) pressBack();
        pass(0.5F);
    }
}
