#pragma once

#include "events/IEventDispatcher.h"

// A method of a listener, kept to be called with an event later on. A listener that is gone is not called.
class EventCallback {
  public:
    EventCallback() = default;
    template <class Listener, class Owner, class Event>
    EventCallback(Listener* listener, void (Owner::*method)(Event&)) {
        if (!listener || !method) return;
        m_listener = listener;
        m_method = IEventDispatcher::EventMethod::of(method);
    }

    explicit operator bool() const { return m_method.call && m_listener; }
    bool operator==(const EventCallback& other) const {
        return m_listener.get() == other.m_listener.get() && m_method == other.m_method;
    }
    void operator()(IEvent& event) const {
        if (*this) m_method.call(m_listener.get(), m_method.method, event);
    }
    void operator()(IEvent&& event) const { (*this)(event); }

  private:
    LivePtr<IEventDispatcher> m_listener;
    IEventDispatcher::EventMethod m_method;
};
