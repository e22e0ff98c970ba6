/*
 * Takes one spin at a time from the request to the finished result. requestSpin clears the last
 * result and moves from IDLE to SPIN_SENT; the reply brings icons and coins and moves on to
 * WAITING_FOR_LINES; winning lines then gather until the closing message returns to IDLE and
 * raises SPIN_RESULT. A refused spin skips the lines. Listeners read the result through the
 * getters, where it stays until the next request or until the player leaves the theme.
 */
#include "modules/in_game/HandlerGame.h"

#include <algorithm>

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/item/HandlerItem.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/mall/PanelMall.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxMgr.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "modules/role/HandlerRole.h"
#include "platform/ISystemUtil.h"
#include "platform/IUiInterface.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

// Of MsgBrokeProtect.
enum NOTICE_TYPE { NOTICE_NONE = 0, NOTICE_FREE_COINS = 1, NOTICE_NOT_ENOUGH_COINS = 2 };

// Icons above this are special ones. They may take part in a winning line, but markHighRates
// doesn't let them decide which icon the line is made of.
constexpr int LAST_ORDINARY_ICON = 10;

bool isOrdinary(int iconId) { return iconId >= 1 && iconId <= LAST_ORDINARY_ICON; }

std::string describeFreeCoins(int64_t coins) {
    return formatTranslated(
        "Oh no, you're all out of Coins!\n\nHere's $%s Free Coins on us. Keep spinning and good luck!",
        CoinsUtil::formatMoney(coins, 2, 2, 0, true, false, 2));
}

std::string describeNotEnoughCoins() {
    return locateGetTranslation(
        "You don't have enough Coins to complete this spin.\n\tBuy more Coins to keep playing!");
}

}  // namespace

// Cells at (row 1, column 0), (row 0, column 1) and (row 2, column 2) give rows {1, 0, 2, -1, -1}.
// Should two cells share a column, rows keeps the later one while cells keeps both.
std::optional<WIN_INFO_tag> WIN_INFO_tag::from(const RewardLine& line) {
    if (!GameDefine::isLineId(line.lineId)) return std::nullopt;
    WIN_INFO_tag win;
    win.lineIndex = line.lineId - 1;
    win.coins = line.lineCoins;
    for (auto& cell : line.cells) {
        // The column indexes rows just below, so a cell outside the grid would write past the
        // array.
        if (!GameDefine::isCell(cell.row, cell.column)) continue;
        win.rows[cell.column] = cell.row;
        win.cells.push_back(cell);
    }
    return win;
}

HandlerGame* HandlerGame::getInstance() { return onlyOne<HandlerGame>(); }

bool HandlerGame::initialize() {
    subscribe(&HandlerGame::onStartSpinReturn);
    subscribe(&HandlerGame::onSpinRewardLineReturn);
    subscribe(&HandlerGame::onBigWin);
    subscribe(&HandlerGame::onMsgSpeciThemeIconInfo);
    subscribe(&HandlerGame::onMsgitemSpeciIconInfo);
    subscribe(&HandlerGame::onBrokeProtect);
    auto* theme = HandlerTheme::getInstance();
    theme->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this, &HandlerGame::onEnterTheme);
    theme->registerEvent(HandlerThemeEvent::LEAVE_THE_THEME, this, &HandlerGame::onLeaveTheme);
    reset();
    return true;
}

bool HandlerGame::reset() {
    resetSpinData();
    m_state = IDLE;
    m_spinOperateId = 0;
    return true;
}

// Clears what belongs to a single spin, including the jackpot coins kept by another handler. The
// state and the request counter are left to the callers.
void HandlerGame::resetSpinData() {
    m_spinResult = 0;
    m_addCoins = m_bigWinCoins = 0;
    m_jackpotWin = false;
    m_iconInfoList.clear();
    m_winInfoList.clear();
    // The rows of the array lie one after another in memory, so one fill covers the whole grid.
    std::fill_n(&m_highRates[0][0], GameDefine::ROWS * GameDefine::COLUMNS, 0);
    m_highRateCount = 0;
    resetWildSpeciData();
    // The flag alone is cleared; the icon info keeps its old content and has meaning only while
    // the flag is set.
    m_itemSpeci = false;
    m_freeSpinBetMultiple = m_nextFreeSpinBetMultiple = 0;
    m_spinAssId = 0;
    HandlerJackpot::getInstance()->resetJackpotRewardCoins();
}

void HandlerGame::resetWildSpeciData() {
    m_wildSpeci = false;
    m_wildSpecialIconInfos.clear();
}

bool HandlerGame::requestSpin(int lines, int64_t bet) {
    if (m_state != IDLE) ASSERT_ERROR();
    // Must come before the boost is read, since it sets m_spinAssId back to 0.
    resetSpinData();
    ++m_spinOperateId;
    m_spinAssId = HandlerItem::getInstance()->getSpinAssItemInUse();
    MsgStartSpin request;
    request.themeId = HandlerTheme::getInstance()->getCurrThemeId();
    request.lines = static_cast<int16_t>(lines);
    request.bet = bet;
    const bool isSent = IMsgMgr::getInstance()->sendMessage(&request);
    // If sending fails the state is IDLE, so another spin can be requested at once. The last
    // result is gone by then and the counter has moved on all the same.
    m_state = isSent ? SPIN_SENT : IDLE;
    return isSent;
}

