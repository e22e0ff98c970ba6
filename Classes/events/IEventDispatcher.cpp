#include "events/IEventDispatcher.h"

#include <algorithm>

#include "platform/IUiInterface.h"

namespace {

// The list to change: the one that stands, or a copy while a dispatch walks it.
template <class List>
List& forChange(std::shared_ptr<List>& list) {
    if (!list) {
        list = std::make_shared<List>();
    } else if (list.use_count() > 1) {
        list = std::make_shared<List>(*list);
    }
    return *list;
}

}  // namespace

IEventDispatcher::~IEventDispatcher() {
    m_lifeToken.kill();
    clearAllEvents();
    const auto senders = m_senders;
    for (auto* sender : senders) sender->unregisterEvent(this);
    m_senders.clear();
}

const LifeToken& IEventDispatcher::lifeToken() const {
    if (!m_lifeToken.isValid()) m_lifeToken = LifeToken::create();
    return m_lifeToken;
}

void IEventDispatcher::endLife() {
    lifeToken();
    m_lifeToken.kill();
}

void IEventDispatcher::append(const std::string& id, std::shared_ptr<EVENT_HANDLER_tag> handler) {
    forChange(m_handlers[id]).push_back(std::move(handler));
}

void IEventDispatcher::registerHandler(const std::string& id, IEventDispatcher* listener, EventMethod method) {
    if (findHandler(id, listener, method)) return;
    auto handler = std::make_shared<EVENT_HANDLER_tag>();
    handler->listener = listener;
    handler->method = method;
    append(id, std::move(handler));
    listener->AddEventSender(this);
}

void IEventDispatcher::registerEvent(const std::string& id, int scriptHandle) {
    if (findRegisterEvent(id, scriptHandle)) return;
    auto handler = std::make_shared<EVENT_HANDLER_tag>();
    handler->scriptHandle = scriptHandle;
    append(id, std::move(handler));
}

bool IEventDispatcher::findHandler(const std::string& id, const IEventDispatcher* listener, EventMethod method) const {
    const auto found = m_handlers.find(id);
    if (found == m_handlers.end()) return false;
    return std::any_of(found->second->begin(), found->second->end(),
                       [&](const auto& handler) { return handler->listener == listener && handler->method == method; });
}

bool IEventDispatcher::findRegisterEvent(const std::string& id, int scriptHandle) const {
    const auto found = m_handlers.find(id);
    if (found == m_handlers.end()) return false;
    return std::any_of(found->second->begin(), found->second->end(), [&](const auto& handler) {
        return !handler->listener && handler->scriptHandle == scriptHandle;
    });
}

template <class Match>
bool IEventDispatcher::removeFirst(const std::string& id, Match match) {
    const auto found = m_handlers.find(id);
    if (found == m_handlers.end()) return false;
    auto& handlers = forChange(found->second);
    const auto handler = std::find_if(handlers.begin(), handlers.end(), match);
    if (handler == handlers.end()) return false;
    (*handler)->registered = false;
    handlers.erase(handler);
    if (handlers.empty()) m_handlers.erase(found);
    return true;
}

template <class Match>
void IEventDispatcher::removeIf(Match match) {
    for (auto entry = m_handlers.begin(); entry != m_handlers.end();) {
        auto& handlers = forChange(entry->second);
        std::erase_if(handlers, [&](const auto& handler) {
            if (!match(*handler)) return false;
            handler->registered = false;
            return true;
        });
        entry = handlers.empty() ? m_handlers.erase(entry) : std::next(entry);
    }
}

bool IEventDispatcher::hasListener(const IEventDispatcher* listener) const {
    return std::any_of(m_handlers.begin(), m_handlers.end(), [&](const auto& entry) {
        return std::any_of(entry.second->begin(), entry.second->end(),
                           [&](const auto& handler) { return handler->listener == listener; });
    });
}

void IEventDispatcher::unregisterHandler(const std::string& id, IEventDispatcher* listener, EventMethod method) {
    removeFirst(id, [&](const auto& handler) { return handler->listener == listener && handler->method == method; });
    if (!hasListener(listener)) listener->RemoveEventSender(this);
}

void IEventDispatcher::unregisterEvent(IEventDispatcher* listener) {
    if (!listener) return;
    removeIf([&](const EVENT_HANDLER_tag& handler) { return handler.listener == listener; });
    listener->RemoveEventSender(this);
}

void IEventDispatcher::unregisterEvent(const std::string& id, int scriptHandle) {
    removeFirst(id, [&](const auto& handler) { return !handler->listener && handler->scriptHandle == scriptHandle; });
}

void IEventDispatcher::clearAllEvents() {
    for (auto& [id, handlers] : m_handlers) {
        for (auto& handler : *handlers) {
            handler->registered = false;
            if (handler->listener) handler->listener->RemoveEventSender(this);
        }
    }
    m_handlers.clear();
}

void IEventDispatcher::clearAllLuaEvents() {
    removeIf([](const EVENT_HANDLER_tag& handler) { return !handler.listener; });
}

bool IEventDispatcher::dispatchEvent(IEvent& event) {
    const auto found = m_handlers.find(event.getId());
    if (found == m_handlers.end()) return false;
    const std::shared_ptr<const Handlers> handlers = found->second;
    event.setEventDispatcher(this);
    // From the first call on, this object may be gone.
    for (const auto& handler : *handlers) {
        if (!handler->registered) continue;
        if (handler->listener) {
            handler->method.call(handler->listener, handler->method.method, event);
        } else {
            IUiInterface::getInstance()->executeScriptEvent(&event, handler->scriptHandle);
        }
    }
    return true;
}

void IEventDispatcher::AddEventSender(IEventDispatcher* sender) {
    if (sender) m_senders.insert(sender);
}

void IEventDispatcher::RemoveEventSender(IEventDispatcher* sender) { m_senders.erase(sender); }
