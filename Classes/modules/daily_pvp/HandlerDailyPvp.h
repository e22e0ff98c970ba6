#pragma once

#include <map>
#include <vector>

#include "modules/in_game/HandlerGame.h"
#include "net/IMsgHandler.h"

struct HandlerDailyPvpEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DAILY_PVP_INIT_INFO = "DAILY_PVP_INIT_INFO";
    inline static const std::string DAILY_PVP_ENTER_ROOM_RETURN = "DAILY_PVP_ENTER_ROOM_RETURN";
    inline static const std::string DAILY_PVP_ENTER_ROOM_FAIL = "DAILY_PVP_ENTER_ROOM_FAIL";
    inline static const std::string DAILY_PVP_LEAVE_ROOM = "DAILY_PVP_LEAVE_ROOM";
    inline static const std::string DAILY_PVP_SPIN_RET = "DAILY_PVP_SPIN_RET";
    inline static const std::string DAILY_PVP_UPDATE_TOTAL_POOL = "DAILY_PVP_UPDATE_TOTAL_POOL";
    inline static const std::string DAILY_PVP_UPDATE_DISPLAY_POINTS = "DAILY_PVP_UPDATE_DISPLAY_POINTS";
    inline static const std::string DAILY_PVP_RESET = "DAILY_PVP_RESET";
};

// The daily tournament. The server doesn't run it, so that nobody gets into its room.
class HandlerDailyPvp : public IMsgHandler {
  public:
    static HandlerDailyPvp* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool isInDailyPvpRoom() const { return m_isInRoom; }
    int getThemeId() const { return m_themeId; }
    int getThemeResId() const { return m_themeResId; }
    int getUnlockLevel() const { return m_unlockLevel; }
    int64_t getTotalPool() const { return m_totalPool; }
    bool isShowedDailyPvpNotice() const { return m_isNoticeShown; }
    void showedDailyPvpNotice() { m_isNoticeShown = true; }

    bool requestSpin(int /*lines*/, int64_t /*bet*/) { return false; }
    bool requestLeaveDailyPvpRoom(int /*themeId*/) { return false; }
    int getMaxLines() const { return m_maxLines; }
    int getLines() const { return m_lines; }
    int getNumBetIndex() const { return static_cast<int>(m_bets.size()); }
    int64_t getBetCoins(int index) const;
    int getDefaultBetIndex() const;
    int getMinScatterIconCount() const { return m_minScatterIcons; }
    int getMinBonusIconCount() const { return m_minBonusIcons; }

    // The last spin.
    int getSpinOperateId() const { return m_spinOperateId; }
    int getSpinResult() const { return m_spinResult; }
    const HandlerGame::IconInfos& getRealIconInfo() const { return m_realIcons; }
    const HandlerGame::WinInfos& getWinInfoList() const { return m_winInfoList; }
    int64_t getSpinAwardIntegral() const { return m_spinPoints; }
    int64_t getBigWinCoins() const { return m_bigWinCoins; }
    bool isJackpotWin() const { return m_jackpotWin; }
    int getBonusGameCount() const { return m_bonusGameCount; }
    int getFreeSpinCount() const { return m_freeSpinCount; }
    bool isFreeSpinJustEnded() const { return m_freeSpinJustEnded; }
    int getFreeSpinsPlayed() const { return m_freeSpinsPlayed; }
    int64_t getFreeSpinTotalWin() const { return m_freeSpinTotalWin; }
    void resetFreeSpinEndState() { m_freeSpinJustEnded = false; }

    // Points that an animation still has to bring.
    int64_t getAddPointsForDisplay() const { return m_pointsToDisplay; }
    void decAddCoinsForDisplay(int64_t points);
    void updateDialyPvpPoinsPlay();

  private:
    bool m_isInRoom = false;
    int m_themeId = 0;
    int m_themeResId = 0;
    int m_unlockLevel = 0;
    int64_t m_totalPool = 0;
    bool m_isNoticeShown = false;
    int m_maxLines = 0;
    int m_lines = 0;
    std::vector<int64_t> m_bets;
    int64_t m_defaultBet = 0;
    int m_minScatterIcons = 0;
    int m_minBonusIcons = 0;
    int m_spinOperateId = 0;
    int m_spinResult = 0;
    HandlerGame::IconInfos m_realIcons;
    HandlerGame::WinInfos m_winInfoList;
    int64_t m_spinPoints = 0;
    int64_t m_pointsToDisplay = 0;
    int64_t m_bigWinCoins = 0;
    bool m_jackpotWin = false;
    int m_bonusGameCount = 0;
    int m_freeSpinCount = 0;
    bool m_freeSpinJustEnded = false;
    int m_freeSpinsPlayed = 0;
    int64_t m_freeSpinTotalWin = 0;
};
