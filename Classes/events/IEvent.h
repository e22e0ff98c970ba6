#pragma once

#include <string>
#include <utility>

class IEventDispatcher;

// What a handler is given. Raised as a local, gone when the dispatch returns.
class IEvent {
  public:
    explicit IEvent(std::string id) : m_id(std::move(id)) {}
    virtual ~IEvent() = default;

    const std::string& getId() const { return m_id; }
    void setEventDispatcher(IEventDispatcher* dispatcher) { m_dispatcher = dispatcher; }
    IEventDispatcher* getEventDispatcher() const { return m_dispatcher; }

  private:
    std::string m_id;
    IEventDispatcher* m_dispatcher = nullptr;
};
