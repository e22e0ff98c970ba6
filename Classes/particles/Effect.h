#pragma once

#include "engine/scene/Node.h"
#include "ui/IWindow.h"

// Where effects are drawn in their window.
inline constexpr uint32_t EFFECT_IN_FRONT = IWindow::NODE_LAYER_FLAG_FRONT | IWindow::NODE_LAYER_NO_RESET_POSITION;
inline constexpr uint32_t EFFECT_UPDATED = IWindow::NODE_LAYER_FLAG_FRONT | IWindow::NODE_LAYER_LISTEN_UPDATE;
inline constexpr uint32_t EFFECT_CENTERED = EFFECT_UPDATED | IWindow::NODE_LAYER_UPDATE_POSITION;

// Effects are no windows: a window shows them until they end by themselves or somebody takes them off it. No scene
// holds them, so they start and stop their own actions and timers.
void enterByHand(engine::Node& node);
void leaveByHand(engine::Node& node);
// The middle of the design area, for nodes.
Point getDesignCenter();
Point getCenterForNodes(const IWindow& window);

// The part that all effects have in common; Base is the engine's node that one is.
template <class Base = engine::Node>
class Effect : public Base {
  public:
    // Null when no window shows it.
    IWindow* getHost() const { return m_host; }
    // Takes it off its window. It may be gone afterwards.
    void end() {
        const engine::RefPtr<engine::Node> keepAlive(this);
        if (m_host) {
            m_host->removeNode(this);
        } else {
            leaveByHand(*this);
        }
    }

  protected:
    // The window keeps it from now on.
    bool attach(IWindow* host, uint32_t flags, uint32_t tag = 0, const Point& offset = {}) {
        if (!host || !host->addNode(this, flags, tag, offset)) return false;
        m_host = host;
        host->setNodeRemoveCb(this, [this](engine::Node*, IWindow*) {
            m_host = nullptr;
            onRemovedFromParent();
        });
        enterByHand(*this);
        return true;
    }
    void endAfter(float seconds) {
        this->scheduleOnce([this] { end(); }, seconds);
    }
    // Its window let it go, or is being destroyed.
    virtual void onRemovedFromParent() { leaveByHand(*this); }

  private:
    IWindow* m_host = nullptr;
};
