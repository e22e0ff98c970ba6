#pragma once

#include <functional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

namespace engine {

class Node;
struct Animation;

// What a node does over time. An action object runs once at a time; build a new one for every node.
class Action : public Ref {
  public:
    static constexpr float GOES_ON = -1;

    virtual void start(Node* target) { m_target = target; }
    // It may happen inside its own step, by what it calls; then nothing more of it is played.
    virtual void stop() { m_target = nullptr; }
    // Takes the time it needs and returns what is left over, or GOES_ON.
    virtual float step(float dt) = 0;

  protected:
    Node* getTarget() const { return m_target; }

  private:
    Node* m_target = nullptr;
};

using ActionPtr = RefPtr<Action>;

namespace action {

ActionPtr moveTo(float seconds, const Point& position);
ActionPtr moveBy(float seconds, const Point& offset);
ActionPtr bezierTo(float seconds, const Point& control1, const Point& control2, const Point& end);
ActionPtr bezierBy(float seconds, const Point& control1, const Point& control2, const Point& end);
ActionPtr scaleTo(float seconds, float scale);
ActionPtr scaleTo(float seconds, float x, float y);
ActionPtr rotateTo(float seconds, float degrees);
ActionPtr rotateBy(float seconds, float degrees);
ActionPtr fadeTo(float seconds, int opacity);
ActionPtr fadeIn(float seconds);   // from nothing
ActionPtr fadeOut(float seconds);  // from what it has
ActionPtr delay(float seconds);
ActionPtr show();
ActionPtr hide();
ActionPtr call(std::function<void()> function);
ActionPtr animate(const RefPtr<Animation>& animation);  // of a sprite
ActionPtr removeFromParent(bool cleanup = true);
// Slow at its beginning, its end or both; rate 2 is gentle. For a single move, turn, scale or fade.
ActionPtr easeIn(const ActionPtr& inner, float rate = 2);
ActionPtr easeOut(const ActionPtr& inner, float rate = 2);
ActionPtr easeInOut(const ActionPtr& inner, float rate = 2);

ActionPtr sequence(std::vector<ActionPtr> actions);
ActionPtr parallel(std::vector<ActionPtr> actions);
ActionPtr repeat(const ActionPtr& inner, int times);  // below 0: for ever
ActionPtr repeatForever(const ActionPtr& inner);

}  // namespace action
}  // namespace engine
