/*
 * Puts together the Viking room's screen and the screens of its two bonus games. SceneViking makes
 * the room and the bonus choice its children, holds three more panels in a list of its own, and
 * passes entering, leaving and the back key on to GameGateway. The bonus screens share one
 * template that sets up a board, adds it, gives it its layout and centres it.
 */
#include "modules/in_game/vikingTheme/SceneViking.h"

#include "modules/in_game/GameGateway.h"
#include "modules/in_game/vikingTheme/bonus/PanelSelMiniGame.h"
#include "modules/in_game/vikingTheme/bonus/PanelVikingMiniGameAward.h"
#include "modules/in_game/vikingTheme/fortKnox/PanelFortKnox.h"
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinAward.h"
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinChoice.h"
#include "modules/in_game/vikingTheme/mlp/PanelMlpBonus.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

template <class Board>
static bool addBoard(IScreen* scene, const std::string& layout) {
    if (!Board::initialize()) return false;
    scene->addChild(Board::getInstance());
    // The board is already a child here, so a failure leaves it in the scene, without a layout and
    // not centred.
    if (!attachVikingLayout(layout, Board::getInstance())) return false;
    CoordinateUtil::centerWindow(Board::getInstance());
    return true;
}

SceneViking::~SceneViking() {
    // These panels are not added as children, so the scene deletes them itself.
    for (const auto& window : m_modalWindows) delete window.get();
}

// False while the theme's package isn't there.
bool SceneViking::initialize() {
    auto* room = PanelVikingGameRoom::getInstance();
    auto* bonusChoice = PanelSelMiniGame::getInstance();
    auto* schemeChoice = PanelVikingFreeSpinChoice::getInstance();
    auto* freeSpinAward = PanelVikingFreeSpinAward::getInstance();
    auto* bonusAward = PanelVikingMiniGameAward::getInstance();
    addChild(room);
    addChild(bonusChoice);
    // Filled before the first step that can fail, so that the destructor finds the panels even
    // when this returns false.
    m_modalWindows = {schemeChoice, freeSpinAward, bonusAward};
    if (!room->initialize() || !schemeChoice->initialize() || !freeSpinAward->initialize() ||
        !bonusAward->initialize() || !bonusChoice->initialize()) {
        return false;
    }
    bonusChoice->close();
    return true;
}

void SceneViking::onEnterScreen() {
    GameGateway::getInstance()->onEnterScreen();
    UiSystem::getInstance()->recycleTextures(true);
}

void SceneViking::onExitScreen() {
    GameGateway::getInstance()->onExitScreen();
    UiSystem::getInstance()->recycleTextures(true);
}

bool SceneViking::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    GameGateway::getInstance()->requestLeaveGame();
    return true;
}

bool SceneFortKnox::initialize() { return addBoard<PanelFortKnox>(this, "fork_knox.xml"); }
bool SceneMlpBonus::initialize() { return addBoard<PanelMlpBonus>(this, "mlp_bonus.xml"); }
