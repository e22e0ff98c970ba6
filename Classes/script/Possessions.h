#pragma once

#include <map>
#include <vector>

#include "engine/scene/Node.h"
#include "events/IEventDispatcher.h"

class IAction;
class IWindow;

namespace script {

// What the running script has made or taken up. It may rearrange these and nothing else, and all of it goes when its
// game ends. Whatever it may not do is a script::Error.
class Possessions {
  public:
    static Possessions& get();
    void clear();

    void add(IEventDispatcher* object);           // a new action or window
    void dropIfUnused(IEventDispatcher* object);  // the script no longer refers to it

    // An action belongs to the script until it is run or added to a group, which happens once.
    void requireFewActions();  // before another is made
    bool isUnused(const IAction& action) const;
    void requireRoomAround(const IAction& action) const;  // for one more group
    void handOver(IAction& action, const IAction* group = nullptr);
    IAction* findRunningAction(uint32_t id) const;

    bool isOwn(const IWindow& window) const;
    void requireRoomIn(const IWindow& parent, const IWindow* child = nullptr) const;
    void requireFewWindows() const;  // before more are made
    void takeUp(IWindow& window);    // to move or destroy it
    void giveAway(const IWindow& window);

    // The node for as long as the game lasts, and its place in a window that may last longer.
    void addNode(engine::Node* node, IWindow* host);
    void addSender(IEventDispatcher& sender);  // to which it listens

    int noteEvent(const IEvent& event);  // the call into the script that it lasts for
    IEventDispatcher* getSender(const IEvent& event) const;
    bool isWindowDying() const;  // and the script is being told

  private:
    struct Action {
        LivePtr<IAction> action;
        bool isUnused = true;
        const IAction* group = nullptr;
        int height = 1;
    };
    struct Effect {
        engine::RefPtr<engine::Node> node;
        LivePtr<IWindow> host;
        bool hadHost;
    };
    struct Event {
        const IEvent* event;
        int call;
        bool isOfDyingWindow;
        LivePtr<IEventDispatcher> sender;
    };

    bool wasTakenUp(const IWindow& window) const;

    std::map<const IAction*, Action> m_actions;
    std::vector<LivePtr<IWindow>> m_windows;
    std::vector<Effect> m_effects;
    std::vector<LivePtr<IEventDispatcher>> m_senders;
    std::vector<Event> m_events;
};

}  // namespace script
