// The ways that every chapter goes.
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "ui/UiSystem.h"

namespace {

constexpr float LONGEST_FEATURE = 600;

// Registered while static objects are initialized, and the second way only if the first call
// returned true.
const bool registered =
    Tour::addWayOn("MsgBoxTermsOfServices/m_BtnOk") && Tour::addWayOn("MsgBoxFreeSpinsAward/m_BtnBackToGame");

const char* getSpinButton() { return Finger::find("PanelVikingGameRoom") ? "m_BtnSpin" : "m_BtnSpinStart"; }

// Where the card stands: -1 left of the screen, 1 right of it.
int getSideOf(const IWindow* card) {
    // The centre decides, so a card that is half over the edge still counts as on the screen.
    const float x = card->getScreenPositionCenter().x;
    return x < 0 ? -1 : x > UiSystem::getInstance()->getCurrentScreen()->getSize().width ? 1 : 0;
}

}  // namespace

bool Tour::isInLobby() { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY; }
bool Tour::canSpin() { return Finger::canPress(getSpinButton()); }

bool Tour::isThemeReady(int themeId) {
    return ThemeResMgr::checkThemeResUpToDate(HandlerLobby::getInstance()->getThemeResId(themeId));
}

Tour::Wait Tour::untilScene(int sceneId, float seconds) {
    return until([sceneId] { return SceneMgr::getInstance()->getCurrSceneId() == sceneId; }, seconds,
                 "scene " + std::to_string(sceneId));
}

// The calm has to be unbroken: whenever the condition fails or a box is open, the count starts
// again from that moment. With calmSeconds 3, a box last seen at 4.0 seconds lets the wait end at
// 7.0. The condition refers to locals of this coroutine, which live until the wait is over.
Story Tour::untilCalm(Condition condition, float calmSeconds, std::string what) {
    float since = 0;
    const auto isCalm = [&] {
        if (!condition() || Finger::isBoxOpen()) since = m_waited;
        return m_waited - since >= calmSeconds;
    };
    co_await carryOnUntil(isCalm, LONGEST_FEATURE, what);
}

Story Tour::reachLobby() { co_await untilCalm(isInLobby, 3, "a lobby in which nothing pops up"); }
Story Tour::untilSpinIsPossible() { co_await untilCalm(canSpin, 0.5F, "the spin button"); }

Story Tour::enterTheme(int themeId) {
    constexpr int MOST_PAGES = 10;
    const std::string card = "theme" + std::to_string(themeId);
    co_await carryOnUntil([&] { return isThemeReady(themeId) && Finger::find(card); }, 120, "the card of " + card);
    // The card is looked up and measured again for each page, as turning the page moves it. A card
    // to the right asks for the next page, one to the left for the previous page. After ten pages,
    // or if the card is gone, the loop gives up and leaves it to insist below.
    for (int page = 0; page < MOST_PAGES && Finger::find(card) && getSideOf(Finger::find(card)) != 0; ++page) {
        co_await insist(getSideOf(Finger::find(card)) > 0 ? "m_BtnNext" : "m_BtnPre");
        co_await pause(1);
    }
    co_await insist(card);
    co_await untilSpinIsPossible();
}

Story Tour::spinUntil(Condition condition, std::string what, int mostSpins) {
    for (int spin = 0; spin <= mostSpins; ++spin) {
        bool isSo = false;
        // The goal is tested before the button, so a goal already reached isn't spun away. The
        // flag tells the two ends of the wait apart: true ends the whole story, while a press only
        // ends this round. No press is tried in the first half second of a round.
        const auto canGoOn = [&] { return (isSo = condition()) || (m_waited > 0.5F && press(getSpinButton())); };
        co_await carryOnUntil(canGoOn, LONGEST_FEATURE, what + ", or the spin button");
        if (isSo) co_return;
    }
    fail(std::to_string(mostSpins) + " spins didn't bring " + what);
}

Story Tour::leaveRoom() {
    co_await untilSpinIsPossible();
    co_await insist("m_BtnLobby");
    co_await reachLobby();
}

Story Tour::watch(std::string name, int pictures, float between) {
    // The pictures are numbered from 1: the name "target" with two pictures gives target_1 and
    // target_2.
    for (int i = 1; i <= pictures; ++i) co_await look(name + "_" + std::to_string(i), between);
}
