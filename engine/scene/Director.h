#pragma once

#include <functional>
#include <memory>

#include "engine/base/Scheduler.h"
#include "engine/base/Types.h"
#include "engine/scene/Node.h"

namespace engine {

class ActionRunner;

// What the game does when the engine starts, leaves the front and comes back.
class Application {
  public:
    virtual ~Application() = default;
    // False: nothing is ever shown, and frames do nothing.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;
};

// Runs the one scene, frame by frame. On a device and on the desktop somebody outside drives the frames; a test steps
// them by hand.
class Director {
  public:
    static Director& getInstance();

    // The drawing surface was made. The first time the application is launched; later it means that the context was
    // lost, and everything drawn is made again before "event_come_to_foreground" is posted. The view is open by then.
    void surfaceCreated(const std::function<std::unique_ptr<Application>()>& createApplication);
    void enterBackground();
    void enterForeground();

    // One frame: actions, scheduled calls and updates, then drawing. What one of them starts begins in the next frame.
    void step(float dt);
    // One frame with the time that passed since the last one.
    void step();

    void runScene(const RefPtr<Node>& scene);
    Node* getRunningScene() const;
    void setOverlay(const RefPtr<Node>& overlay);  // drawn above the scene, whenever that is; null for none

    // While stopped no frame runs, schedules included.
    void stopAnimation();
    void startAnimation();
    void setAnimationInterval(float seconds);

    void end();  // after the frame; isEnding() tells whoever drives
    bool isEnding() const;
    // Ends the application and drops the scene, so that another can start in this process.
    void shutDown();

    Size getWindowSize() const;  // in pixels
    Scheduler& getScheduler();
    ActionRunner& getActionRunner();
    // Textures and fonts that nobody holds. Whatever needs one again loads it.
    void purgeCachedData();

  private:
    Director();
    ~Director();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
