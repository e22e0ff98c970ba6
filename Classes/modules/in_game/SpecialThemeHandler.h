#pragma once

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
    void relay(IEventDispatcher* source, const std::string& sourceId, const std::string& ownId) {
        m_ownIds[sourceId] = ownId;
        source->registerEvent(sourceId, this, &SpecialThemeHandler::onRelayedEvent);
    }

    static bool hasIcon(const ResultIcons& icons, int column, int iconId) {
        auto found = icons.find(column);
        if (found == icons.end()) return false;
        for (auto& icon : found->second) {
            if (icon.iconId == iconId) return true;
        }
        return false;
    }

  private:
    void onRelayedEvent(IEvent& event) { dispatchEvent(OwnEvent(m_ownIds[event.getId()])); }

    std::map<std::string, std::string> m_ownIds;
};
