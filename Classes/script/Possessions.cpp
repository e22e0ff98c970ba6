/*
 * Keeps the books on what the running script owns: actions, windows, effects, the senders it
 * listens to and the events it is being told about. Bound functions ask the require methods before
 * they change anything, and a refusal is thrown as an Error that callSafely turns into a Lua
 * error. Objects come in through add, addNode and addSender, change hands through handOver, takeUp
 * and giveAway, and clear disposes of the rest. Windows and actions are held by LivePtr because
 * the game may destroy them first, so entries can be dead and are swept as lists are used.
 */
#include "script/Possessions.h"

#include <algorithm>

#include "engine/script/ScriptEngine.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "particles/Effect.h"
#include "script/BoundClasses.h"
#include "script/Runtime.h"
#include "ui/ActionMgr.h"
#include "ui/IAction.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

namespace script {
namespace {

// Trees are walked by recursion.
constexpr int DEEPEST_NESTING = 64;
// Of each kind. An action that starts another at once never gives the frame back, and ends here.
constexpr size_t MOST_OBJECTS = 4096;

size_t countWindows(const IWindow& window) {
    size_t count = 1;
    for (uint32_t i = 0; i < window.getNumChildren(); ++i) count += countWindows(*window.getChild(i));
    return count;
}

// A window without children has height 1, one with a child and a grandchild 3.
int getHeight(const IWindow& window) {
    int below = 0;
    for (uint32_t i = 0; i < window.getNumChildren(); ++i) below = std::max(below, getHeight(*window.getChild(i)));
    return below + 1;
}

// Also sweeps out entries whose object is gone, which keeps the list from growing over a long
// game.
template <class T>
void addOnce(std::vector<LivePtr<T>>& list, T* object) {
    std::erase_if(list, [object](const auto& known) { return !known || known == object; });
    list.emplace_back(object);
}

}  // namespace

Possessions& Possessions::get() { return *onlyOne<Possessions>(); }

void Possessions::clear() {
    // The members are emptied first, so whatever the destructors below call back into finds empty
    // lists, and the loops run over a copy that stays still.
    const Possessions last = std::exchange(*this, {});
    // Listeners go before the objects, or the teardown itself could still call into the script.
    for (const auto& sender : last.m_senders) {
        if (sender) sender->clearAllLuaEvents();
    }
    // An unused action has no other owner. One in a group is left to its group, and one that was
    // run is taken from ActionMgr.
    for (const auto& [address, entry] : last.m_actions) {
        if (entry.isUnused) {
            delete entry.action.get();
        } else if (!entry.group) {
            ActionMgr::getInstance()->removeAction(entry.action.get());
        }
    }
    for (const auto& [node, host, hadHost] : last.m_effects) {
        if (host) host->removeNode(node.get());
        leaveByHand(*node);
    }
    // A window that died with its parent earlier in this loop has left a null entry, and deleting
    // null does nothing.
    for (const auto& window : last.m_windows) delete window.get();
}

void Possessions::add(IEventDispatcher* object) {
    if (auto* window = dynamic_cast<IWindow*>(object)) addOnce(m_windows, window);
    if (auto* action = dynamic_cast<IAction*>(object)) {
        // Nobody else owns the new action yet, so it is deleted if the limit refuses it.
        std::unique_ptr<IAction> unlessRefused(action);
        requireFewActions();
        unlessRefused.release();
        m_actions.insert_or_assign(action, Action{action});  // a dead one may have had its address
    }
}

// --- Actions

void Possessions::requireFewActions() {
    // Dead entries are swept when the limit is reached and not before, which keeps the usual call
    // cheap.
    if (m_actions.size() < MOST_OBJECTS) return;
    std::erase_if(m_actions, [](const auto& entry) { return !entry.second.action; });
    require(m_actions.size() < MOST_OBJECTS, "too many actions");
}

void Possessions::dropIfUnused(IEventDispatcher* object) {
    const auto* action = dynamic_cast<IAction*>(object);
    if (action && isUnused(*action)) delete action;
}

// False as well for an action that the script didn't make, and for a dead entry whose address
// another object may have now.
bool Possessions::isUnused(const IAction& action) const {
    const auto found = m_actions.find(&action);
    return found != m_actions.end() && found->second.action && found->second.isUnused;
}

void Possessions::requireRoomAround(const IAction& action) const {
    require(isUnused(action), "the action is in use already");
    require(m_actions.at(&action).height < DEEPEST_NESTING, "actions are nested too deeply");
}

// Raises the height of each group above to fit the action. An action of height 3 put into a group
// of height 2 makes that group 4 high, and a group around it at least 5. Meeting the action itself
// on the way up means a cycle. Without a group the action is just marked as used, because it is
// about to run.
void Possessions::handOver(IAction& action, const IAction* group) {
    requireRoomAround(action);
    Action& entry = m_actions.at(&action);
    int height = entry.height;
    for (const IAction* above = group; above; above = m_actions.at(above).group) {
        require(above != &action, "an action can't be part of itself");
        require(++height <= DEEPEST_NESTING, "actions are nested too deeply");
        m_actions.at(above).height = std::max(m_actions.at(above).height, height);
    }
    entry.isUnused = false;
    entry.group = group;
}

// Parts of a group are passed over, so a script reaches them through the outermost action.
IAction* Possessions::findRunningAction(uint32_t id) const {
    for (const auto& [address, entry] : m_actions) {
        IAction* action = entry.action.get();
        if (action && !entry.group && action->isRunning() && action->getId() == id) return action;
    }
    return nullptr;
}

// --- Windows

bool Possessions::wasTakenUp(const IWindow& window) const {
    return std::ranges::any_of(m_windows, [&](const auto& known) { return known == &window; });
}

// The mini game's panel, a window made or taken up, or a descendant of one of these.
bool Possessions::isOwn(const IWindow& window) const {
    if (&window == MiniGameMgr::getInstance()->getPanelMiniGame() || wasTakenUp(window)) return true;
    return window.getParent() && isOwn(*window.getParent());
}

// Adds the height of the child to the number of windows from the parent up to its root. A child of
// height 2 in a window directly below the screen gives 2 + 2 = 4. Without a child, room for one
// new window is checked.
void Possessions::requireRoomIn(const IWindow& parent, const IWindow* child) const {
    require(isOwn(parent) || &parent == UiSystem::getInstance()->getCurrentScreen(), "the window belongs to the game");
    int depth = child ? getHeight(*child) : 1;
    for (const IWindow* above = &parent; above; above = above->getParent()) ++depth;
    require(depth <= DEEPEST_NESTING, "windows are nested too deeply");
}

void Possessions::requireFewWindows() const {
    size_t count = countWindows(*UiSystem::getInstance()->getCurrentScreen());
    // A window with a parent is counted as part of its parent's tree; counting it here too would
    // double it.
    for (const auto& window : m_windows) count += window && !window->getParent() ? countWindows(*window.get()) : 0;
    require(count < MOST_OBJECTS, "too many windows");
}

void Possessions::takeUp(IWindow& window) {
    const IWindow* root = MiniGameMgr::getInstance()->getPanelMiniGame();
    require(&window != root && isOwn(window), "the window belongs to the game");
    // isOwn has made sure that this walk meets the root or a known window before it runs out of
    // parents. A window that is already known passes at once.
    for (const IWindow* part = &window; part != root && !wasTakenUp(*part); part = part->getParent()) {
        require(isPlainContainer(*part->getParent()), "the window is a part of another");
    }
    addOnce(m_windows, &window);
}

// From here on clear won't delete the window, so somebody else must own it.
void Possessions::giveAway(const IWindow& window) {
    std::erase_if(m_windows, [&](const auto& known) { return known == &window; });
}

// --- Effects and events

void Possessions::addNode(engine::Node* node, IWindow* host) {
    if (!node) return;
    const auto isKnown = [&](const Effect& known) {
        return known.node.get() == node && (!known.host || known.host == host);
    };
    // The entry erased next may hold the last other reference to the node.
    const engine::RefPtr<engine::Node> held(node);
    std::erase_if(m_effects, isKnown);
    m_effects.push_back({node, host, host != nullptr});
    // Those that have left their window, and that the script doesn't hold.
    const auto spent = std::ranges::stable_partition(
        m_effects, [](const Effect& known) { return known.node->getRetainCount() > 1 || !known.hadHost; });
    const std::vector<Effect> last(spent.begin(), spent.end());
    m_effects.erase(spent.begin(), spent.end());
    for (const Effect& effect : last) leaveByHand(*effect.node);
    if (m_effects.size() <= MOST_OBJECTS) return;
    m_effects.pop_back();
    if (host) host->removeNode(node);
    leaveByHand(*node);
    throw Error("too many effects");
}

// Remembered so that clear can remove the script's listeners from it.
void Possessions::addSender(IEventDispatcher& sender) { addOnce(m_senders, &sender); }

// Its sender may not last as long as it does.
int Possessions::noteEvent(const IEvent& event) {
    const auto* scripts = engine::ScriptEngine::getRunning();
    // Events of finished calls go first, or a new event at the same address would be taken for an
    // old one.
    std::erase_if(m_events, [&](const Event& known) { return !scripts->isCallRunning(known.call); });
    const auto known = std::ranges::find(m_events, &event, &Event::event);
    if (known != m_events.end()) return known->call;
    const bool isOfDyingWindow = event.getId() == WindowEvent::WINDOW_DESTROYED;
    return m_events.emplace_back(&event, scripts->getInnermostCall(), isOfDyingWindow, event.getEventDispatcher()).call;
}

// The entry may outlast its call until the next noteEvent, so the call is checked too.
bool Possessions::isWindowDying() const {
    const auto* scripts = engine::ScriptEngine::getRunning();
    return scripts && std::ranges::any_of(m_events, [&](const Event& event) {
               return event.isOfDyingWindow && scripts->isCallRunning(event.call);
           });
}

IEventDispatcher* Possessions::getSender(const IEvent& event) const {
    const auto known = std::ranges::find(m_events, &event, &Event::event);
    return known == m_events.end() ? nullptr : known->sender.get();
}

}  // namespace script
