#pragma once

#include "net/Message.h"

// The Viking theme has a protocol of its own. It is entered and left like any other theme, but its icons travel as
// codes of two characters, and a layout as the codes of each reel, closed by a line feed. Jackpot pools always come in
// the order Mini, Minor, Major, Mega.

// Answers MsgEnterTheme. MsgEnterSpeciThemeReel, MsgEnterSpeciThemeSelectiveReel and MsgPayTableInfo come ahead of it.
struct MsgEnterSpeciThemeRet : Message<MsgEnterSpeciThemeRet, 1235> {
    struct FREESPIN_PROGRAM_INFO_tag {
        int32_t freeSpins = 0;  // names the scheme
        int32_t lowMultiple = 0;
        int32_t highMultiple = 0;

        void body(auto& wire) { wire(freeSpins, lowMultiple, highMultiple); }
    };

    int32_t result = 0;  // 0 success
    int64_t defaultBet = 0;
    std::vector<FREESPIN_PROGRAM_INFO_tag> schemes;
    int8_t schemeToChoose = 0;  // 1: the player has free spins and must choose how to play them
    int32_t freeSpinsTotal = 0;
    int32_t freeSpinsLeft = 0;
    int32_t selectedScheme = 0;  // by its free spins
    std::array<int64_t, 4> pools{};
    int8_t pendingBonus = 0;  // the bonus game that waits, 1 to 3; 0 for none
    std::vector<int64_t> bets;

    void body(auto& wire) {
        wire(result, defaultBet, list<int32_t>(schemes), schemeToChoose, freeSpinsTotal, freeSpinsLeft, selectedScheme,
             pools, pendingBonus, list<uint8_t>(bets));
    }
};

// The player presses spin. MsgSpeciThemeLineInfo comes first, MsgSpeciThemeSpinRet ends the spin.
struct MsgSpeciThemeSpin : Message<MsgSpeciThemeSpin, 1236> {
    int32_t themeId = 0;
    int64_t bet = 0;

    void body(auto& wire) { wire(themeId, bet); }
};

// Answers MsgSpeciThemeSpin.
struct MsgSpeciThemeSpinRet : Message<MsgSpeciThemeSpinRet, 1237> {
    int32_t result = 0;  // 0 success
    bool bigWin = false;
    int64_t winCoins = 0;
    int32_t freeSpinMultiple = 0;
    bool bonusWon = false;
    bool freeSpinWon = false;
    int32_t freeSpinsTotal = 0;
    int32_t freeSpinsLeft = 0;
    std::array<int32_t, 5> reelStops{};
    std::vector<uint8_t> layout;

    void body(auto& wire) {
        wire(result, bigWin, winCoins, freeSpinMultiple, bonusWon, freeSpinWon, freeSpinsTotal, freeSpinsLeft,
             reelStops, list<int16_t>(layout));
    }
};

// From the server: whether the Vuvu Vuru bonus game is open.
struct MsgSpeciThemeBounsInfo : Message<MsgSpeciThemeBounsInfo, 1238> {
    enum FORTKNOX_LOCK_STATE : int32_t { LS_NOT_OPEN = 0, LS_OPEN = 1, LS_LOCKED = 2 };  // gems open a locked one

    int32_t lockState = 0;
    int32_t unlockGems = 0;

    void body(auto& wire) { wire(lockState, unlockGems); }
};

// Ahead of MsgSpeciThemeSpinRet: what wins.
struct MsgSpeciThemeLineInfo : Message<MsgSpeciThemeLineInfo, 1239> {
    struct SPECI_THEME_LINE_INFO_tag {
        int32_t schemeId = 0;
        int64_t win = 0;
        std::vector<uint8_t> layout;  // the icons that win

        void body(auto& wire) { wire(schemeId, win, list<int16_t>(layout)); }
    };

    std::vector<SPECI_THEME_LINE_INFO_tag> lines;

    void body(auto& wire) { wire(list<int32_t>(lines)); }
};

// The player chooses how to play the free spins.
struct MsgSelectFreespin : Message<MsgSelectFreespin, 1240> {
    int32_t themeId = 0;
    int32_t schemeFreeSpins = 0;

