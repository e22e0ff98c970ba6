#include "app/CreateApplication.h"

#include "engine/graphics/Draw.h"

namespace {

// A light that wanders over dark water.
class HarbourLight : public engine::Node {
  public:
    void update(float dt) override { m_seconds += dt; }
    void draw() override {
        const Size window = engine::Director::getInstance().getWindowSize();
        engine::draw::filledRect({0, 0, window.width, window.height}, {0.04F, 0.12F, 0.22F, 1});
        const float part = m_seconds / 4 - static_cast<float>(static_cast<int>(m_seconds / 4));
        engine::draw::filledRect({part * window.width, window.height / 3, window.width / 16, window.height / 16},
                                 {1, 0.8F, 0.3F, 1});
    }

  private:
    float m_seconds = 0;
};

class Demonstration : public engine::Application {
  public:
    bool applicationDidFinishLaunching() override {
        engine::RefPtr<engine::Node> scene(new HarbourLight);
        scene->scheduleUpdate();
        engine::Director::getInstance().runScene(scene);
        return true;
    }
    void applicationDidEnterBackground() override { engine::Director::getInstance().stopAnimation(); }
    void applicationWillEnterForeground() override { engine::Director::getInstance().startAnimation(); }
};

}  // namespace

std::unique_ptr<engine::Application> createApplication() { return std::make_unique<Demonstration>(); }
