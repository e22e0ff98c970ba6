/*
 * Declares the events and the single handler through which the Viking theme deals with the server
 * and the rest of the game. Callers start something with a request method, wait for a
 * HandlerVikingEvent and then read the outcome through the const getters; the message handlers and
 * the data they fill are private. The data belong to a stay, to the last spin or to the free
 * spins, and these are cleared at different times.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/ThemeMessages.h"
#include "messages/VikingMessages.h"
#include "modules/in_game/vikingTheme/VikingGameDefine.h"
#include "net/IMsgHandler.h"

// The id says what has happened. Apart from the two numbers the event carries no data, so a
// listener fetches the rest from HandlerViking.
struct HandlerVikingEvent : IEvent {
    explicit HandlerVikingEvent(const std::string& id, int spinResult = 0, int leaveReason = 0)
        : IEvent(id), spinResult(spinResult), leaveReason(leaveReason) {}
    int spinResult;   // with SPIN_RESULT
    int leaveReason;  // HandlerViking::LEAVE_REASON, with LEAVE_VIKING_GAME

    inline static const std::string ENTER_VIKING_GAME = "ENTER_VIKING_GAME";
    inline static const std::string ENTER_VIKING_GAME_FAIL = "ENTER_VIKING_GAME_FAIL";
    inline static const std::string LEAVE_VIKING_GAME = "LEAVE_VIKING_GAME";
    inline static const std::string LEAVE_VIKING_GAME_FAIL = "LEAVE_VIKING_GAME_FAIL";
    inline static const std::string UPDATE_AN_ICON = "UPDATE_AN_ICON";
    inline static const std::string SPIN_RESULT = "SPIN_RESULT";
    inline static const std::string SELECT_FREESPIN_SCHEME_SUCC = "SELECT_FREESPIN_SCHEME_SUCC";
    inline static const std::string SELECT_FREESPIN_SCHEME_FAIL = "SELECT_FREESPIN_SCHEME_FAIL";
    inline static const std::string UPDATE_VIKING_POOL = "UPDATE_VIKING_POOL";
    inline static const std::string REQUEST_ENTERTHEME_FROM_VIKING_THEME = "REQUEST_ENTERTHEME_FROM_VIKING_THEME";
    inline static const std::string REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT =
        "REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT";
    inline static const std::string UPDATE_VIKING_PAYTABLE_INFO = "UPDATE_VIKING_PAYTABLE_INFO";
    inline static const std::string ENTER_MLP_RET = "ENTER_MLP_RET";
    inline static const std::string UNLOCK_FORTKNOX_RET = "UNLOCK_FORTKNOX_RET";
    inline static const std::string ENTER_FORT_KNOX_RET = "ENTER_FORT_KNOX_RET";
    inline static const std::string END_FORT_KNOX_RET = "END_FORT_KNOX_RET";
    inline static const std::string SEL_FORT_KNOX_RET = "SEL_FORT_KNOX_RET";
    inline static const std::string END_MLP_RET = "END_MLP_RET";
};

// The Viking theme, which has a protocol of its own: entering and leaving, spins, free spins and the bonus games.
class HandlerViking : public IMsgHandler {
  public:
    // Entry can be asked for only in NONE, and leaving only in IN_THEME.
    enum ENTER_STATE { NONE = 0, ENTERING = 1, IN_THEME = 2, LEAVING = 3 };
    enum SPIN_STATE { SPIN_READY = 4, SPIN_WAITING = 5 };
    // Decides what follows the answer to a request to leave, even when that is a refusal.
    enum LEAVE_REASON { LEAVE_TO_LOBBY = 9, LEAVE_TO_UNLOCKED_THEME = 10, LEAVE_TO_TOURNAMENT = 11 };
    // The values from BONUS_CHOICE to BONUS_FORT_KNOX have to stay next to each other, as
    // hasPendingMiniGame tests them as a range.
    enum BONUS_KIND { BONUS_NONE = 0, BONUS_CHOICE = 1, BONUS_MLP = 2, BONUS_FORT_KNOX = 3 };

    using IconCodes = VikingGameDefine::IconCodes;
    using IconsByColumn = VikingGameDefine::IconsByColumn;
    using Schemes = std::vector<MsgEnterSpeciThemeRet::FREESPIN_PROGRAM_INFO_tag>;
    using PayTable = std::map<std::string, MsgPayTableInfo::ICON_PAYS_INFO_tag>;

    // Equal icons below each other that are shown as one.
    struct CHANGE_BIG_IOCN_INFO_tag {
        int column = 0;
        // Counted from 0 at the top. The run ends at firstRow + rows - 1, so a first row of 1 with
        // 3 rows covers rows 1, 2 and 3.
        int firstRow = 0;
        std::string code;
        int rows = 0;

        bool operator==(const CHANGE_BIG_IOCN_INFO_tag&) const = default;
    };
    struct AWARD_SCHEME_INFO_tag {
        // The server's scheme id.
        int sortKey = 0;
        int64_t win = 0;
        // Holds the codes that the line names in each column, not their rows; collectWinningIcons
        // finds those.
        IconsByColumn icons;
    };
    struct AWARD_ICON_INFO_tag {
        int column = 0;
        int row = 0;
        std::string code;

        bool operator==(const AWARD_ICON_INFO_tag&) const = default;
    };
    // Where an award line is seen.
    struct AWARD_SCHEME_ICON_INFO_tag {
        std::vector<AWARD_ICON_INFO_tag> icons;
        // Only columns whose big icon wins are entered, with true. A missing key means no.
        std::map<int, bool> bigIconColumns;
    };
    using BigIcons = std::vector<CHANGE_BIG_IOCN_INFO_tag>;
    using WinningIcons = std::vector<AWARD_SCHEME_ICON_INFO_tag>;

    // What the last spin has brought. A new request forgets it.
    struct SPIN_INFO_tag {
        // A negative amount from the server is taken as 0.
        int64_t win = 0;
        bool isBonusWon = false;
        bool areFreeSpinsWon = false;
        std::vector<int> values;
        IconsByColumn icons;
        int numAwardLines = 0;
        std::vector<AWARD_SCHEME_INFO_tag> awardLines;  // the highest key first
        BigIcons bigIcons;
        WinningIcons winningIcons;
    };
    // The counts are kept from spin to spin, because the next answer is compared with them.
    struct FREE_SPIN_INFO_tag {
        int schemeSpins = 0;  // names the scheme in force
        int multiple = 0;
        int left = 0;
        int total = 0;
        // The last spin has won more of them.
        bool isAdded = false;
        // This and addedLeft are 0 unless isAdded is set. They are differences from the counts
        // before the spin.
        int addedTotal = 0;
        int addedLeft = 0;
    };

    static HandlerViking* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // False when nothing was sent.
    bool requestEnterTheme(int themeId);
    bool requestLeaveTheme(int themeId, int reason);
    bool requestSpin(int themeId, int64_t bet);
    // The scheme is named by its number of free spins, not by its index.
    bool requestFreeSpinScheme(int themeId, int spins);
    bool requestEnterMlp(int themeId);
    bool requestLeaveMlp(int themeId);
    bool requestEnteringFortKnox(int themeId);
    bool requestSelFortKnox(int themeId);
    bool requestEndFortKnox(int themeId);
    bool requestUnlockFortKnox(int themeId);

    int getEnterThemeState() const { return m_enterState; }
    // Stays true while the state is LEAVING, until the stay is reset.
    bool isInVikingTheme() const { return m_isInVikingTheme; }
    bool isLeaving() const { return m_enterState == LEAVING; }
    int getThemeId() const { return m_themeId; }  // 0 outside

    int getNumBetIndex() const { return static_cast<int>(m_bets.size()); }
    int getDefaultBetIndex() const;
    int64_t getBetCoins(int index) const;  // 0 outside the list
    // Takes the last bet, so it relies on the list being in ascending order.
    int64_t getCurMaxBetCoins() const { return m_bets.empty() ? 0 : m_bets.back(); }
    const PayTable& getPayTable() const { return m_payTable; }
    int64_t getPayTableBaseBet() const { return m_payTableBaseBet; }
    const std::vector<int64_t>& getPools() const { return m_pools; }  // Mini, Minor, Major, Mega

    const IconsByColumn& getRollerIconTemplates() const { return m_templates; }
    // Points into m_templates, so a strip sent again for the same id changes what the caller sees
    // through it.
    const IconCodes* getRollerIconTemplateFromIndex(int stripId) const;  // null when none has come
    const IconCodes& getReplaceIcons() const { return m_replaceIcons; }

    int getSpinState() const { return m_spinState; }
    // Goes up by 1 with each spin sent and back to 0 with the stay, so it tells one spin from the
    // next.
    int getSpinOperateId() const { return m_spinOperateId; }
    // Belongs to the last answer. A new request does not clear it, so it says nothing of a spin
    // still under way.
    int getSpinResult() const { return m_spinResult; }
    const SPIN_INFO_tag& getSpinInfo() const { return m_spin; }
    bool isBigWin() const { return m_isBigWin; }  // until the next answer
    bool isChangeBigIcon(int column, int row) const;

    const Schemes& getSchemes() const { return m_schemes; }
    bool isSchemeToChoose() const { return m_isSchemeToChoose; }
    const FREE_SPIN_INFO_tag& getFreeSpinInfo() const { return m_freeSpin; }
    int getCurSelectedFSpinSchemeIndex(int spins) const;
    int getCurFreeSpinMutipliterIndex(int spins, int multiple) const;
    // True from the answer that used up the last free spin, at the latest until the next spin is
    // sent.
    bool isFreeSpinJustEnded() const { return m_isFreeSpinJustEnded; }
    int64_t getFreeSpinTotalWin() const { return m_freeSpinTotalWin; }
    // Needed once the total has been shown, or the next free spins would add to the old one.
    void resetFreeSpinEndState();

    // The server's number is stored unchecked on entry, so one outside the range, such as 7,
    // counts as no game.
    bool hasPendingMiniGame() const { return m_pendingBonus >= BONUS_CHOICE && m_pendingBonus <= BONUS_FORT_KNOX; }
    int getPendingMiniGame() const { return m_pendingBonus; }
    int getFortKnoxLockState() const { return m_fortKnoxLock.lockState; }
    int getFortKnoxUnlockPrice() const { return m_fortKnoxLock.unlockGems; }
    // This and the answers below are the last ones received, or default values before one has come
    // and after the stay is reset.
    const MsgEnterMlpRet& getEnterMlpResult() const { return m_enterMlpRet; }
    const MsgEndMlpRet& getEndMlpRet() const { return m_endMlpRet; }
    const MsgUnlockForkKnoxRet& getUnlockFortKnoxRet() const { return m_unlockFortKnoxRet; }
    const MsgEnterForkKnoxRet& getEnterFortKnoxRet() const { return m_enterFortKnoxRet; }
    const MsgSelForkKnoxRet& getSelFortKnoxRet() const { return m_selFortKnoxRet; }
    const MsgEndForkKnoxRet& getEndFortKnoxRet() const { return m_endFortKnoxRet; }

  private:
    // Tells failEntry whether a refused entry also clears the stay.
    enum ENTER_ORIGIN { FROM_LOBBY = 6, FROM_OTHER_THEME = 7 };

    void onInitRollerIconTemplate(const MsgEnterSpeciThemeReel& message);
    void onUpdateRollerReplaceIcon(const MsgEnterSpeciThemeSelectiveReel& message);
    void onEnterVikingRoomRet(const MsgEnterSpeciThemeRet& message);
    // Stored without an event. A later unlock changes only the lockState in it.
    void onVikingForkKnoxStateInfo(const MsgSpeciThemeBounsInfo& message) { m_fortKnoxLock = message; }
    void onLeaveThemeReturn(const MsgLeaveThemeReturn& message);
    void onSpinRet(const MsgSpeciThemeSpinRet& message);
    void onReceiveAwardInfo(const MsgSpeciThemeLineInfo& message);
    void onSelectFreeSpinSchemeRet(const MsgSelectFreespinRet& message);
    void updateVikingPoolInfo(const MsgVikingPoolInfo& message);
    void onPayTableInfoRet(const MsgPayTableInfo& message);
    void onBonusAnswered(bool isEntered);
    void onEnterMlpRet(const MsgEnterMlpRet& message);
    void onUnlockFortKnoxRet(const MsgUnlockForkKnoxRet& message);
    void onEnterFortKnoxRet(const MsgEnterForkKnoxRet& message);
    void onEndFortKnoxRet(const MsgEndForkKnoxRet& message);
    void onSelFortKnoxRet(const MsgSelForkKnoxRet& message);
    void onEndMlpRet(const MsgEndMlpRet& message);
    void requestEnterVikingThemeFromOtherTheme(IEvent& event);
    void onEnterThemeFailed(IEvent& event);

    void failEntry();
    void countFreeSpins(const MsgSpeciThemeSpinRet& message);
    void collectBigIcons();
    void collectWinningIcons();
    void spinReset();
    void resetStay();
    // For events that need neither number: both are 0.
    void raise(const std::string& eventId) { dispatchEvent(HandlerVikingEvent(eventId)); }

    // The strips and the replacement icons are not cleared with the stay; they last until the
    // server sends new ones.
    IconsByColumn m_templates;
    IconCodes m_replaceIcons;
    int m_enterState = NONE;
    int m_enterOrigin = FROM_LOBBY;
    int m_leaveReason = LEAVE_TO_LOBBY;
    bool m_isInVikingTheme = false;
    int m_themeId = 0;

    int64_t m_defaultBet = 0;
    std::vector<int64_t> m_bets;
    std::vector<int64_t> m_pools;
    PayTable m_payTable;
    int64_t m_payTableBaseBet = 0;

    int m_spinState = SPIN_READY;
    int m_spinOperateId = 0;
    int m_spinResult = 0;
    // Emptied when a request has been sent, then filled by the award lines and by the answer.
    SPIN_INFO_tag m_spin;
    // Kept outside m_spin, so that a new request does not clear it.
    bool m_isBigWin = false;

    Schemes m_schemes;
    bool m_isSchemeToChoose = false;
    FREE_SPIN_INFO_tag m_freeSpin;
    bool m_isFreeSpinJustEnded = false;
    // Kept apart from m_freeSpin, which is cleared with each stay.
    int64_t m_freeSpinTotalWin = 0;

    int m_pendingBonus = BONUS_NONE;
    MsgSpeciThemeBounsInfo m_fortKnoxLock;
    // The six answers are reset with the stay, so that a new one does not read the results of an
    // earlier bonus game.
    MsgEnterMlpRet m_enterMlpRet;
    MsgEndMlpRet m_endMlpRet;
    MsgUnlockForkKnoxRet m_unlockFortKnoxRet;
    MsgEnterForkKnoxRet m_enterFortKnoxRet;
    MsgSelForkKnoxRet m_selFortKnoxRet;
    MsgEndForkKnoxRet m_endFortKnoxRet;
};
