#pragma once

#include "timeline/TimeLine.h"

class PanelVikingFreeSpinChoice;
struct VikingFreeSpinChoiceEvent;

// Brings up the three schemes, and tells the server which one the player has chosen.
class VikingFreeSpinATL : public TimeLine {
  public:
    struct INFO_tag {
        int enabled = 0;
        PanelVikingFreeSpinChoice* panel = nullptr;
        bool isSchemeToChoose = false;
        int themeId = 0;
    };

    static VikingFreeSpinATL* createATL(const INFO_tag& info, const std::string& name);  // null with neither flag

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onAbort() override;

  private:
    VikingFreeSpinATL(const INFO_tag& info, const std::string& name);
    TimeLine* createShowSchemeBtnATL(int index);
    void startTints();
    void onSchemeClicked(VikingFreeSpinChoiceEvent& event);

    PanelVikingFreeSpinChoice* m_panel;
    int m_themeId;
    bool m_isTinting = false;
    int m_runningTints = 0;
};
