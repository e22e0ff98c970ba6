#pragma once

#include "timeline/TimeLine.h"

class MsgBoxCommon;
class MsgBoxEvent;

// Offers to unlock a theme for gems before its level, and then to play it.
class CashUnlockThemeATL : public TimeLine {
  public:
    struct INFO_tag {
        int themeId = 0;
        int gemPrice = 0;
        int levelLimit = 0;
        bool isUnlockable = false;
    };
    static CashUnlockThemeATL* createATL(const INFO_tag& info, const std::string& name);  // null: no offer

  protected:
    ~CashUnlockThemeATL() override;
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return !m_isFinished; }
    void onAbort() override;

  private:
    CashUnlockThemeATL(const INFO_tag& info, const std::string& name);

    void onOfferClosed(MsgBoxEvent& event);
    void onResult();
    void onUnlockedClosed(MsgBoxEvent& event);
    void onPoorClosed(MsgBoxEvent& event);

    INFO_tag m_info;
    MsgBoxCommon* m_box;
    bool m_isFinished = false;
};
