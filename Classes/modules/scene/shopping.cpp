/*
 * Offers two waits, a TimeLine and an IAction, that last while the shop is the visible sub-scene
 * and test for it at each update.
 */
#include "modules/scene/shopping.h"

#include "modules/scene/SceneMgr.h"
#include "timeline/TimeLine.h"
#include "ui/IAction.h"

namespace {

class ShoppingATL : public TimeLine {
  public:
    ShoppingATL() : TimeLine("ShoppingATL") {}

  private:
    bool onInternalUpdate(float /*dt*/) override { return isPlayerShopping(); }
};

class ShoppingAction : public IAction {
  public:
    ShoppingAction() : IAction(nullptr, 0) {}

  private:
    void reset() override {}
    void update(float dt) override {
        if (!isRunning() || isPlayerShopping()) return;
        setConsumeLeftTime(dt);
        stop();
    }
};

}  // namespace

// Only the topmost sub-scene counts: with another one pushed over SCENE_MALL this is false.
bool isPlayerShopping() { return SceneMgr::getInstance()->getCurrentSubSceneId() == SceneMgr::SCENE_MALL; }
TimeLine* createShoppingATL() { return new ShoppingATL; }
IAction* createShoppingAction() { return new ShoppingAction; }
