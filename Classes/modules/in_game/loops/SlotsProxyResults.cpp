// What a spin has won, told to the timelines that present it.
#include "modules/boost/PanelBoostMainNew.h"
#include "modules/in_game/loops/SlotsProxy.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/item/HandlerItem.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/scene/SceneMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "ui/UiSystem.h"

namespace {
// Item types that collectMBoostATLInfo presents; for an item of another type it returns before
// touching the info.
enum BOOST_TYPE { BOOST_MULTIPLIER = 1, BOOST_WIN_MULTIPLIER = 12 };
}

// Sets how long each show of a big win lasts by comparing the win with a multiple of the bet. The
// coins are divided instead of the bet being multiplied, which avoids an overflow and gives the
// same answer for positive numbers: with a bet of 100 and a multiple of 20, 1999 / 20 is 99 and
// falls short, while 2000 / 20 is 100 and passes. Neither multiple may be zero.
void BigWinATL::INFO_tag::chooseShows(int64_t winCoins, int64_t totalBet, int64_t superMultiple, int64_t megaMultiple) {
    // With a super multiple below the mega one, a mega win passes both tests, so the larger must
    // be tried first.
    if (winCoins / megaMultiple >= totalBet) {
        bigDuration = 3.5f;
        superDuration = 3.5f;
        megaDuration = 5;
        // The total is the sum of the shows: 3.5 + 3.5 + 5 = 12 here, and 3.5 + 4.5 = 8 in the
        // next branch.
        totalDuration = 12;
    } else if (winCoins / superMultiple >= totalBet) {
        bigDuration = 3.5f;
        superDuration = 4.5f;
        megaDuration = 0;
        totalDuration = 8;
    } else {
        bigDuration = totalDuration = 7;
        // The zeros are written out so that an info used before keeps no length from a larger win.
        superDuration = megaDuration = 0;
    }
}

void SlotsProxy::collectRollResultATLInfo(RollResultATL::INFO_tag& info) {
    collectWildSpecialWildATLInfo(info.wildSpecial);
    collectBigWinATLInfo(info.bigWin);
    collectBigWinPointsATLInfo(info.bigWinPoints);
    collectIBoostATLInfo(info.itemBoost);
    collectMBoostATLInfo(info.multiplierBoost);
    collectWinLineATLInfo(info.winLine);
    collectWinFreeSpinATLInfo(info.winFreeSpin);
    collectWinScatterGameATLInfo(info.winScatterGame);
    collectWinBonusATLInfo(info.winBonus);
    collectWinMetaGameATLInfo(info.winMetaGame);
    collectAddCoinsATLInfo(info.addCoins);
    collectFlyCoinsATLInfo(info.flyCoins);
    collectFlyPointsATLInfo(info.flyPoints);
    collectOutLineATLInfo(info.outline);
    collectScrollWinTipATLInfo(info.scrollWinNum);
    info.hasWinCoins = m_postSpin.winCoins > 0;
    info.mask = m_room.mask;
    // In spite of its name, m_postSpin.flyCoins is no amount but a kind, the one
    // collectFlyCoinsATLInfo compares with WIN_COINS.
    info.winKind = m_postSpin.flyCoins;
    info.freeSpinning = m_postSpin.freeSpinning;
}

void SlotsProxy::collectWildSpecialWildATLInfo(WildSpecialATL::INFO_tag& info) {
    info.enabled = m_postSpin.wildSpeci;
    info.reel = m_reel;
    info.mask = info.effectLayer = m_room.mask;
    // The layouts form a chain: displayLayout, boostedLayout, resultLayout. This step covers the
    // first change and collectIBoostATLInfo the second, so the layoutBefore there is the same
    // layout as the after here.
    info.before = m_postSpin.displayLayout;
    info.after = m_postSpin.boostedLayout;
    info.themeId = m_themeId;
}

void SlotsProxy::collectBigWinATLInfo(BigWinATL::INFO_tag& info) {
    info.isBigWin = m_postSpin.jackpotWin || m_postSpin.bigWinCoins > 0;
    // Without a big win the other fields stay as they were passed in, so isBigWin has to be
    // checked before they are used.
    if (!info.isBigWin) return;
    info.isJackpot = m_postSpin.jackpotWin;
    if (info.isJackpot) {
        info.coins = m_postSpin.jackpotCoins;
        // A jackpot has a single show of 7 and skips chooseShows, so the super and mega lengths
        // keep the values the info came with.
        info.bigDuration = info.totalDuration = 7;
    } else {
        info.coins = m_postSpin.winCoins;
        // The shows are chosen by bigWinCoins, while the amount presented is winCoins; the two are
        // separate fields and may differ.
        info.chooseShows(m_postSpin.bigWinCoins, m_preSpin.totalBet);
    }
    info.hasCoins = info.coins > 0;
    collectBigWinWindows(info);
}

