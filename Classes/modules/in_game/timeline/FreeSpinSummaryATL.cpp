/*
 * Closes a run of free spins, first with a box that tells the result, then with an effect that
 * brings the total. FreeSpinSummaryATL picks the layout of the box from the kind and the total.
 * FreeSpinEndEffectATL takes the total from the free-spin handler, resets that handler, and starts
 * either a big win or a flight of coins. At its end or on a skip, it releases what is still held
 * back from the display.
 */
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"
#include "ui/UiSystem.h"
#include "utils/Saturated.h"

// --- The summary

FreeSpinSummaryATL* FreeSpinSummaryATL::createATL(const INFO_tag& info, const std::string& name) {
    // The range test relies on the kinds being consecutive, from 0 to 2; a new one outside that
    // range gets no box until this is widened.
    return info.kind >= KIND_COINS && info.kind <= KIND_POINTS ? new FreeSpinSummaryATL(info, name) : nullptr;
}

FreeSpinSummaryATL::FreeSpinSummaryATL(const INFO_tag& info, const std::string& name)
    : MsgBoxATL(MsgBoxFreeSpinsAward::getInstance(), name), m_info(info) {}

void FreeSpinSummaryATL::setupBox() {
    auto* box = MsgBoxFreeSpinsAward::getInstance();
    // The total is tested before the kind, so a run for points that won nothing gets the plain box
    // too. KIND_SCATTER_GAME shares the coins layout.
    if (m_info.total <= 0) {
        box->setupUiFromCoinsFormat();
    } else if (m_info.kind == KIND_POINTS) {
        box->setupUiFromPointsFormat(m_info.spinsPlayed, m_info.total);
    } else {
        box->setupUiFromCoinsFormat(m_info.spinsPlayed, m_info.total);
    }
}

// --- The total

namespace {

int64_t creditFreeSpins() {
    auto* freeSpins = HandlerFreeSpinControl::getInstance();
    // The total is read, and the result set, before the reset at the end.
    const int64_t total = freeSpins->getFreeSpinTotalCoins();
    if (total > 0) freeSpins->setResultDisplayCoins();
    freeSpins->resetFreeSpinState();
    return total;
}

}  // namespace

FreeSpinEndEffectATL* FreeSpinEndEffectATL::createATL(const INFO_tag& info, const std::string& name) {
    // This total just decides whether there is an effect; the amount shown comes from the handler
    // in onStart.
    return info.total > 0 ? new FreeSpinEndEffectATL(info, name) : nullptr;
}

FreeSpinEndEffectATL::FreeSpinEndEffectATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info) {}

void FreeSpinEndEffectATL::onStart() {
    const int64_t totalBet = PanelSpinBar::getInstance()->getBetInfo().totalBet;
    // Read before creditFreeSpins resets the handler it comes from.
    const int bigWinMultiple = HandlerFreeSpinControl::getInstance()->getBigwinMultiple();
    const int64_t total = creditFreeSpins();
    // The total must exceed the product: with a bet of 100 and a multiple of 10, 1000 still flies
    // as coins and 1001 is a big win. The product saturates, so a huge bet cannot wrap round to a
    // small threshold.
    if (total > saturatedProduct(totalBet, bigWinMultiple)) {
        BigWinATL::INFO_tag bigWin = m_info.bigWin;
        bigWin.isBigWin = bigWin.hasCoins = true;
        bigWin.coins = total;
        bigWin.chooseShows(total, totalBet, m_info.superMultiple, m_info.megaMultiple);
        addSubTimeLine(BigWinATL::createATL(bigWin, "BigWinATL"));
    } else if (total > 0) {
        auto* layer = UiSystem::getInstance()->getParticleLayer();
        addSubTimeLine(FlyCoinsATL::createATL({true, m_info.from, m_info.to, layer, total, true, true}, "FlyCoinsATL"));
    }
}

void FreeSpinEndEffectATL::onEnd() { showHeldCoins(); }

// The player did not wait for it.
void FreeSpinEndEffectATL::onSkipBegin() {
    // No effect is built here, so the returned total is not needed; the call settles and resets
    // the handler.
    creditFreeSpins();
    showHeldCoins();
}
