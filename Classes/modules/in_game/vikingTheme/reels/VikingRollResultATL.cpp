/*
 * Builds the whole chain of result displays in its constructor and leaves the playing to the
 * timeline. The change of the big icons comes first, and the other parts are hung behind it.
 * Whether the sequence ends or is skipped, the same closing step writes the final win and shows
 * the held coins.
 */
#include "modules/in_game/vikingTheme/reels/VikingRollResultATL.h"

#include "modules/in_game/timeline/AddCoinsATL.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/in_game/timeline/ScrollWinNumATL.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Label.h"

VikingRollResultATL* VikingRollResultATL::createATL(const INFO_tag& info, const std::string& name) {
    return new VikingRollResultATL(info, name);
}

VikingRollResultATL::VikingRollResultATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_winNum(info.scrollWinNum), m_isBigWin(info.bigWin.isBigWin) {
    constexpr float BIG_ICONS_STAND = 3.2f;
    auto* change = VikingChangeBigIconATL::createATL(info.bigIcons, "VikingChangeBigIconATL");
    addSubTimeLine(change);
    addSubTimeLine(VikingWinSchemeATL::createATL(info.award, "VikingWinSchemeATL"), change);

    auto* bigWin = BigWinATL::createATL(info.bigWin, "BigWinATL");
    if (bigWin) bigWin->registerEvent(TimeLineEvent::TIME_LINE_BEGIN, this, &VikingRollResultATL::onBigWinBegin);
    addSubTimeLine(bigWin, change);
    // The counter runs beside the big win, not after it, and takes its length from it.
    addSubTimeLine(createScrollWinNumATL(bigWin), change);
    if (bigWin) return;
    addSubTimeLine(FlyCoinsATL::createATL(info.flyCoins, "FlyCoinsATL"), change);
    // An empty timeline that only takes up time: 3.2 seconds when big icons have changed, none
    // otherwise.
    addSubTimeLine(new TimeLine("RollResultATL::DelayATL"), change, change ? BIG_ICONS_STAND : 0);
}

TimeLine* VikingRollResultATL::createScrollWinNumATL(const BigWinATL* bigWin) {
    // Without a win there is no counter, and the label keeps its text.
    if (m_winNum.coins < 1) return nullptr;
    auto* counter = ScrollWinNumATL::createATL({.winLabel = m_winNum.winLabel,
                                                .coins = m_winNum.coins,
                                                .base = m_winNum.base,
                                                .duration = bigWin ? bigWin->getNumIncDuration() : 2.0f,
                                                .hideDelay = 0.5f},
                                               "ScrollWinNumATL");
    counter->registerEvent(TimeLineEvent::TIME_LINE_BEGIN, this, &VikingRollResultATL::onWinNumBegin);
    return counter;
}

void VikingRollResultATL::onBigWinBegin() {
    m_isWinShown = true;
    SoundMgr::getInstance()->playDefaultBgm();
}

void VikingRollResultATL::onWinNumBegin() {
    // With a big win the flag is left to onBigWinBegin, as the counter may begin at another
    // moment.
    if (!m_isBigWin) m_isWinShown = true;
}

// A big win has no flying coins, and the player may cut everything short.
void VikingRollResultATL::finish() {
    if (m_winNum.coins >= 1 && m_winNum.winLabel) {
        // The counter was created without a mode, so the default mode used here gives the same
        // format as its last number.
        m_winNum.winLabel->setText(formatWin(m_winNum.coins, ScrollWinNumATL::INFO_tag().mode, m_winNum.base));
    }
    showHeldCoins();
}
