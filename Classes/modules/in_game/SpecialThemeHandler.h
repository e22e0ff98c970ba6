#pragma once

#include <algorithm>
#include <functional>
#include <map>

#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerTheme.h"

// The handlers of the three special themes tell under ids of their own what the theme handler and the bonus games tell
// about their theme, so that a listener can wait for one theme only.
template <class OwnEvent>
class SpecialThemeHandler : public IMsgHandler {
  public:
    using ResultIcons = HandlerNewRolling::ResultIcons;

  protected:
    void relay(IEventDispatcher* source, const std::string& sourceId, const std::string& ownId,
               std::function<void()> before = {}) {
        m_relays[sourceId] = {ownId, std::move(before)};
        source->registerEvent(sourceId, this, &SpecialThemeHandler::onRelayedEvent);
    }
    static void dropStrips() { HandlerNewRolling::getInstance()->reset(); }

    static bool hasIcon(const ResultIcons& icons, int column, int iconId) {
        const auto found = icons.find(column);
        return found != icons.end() &&
               std::ranges::any_of(found->second, [&](const auto& icon) { return icon.iconId == iconId; });
    }
    // From `start` up to `end`, which is left out.
    static int countColumnsWith(const ResultIcons& icons, int start, int end, int iconId) {
        int columns = 0;
        for (int column = start; column < end; ++column) columns += hasIcon(icons, column, iconId);
        return columns;
    }

  private:
    struct RELAY_tag {
        std::string ownId;
        std::function<void()> before;
    };

    void onRelayedEvent(IEvent& event) {
        const RELAY_tag& relay = m_relays[event.getId()];
        if (relay.before) relay.before();
        dispatchEvent(OwnEvent(relay.ownId));
    }

    std::map<std::string, RELAY_tag> m_relays;
};
