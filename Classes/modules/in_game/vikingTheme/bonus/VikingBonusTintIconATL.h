#pragma once

#include <map>
#include <vector>

#include "timeline/TimeLine.h"

class IWindow;

// Whatever can still be picked glows up and down. The windows are told apart by their custom data.
class VikingBonusTintIconATL : public TimeLine {
  public:
    using INFO_tag = std::vector<IWindow*>;

    explicit VikingBonusTintIconATL(INFO_tag info);

    void removeIconTintFromIndex(int customData);

  protected:
    void onStart() override { startTints(); }
    bool onInternalUpdate(float dt) override;
    void onStop() override { endTints(); }
    void onAbort() override { endTints(); }

  private:
    void startTints();
    void endTints();

    INFO_tag m_windows;
    std::map<int, TimeLine*> m_tints;  // that run
};
