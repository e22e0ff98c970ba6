#pragma once

#include "modules/msg_box/MsgBoxATL.h"

class PanelChildOperContainer;

// The way into a bonus game, until it is over.
class BonusGameATL : public TimeLine {
  public:
    struct INFO_tag {
        bool inPvpRoom = false;
    };

    static BonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    BonusGameATL(const INFO_tag& info, const std::string& name);

    bool isInPvpRoom() const { return m_info.inPvpRoom; }

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onEnd() override;

  private:
    void onTimeToEnter();
    void onOthersGame();

    INFO_tag m_info;
};

// The tokens of the meta game that a spin has won, and the board when they suffice.
class MetaGameATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
    };

    static MetaGameATL* createATL(const INFO_tag& info, const std::string& name);
    MetaGameATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_isRunning; }
    void onEnd() override;

  private:
    void onOver() { m_isRunning = false; }

    LivePtr<PanelChildOperContainer> m_container;
    bool m_isRunning = false;
};

// The award box of a special theme's bonus game, until it closes.
class NewMiniGameShowAwardATL : public MsgBoxATL {
  public:
    struct INFO_tag {
        int64_t coins = 0;
        int value1 = 0;
        int value2 = 0;
    };

    static NewMiniGameShowAwardATL* createATL(const INFO_tag& info, const std::string& name);
    NewMiniGameShowAwardATL(const INFO_tag& info, const std::string& name);

  private:
    void setupBox() override;

    INFO_tag m_info;
};

// Its rules.
class ShowHowToPlayBonusGameATL : public MsgBoxATL {
  public:
    struct INFO_tag {
        std::string title;
        std::string text;
        std::string picture;
    };

    static ShowHowToPlayBonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    ShowHowToPlayBonusGameATL(const INFO_tag& info, const std::string& name);

  private:
    void setupBox() override;

    INFO_tag m_info;
};