    void body(auto& wire) { wire(themeId, schemeFreeSpins); }
};

// Answers MsgSelectFreespin.
struct MsgSelectFreespinRet : Message<MsgSelectFreespinRet, 1241> {
    int32_t result = 0;  // 0 success
    int32_t selectValue1 = 0;
    int32_t freeSpins = 0;
    int32_t selectValue2 = 0;

    void body(auto& wire) { wire(result, selectValue1, freeSpins, selectValue2); }
};

// The player enters the token game.
struct MsgEnterMlp : Message<MsgEnterMlp, 1242> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEnterMlp with the whole course of the game.
struct MsgEnterMlpRet : Message<MsgEnterMlpRet, 1243> {
    struct MLP_BOUNS_INFO_tag {
        int8_t key = 0;  // the token
        uint8_t bonusLevel = 0;

        void body(auto& wire) { wire(key, bonusLevel); }
    };

    int8_t result = 1;  // 0 success
    std::vector<MLP_BOUNS_INFO_tag> levels;
    int8_t currentLevel = 0;
    std::vector<int8_t> picks;  // the token that each pick reveals

    void reset() { *this = MsgEnterMlpRet(); }
    int getBonusLvlByIndex(int index) const {
        const bool known = index >= 0 && index < static_cast<int>(picks.size());
        const int8_t token = known ? picks[static_cast<size_t>(index)] : int8_t{1};
        for (const auto& level : levels) {
            if (level.key == token) return level.bonusLevel;
        }
        return 1;
    }

    void body(auto& wire) { wire(result, list<int32_t>(levels), currentLevel, list<uint8_t>(picks)); }
};

// The token game is over.
struct MsgEndMlp : Message<MsgEndMlp, 1244> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEndMlp.
struct MsgEndMlpRet : Message<MsgEndMlpRet, 1245> {
    int8_t result = 0;        // 0 success
    int8_t jackpotIndex = 0;  // the first is 1
    int64_t coins = 0;

    void reset() { *this = MsgEndMlpRet(); }
    bool isSuccessful() const { return result == 0; }

    void body(auto& wire) { wire(result, jackpotIndex, coins); }
};

// The player enters Vuvu Vuru.
struct MsgEnterForkKnox : Message<MsgEnterForkKnox, 1246> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEnterForkKnox.
struct MsgEnterForkKnoxRet : Message<MsgEnterForkKnoxRet, 1247> {
    struct FORKKNOX_INFO_tag {
        int8_t index = 0;
        int32_t value = 0;

        void body(auto& wire) { wire(index, value); }
    };

    int8_t result = 0;  // 0 success
    int8_t ended = 0;   // 1 yes
    int8_t pickState = 0;
    int32_t totalScore = 0;
    int32_t maxScore = 0;
    int32_t nextGoal = 0;
    std::vector<FORKKNOX_INFO_tag> chests;  // those that are open
    std::vector<int32_t> goals;             // ascending, one a level

    void reset() { *this = MsgEnterForkKnoxRet(); }
    bool isSuccessFul() const { return result == 0; }
    bool isEnded() const { return ended == 1; }
    int getCurrentLvl() const {
        int level = 0;
        for (const int32_t goal : goals) {
            if (goal > totalScore) break;
            ++level;
        }
        return level;
    }

    void body(auto& wire) {
        wire(result, ended, pickState, totalScore, maxScore, nextGoal, list<uint8_t>(chests), list<uint8_t>(goals));
    }
};

// The player picks chests; the answer tells what was in them.
struct MsgSelForkKnox : Message<MsgSelForkKnox, 1248> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgSelForkKnox.
struct MsgSelForkKnoxRet : Message<MsgSelForkKnoxRet, 1249> {
    int8_t result = 0;  // 0 success
    int8_t ended = 0;   // 1 yes
    int8_t pickState = 0;
    int32_t firstPickValue = 0;
    int32_t secondPickValue = 0;
    int32_t totalScore = 0;
    int32_t reachedLevel = 0;
    int32_t nextGoal = 0;  // 0 for none

