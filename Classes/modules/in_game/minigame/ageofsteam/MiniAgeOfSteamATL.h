/*
 * Declares the timelines of the pick bonus, from the outside in. MiniAgeOfSteamATL supplies the
 * requests to enter and to leave and starts MiniAosBonusATL, which runs the game and owns the
 * pulse of the targets. The two request classes differ in the call they make and the answer they
 * wait for.
 */
#pragma once

#include <vector>

#include "modules/in_game/minigame/IMiniGameATL.h"
#include "modules/in_game/minigame/MiniGameRequestATL.h"

class IWindow;
class PanelMiniAgeOfSteamEvent;

class RequestEnterMiniAosATL : public MiniGameRequestATL {
  public:
    RequestEnterMiniAosATL();

  protected:
    bool request() override;
};

class RequestEndMiniAgeOfSteamATL : public MiniGameRequestATL {
  public:
    RequestEndMiniAgeOfSteamATL();

  protected:
    bool request() override;
};

// The way into the pick bonus.
class MiniAgeOfSteamATL : public IMiniGameATL {
  public:
    MiniAgeOfSteamATL(const MINIGAME_BASEINFO_tag& info, const std::string& name);

  protected:
    TimeLine* createRequestEnterATL() override { return new RequestEnterMiniAosATL; }
    TimeLine* createRequestLeaveATL() override { return new RequestEndMiniAgeOfSteamATL; }
    void play() override;
};

// The pick bonus from curtain to curtain: it plays the sequences that the board asks for.
class MiniAosBonusATL : public SequenceATL {
  public:
    MiniAosBonusATL();

  protected:
    void onStart() override;
    // Keeps the sequence alive while the player thinks and no step is running; onGameExit clears
    // the flag.
    bool onInternalUpdate(float /*dt*/) override { return m_isRunning; }
    void onAbort() override;
    void onEnd() override;

  private:
    void postInit();
    TimeLine* createEnterGameATL();
    TimeLine* createLeaveGameATL();
    void onGameStart();
    void onIconClick(PanelMiniAgeOfSteamEvent& event);
    void onGameStop();
    void onGameExit();

    bool m_isRunning = true;
    // A live pointer, as the sequence may release the pulse while this member still refers to it.
    LivePtr<TimeLine> m_pulsing;
};

// The targets glow and fade until it is taken away.
class MiniAosBonusTintIconATL : public TimeLine {
  public:
    explicit MiniAosBonusTintIconATL(const std::vector<IWindow*>& buttons);

  protected:
    void onStart() override { pulse(); }
    bool onInternalUpdate(float dt) override;
    void onStop() override { restore(); }
    void onAbort() override { restore(); }

  private:
    void pulse();
    void restore();

    // Live pointers, because the buttons belong to the board and not to this timeline.
    std::vector<LivePtr<IWindow>> m_buttons;
};
