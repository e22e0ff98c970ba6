/*
 * Passes theme and bonus-game events on under this handler's own event names, and holds the
 * progress of the bonus game: spins left, the collection and the note total. Each spin-return
 * message overwrites that progress, and the response to leaving the bonus game clears it. The
 * icons of a spin are read against the total held at that moment, to record the note cells and to
 * give cats that are already wild their wild picture name.
 */
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/newMeowing/NewMeowingDefine.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

HandlerNewMeowing* HandlerNewMeowing::getInstance() { return onlyOne<HandlerNewMeowing>(); }

bool HandlerNewMeowing::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_NEWMEOWING, HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_NEWMEOWING_FAILED, HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME_FAIL);
    relay(theme, HandlerThemeEvent::LEAVE_THE_NEWMEOWING, HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME, dropStrips);
    relay(theme, HandlerThemeEvent::LEAVE_THE_NEWMEOWING_FAILED, HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME_FAIL);
    auto* bonusGame = HandlerMiniGame::getInstance();
    relay(bonusGame, HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45,
          HandlerNewMeowingEvent::ENTER_NEWMEOWING_MINI_GAME_RET);
    // The reset keeps the note total of a finished bonus game from making cats wild in the next
    // one.
    relay(bonusGame, HandlerMiniGameEvent::LEAVE_MINI_GAME_ROLLING_ICON_THEME45_RESPONSE,
          HandlerNewMeowingEvent::LEAVE_NEWMEOWING_MINI_GAME_RET, [this] { reset(); });
    subscribe(&HandlerNewMeowing::onMsgRollingIconMinigameSpinReturn);
    return true;
}

bool HandlerNewMeowing::reset() {
    m_spinsLeft = m_notesCollected = 0;
    m_collection.clear();
    m_noteCells.clear();
    return true;
}

// The count has to equal the required number exactly, so a higher count gives false just as a
// lower one does.
void HandlerNewMeowing::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    freeSpinNearWin = false;  // the theme has no free spins
    bonusNearWin = countColumnsWith(icons, NewMeowingDefine::NEARWIN_MINIGAME_START_COLUMN,
                                    NewMeowingDefine::NEARWIN_MINIGAME_END_COLUMN,
                                    GameDefine::ICON_BONUS) == NewMeowingDefine::NEARWIN_MINIGAME_ICON_NUM;
}

bool HandlerNewMeowing::isCollectionComplete() const { return m_notesCollected >= NewMeowingDefine::ALL_NOTES; }

void HandlerNewMeowing::statisticalNoteIconInfo(const ResultIcons& icons) {
    // Cleared before the early return, so that a complete collection (3 cats of 3 notes, 9 in all)
    // leaves no cells from an earlier spin.
    m_noteCells.clear();
    if (isCollectionComplete()) return;
    for (const auto& [column, cells] : icons) {
        for (int row = 0; row < std::ssize(cells) && GameDefine::isCell(row, column); ++row) {
            if (cells[row].iconId == NewMeowingDefine::ICON_NOTE) m_noteCells.push_back({row, column});
        }
    }
}

void HandlerNewMeowing::renameTargetIcon(ResultIcons& icons) const {
    for (auto& [column, cells] : icons) {
        for (auto& cell : cells) {
            // With 4 notes, catOfNote gives 10 - 4 / 3 = 9, so cat 10 is wild while 9 and 8 are
            // not. The icon id stays as it is; the picture name alone changes.
            if (NewMeowingDefine::isWildCat(cell.iconId, m_notesCollected)) {
                cell.picName = NewMeowingDefine::wildNameOf(cell.iconId);
            }
        }
    }
}

void HandlerNewMeowing::onMsgRollingIconMinigameSpinReturn(const MsgRollingIconMinigameSpinReturn& message) {
    m_spinsLeft = message.spinsLeft;
    LogUtil::getInstance()->info("######HandlerNewMeowing cur spin time is %d", m_spinsLeft);
    m_collection = message.collects;
    // The message carries the whole total, which replaces the old one instead of being added to
    // it. Code that needs the total from before the spin must run before this.
    m_notesCollected = message.collectTotal;
}
