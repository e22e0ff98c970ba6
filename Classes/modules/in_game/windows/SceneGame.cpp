/*
 * Builds the scene of a slot room and lends it the windows that all such scenes share.
 * initialize() secures the shared windows and loads the room; onEnterScreen() attaches them in
 * stacking order, and onExitScreen() detaches them without destroying them, so the next scene can
 * use them. GameGateway is told of entry only after the windows are in place, and of exit only
 * after they are gone.
 */
#include "modules/in_game/windows/SceneGame.h"

#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/in_game/GameGateway.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/pvp/room/PanelPvp.h"
#include "ui/UiSystem.h"

namespace {
// Adding a child without an index puts it last, which is on top, so removing and adding again
// raises a window that is already there.
void moveToTop(IWindow* scene, IWindow* window) {
    if (!window) return;
    scene->removeChild(window, false);
    scene->addChild(window);
}
}  // namespace

// The spin bar and its neighbours serve all rooms, and go with the last one that has been loaded.
struct SceneGame::SharedWindows {
    static std::shared_ptr<SharedWindows> take() {
        // The weak pointer does not count as a user. With two scenes loaded the count is 2; the
        // first one's end leaves 1, the second one's end runs the destructor, and a later take()
        // makes a new object.
        static std::weak_ptr<SharedWindows> taken;
        auto windows = taken.lock();
        if (!windows) taken = windows = std::make_shared<SharedWindows>();
        return windows;
    }
    ~SharedWindows() {
        PanelPvp::getInstance()->terminate();
        PanelDailyPvpRank::getInstance()->terminate();
        delete PanelSpinBar::getInstance();
        delete PanelAutoSpinSetting::getInstance();
    }
};

bool SceneGame::initialize() {
    // Taken before the shared windows are touched, so they cannot be deleted by another scene's
    // end while this one uses them.
    m_sharedWindows = SharedWindows::take();
    auto* spinBar = PanelSpinBar::getInstance();
    spinBar->initialize();
    PanelAutoSpinSetting::getInstance()->initialize();
    addChild(createRoom());
    spinBar->adjustPopupLayer(this);
    return true;
}

IWindow* SceneGame::createRoom() {
    auto* room = PanelGameRoom::getInstance();
    room->initialize();
    // Later rooms find the panel initialized and skip this; its position is adjusted only after a
    // successful start.
    if (!PanelPvp::getInstance()->isInited() && PanelPvp::getInstance()->initialize())
        PanelPvp::getInstance()->adjustPanelPos();
    return room;
}

// From bottom to top: the room, the auto-spin settings, the spin bar, the button of the card gamble.
void SceneGame::onEnterScreen() {
    auto* spinBar = PanelSpinBar::getInstance();
    addChild(PanelAutoSpinSetting::getInstance());
    addChild(spinBar);
    // Repeated on each entry, because another scene's initialize() may have pointed the shared bar
    // at its own layer since.
    spinBar->adjustPopupLayer(this);
    moveToTop(this, spinBar);
    moveToTop(this, spinBar->getBtnDoubleSpecialA());
    GameGateway::getInstance()->onEnterScreen();
    UiSystem::getInstance()->recycleTextures(true);
}

void SceneGame::onExitScreen() {
    auto* spinBar = PanelSpinBar::getInstance();
    // The button may be null, hence the check in the loop.
    for (IWindow* window : std::initializer_list<IWindow*>{PanelAutoSpinSetting::getInstance(),
                                                           spinBar->getBtnDoubleSpecialA(), spinBar}) {
        if (window) removeChild(window, false);
    }
    GameGateway::getInstance()->onExitScreen();
    UiSystem::getInstance()->recycleTextures(true);
}

bool SceneGame::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    GameGateway::getInstance()->requestLeaveGame();
    return true;
}
