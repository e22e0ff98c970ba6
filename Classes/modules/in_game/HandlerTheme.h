/*
 * Declares the handler that knows which theme the player is in and the events that tell others
 * about it. Requests return at once, and true means only that the message was sent; the outcome
 * comes later as an event. Besides the state, it holds the theme's lines, bets, free spins and
 * bonus games as the server last reported them, and the screens read them through the getters.
 * Those values belong to the current theme, while the table of names and resource ids serves all
 * themes.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/in_game/PutOff.h"
#include "net/IMsgHandler.h"

// The id defaults to 0, so an event other than ENTER_THE_THEME tells its theme by its name alone.
struct HandlerThemeEvent : IEvent {
    explicit HandlerThemeEvent(const std::string& id, int themeId = 0) : IEvent(id), themeId(themeId) {}
    int themeId;  // only with ENTER_THE_THEME

    inline static const std::string THEME_INFO_UPDATED = "THEME_INFO_UPDATED";
    inline static const std::string ENTER_THE_THEME = "ENTER_THE_THEME";
    inline static const std::string ENTER_THE_THEME_FAILED = "ENTER_THE_THEME_FAILED";
    // The last moment to read the theme's data when leaving for the lobby: it comes before the
    // handler is reset, LEAVE_THE_THEME after. It isn't raised on the way to another theme.
    inline static const std::string PRE_LEAVE_THE_THEME = "PRE_LEAVE_THE_THEME";
    inline static const std::string LEAVE_THE_THEME = "LEAVE_THE_THEME";
    inline static const std::string LEAVE_THE_THEME_FAILED = "LEAVE_THE_THEME_FAILED";
    inline static const std::string THEME_SPECIAL_ICON_INFO = "THEME_SPECIAL_ICON_INFO";
    inline static const std::string LEVLUP_UPDATE_BET_INFO = "LEVLUP_UPDATE_BET_INFO";
    inline static const std::string BOOST_CONSUME_INFO = "BOOST_CONSUME_INFO";
    // Raised when the next tournament is in the viking theme, in place of an ordinary request to
    // enter.
    inline static const std::string REQUEST_ENTER_VIKING_THEME = "REQUEST_ENTER_VIKING_THEME";

    // These stand in for the four ordinary events of entering and leaving, so a listener for
    // ENTER_THE_THEME hears nothing of the special themes.
    inline static const std::string ENTER_THE_AGEOFSTEAM = "ENTER_THE_AGEOFSTEAM";
    inline static const std::string ENTER_THE_AGEOFSTEAM_FAILED = "ENTER_THE_AGEOFSTEAM_FAILED";
    inline static const std::string LEAVE_THE_AGEOFSTEAM = "LEAVE_THE_AGEOFSTEAM";
    inline static const std::string LEAVE_THE_AGEOFSTEAM_FAILED = "LEAVE_THE_AGEOFSTEAM_FAILED";
    inline static const std::string ENTER_THE_NEWMEOWING = "ENTER_THE_NEWMEOWING";
    inline static const std::string ENTER_THE_NEWMEOWING_FAILED = "ENTER_THE_NEWMEOWING_FAILED";
    inline static const std::string LEAVE_THE_NEWMEOWING = "LEAVE_THE_NEWMEOWING";
    inline static const std::string LEAVE_THE_NEWMEOWING_FAILED = "LEAVE_THE_NEWMEOWING_FAILED";
    inline static const std::string ENTER_THE_ZEUS = "ENTER_THE_ZEUS";
    inline static const std::string ENTER_THE_ZEUS_FAILED = "ENTER_THE_ZEUS_FAILED";
    inline static const std::string LEAVE_THE_ZEUS = "LEAVE_THE_ZEUS";
    inline static const std::string LEAVE_THE_ZEUS_FAILED = "LEAVE_THE_ZEUS_FAILED";
};

// The theme that the player is in: entering, leaving, and what the server says about it.
class HandlerTheme : public IMsgHandler {
  public:
    // The way is NONE, ENTERING, IN_THEME, LEAVING and NONE again. A refused entry falls back to
    // NONE, and a refused leave to the lobby goes back to IN_THEME.
    enum STATE { NONE = 0, ENTERING = 1, IN_THEME = 2, LEAVING = 3 };
    // Passed to requestLeaveTheme and looked at only when the answer comes, to choose between the
    // lobby and a next theme.
    enum LEAVE_REASON { LEAVE_TO_LOBBY = 4, LEAVE_TO_UNLOCKED_THEME = 5, LEAVE_TO_TOURNAMENT = 7 };
    // From "config/themeInfo.xml".
    struct THEME_BASE_INFO_tag {
        int themeid = 0;
        int resid = 0;
        std::string name;
    };
    using SpecialIconConfig = MsgThemSpcialIconInfo;
    using IconInfos = std::vector<MsgEnterThemeReturn::ICON_IFNO_tag>;
    using ItemsToConsume = std::vector<MsgBoostConsumeInfo::ITEM_TYPE_AND_NUM_tag>;

    static HandlerTheme* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool requestEnterTheme(int themeId);              // false unless the player is in no theme
    bool requestLeaveTheme(int themeId, int reason);  // false while a bonus game is due
    bool isEnteringGame() const { return m_state == ENTERING; }
    bool isLeavingGame() const { return m_state == LEAVING; }
    int getState() const { return m_state; }

    int getCurrThemeId() const { return m_currThemeId; }  // 0 outside
    // Changes the id alone: no message is sent, and the state and the theme's data stay as they
    // are.
    void setCurrThemeId(int themeId) { m_currThemeId = themeId; }
    int getUnlockLevel() const { return m_unlockLevel; }
    // Between 0 and GameDefine::MAX_LINES, whatever the server sent.
    int getMaxLines() const { return m_maxLines; }
    // At least 1 once the server has named it, and 0 after a reset.
    int getDefaultLines() const { return m_defaultLines; }
    int getNumIcons() const { return static_cast<int>(m_iconInfo.size()); }
    const IconInfos& getIconInfo() const { return m_iconInfo; }  // the pay table
    const SpecialIconConfig& getSpecialIconConfig() const { return m_specialIconConfig; }
    const auto& getSpecificIconRates() const { return m_specificIconRates; }
    // 0 or more only as the server sends it; after a reset this is the default of an empty config
    // until THEME_SPECIAL_ICON_INFO.
    int getMinScatterIconCount() const { return m_specialIconConfig.minScatterIcons; }
    int getMinBonusIconCount() const { return m_specialIconConfig.minBonusIcons; }

    int getNumBetIndex() const { return static_cast<int>(m_betInfo.size()); }
    const std::vector<int64_t>& getBetInfo() const { return m_betInfo; }
    int64_t getBetCoins(int index) const;
    // Takes the last bet as the highest, so it relies on the server listing them in rising order.
    int64_t getCurMaxBetCoins() const { return m_betInfo.empty() ? 0 : m_betInfo.back(); }
    int getDefaultBetIndex() const;
    bool isFixedMaxBet() const { return m_fixedMaxBet; }  // only the highest bet, on all lines
    int64_t getSpecialWildBaseBet() const { return m_specialWildBaseBet; }
    int getNumItemToBeConsumed(int itemType) const;  // by one spin; 1 when the server names no number
    const ItemsToConsume& getNumItemToBeConsumed() const { return m_numItem; }

    int getBonusGameCount() const { return m_bonusGameCount; }
    // Sets the count, it doesn't add to it. requestLeaveTheme is affected at once.
    void updateBonusGameCount(int count) { m_bonusGameCount = count; }
    // With 2 bonus games waiting this is true, but once the bonus game has been put off it is
    // false and the player may leave.
    bool isBonusGameDue() const { return m_bonusGameCount > 0 && !PutOff::getInstance()->has(PutOff::BONUS_GAME); }
    int getFreeCount() const { return m_freeCount; }
    // Stays true when the count reaches 0 and turns false with the message that ends the free
    // spins, or with a reset.
    bool isFreeSpinState() const { return m_freeSpinState; }
    bool isFreeSpinJustEnded() const { return m_freeSpinJustEnded; }
    int getFreeSpinsPlayed() const { return m_freeSpinsPlayed; }
    int64_t getFreeSpinTotalWin() const { return m_freeSpinTotalWin; }
    // To be called once the end has been shown; otherwise isFreeSpinJustEnded keeps answering true
    // until the theme is left.
    void resetFreeSpinEndState() { m_freeSpinJustEnded = false; }

    void loadThemeNameXml();
    // Builds the table from the text that loadThemeNameXml stored. False means the text had no
    // root, and the old table is kept.
    bool fromXml();
    int getResIdFromThemeId(int themeId) const;       // 0 for an unknown one
    bool isVaildTheme(int themeId) const;             // this version of the game knows it
    std::string getThemeNameFromId(int resId) const;  // by resource id; empty for an unknown one

  private:
    // Where the theme that is being entered was chosen.
    enum ENTER_ORIGIN { FROM_LOBBY = 8, AFTER_LEVEL_UP = 9, FOR_TOURNAMENT = 10 };

    void onEnterThemeReturn(const MsgEnterThemeReturn& message);
    void onLeaveThemeReturn(const MsgLeaveThemeReturn& message);
    void onSyncThemeInfo(const MsgSyncThemeInfo& message);
    void onLevelupUpdateBetInfo(const MsgLevelUpUpdateBetInfo& message);
    void onFreeSpinEnd(const MsgFreeSpinEnd& message);
    void onThemeSpecialIconInfo(const MsgThemSpcialIconInfo& message);
    void onBoostConsumeInfo(const MsgBoostConsumeInfo& message);
    void onSpecificIconRate(const MsgSpecificIconRate& message) { m_specificIconRates = message.rates; }
    void onVikingLeftForTheme();
    void onVikingLeftForTournament();
    void setFreeCount(int count);
    void setDefaultLines(int lines);
    void setBets(const std::vector<int64_t>& bets);

    int m_state = NONE;
    // Set as soon as the request to enter is sent, so it already names the theme while the state
    // is ENTERING.
    int m_currThemeId = 0;
    int m_unlockLevel = 0;
    int m_maxLines = 0;
    int m_defaultLines = 0;
    int64_t m_defaultBet = 0;
    int m_freeCount = 0;
    int m_bonusGameCount = 0;
    IconInfos m_iconInfo;
    // Only bets that GameDefine::isBet accepts, in the server's order. An index into it may mean
    // another bet after a level-up has replaced the list.
    std::vector<int64_t> m_betInfo;
    bool m_fixedMaxBet = false;
    int64_t m_specialWildBaseBet = 0;
    bool m_freeSpinState = false;
    bool m_freeSpinJustEnded = false;
    int m_freeSpinsPlayed = 0;
    int64_t m_freeSpinTotalWin = 0;
    // Means something only while the state is LEAVING.
    int m_leaveReason = LEAVE_TO_LOBBY;
    // Anything but FROM_LOBBY means that another theme was left for this one, so a refusal has to
    // clear the handler completely.
    int m_enterOrigin = FROM_LOBBY;
    SpecialIconConfig m_specialIconConfig;
    ItemsToConsume m_numItem;
    std::vector<MsgSpecificIconRate::SPECIFIC_ICON_RATE_INFO_tag> m_specificIconRates;
    std::map<int, THEME_BASE_INFO_tag> m_themes;
    std::string m_themeInfoXml;
};
