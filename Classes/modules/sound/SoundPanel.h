#pragma once

#include <set>
#include <string>

#include "ui/IWindow.h"

// Gives its buttons the click of the interface. The base of the message boxes and of many panels.
class SoundPanel : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;
    void registerSoundEvent(IWindow* window);

    // What stands in an excluded window stays silent as well.
    bool addExcludeSubWndId(const std::string& id) { return m_excluded.insert(id).second; }
    void removeExcludeSubWndId(const std::string& id) { m_excluded.erase(id); }

  private:
    void visit(IWindow* window);

    std::set<std::string> m_excluded;
};
