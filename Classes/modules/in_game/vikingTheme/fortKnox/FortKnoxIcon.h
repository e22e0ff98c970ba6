#pragma once

#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "ui/controls/Button.h"

class LabelBMFont;

struct FortKnoxIconEvent : IEvent {
    inline static const std::string CLICK_ICON = "CLICK_ICON";
    FortKnoxIconEvent() : IEvent(CLICK_ICON) {}
};

// A pick shows a part of its amount first, and then counts up to all of it.
struct KnoxIconReward {
    int64_t* counter = nullptr;  // what the picks of the round have shown so far
    int firstAmount = 0;
    int amount = 0;
};

// A card of Vuvu Vuru: a chest's lid on one side, an amount on the other.
class FortKnoxIcon : public Button {
  public:
    static constexpr const char* FILE_MC_SELECTION = "theme43/movie_clips/Fort_Knox_01.xml";
    static constexpr const char* FILE_MC_EXPLOSION = "theme43/movie_clips/Fort_Knox_02.xml";

    using Button::Button;
    bool postAttachedFromXml() override;

    void reset();
    void setScore(int score);
    void playSelAnimation(bool on);

    TimeLine* createResetATL();
    TimeLine* createRevealResultATL(int amount);  // of a card that was not picked
    void createRewardATL(TimeLine*& base, TimeLine*& extra, const KnoxIconReward& reward);

  private:
    class BaseRewardATL : public TimeLine {
      public:
        BaseRewardATL(FortKnoxIcon* icon, const KnoxIconReward& reward)
            : TimeLine("FortKnoxIocn:BaseReWardATL"), m_icon(icon), m_reward(reward) {}

      protected:
        void onStart() override;
        void onStop() override;

      private:
        FortKnoxIcon* m_icon;
        KnoxIconReward m_reward;
    };
    class ScrollRewardATL : public TimeLine {
      public:
        ScrollRewardATL(FortKnoxIcon* icon, const KnoxIconReward& reward)
            : TimeLine("FortKnoxIcon:ScrollRewardATL"), m_icon(icon), m_reward(reward) {}

      protected:
        void onStart() override;
        bool onInternalUpdate(float dt) override;
        void onInternalStop() override { show(m_reward.amount); }

      private:
        void show(int amount);

        FortKnoxIcon* m_icon;
        KnoxIconReward m_reward;
        int m_shown = 0;
        float m_elapsed = 0;
    };

    TimeLine* createFlipATL(float fromAngle);  // half a turn
    void onBtnBack() { dispatchEvent(FortKnoxIconEvent()); }

    IWindow* m_FrontPanel = nullptr;
    IWindow* m_PanelScore = nullptr;
    LabelBMFont* m_LblScore = nullptr;
    IWindow* m_ExplosionMcHost = nullptr;
    IWindow* m_BackPanel = nullptr;
    Button* m_BtnBack = nullptr;
    IWindow* m_SelMcHost = nullptr;
    KeptClip m_selection;
};
