/*
 * Fills the hooks of the shared betting loop: where theme, bet, free spins and bonus games come
 * from, how a spin is sent, and what is collected and shown for its result. The course of a round
 * stays in BettingProxy, so a change here has to fit the moment at which the base calls the hook.
 * The private part deals with reels that keep the player waiting, and isStoppable() depends on it
 * as well.
 */
#pragma once

#include <array>
#include <map>

#include "modules/in_game/loops/BettingProxy.h"
#include "modules/in_game/reels/NRollingATL.h"

class NReel;

// The game loop of the daily tournament: the player bets coins and wins points.
class DPSlotsProxy : public BettingProxy {
  public:
    // NSlotsProxy begins at 10000, so the two loops hand different first numbers to BettingProxy.
    static constexpr int FIRST_NID = 20000;

    DPSlotsProxy() : BettingProxy("DPSlotsProxy", FIRST_NID) {}

  protected:
    void collectThemeInfo() override;
    void initSpinBar() override;
    void initIcons() override;
    void listenToHandlers() override;
    void stopListeningToHandlers() override;
    void updateSpinBarEnableState() override;
    // Both must hold: the base allows a stop, and no column makes the others wait.
    bool isStoppable() override { return BettingProxy::isStoppable() && getAnticipationStart() == 0; }
    void setBetInfo(PanelSpinBar::BET_INFO_tag info) override;
    void onStartLoadingBigWinATLStart(TimeLineEvent& event) override;
    void onStartLoadingSuperBigWinATLStart(TimeLineEvent& event) override;
    void onStartLoadingMegaBigWinATLStart(TimeLineEvent& event) override;
    TimeLine* createOnGameBeginATL() override;

    bool isSpinHandlerIdle() override;
    int sendSpin(const PanelSpinBar::BET_INFO_tag& bet) override;
    int getSpinResultCode() override;
    int getDefaultLines() override;
    int getDefaultBetIndex() override;
    int getNumBetIndex() override;
    int64_t getBetCoins(int index) override;
    bool isFixedMaxBet() override { return false; }
    int getFreeCount() override;
    int getBonusGameCount() override;
    bool isLeaveRequested() override { return false; }
    bool requestLeave() override;

    int sendSpinRequestToServer() override;
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
    void collectPostSpinInfo() override;
    void stopReels() override;
    // Leaves the struct as it came; the points have a collector of their own below.
    void collectBigWinATLInfo(BigWinATL::INFO_tag& /*info*/) override {}
    void collectBigWinPointsATLInfo(BigWinPointsATL::INFO_tag& info) override;
    void collectFlyPointsATLInfo(FlyPointsATL::INFO_tag& info) override;

    TimeLine* createNextRollingATL(float& delay) override;
    TimeLine* createBonusGameATL() override;
    void requestFreeSpin() override;
    void onFreeSpinSummaryATLStart(TimeLineEvent& event) override;

  private:
    NReel& getReel() const;
    std::string getLitRollerStyle() const;
    void clearAnticipation();
    int getAnticipationStart() const;  // the column after which the others wait; 0 for none
    void onRollingEnd(RollingATLEvent& event);
    void speedUp(int column);
    void markSpecialIcons(int column);

    VolatileRollingATL::EFFECT_INFO_tag m_effect;
    std::vector<int> m_scatterColumns;
    // A map, so a column has at most one entry and columns without one take no place.
    std::map<int, BONUS_ICON_INDEX_tag> m_bonusIcons;  // by column
    // The braces set every column to 0; without them the values would be undefined until written.
    std::array<int, GameDefine::COLUMNS> m_quickSpeedSfx{};
};