void HandlerGame::onStartSpinReturn(const MsgStartSpinReturn& message) {
    if (m_state != SPIN_SENT) ASSERT_ERROR();
    m_spinResult = message.result;
    m_addCoins = message.winCoins;
    m_freeSpinBetMultiple = message.freeSpinBetMultiple;
    m_nextFreeSpinBetMultiple = message.nextFreeSpinBetMultiple;
    auto* freeSpins = HandlerFreeSpinControl::getInstance();
    // A free spin's win joins the running total, which is credited later; a paid spin's win goes
    // to the role right away.
    if (freeSpins->isFreeSpining()) {
        freeSpins->addFreeSpinCoins(m_addCoins);
    } else {
        HandlerRole::getInstance()->setAddCoinsForDisplay(m_addCoins);
    }
    m_iconInfoList = message.icons;
    switch (HandlerTheme::getInstance()->getCurrThemeId()) {
        case GameDefine::THEME_AGE_OF_STEAM:
        case GameDefine::THEME_NEW_MEOWING:
        case GameDefine::THEME_ZEUS:
            // These themes draw their reels from columns prepared by the rolling handler, which
            // must be ready before SPIN_RESULT goes out.
            HandlerNewRolling::getInstance()->resolveNewGameResultIcon(m_iconInfoList, false);
            break;
        default:
            break;
    }
    // Even a spin that wins nothing waits here for the closing line message. After a failure no
    // lines are awaited, so the result is announced at once.
    if (m_spinResult == 0) {
        m_state = WAITING_FOR_LINES;
    } else {
        m_state = IDLE;
        dispatchEvent(HandlerGameEvent(HandlerGameEvent::SPIN_RESULT));
    }
}

void HandlerGame::onSpinRewardLineReturn(const MsgSpinRewardLineReturn& message) {
    if (m_state != WAITING_FOR_LINES) ASSERT_ERROR();
    // The closing message is just a mark: a line in it would not be read. High rates are worked
    // out here because they need all the lines.
    if (message.isLast) {
        markHighRates();
        // Set before the event, so that a listener may request the next spin from within it.
        m_state = IDLE;
        dispatchEvent(HandlerGameEvent(HandlerGameEvent::SPIN_RESULT));
        return;
    }
    auto win = WIN_INFO_tag::from(message);
    if (!win) return;
    // Looks the icons up in the grid of this spin, which the reply has stored before any line
    // arrives.
    for (auto& cell : win->cells) {
        if (getIconInfo(cell.row, cell.column).iconId == GameDefine::ICON_JACKPOT) m_jackpotWin = true;
    }
    m_winInfoList.push_back(*win);
}

// Lines of the icons that pay best are shown with clips of their own.
void HandlerGame::markHighRates() {
    for (auto& win : m_winInfoList) {
        int iconId = 0;
        int count = 0;
        // Counts the columns from the left up to the first without a part in the line: rows {1, 1,
        // 0, -1, -1} give 3. The last ordinary icon met names the line, so special icons that
        // stand in for it are passed over.
        for (; count < GameDefine::COLUMNS && win.rows[count] != -1; ++count) {
            const int cell = getIconInfo(win.rows[count], count).iconId;
            if (isOrdinary(cell)) iconId = cell;
        }
        if (iconId < GameDefine::FIRST_HIGH_ICON) continue;
        for (int column = 0; column < count; ++column) {
            // The row comes from the line's own shape. Where two such lines cross, the cell keeps
            // the icon of the later one.
            m_highRates[GameDefine::LINES[win.lineIndex][column]][column] = iconId;
        }
        m_highRateCount = std::max(m_highRateCount, count);
    }
}

int HandlerGame::getHighRateIcon(int row, int column) const {
    return GameDefine::isCell(row, column) ? m_highRates[row][column] : 0;
}

void HandlerGame::onBigWin(const MsgBigWin& message) {
    if (m_state != WAITING_FOR_LINES) ASSERT_ERROR();
    m_bigWinCoins = message.bigWinCoins;
}

void HandlerGame::onMsgSpeciThemeIconInfo(const MsgSpeciThemeIconInfo& message) {
    m_wildSpecialIconInfos = message.cells;
    m_wildSpeci = true;
}

void HandlerGame::onMsgitemSpeciIconInfo(const MsgItemSpeciIconInfo& message) {
    // A position outside the grid leaves the flag and the earlier info as they are.
    if (!GameDefine::isCell(message.row, message.column)) return;
    m_itemSpeciIconInfo = message;
    m_itemSpeci = true;
}

void HandlerGame::onEnterTheme() { dispatchEvent(HandlerGameEvent(HandlerGameEvent::ENTER_THEME)); }

