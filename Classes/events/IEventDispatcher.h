#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "events/IEvent.h"
#include "events/LivePtr.h"

// The base of nearly every object: keeps, per event id, the handlers that others registered, and forgets them when
// either side goes. For the main thread; a dispatcher that is filled before another thread uses it may be dispatched
// there.
class IEventDispatcher {
  public:
    // A member function without its types, and the one function that still knows them.
    struct EventMethod {
        using Method = std::array<std::intptr_t, 2>;  // a member pointer's bits
        using Call = void (*)(IEventDispatcher*, Method, IEvent&);
        Method method{};
        Call call = nullptr;

        template <class Owner, class... Event>
        static EventMethod of(void (Owner::*typed)(Event&...)) {
            static_assert(std::is_base_of_v<IEventDispatcher, Owner> && (std::is_base_of_v<IEvent, Event> && ...));
            static_assert(sizeof...(Event) <= 1);
            return {std::bit_cast<Method>(typed),
                    [](IEventDispatcher* listener, Method method, [[maybe_unused]] IEvent& event) {
                        auto back = std::bit_cast<void (Owner::*)(Event & ...)>(method);
                        (static_cast<Owner*>(listener)->*back)(static_cast<Event&>(event)...);
                    }};
        }
        // A virtual method is the same one under the name of any class that has it.
        bool operator==(const EventMethod& other) const { return method == other.method; }
    };

    IEventDispatcher() = default;
    IEventDispatcher(const IEventDispatcher&) = delete;
    IEventDispatcher& operator=(const IEventDispatcher&) = delete;
    virtual ~IEventDispatcher();

    // Any method of the listener that takes an event or nothing, as in registerEvent(ButtonEvent::BUTTON_CLICKED, this,
    // &PanelShop::onBuy). The same listener and method twice for one id count once.
    template <class Listener, class Owner, class... Event>
    void registerEvent(const std::string& id, Listener* listener, void (Owner::*method)(Event&...)) {
        if (!listener || !method) return;
        registerHandler(id, listener, EventMethod::of(method));
    }
    template <class Listener, class Owner, class... Event>
    bool findRegisterEvent(const std::string& id, Listener* listener, void (Owner::*method)(Event&...)) const {
        return listener && method && findHandler(id, listener, EventMethod::of(method));
    }
    template <class Listener, class Owner, class... Event>
    void unregisterEvent(const std::string& id, Listener* listener, void (Owner::*method)(Event&...)) {
        if (!listener || !method) return;
        unregisterHandler(id, listener, EventMethod::of(method));
    }
    void unregisterEvent(IEventDispatcher* listener);

    // The same for a function of the running script.
    void registerEvent(const std::string& id, int scriptHandle);
    bool findRegisterEvent(const std::string& id, int scriptHandle) const;
    void unregisterEvent(const std::string& id, int scriptHandle);

    void clearAllEvents();
    void clearAllLuaEvents();

    // True when the id had handlers as the dispatch began. Handlers may register, unregister, dispatch and destroy
    // anything, this object included.
    bool dispatchEvent(IEvent& event);
    bool dispatchEvent(IEvent&& event) { return dispatchEvent(event); }

    void AddEventSender(IEventDispatcher* sender);
    void RemoveEventSender(IEventDispatcher* sender);

    // Made on first use; dead from the moment the destructor of this base begins.
    const LifeToken& lifeToken() const;

  protected:
    void endLife();  // earlier than that, for a destructor that calls others

  private:
    struct EVENT_HANDLER_tag {
        IEventDispatcher* listener = nullptr;  // null for a script function
        EventMethod method;
        int scriptHandle = 0;
        bool registered = true;
    };
    using Handlers = std::vector<std::shared_ptr<EVENT_HANDLER_tag>>;

    void registerHandler(const std::string& id, IEventDispatcher* listener, EventMethod method);
    bool findHandler(const std::string& id, const IEventDispatcher* listener, EventMethod method) const;
    void unregisterHandler(const std::string& id, IEventDispatcher* listener, EventMethod method);
    void append(const std::string& id, std::shared_ptr<EVENT_HANDLER_tag> handler);
    bool hasListener(const IEventDispatcher* listener) const;
    template <class Match>
    void removeIf(Match match);
    template <class Match>
    bool removeFirst(const std::string& id, Match match);

    // A running dispatch shares the list it walks; whoever changes the list meanwhile changes a copy.
    std::map<std::string, std::shared_ptr<Handlers>, std::less<>> m_handlers;
    std::set<IEventDispatcher*> m_senders;
    mutable LifeToken m_lifeToken;
};
