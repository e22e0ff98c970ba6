#pragma once

#include "net/Message.h"

// The player enters a theme.
struct MsgEnterTheme : Message<MsgEnterTheme, 1017> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEnterTheme, except for the Viking theme, which has an answer of its own.
struct MsgEnterThemeReturn : Message<MsgEnterThemeReturn, 1018> {
    struct ICON_IFNO_tag {
        int32_t iconId = 0;
        std::vector<int16_t> pays;

        void body(auto& wire) { wire(iconId, list<uint8_t>(pays)); }
    };

    int32_t themeId = 0;
    int8_t result = 0;  // 0 entered
    int32_t unlockLevel = 0;
    int32_t maxLines = 0;
    int16_t defaultLines = 0;
    int64_t defaultBet = 0;
    int32_t freeCount = 0;  // free spins left
    std::vector<ICON_IFNO_tag> icons;
    std::vector<int64_t> bets;  // in steps; the last is the highest
    uint8_t fixedMaxBet = 0;    // 1: only the highest bet on all lines
    int64_t specialWildBaseBet = 0;
    int32_t nextFreeSpinBetMultiple = 0;

    void body(auto& wire) {
        wire(themeId, result, unlockLevel, maxLines, reserved<8>(), defaultLines, defaultBet, freeCount,
             countOf<uint8_t>(icons), countOf<uint8_t>(bets), itemsOf(icons), itemsOf(bets), fixedMaxBet,
             specialWildBaseBet, nextFreeSpinBetMultiple);
    }
};

// The player leaves a theme.
struct MsgLeaveTheme : Message<MsgLeaveTheme, 1019> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgLeaveTheme.
struct MsgLeaveThemeReturn : Message<MsgLeaveThemeReturn, 1020> {
    int8_t result = 0;  // 0 left
    int32_t themeId = 0;

    void body(auto& wire) { wire(result, themeId); }
};

// From the server while the player is in the theme.
struct MsgSyncThemeInfo : Message<MsgSyncThemeInfo, 1021> {
    int32_t themeId = 0;
    int16_t defaultLines = 0;
    int64_t defaultBet = 0;
    int32_t freeCount = 0;  // free spins left
    uint8_t bonusGameCount = 0;

    void body(auto& wire) { wire(themeId, defaultLines, defaultBet, freeCount, bonusGameCount); }
};

// From the server after the login: the themes in lobby order.
struct MsgThemeList : Message<MsgThemeList, 1022> {
    struct THEME_INFO_tag {
        int32_t themeId = 0;
        int32_t stateBits = 0;  // 256 entered before, 512 unlocked
        int32_t lockType = 0;   // 0 by level, 1 by a Facebook login, 3 never loaded ahead
        int32_t miniGameId = 0;
        int32_t resId = 0;
        int32_t levelLimit = 0;

        void body(auto& wire) { wire(themeId, stateBits, lockType, miniGameId, resId, levelLimit); }
    };

    int32_t lastEnterThemeId = 0;
    std::vector<THEME_INFO_tag> themes;

    void body(auto& wire) { wire(lastEnterThemeId, list<int32_t>(themes)); }
};

// From the server after a level-up: the new bet steps.
struct MsgLevelUpUpdateBetInfo : Message<MsgLevelUpUpdateBetInfo, 1024> {
    std::vector<int64_t> bets;

    void body(auto& wire) { wire(list<uint8_t>(bets)); }
};

// From the server when the player has entered a theme.
struct MsgThemeEnterInfoUpdate : Message<MsgThemeEnterInfoUpdate, 1064> {
    int32_t themeId = 0;
    int8_t enterState = 0;

    void body(auto& wire) { wire(themeId, enterState); }
};

// From the server when a theme is unlocked.
struct MsgUnlockTheme : Message<MsgUnlockTheme, 1084> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId, reserved<1>()); }
};

// From the server ahead of the theme list: what the lobby recommends.
struct MsgRecommendThemeInfo : Message<MsgRecommendThemeInfo, 1134> {
    std::vector<int32_t> themeIds;

    void body(auto& wire) { wire(list<uint8_t>(themeIds)); }
};

// On entering a theme: how many icons its features need, and what its jackpot pays.
struct MsgThemSpcialIconInfo : Message<MsgThemSpcialIconInfo, 1135> {
    int32_t minBonusIcons = 3;
    int32_t minScatterIcons = 3;
    int32_t jackpotIconCount = 5;  // on one pay line
    int32_t jackpotSharePermille = 250;
    int64_t jackpotBetMultiple = 0;  // under the new jackpot rule

    Rtti* getRtti() const override { return IMsg::__RttiData(); }

