#pragma once

#include <map>
#include <optional>
#include <vector>

#include "messages/SpinMessages.h"
#include "modules/in_game/GameDefine.h"
#include "net/IMsgHandler.h"

class MsgBoxEvent;

// Raised without data: listeners read the handler.
struct HandlerGameEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string SPIN_RESULT = "SPIN_RESULT";
    inline static const std::string OUT_OF_COINS = "OUT_OF_COINS";
    inline static const std::string ENTER_THEME = "ENTER_THEME";
    inline static const std::string EXIT_THEME = "EXIT_THEME";
};

// A line that wins.
struct WIN_INFO_tag {
    using LINE_INFO_tag = CellPosition;
    int lineIndex = 0;  // the line id less 1
    int64_t coins = 0;
    int rows[GameDefine::COLUMNS] = {-1, -1, -1, -1, -1};  // -1 where the column has no part in it
    std::vector<LINE_INFO_tag> cells;                      // in the order of the server

    // Leaves out cells outside the grid; nothing for a line that there isn't.
    static std::optional<WIN_INFO_tag> from(const RewardLine& line);
};

// The first bonus icon of a column.
struct BONUS_ICON_INDEX_tag {
    int number = 0;  // counted from 1
    int row = 0;
    int column = 0;
};

// One spin: the request, and the last result.
class HandlerGame : public IMsgHandler {
  public:
    enum STATE { IDLE = 0, SPIN_SENT = 1, WAITING_FOR_LINES = 2 };
    using IconInfos = std::vector<IconCell>;  // 15 cells, row by row
    using WinInfos = std::vector<WIN_INFO_tag>;

    static HandlerGame* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool requestSpin(int lines, int64_t bet);  // the bet of each line
    int getState() const { return m_state; }
    int getSpinOperateId() const { return m_spinOperateId; }  // counts the requests
    int getSpinAssId() const { return m_spinAssId; }          // the boost that was in use

    int getSpinResult() const { return m_spinResult; }  // 0 success
    int64_t getAddCoins() const { return m_addCoins; }
    int64_t getBigWinCoins() const { return m_bigWinCoins; }
    bool isJackpotWin() const { return m_jackpotWin; }
    const IconInfos& getIconInfoList() const { return m_iconInfoList; }
    const IconCell& getIconInfo(int row, int column) const;  // an ordinary icon outside the result
    const WinInfos& getWinInfoList() const { return m_winInfoList; }
    int getHighRateIcon(int row, int column) const;  // a high-paying icon that won here, or 0
    int getHighRateCount() const { return m_highRateCount; }

    bool isWildSpeci() const { return m_wildSpeci; }
    const IconInfos& getWildSpecialIconInfos() const { return m_wildSpecialIconInfos; }
    void resetWildSpeciData();
    bool isItemSpeci() const { return m_itemSpeci; }
    const MsgItemSpeciIconInfo& getItemSpeciIconInfo() const { return m_itemSpeciIconInfo; }

    int getFreeSpinBetMultiple() const { return m_freeSpinBetMultiple; }
    int getNextFreeSpinBetMultiple() const { return m_nextFreeSpinBetMultiple; }
    void initNextFreeSpinBet(int multiple) { m_nextFreeSpinBetMultiple = multiple; }
    int getBrokeProtectNoticeType() const { return m_brokeProtectNoticeType; }

    // The column after which the others roll in anticipation, or -1.
    int getScatterChangeSpeedIndex() const;
    int getBonusChangeSpeedIndex() const;
    void getBonusIconXYIndexs(std::map<int, BONUS_ICON_INDEX_tag>& indexs) const;  // by column
    void getBonusIconColumnIndexs(std::vector<int>& columns) const;

  private:
    void onStartSpinReturn(const MsgStartSpinReturn& message);
    void onSpinRewardLineReturn(const MsgSpinRewardLineReturn& message);
    void onBigWin(const MsgBigWin& message);
    void onMsgSpeciThemeIconInfo(const MsgSpeciThemeIconInfo& message);
    void onMsgitemSpeciIconInfo(const MsgItemSpeciIconInfo& message);
    void onBrokeProtect(const MsgBrokeProtect& message);
    void onEnterTheme();
    void onLeaveTheme();
    void onOutOfCoinsBoxClosed(MsgBoxEvent& event);
    void onNotEnoughCoinsBoxClosed(MsgBoxEvent& event);
    void resetSpinData();
    void markHighRates();
    bool hasIconInColumn(int iconId, int column) const;
    int findChangeSpeedIndex(int iconId, int minimum) const;

    int m_state = IDLE;
    int m_spinOperateId = 0;
    int m_spinAssId = 0;
    int m_spinResult = 0;
    int64_t m_addCoins = 0;
    int64_t m_bigWinCoins = 0;
    bool m_jackpotWin = false;
    IconInfos m_iconInfoList;
    WinInfos m_winInfoList;
    int m_highRates[GameDefine::ROWS][GameDefine::COLUMNS] = {};
    int m_highRateCount = 0;
    bool m_wildSpeci = false;
    IconInfos m_wildSpecialIconInfos;
    bool m_itemSpeci = false;
    MsgItemSpeciIconInfo m_itemSpeciIconInfo;
    int m_freeSpinBetMultiple = 0;
    int m_nextFreeSpinBetMultiple = 0;
    int m_brokeProtectNoticeType = 0;
};
