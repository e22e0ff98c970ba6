#pragma once

#include "timeline/TimeLine.h"

// The way into a bonus game, until it is over.
class BonusGameATL : public TimeLine {
  public:
    struct INFO_tag {
        bool inPvpRoom = false;
    };

    static BonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    BonusGameATL(const INFO_tag& info, const std::string& name);

    bool isInPvpRoom() const { return m_info.inPvpRoom; }

  private:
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
};

// The award box of a special theme's bonus game, until it closes.
class NewMiniGameShowAwardATL : public TimeLine {
  public:
    struct INFO_tag {
        int64_t coins = 0;
        int value1 = 0;
        int value2 = 0;
    };

    static NewMiniGameShowAwardATL* createATL(const INFO_tag& info, const std::string& name);
    NewMiniGameShowAwardATL(const INFO_tag& info, const std::string& name);
};

// Its rules.
class ShowHowToPlayBonusGameATL : public TimeLine {
  public:
    struct INFO_tag {
        std::string title;
        std::string text;
        std::string picture;
    };

    static ShowHowToPlayBonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    ShowHowToPlayBonusGameATL(const INFO_tag& info, const std::string& name);
};
