/*
 * Tells whether something lies over the room, and offers that test as a wait in two forms, a
 * TimeLine and an IAction, which look again at each update.
 */
#include "modules/scene/roomCovered.h"

#include "modules/scene/SceneMgr.h"
#include "timeline/TimeLine.h"
#include "ui/IAction.h"
#include "ui/UiSystem.h"

namespace {

class RoomCoveredATL : public TimeLine {
  public:
    RoomCoveredATL() : TimeLine("RoomCoveredATL") {}

  private:
    bool onInternalUpdate(float /*dt*/) override { return isRoomCovered(); }
};

class RoomCoveredAction : public IAction {
  public:
    RoomCoveredAction() : IAction(nullptr, 0) {}

  private:
    void reset() override {}
    void update(float dt) override {
        if (!isRunning() || isRoomCovered()) return;
        // Waiting used none of this frame's time, so all of dt is reported as left over before the
        // action stops.
        setConsumeLeftTime(dt);
        stop();
    }
};

}  // namespace

bool isPlayerShopping() { return SceneMgr::getInstance()->getCurrentSubSceneId() == SceneMgr::SCENE_MALL; }

bool isRoomCovered() {
    // A layer that doesn't exist counts as not shown.
    const auto isShown = [](const IWindow* layer) { return layer && layer->isVisible(); };
    const auto* system = UiSystem::getInstance();
    return isPlayerShopping() || isShown(system->getModalLayer()) || isShown(system->getStickyModalLayer());
}
TimeLine* createRoomCoveredATL() { return new RoomCoveredATL; }
IAction* createRoomCoveredAction() { return new RoomCoveredAction; }
