// What may follow a spin, besides the next one.
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/loops/BettingProxy.h"
#include "modules/in_game/timeline/BonusGameATL.h"
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/top_bar/PanelTopPalette.h"

namespace {
constexpr float COUNT_DURATION = 2;
constexpr float WIN_TIP_HIDE_DELAY = 0.5f;
}  // namespace

// Notes the current bonus count before the sequence is made, so the count is remembered even when
// createBonusGameATL() returns null; tag() passes a null through unchanged. Rooms replace
// createBonusGameATL() alone and leave the counting and the nid to this method.
TimeLine* BettingProxy::createNextBonusGameATL() {
    m_bonusGamesBefore = getBonusGameCount();
    return tag(createBonusGameATL(), SEQUENCE_BONUS_GAME);
}

TimeLine* BettingProxy::createBonusGameATL() { return BonusGameATL::createATL({}, getName() + ":BonusGameATL"); }

TimeLine* BettingProxy::createNotificationATL() { return tag(createPopUpATL(), SEQUENCE_NOTIFICATION); }

// The box, then what the free spins have won goes to the player.
TimeLine* BettingProxy::createFreeSpinSummaryATL(int kind, int spinsPlayed, int64_t total) {
    auto* sequence = new TimeLine(getName() + ":createFreeSpinSummaryATL");
    auto* summary = FreeSpinSummaryATL::createATL({kind, spinsPlayed, total}, getName() + ":FreeSpinSummary");
    // The box can be null, and only its start is listened to here. Passing it as the second
    // argument below is what makes the coins wait for it.
    if (summary) summary->registerEvent(TimeLineEvent::TIME_LINE_START, this, &BettingProxy::onFreeSpinSummaryATLStart);
    sequence->addSubTimeLine(summary);

    FreeSpinEndEffectATL::INFO_tag effect;
    effect.total = total;
    // Both ends of the flight are read now, while the sequence is being built, not when the box
    // closes.
    effect.from = PanelSpinBar::getInstance()->getLblWinScreenPos();
    effect.to = PanelTopPalette::getInstance()->getPicCoinCenterPos();
    collectBigWinWindows(effect.bigWin);
    sequence->addSubTimeLine(FreeSpinEndEffectATL::createATL(effect, "FreeSpinEndEffectATL"), summary);
    return tag(sequence, SEQUENCE_NOTIFICATION);
}

// A bonus game has paid while free spins run: their total counts up.
void BettingProxy::onFreeSpinStateSpinBarScrollCoins(FreeSpinControlEvent& event) {
    // The base fills the labels of a roll result, so they are collected in that type and the four
    // needed here are copied over.
    RollResultATL::SCROLL_WIN_NUM_INFO_tag labels;
    collectScrollWinTipATLInfo(labels);
    ScrollWinNumATL::INFO_tag info;
    info.useWinTip = true;
    info.winTipLabel = labels.winTipLabel;
    info.winTipPanel = labels.winTipPanel;
    info.winLabel = labels.winLabel;
    info.winTitle = labels.winTitle;
    info.coins = event.coins;
    info.base = HandlerFreeSpinControl::getInstance()->getFreeSpinAddCoinsBase();
    info.duration = COUNT_DURATION;
    info.hideDelay = WIN_TIP_HIDE_DELAY;
    // Added to the loop itself instead of being returned as what follows a spin, so it gets no nid
    // from tag().
    addSubTimeLine(ScrollWinNumATL::createATL(info, "ScrollWinNumATL"));
}