void SlotsProxy::collectBigWinWindows(BigWinATL::INFO_tag& info) {
    info.textLayer = UiSystem::getInstance()->getParticleLayer();
    info.bigLayer = m_room.particlePanel;
    info.superLayer = info.megaLayer = PanelLobby::getInstance()->getPanelMaskParticle();
    info.scene = SceneMgr::getInstance()->getScene(m_room.sceneId);
    info.bigWin = m_bigWin;
    info.superBigWin = m_superBigWin;
    info.megaBigWin = m_megaBigWin;
}

// The reel lands on the replacement, and the boost turns it into what the server has counted.
void SlotsProxy::collectIBoostATLInfo(IBoostATL::INFO_tag& info) {
    info.enabled = m_postSpin.itemSpeci;
    if (!info.enabled) return;
    const auto& item = m_postSpin.itemReplacement;
    info.iconLayer = info.mask = m_room.mask;
    info.reel = m_reel;
    info.row = item.row;
    info.column = item.column;
    info.themeId = m_themeId;
    info.before = {item.replacementCell.iconId, item.replacementCell.extra};
    info.after = {item.secondCell.iconId, item.secondCell.extra};
    info.layoutBefore = m_postSpin.boostedLayout;
    info.layout = m_postSpin.resultLayout;
    info.boostCenter = PanelBoostMainNew::getInstance()->getBoostBtnScreenCenterPos();
}

void SlotsProxy::collectMBoostATLInfo(MBoostATL::INFO_tag& info) {
    // This return and the one on the item type leave enabled as it was passed in, so the info has
    // to start out disabled.
    if (m_postSpin.numSpinAssItems <= 0) return;
    const int type = HandlerItem::getInstance()->getItemType(m_postSpin.spinAssId);
    if (type != BOOST_MULTIPLIER && type != BOOST_WIN_MULTIPLIER) return;
    info.fly = m_postSpin.winCoins > 0;
    // BOOST_MULTIPLIER is presented even when the spin won nothing, BOOST_WIN_MULTIPLIER only with
    // a win. For winCoins of 0 the first gives enabled true and fly false, the second false for
    // both.
    info.enabled = info.fly || type == BOOST_MULTIPLIER;
    info.itemParam = HandlerItem::getInstance()->getItemParam(m_postSpin.spinAssId);
}

void SlotsProxy::collectWinLineATLInfo(WinLineATL::INFO_tag& info) {
    info.lines = m_postSpin.winLines;
    info.maxLines = m_maxLines;
    info.show = info.playParticle = info.removeAtEnd = true;
    info.outlineLayer = m_room.outlineLayer;
    // The exact opposite of isBigWin in collectBigWinATLInfo, so the lines stay silent when a big
    // win or a jackpot is presented.
    info.playSound = m_postSpin.bigWinCoins <= 0 && !m_postSpin.jackpotWin;
}

void SlotsProxy::collectWinFreeSpinATLInfo(WinFreeSpinATL::INFO_tag& info) {
    // Free spins were won if the count grew during the spin: 2 before and 12 after enables this, 2
    // before and 1 after doesn't. It relies on m_preSpin having been taken before the spin.
    info.enabled = m_preSpin.freeCount < m_postSpin.freeCount;
    info.reel = m_reel;
    info.themeId = m_themeId;
    info.resId = m_resId;
    info.layout = m_postSpin.resultLayout;
    info.effectLayer = m_room.mask;
    info.particleLayer = UiSystem::getInstance()->getParticleLayer();
    info.scene = SceneMgr::getInstance()->getScene(m_room.sceneId);
}

void SlotsProxy::collectWinScatterGameATLInfo(WinScatterGameATL::INFO_tag& info) {
    // Naming the class makes the base version run even if a subclass overrides it. The call writes
    // its own test into enabled, so the line that replaces it must come afterwards.
    SlotsProxy::collectWinFreeSpinATLInfo(info);
    info.enabled = m_postSpin.scatterGameAvailable;
}