    void body(auto& wire) {
        wire(minBonusIcons, minScatterIcons, jackpotIconCount, jackpotSharePermille, jackpotBetMultiple);
    }
};

// From the server ahead of the theme list: badges and kinds of game. A theme that this version of the game doesn't know
// is in here too; whoever takes the records leaves it out.
struct MsgThemeAppendInfo : Message<MsgThemeAppendInfo, 1141> {
    struct THEME_APPEND_INFO_tag {
        int32_t themeId = 0;
        uint8_t appendType = 0;  // the lobby icon's badge: 0 none, 1 to 8 a picture; 4 lights the special wilds' bet
        uint8_t showIntroduction = 0;
        int32_t gamePlay = 0;  // 2 is the Viking theme's own kind of game

        void body(auto& wire) { wire(themeId, appendType, showIntroduction, gamePlay); }
    };

    static bool isValidAppendInfo(uint8_t appendType) { return appendType < 9; }

    std::map<int32_t, THEME_APPEND_INFO_tag> appends;  // by theme

    void body(auto& wire) {
        wire(mapList<int32_t>(appends, &THEME_APPEND_INFO_tag::themeId,
                              [](const auto& append) { return isValidAppendInfo(append.appendType); }));
    }
};

// From the server: how many boosts of a type a spin in this theme uses.
struct MsgBoostConsumeInfo : Message<MsgBoostConsumeInfo, 1149> {
    struct ITEM_TYPE_AND_NUM_tag {
        int8_t itemType = 0;
        int8_t itemNum = 0;

        void body(auto& wire) { wire(itemType, itemNum); }
    };

    std::vector<ITEM_TYPE_AND_NUM_tag> consumes;

    void body(auto& wire) { wire(list<uint8_t>(consumes)); }
};

// The player unlocks a theme with gems.
struct MsgCashUnlockTheme : Message<MsgCashUnlockTheme, 1168> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgCashUnlockTheme.
struct MsgCashUnlockThemeRet : Message<MsgCashUnlockThemeRet, 1169> {
    int8_t result = 0;  // 0 and 1 unlocked, 2 too few gems

    void body(auto& wire) { wire(result); }
};

// From the server ahead of the theme list: what unlocking costs.
struct MsgUnlockCashInfo : Message<MsgUnlockCashInfo, 1170> {
    struct UNLOCK_THEME_INFO_tag {
        int32_t themeId = 0;
        int32_t gemPrice = 0;

        void body(auto& wire) { wire(themeId, gemPrice); }
    };

    std::vector<UNLOCK_THEME_INFO_tag> themes;

    void body(auto& wire) { wire(list<int32_t>(themes)); }
};

// From the server ahead of the theme list.
struct MsgThemeFeatureInfo : Message<MsgThemeFeatureInfo, 1266> {
    enum THEME_FEATURE : int32_t {
        TF_PAY_TABLE_PAGE = 2,         // its pay table has a page of its own
        TF_NO_JACKPOT = 4,             // no progressive jackpot
        TF_FREE_SPIN_BET_MULTIPLE = 8  // a free spin shows its bet multiple
    };

    struct THEME_FEATURE_INFO_tag {
        int32_t themeId = 0;
        int32_t features = 0;  // THEME_FEATURE bits

        void body(auto& wire) { wire(themeId, features); }
    };

    std::map<int32_t, THEME_FEATURE_INFO_tag> themes;

    void body(auto& wire) { wire(mapList<uint8_t>(themes, &THEME_FEATURE_INFO_tag::themeId)); }
};

// From the server: what the bonus symbols of a theme pay.
struct MsgSpecificIconRate : Message<MsgSpecificIconRate, 1277> {
    struct SPECIFIC_ICON_RATE_INFO_tag {
        int8_t iconId = 0;
        int8_t iconCount = 0;
        int16_t rate = 0;

        void body(auto& wire) { wire(iconId, iconCount, rate); }
    };

    int32_t themeId = 0;
    std::vector<SPECIFIC_ICON_RATE_INFO_tag> rates;

    void body(auto& wire) { wire(themeId, list<uint8_t>(rates)); }
};

using ThemeMessages =
    MessageList<MsgEnterTheme, MsgEnterThemeReturn, MsgLeaveTheme, MsgLeaveThemeReturn, MsgSyncThemeInfo, MsgThemeList,
                MsgLevelUpUpdateBetInfo, MsgThemeEnterInfoUpdate, MsgUnlockTheme, MsgRecommendThemeInfo,
                MsgThemSpcialIconInfo, MsgThemeAppendInfo, MsgBoostConsumeInfo, MsgCashUnlockTheme,
                MsgCashUnlockThemeRet, MsgUnlockCashInfo, MsgThemeFeatureInfo, MsgSpecificIconRate>;