    void reset() { *this = MsgSelForkKnoxRet(); }
    bool isSuccssful() const { return result == 0; }
    bool isEnd() const { return ended == 1; }

    void body(auto& wire) {
        wire(result, ended, pickState, firstPickValue, secondPickValue, totalScore, reachedLevel, nextGoal);
    }
};

// Vuvu Vuru is over.
struct MsgEndForkKnox : Message<MsgEndForkKnox, 1250> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEndForkKnox.
struct MsgEndForkKnoxRet : Message<MsgEndForkKnoxRet, 1251> {
    int8_t result = 0;        // 0 success
    int8_t jackpotIndex = 0;  // the first is 1
    int64_t coins = 0;

    void reset() { *this = MsgEndForkKnoxRet(); }
    bool isSuccssful() const { return result == 0; }

    void body(auto& wire) { wire(result, jackpotIndex, coins); }
};

// The player unlocks Vuvu Vuru with gems.
struct MsgUnlockForkKnox : Message<MsgUnlockForkKnox, 1252> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgUnlockForkKnox.
struct MsgUnlockForkKnoxRet : Message<MsgUnlockForkKnoxRet, 1253> {
    int8_t result = 0;  // 0 and 1 unlocked, 2 too few gems

    void reset() { *this = MsgUnlockForkKnoxRet(); }

    void body(auto& wire) { wire(result); }
};

// On entering the theme, one for each reel: the strip it rolls.
struct MsgEnterSpeciThemeReel : Message<MsgEnterSpeciThemeReel, 1254> {
    int8_t reelIndex = 0;
    int8_t stripFlag = 0;
    std::vector<uint8_t> strip;  // codes, without line feeds

    void body(auto& wire) { wire(reelIndex, stripFlag, list<int16_t>(strip)); }
};

// On entering the theme: what the changing icon turns into on each reel.
struct MsgEnterSpeciThemeSelectiveReel : Message<MsgEnterSpeciThemeSelectiveReel, 1255> {
    std::array<std::string, 5> replaceCodes;

    void body(auto& wire) {
        for (auto& code : replaceCodes) wire(chars<2>(code));
    }
};

// From the server when the jackpot pools grow.
struct MsgVikingPoolInfo : Message<MsgVikingPoolInfo, 1256> {
    std::array<int64_t, 4> pools{};

    void body(auto& wire) { wire(pools); }
};

// On entering the theme.
struct MsgPayTableInfo : Message<MsgPayTableInfo, 1260> {
    struct ICON_COUNT_PAY_tag {
        int8_t iconCount = 0;
        int8_t payValue2 = 0;
        int64_t pay = 0;

        void body(auto& wire) { wire(iconCount, payValue2, pay); }
    };
    struct ICON_PAYS_INFO_tag {
        std::string code;
        std::vector<ICON_COUNT_PAY_tag> pays;

        void body(auto& wire) { wire(chars<2>(code), list<uint8_t>(pays)); }
    };

    int64_t baseBet = 0;  // what the pays are given for
    std::map<std::string, ICON_PAYS_INFO_tag> icons;

    void body(auto& wire) { wire(baseBet, mapList<uint8_t>(icons, &ICON_PAYS_INFO_tag::code)); }
};

using VikingMessages =
    MessageList<MsgEnterSpeciThemeRet, MsgSpeciThemeSpin, MsgSpeciThemeSpinRet, MsgSpeciThemeBounsInfo,
                MsgSpeciThemeLineInfo, MsgSelectFreespin, MsgSelectFreespinRet, MsgEnterMlp, MsgEnterMlpRet, MsgEndMlp,
                MsgEndMlpRet, MsgEnterForkKnox, MsgEnterForkKnoxRet, MsgSelForkKnox, MsgSelForkKnoxRet, MsgEndForkKnox,
                MsgEndForkKnoxRet, MsgUnlockForkKnox, MsgUnlockForkKnoxRet, MsgEnterSpeciThemeReel,
                MsgEnterSpeciThemeSelectiveReel, MsgVikingPoolInfo, MsgPayTableInfo>;