void SlotsProxy::collectWinBonusATLInfo(WinBonusATL::INFO_tag& info) {
    info.enabled = m_preSpin.bonusGameCount < m_postSpin.bonusGameCount;
    info.reel = m_reel;
    info.themeId = m_themeId;
    info.resId = m_resId;
    info.winIconLines = m_postSpin.winIconLines;
    info.mask = m_room.mask;
    info.particleLayer = UiSystem::getInstance()->getParticleLayer();
    info.scene = SceneMgr::getInstance()->getScene(m_room.sceneId);
}

void SlotsProxy::collectWinMetaGameATLInfo(WinMetaGameATL::INFO_tag& info) {
    // Borrows the fields of the bonus info in the same way; enabled must again be replaced after
    // the call.
    SlotsProxy::collectWinBonusATLInfo(info);
    info.enabled = m_postSpin.metaGameCoinsChanged;
}

// A loop with a spin bar of its own has to override this together with collectScrollWinTipATLInfo,
// or the win would be shown on the room's bar.
void SlotsProxy::collectAddCoinsATLInfo(AddCoinsATL::INFO_tag& info) {
    info.winLabel = PanelSpinBar::getInstance()->getLblWin();
    info.winTitle = PanelSpinBar::getInstance()->getLabWinTitle();
    info.coins = m_postSpin.winCoins;
}

void SlotsProxy::collectFlyCoinsATLInfo(FlyCoinsATL::INFO_tag& info) {
    // Both tests are needed: the kind says that coins are what flies, and the amount that there
    // are some.
    info.enabled = m_postSpin.flyCoins == RollResultATL::WIN_COINS && m_postSpin.winCoins > 0;
    info.from = PanelSpinBar::getInstance()->getLblWinScreenPos();
    info.to = PanelTopPalette::getInstance()->getPicCoinCenterPos();
    info.layer = UiSystem::getInstance()->getParticleLayer();
    info.coins = m_postSpin.winCoins;
    info.playSound = info.visible = true;
}

void SlotsProxy::collectOutLineATLInfo(OutlineATL::INFO_tag& info) {
    info.enabled = info.playSound = true;
    info.outlineLayer = m_room.outlineLayer;
}

void SlotsProxy::collectScrollWinTipATLInfo(RollResultATL::SCROLL_WIN_NUM_INFO_tag& info) {
    info.winTipLabel = m_room.winTipLabel;
    info.winTipPanel = m_room.winTipPanel;
    info.winLabel = PanelSpinBar::getInstance()->getLblWin();
    info.winTitle = PanelSpinBar::getInstance()->getLabWinTitle();
    info.coins = m_postSpin.winCoins;
    info.freeSpinCoins = m_postSpin.freeSpinAddCoinsBase;
}

// collectRollResultATLInfo doesn't include this one, so it needs a call of its own while
// m_postSpin still holds the result.
void SlotsProxy::collectPostWinATLInfo(PostWinATL::INFO_tag& info) {
    info.winIconLines = m_postSpin.winIconLines;
    info.winLines = m_postSpin.winLines;
    info.outlineLayer = m_room.outlineLayer;
    info.reel = m_reel;
    info.maxLines = m_maxLines;
}

void SlotsProxy::collectHighRateIconATLInfo(RollingATL::HIGH_RATE_ICON_INFO_tag& info) {
    info.winIconLines = m_postSpin.winIconLines;
    info.reel = m_reel;
    info.gameRoom = m_room.room;
    info.outlineLayer = m_room.outlineLayer;
    info.lightPositions = m_room.lightPositions;
    info.layout = m_postSpin.resultLayout;
    info.roomPosition = m_roomPosition;
}

void SlotsProxy::collectFreeSpinEffectATLInfo(FreeSpinEffectATL::INFO_tag& info) {
    info.freeSpinPanel = m_room.freeSpinPanel;
    info.autoSpinPanel = m_room.autoSpinPanel;
    info.countLabel = m_room.freeSpinLabel;
    // m_lights must hold at least two entries, the left one first.
    info.leftLight = m_lights[0];
    info.rightLight = m_lights[1];
    info.leftLines = m_room.leftLines;
    info.rightLines = m_room.rightLines;
    info.lines = m_room.splitters;
}
