/*
 * Keeps the state of the Zeus bonus game and translates events of the theme and mini game handlers
 * into Zeus events. initialize() sets up the relays and the subscription that updates the spins
 * left. For each bonus spin getMiningameLockRoller() adds newly locked columns to those of earlier
 * spins, and judgeWildIconInWinLine() then finds which locked columns take part in wins. Leaving
 * the mini game resets it all.
 */
#include "modules/in_game/zeus/HandlerZeus.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/zeus/ZeusDefine.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "utils/OnlyOne.h"

HandlerZeus* HandlerZeus::getInstance() { return onlyOne<HandlerZeus>(); }

bool HandlerZeus::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_ZEUS, HandlerZeusEvent::ENTER_ZEUS_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_ZEUS_FAILED, HandlerZeusEvent::ENTER_ZEUS_GAME_FAIL);
    relay(theme, HandlerThemeEvent::LEAVE_THE_ZEUS, HandlerZeusEvent::LEAVE_ZEUS_GAME, dropStrips);
    relay(theme, HandlerThemeEvent::LEAVE_THE_ZEUS_FAILED, HandlerZeusEvent::LEAVE_ZEUS_GAME_FAIL);
    auto* bonusGame = HandlerMiniGame::getInstance();
    relay(bonusGame, HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46,
          HandlerZeusEvent::ENTER_ZEUS_MINI_GAME_RET);
    // The locks must not survive into the next bonus game, so the reset is tied to this response.
    relay(bonusGame, HandlerMiniGameEvent::LEAVE_MINI_GAME_ROLLING_ICON_THEME46_RESPONSE,
          HandlerZeusEvent::LEAVE_ZEUS_MINI_GAME_RET, [this] { reset(); });
    subscribe(&HandlerZeus::onNewZeusMinigameSpinReturn);
    return true;
}

bool HandlerZeus::reset() {
    m_spinsLeft = 0;
    m_lockedRollers.clear();
    m_hasNewLock = false;
    return true;
}

void HandlerZeus::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    freeSpinNearWin = false;  // the theme has no free spins
    // Column 0 needs a real bonus icon, while column 1 may also hold a wild. Bonus then wild gives
    // true; wild then bonus gives false.
    bonusNearWin = hasIcon(icons, 0, GameDefine::ICON_BONUS) &&
                   (hasIcon(icons, 1, GameDefine::ICON_BONUS) || hasIcon(icons, 1, GameDefine::ICON_WILD));
}

// Call it once for each spin result: a second call with the same icons would turn the new locks
// into old ones and clear m_hasNewLock.
void HandlerZeus::getMiningameLockRoller(const ResultIcons& icons) {
    static constexpr int ROW_FLAGS[] = {ZeusDefine::ICON_0_IS_WILD_FLAG, ZeusDefine::ICON_1_IS_WILD_FLAG,
                                        ZeusDefine::ICON_2_IS_WILD_FLAG};
    m_hasNewLock = false;
    for (auto& [column, lock] : m_lockedRollers) {
        lock.wasLockedBefore = true;
        lock.isNewlyLocked = false;
    }
    for (const auto& [column, cells] : icons) {
        // A column that is already locked is skipped, so it keeps the row mask of the spin that
        // locked it.
        if (column < ZeusDefine::MINIGAME_LOCK_ROLLER_START_COLUMN ||
            column > ZeusDefine::MINIGAME_LOCK_ROLLER_END_COLUMN || isLockedRoller(column)) {
            continue;
        }
        int rowMask = 0;
        for (int row = 0; row < std::ssize(cells) && row < GameDefine::ROWS; ++row) {
            // Each row adds its own bit, so wilds in rows 0 and 2 give 2 + 8 = 10. The row limit
            // in the loop also keeps the index inside ROW_FLAGS.
            if (cells[row].iconId == GameDefine::ICON_WILD) rowMask += ROW_FLAGS[row];
        }
        if (rowMask == 0) continue;
        m_lockedRollers[column] = {.column = column, .isNewlyLocked = true, .rowMask = rowMask};
        m_hasNewLock = true;
    }
}

// Only adds to `columns`, so the caller must pass an empty map to get the columns of these wins
// alone. A column hit by several cells is entered once.
void HandlerZeus::judgeWildIconInWinLine(const HandlerGame::WinInfos& wins, std::map<int, bool>& columns) const {
    for (const auto& win : wins) {
        for (const CellPosition& cell : win.cells) {
            if (isLockedRoller(cell.column)) columns.insert({cell.column, true});
        }
    }
}
