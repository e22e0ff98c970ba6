#pragma once

#include <functional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Scheduler.h"
#include "engine/base/Types.h"

namespace engine {

class Action;

// A thing with a place that draws itself and its children. Units of its parent, y up; the anchor is where its position
// lies within its content.
//
// Most nodes of the game never stand in the running scene: a window keeps them, tells them by hand that they entered
// and left, and visits them in the middle of its own drawing. So a node's timers and actions run from enter() to
// exit(), whoever calls these, and calling one twice does no harm.
class Node : public Ref {
  public:
    Node();
    virtual bool init() { return true; }

    void setPosition(const Point& position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    const Point& getPosition() const { return m_position; }
    virtual void setAnchorPoint(const Point& anchor);  // fractions of the content size
    virtual void setContentSize(const Size& size);
    const Size& getContentSize() const { return m_contentSize; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    float getScaleX() const { return m_scale.x; }
    float getScaleY() const { return m_scale.y; }
    void setRotation(float degrees);  // clockwise
    float getRotation() const { return m_rotation; }
    // Applied after the node's own position, scale and rotation and before its parent's; shear included.
    void setAdditionalTransform(const Affine& transform);
    Affine getNodeToParentTransform() const;

    void setVisible(bool visible) { m_visible = visible; }
    bool isVisible() const { return m_visible; }
    virtual void setOpacity(int opacity);  // 0 to 255
    int getOpacity() const { return m_opacity; }
    virtual void setColor(const Color3B& color) { m_color = color; }
    const Color3B& getColor() const { return m_color; }
    virtual void setBlendFunc(const BlendFunc& blend) { m_blend = blend; }
    const BlendFunc& getBlendFunc() const { return m_blend; }

    // A child of another parent moves over.
    virtual void addChild(const RefPtr<Node>& child, int zOrder = 0);
    // Without cleanup the child keeps its timers and actions, paused, to be played again.
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeAllChildren(bool cleanup = true);
    void removeFromParent(bool cleanup = true);
    Node* getParent() const { return m_parent; }
    const std::vector<RefPtr<Node>>& getChildren() const { return m_children; }  // in drawing order
    void setZOrder(int zOrder);

    // For itself and its children. Enter resumes timers and actions, exit pauses them, cleanup forgets them.
    virtual void enter();
    virtual void enterTransitionDone();
    virtual void exitTransitionStart();
    virtual void exit();
    virtual void cleanup();
    bool isRunning() const { return m_running; }

    void runAction(const RefPtr<Action>& action);
    void stopAllActions();
    int getNumberOfRunningActions() const;

    // One-shot: after `delay` seconds; 0 or less: next frame, never this one.
    Scheduler::Id scheduleOnce(std::function<void()> call, float delay);
    Scheduler::Id schedule(std::function<void(float dt)> call, float interval);
    void unschedule(Scheduler::Id id);
    void unscheduleAll();
    // Every frame while running, through update().
    void scheduleUpdate();
    void unscheduleUpdate();
    virtual void update(float dt) {}

    // Draws the node and its children under the current model-view matrix.
    virtual void visit();
    virtual void draw() {}

  protected:
    ~Node() override;

    // What its drawing has to use: its own color and opacity.
    Color4F getDisplayColor() const;

  private:
    friend class ActionRunner;
    void insertChild(const RefPtr<Node>& child);
    void detachChild(Node& child, bool cleanup);
    template <class Call>
    void forEachChild(const Call& call);

    Point m_position;
    Point m_anchorPoint;
    Size m_contentSize;
    Point m_scale{1, 1};
    float m_rotation = 0;
    Affine m_additionalTransform;
    bool m_hasAdditionalTransform = false;
    bool m_visible = true;
    int m_opacity = 255;
    Color3B m_color;
    BlendFunc m_blend;
    int m_zOrder = 0;
    bool m_running = false;
    Scheduler::Id m_updateId = 0;
    Node* m_parent = nullptr;
    std::vector<RefPtr<Node>> m_children;
    std::vector<RefPtr<Action>> m_actions;  // kept by the runner
    int m_runnerPlace = -1;
};

}  // namespace engine
