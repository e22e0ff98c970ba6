#pragma once

#include "modules/in_game/minigame/IMiniGameATL.h"
#include "modules/in_game/special/SpecialLoop.h"
#include "modules/in_game/timeline/BonusGameATL.h"

// What a spin of a bonus game has won. The coins count up on its own spin bar, and none fly.
class BonusRollResultATL : public RollResultATL {
  public:
    BonusRollResultATL(const INFO_tag& info, int64_t wonBefore, const std::string& name)
        : RollResultATL(info, name), m_wonBefore(wonBefore) {}

    void createSubTimeLines() override;

  private:
    bool onPostUpdate(float dt) override;
    TimeLine* createTotalWinATL(const BigWinATL* bigWin) const;

    int64_t m_wonBefore;
};

// A bonus game of spins on reels of its own, as a loop inside the room's loop: the rules, as many spins as the server
// has, and the award.
class BonusSpinsATL : public SpecialLoop<SlotsProxy> {
  public:
    using INFO_tag = IMiniGameATL::MINIGAME_BASEINFO_tag;

    bool requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) override;
    void requestExitGame() override;

  protected:
    struct GAME_tag {
        int nextSpinNid = 0;
        ShowHowToPlayBonusGameATL::INFO_tag howToPlay;
    };

    BonusSpinsATL(const PLACE_tag& place, GAME_tag game, const INFO_tag& info, const std::string& name);

    virtual int getSpinsLeft() const = 0;
    virtual bool sendSpin() = 0;
    int64_t getWonBefore() const;  // this spin

    bool onInternalUpdate(float dt) override;
    bool onPostUpdate(float dt) override;
    void collectThemeInfo() override;
    void initInGameUi() override;
    void initSpinBar() override;
    void registerEvents() override;
    void unregisterEvents() override;

    void onStartLoadingBubbleATLStart(TimeLineEvent& /*event*/) override {}
    TimeLine* createEnterRoomATL(const std::string& name) override;
    bool onEnterRoomInternalUpdate(float /*dt*/) override { return false; }

    bool isPreparedToSpin() override { return true; }
    int sendSpinRequestToServer() override;
    void onPreSpin() override;
    void collectPreSpinInfo() override;
    void collectPostSpinInfo() override;
    void collectRollResultATLInfo(RollResultATL::INFO_tag& info) override;
    void collectAddCoinsATLInfo(AddCoinsATL::INFO_tag& info) override;
    void collectScrollWinTipATLInfo(RollResultATL::SCROLL_WIN_NUM_INFO_tag& info) override;
    TimeLine* createNextRollingATL(float& delay) override;

  private:
    TimeLine* watch(TimeLine* box, void (BonusSpinsATL::*onShown)());
    void onHowToPlayShown() { m_isHowToPlayShown = true; }
    void onAwardShown() { m_isAwardShown = true; }
    void onNextMiniGameSpinATLStart(TimeLineEvent& event);
    void onSpinResultReturn();
    void onStopClicked() { requestStop(); }

    GAME_tag m_game;
    INFO_tag m_info;
    bool m_isHowToPlayShown = false;
    bool m_isAwardShown = false;
    bool m_exitRequested = false;
    bool m_isRefused = false;  // the server plays no more
};
