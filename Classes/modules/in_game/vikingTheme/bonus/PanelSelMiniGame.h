/*
 * Offers two bonus games and reports the player's choice as a PanelSelMiniGameEvent. Its owner
 * hands it the room first, then runs the timelines it creates: the opening, the emphasis on the
 * chosen button, the unlocking and the close. Creating the open or close timeline changes nothing
 * yet; the panel opens or closes when that timeline starts. The timelines keep a plain pointer to
 * the panel, so it has to outlive them.
 */
#pragma once

#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"

class Button;
class PanelVikingGameRoom;
class PanelVikingTreasure;
class Picture;

struct PanelSelMiniGameEvent : IEvent {
    // GAME_NONE is only the default of an event built without a choice; the panel's buttons send
    // the other two.
    enum GAME_INDEX { GAME_NONE = -1, GAME_MLP = 0, GAME_FORT_KNOX = 1 };
    inline static const std::string SEL_MINI_GAME = "SEL_MINI_GAME";

    explicit PanelSelMiniGameEvent(GAME_INDEX gameIndex = GAME_NONE) : IEvent(SEL_MINI_GAME), gameIndex(gameIndex) {}
    GAME_INDEX gameIndex;
};

// The chest bursts open, and the two bonus games are offered under a balance. It only tells which one was tapped.
class PanelSelMiniGame : public Panel {
  public:
    using GAME_INDEX = PanelSelMiniGameEvent::GAME_INDEX;
    static constexpr const char* FILE_MC_BALANCE = "theme43/movie_clips/choose_bonus_04.xml";
    static constexpr const char* FILE_MC_MLP_LIGHT_SWEEP = "theme43/movie_clips/choose_bonus_06.xml";
    static constexpr const char* FILE_MC_FORTKNOX_LIGHT_SWEEP = "theme43/movie_clips/choose_bonus_05.xml";

    static PanelSelMiniGame* getInstance() { return oneForTheScene<PanelSelMiniGame>(); }
    ~PanelSelMiniGame() override;
    bool initialize();
    bool postAttachedFromXml() override;

    void setGameRoom(PanelVikingGameRoom* room);
    void open();
    void close();
    bool isOpen() const { return m_isOpen; }
    // Also called by close() and at the start of the opening, so it must work on a panel that is
    // already reset.
    void reset();

    // The lock state is read once, here. An unlock that arrives during the opening doesn't change
    // which balance movements it plays.
    TimeLine* createOpenATL(int lockState);
    TimeLine* createCloseATL();
    TimeLine* createShowSelectionATL(GAME_INDEX gameIndex);
    TimeLine* createUpdateUnlockATL();

    Button* getBtnByGameIndex(GAME_INDEX gameIndex) const;
    void hilightMlpBtn(bool on);
    void hilightFortKnoxBtn(bool on);
    void playBalanceAct(int movement, bool loop);
    void removeBalanceAct() { m_balance.remove(); }
    void updateFortKnoxBtnLockedState();

  private:
    // The balance is level while both games are open. Three more movements do the same with one that tips.
    enum BALANCE_MOVEMENT { BALANCE_APPEAR, BALANCE_SHAKE, BALANCE_STILL, BALANCE_TIPPED };

    // The whole opening as one timeline. Stopped or aborted, it takes the treasure out of the
    // panel again, so the treasure is a child only while this runs.
    class OpenATL : public TimeLine {
      public:
        OpenATL(PanelSelMiniGame* panel, int lockState);

      protected:
        void onStart() override;
        void onInternalStop() override;
        void onStop() override { removeTreasure(); }
        void onAbort() override { removeTreasure(); }

      private:
        void playBalance(BALANCE_MOVEMENT movement);
        void removeTreasure();

        PanelSelMiniGame* m_panel;
        bool m_isFortKnoxOpen;
    };
    // Does all its work on starting, so that closing can be queued behind other timelines.
    class CloseATL : public TimeLine {
      public:
        explicit CloseATL(PanelSelMiniGame* panel) : TimeLine("PanelSelMiniGame:CloseATL"), m_panel(panel) {}

      protected:
        void onStart() override { m_panel->close(); }

      private:
        PanelSelMiniGame* m_panel;
    };

    void onBtnMlp() { select(PanelSelMiniGameEvent::GAME_MLP); }
    void onBtnFortKnox() { select(PanelSelMiniGameEvent::GAME_FORT_KNOX); }
    void select(GAME_INDEX gameIndex);
    void onUnlockFortKnoxRet();

    IWindow* m_BtnsContainer = nullptr;
    Button* m_BtnMlp = nullptr;
    Button* m_BtnFortKnox = nullptr;
    Picture* m_PicLocked = nullptr;
    IWindow* m_McHilightMlpHost = nullptr;
    IWindow* m_McHilightFortKnoxHost = nullptr;
    Panel* m_chestContainer = nullptr;
    Picture* m_PicBalanceNode = nullptr;
    // Both are watched rather than simply pointed at, since either window can go before this one.
    // The treasure is still deleted by this panel if it is there; the room is not.
    LivePtr<PanelVikingTreasure> m_treasure;
    LivePtr<PanelVikingGameRoom> m_gameRoom;
    KeptClip m_mlpSweep;
    KeptClip m_fortKnoxSweep;
    KeptClip m_balance;
    // True from open() to close(), whatever the opening animation is doing meanwhile.
    bool m_isOpen = false;
};