void HandlerGame::onLeaveTheme() {
    // Comes before the event, so listeners to EXIT_THEME already find the handler empty and IDLE.
    reset();
    dispatchEvent(HandlerGameEvent(HandlerGameEvent::EXIT_THEME));
}

void HandlerGame::onBrokeProtect(const MsgBrokeProtect& message) {
    // Stored first because the event carries no data. It goes out even when there is nothing to
    // tell the player and no box follows.
    m_brokeProtectNoticeType = message.noticeType;
    dispatchEvent(HandlerGameEvent(HandlerGameEvent::OUT_OF_COINS));
    if (message.noticeType == NOTICE_NONE) return;

    if (ISystemUtil::getInstance()->isInAppPurchaseSupported()) {
        auto* box = MsgBoxOutOfCoins::getInstance();
        if (message.noticeType == NOTICE_FREE_COINS) box->showBankrupcyprotect(describeFreeCoins(message.grantedCoins));
        if (message.noticeType == NOTICE_NOT_ENOUGH_COINS) box->showRechargeUi(describeNotEnoughCoins());
        MsgBoxMgr::getInstance()->addShowMsgBox(box, this, &HandlerGame::onOutOfCoinsBoxClosed);
        return;
    }
    // Without in-app purchases the common box is used: free coins need just an OK, while a lack of
    // coins asks whether to open the mall.
    auto* box = MsgBoxCommon::getInstance();
    const std::string title = locateGetTranslation("Notice");
    if (message.noticeType == NOTICE_FREE_COINS) {
        box->setupUi(describeFreeCoins(message.grantedCoins), title, MsgBoxCommon::FLAG_OK);
        box->show();
    } else {
        std::string text = describeNotEnoughCoins();
        // The tab is meant for the other box. A translation may lack it, hence the check before
        // erasing.
        if (const size_t tab = text.find('\t'); tab != std::string::npos) text.erase(tab, 1);
        box->setupUi(text, title, MsgBoxCommon::FLAG_YES_NO_CLOSE);
        box->show(this, &HandlerGame::onNotEnoughCoinsBoxClosed);
    }
}

void HandlerGame::onOutOfCoinsBoxClosed(MsgBoxEvent& event) { MsgBoxOutOfCoins::getInstance()->buyAsChosen(event); }

void HandlerGame::onNotEnoughCoinsBoxClosed(MsgBoxEvent& event) {
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) PanelMall::getInstance()->openRechargeCoinPage();
}

const IconCell& HandlerGame::getIconInfo(int row, int column) const {
    static const IconCell ordinary{.extra = 0, .iconId = 1};
    // Row 2, column 3 is cell 13. A negative result turns into a huge number when cast, so it
    // fails the size check like any cell past the end. The fallback is static because a reference
    // to it is returned.
    const size_t cell = static_cast<size_t>(row * GameDefine::COLUMNS + column);
    return cell < m_iconInfoList.size() ? m_iconInfoList[cell] : ordinary;
}

bool HandlerGame::hasIconInColumn(int iconId, int column) const {
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        if (getIconInfo(row, column).iconId == iconId) return true;
    }
    return false;
}

int HandlerGame::getScatterChangeSpeedIndex() const {
    return findChangeSpeedIndex(GameDefine::ICON_SCATTER, HandlerTheme::getInstance()->getMinScatterIconCount());
}

int HandlerGame::getBonusChangeSpeedIndex() const {
    return findChangeSpeedIndex(GameDefine::ICON_BONUS, HandlerTheme::getInstance()->getMinBonusIconCount());
}

// With a minimum of 3 and icons in columns 0 and 2, the count reaches 2 at column 2, one short of
// the minimum, so 2 is returned and columns 3 and 4 roll in anticipation. Several icons in one
// column count once. The last column is left out, as no other rolls after it.
int HandlerGame::findChangeSpeedIndex(int iconId, int minimum) const {
    if (m_iconInfoList.empty()) return -1;
    int columnsWithIcon = 0;
    for (int column = 0; column < GameDefine::COLUMNS - 1; ++column) {
        if (hasIconInColumn(iconId, column)) ++columnsWithIcon;
        if (columnsWithIcon + 1 == minimum) return column;
    }
    return -1;
}

// Numbers run from left to right over the columns that have a bonus icon: with icons in columns 1
// and 4, these get numbers 1 and 2. Other columns get no entry, and what the caller's map already
// holds for them stays.
void HandlerGame::getBonusIconXYIndexs(std::map<int, BONUS_ICON_INDEX_tag>& indexs) const {
    int number = 0;
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        for (int row = 0; row < GameDefine::ROWS; ++row) {
            if (getIconInfo(row, column).iconId != GameDefine::ICON_BONUS) continue;
            indexs[column] = {++number, row, column};
            break;
        }
    }
}

// Appends in ascending order without clearing the caller's list.
void HandlerGame::getBonusIconColumnIndexs(std::vector<int>& columns) const {
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        if (hasIconInColumn(GameDefine::ICON_BONUS, column)) columns.push_back(column);
    }
}
