/*
 * Turns a listener and its method, for file or data events, into one value without type
 * parameters, which can be passed through ordinary functions and registered later with addTo. Only
 * pointers are kept, so the listener must still exist then.
 */
#pragma once

#include "events/IEventDispatcher.h"
#include "loader/LoaderEvents.h"

// A method that wants to hear of a download, or nobody.
class LoadHandler {
  public:
    LoadHandler() = default;
    template <class Listener, class Owner>
    LoadHandler(Listener* listener, void (Owner::*method)(LoadFileEvent&)) {
        // Without a listener or method the handler stays empty: it tests false, and addTo
        // registers nothing.
        if (!listener || !method) return;
        m_addTo = [=](IEventDispatcher& handlers) {
            // Progress and completion are registered together, so finding one is enough to keep a
            // listener from being told twice.
            if (handlers.findRegisterEvent(LoadFileEvent::LOAD_FILE_COMPLETE, listener, method)) return false;
            handlers.registerEvent(LoadFileEvent::LOAD_FILE_PROGRESS, listener, method);
            handlers.registerEvent(LoadFileEvent::LOAD_FILE_COMPLETE, listener, method);
            return true;
        };
    }
    template <class Listener, class Owner>
    LoadHandler(Listener* listener, void (Owner::*method)(LoadDataEvent&)) {
        if (!listener || !method) return;
        m_addTo = [=](IEventDispatcher& handlers) {
            if (handlers.findRegisterEvent(LoadDataEvent::LOAD_DATA_COMPLETE, listener, method)) return false;
            // Data requests register for completion only, not for progress.
            handlers.registerEvent(LoadDataEvent::LOAD_DATA_COMPLETE, listener, method);
            return true;
        };
    }

    explicit operator bool() const { return static_cast<bool>(m_addTo); }
    // False when it is one of them already.
    bool addTo(IEventDispatcher& handlers) const { return m_addTo && m_addTo(handlers); }

  private:
    std::function<bool(IEventDispatcher&)> m_addTo;
};
