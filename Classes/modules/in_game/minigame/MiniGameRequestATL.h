#pragma once

#include "timeline/TimeLine.h"

// Asks to enter or to leave a bonus game, and lasts until the answer. A request that can't be made ends it at once.
class MiniGameRequestATL : public TimeLine {
  public:
    // The theme's handler announces the answer.
    MiniGameRequestATL(IEventDispatcher* announcer, std::string answerId, const std::string& name)
        : TimeLine(name), m_announcer(announcer), m_answerId(std::move(answerId)) {}

  protected:
    virtual bool request() = 0;

    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalAbort() override { onAnswer(); }

  private:
    void onAnswer();

    IEventDispatcher* m_announcer;
    std::string m_answerId;
    bool m_isWaiting = false;
};

// For the games of New Meowing and Zeus.
class RequestEnterNMMiniGame : public MiniGameRequestATL {
  public:
    struct INFO_tag {
        int themeId = 0;
        int miniGameType = 0;
    };

    static RequestEnterNMMiniGame* createATL(const INFO_tag& info, const std::string& name);  // null for other games

  protected:
    using MiniGameRequestATL::MiniGameRequestATL;
    bool request() override;
};

class RequestLeaveNMMiniGame : public MiniGameRequestATL {
  public:
    using INFO_tag = RequestEnterNMMiniGame::INFO_tag;

    static RequestLeaveNMMiniGame* createATL(const INFO_tag& info, const std::string& name);

  protected:
    using MiniGameRequestATL::MiniGameRequestATL;
    bool request() override;
};
