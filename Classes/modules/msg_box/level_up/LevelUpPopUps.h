#pragma once

#include "messages/RoleMessages.h"
#include "modules/msg_box/level_up/MsgBoxNewFeatureUnlock.h"
#include "modules/msg_box/PopUpATL.h"

// One of the two boxes of a new level, between two spins.
class LevelUpMsgATL : public TimeLine {
  public:
    struct INFO_tag {
        MsgLevelupRewardInfo rewards;
        bool canSwitchTheme = false;
        int themeId = 0;  // where the player was
    };

    // Null when the level opens a theme that the lobby doesn't know.
    static LevelUpMsgATL* createATL(const std::string& name, const INFO_tag& info);

  private:
    using TimeLine::TimeLine;
};

class UnlockFeatureATL : public PopUpATL<UnlockFeatureATL, MsgBoxNewFeatureUnlock, int> {
  public:
    using PopUpATL::PopUpATL;
    static UnlockFeatureATL* createATL(const std::string& name, int feature);  // null for one that has no box

  private:
    void setupBox() override { box().setupUi(m_info); }
};
