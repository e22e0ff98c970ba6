/*
 * Turns the record of a spin's result into a graph of sub time lines, which is built when the time
 * line starts and not in the constructor. Each part is hung behind the one it has to wait for, and
 * a part that is null drops out without breaking the chain. Three of the parts are also kept in
 * live pointers that are emptied at their end or skip, and the running queries read nothing but
 * these. The held win is shown at the end or when a skip begins, while a stop or an abort hides
 * the mask.
 */
#include "modules/in_game/timeline/RollResultATL.h"

#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/in_game/timeline/MaskFadeATL.h"

namespace {

constexpr float COUNT_TIME = 2;
constexpr float WIN_TIP_DELAY = 0.5f;  // it stays for so long when the win has been counted
constexpr float EMPTY_RESULT_TIME = 0.5f;
constexpr float MASK_ALPHA = 0.6f;
constexpr float MASK_FADE_TIME = 0.3f;

}  // namespace

RollResultATL* RollResultATL::createATL(const INFO_tag& info, const std::string& name) {
    return new RollResultATL(info, name);
}

RollResultATL::RollResultATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_mask(info.mask) {}

// What changes the reels comes first. The coins, the lines and a big win play together, and only the big win holds up
// the ways into what was won besides.
void RollResultATL::createSubTimeLines() {
    m_wildSpecial = WildSpecialATL::createATL(m_info.wildSpecial, "WildSpecialATL");
    m_itemBoost = IBoostATL::createATL(m_info.itemBoost, "IBoostATL");
    const bool isPoints = m_info.winKind == WIN_POINTS;
    // The typed pointer is kept beside m_bigWin because createScrollWinNumATL needs the count
    // duration of the big win.
    BigWinATL* bigWin = isPoints ? BigWinPointsATL::createATL(m_info.bigWinPoints, "BigWinPointsATL")
                                 : BigWinATL::createATL(m_info.bigWin, "BigWinATL");
    m_bigWin = bigWin;
    TimeLine* freeSpin = WinFreeSpinATL::createATL(m_info.winFreeSpin, "WinFreeSpinATL");
    TimeLine* scatterGame = WinScatterGameATL::createATL(m_info.winScatterGame, "WinScatterGameATL");
    TimeLine* bonus = WinBonusATL::createATL(m_info.winBonus, "WinBonusATL");
    TimeLine* metaGame = WinMetaGameATL::createATL(m_info.winMetaGame, "WinMetaGameATL");

    TimeLine* flight = nullptr;
    // Coins or points fly only for a plain win. A big win, a bonus, won free spins or a running
    // free spin rule the flight out; a scatter or meta game does not.
    if (!bigWin && !bonus && !freeSpin && !m_info.freeSpinning) {
        if (m_info.winKind == WIN_COINS) flight = FlyCoinsATL::createATL(m_info.flyCoins, "FlyCoinsATL");
        if (isPoints) flight = FlyPointsATL::createATL(m_info.flyPoints, "FlyIntegralATL");
    }
    TimeLine* outline = nullptr;
    if (!bigWin && (m_info.hasWinCoins || freeSpin || bonus)) {
        outline = OutlineATL::createATL(m_info.outline, "OutlineATL");
    }

    // The inner call runs first, so the boost waits for the wilds. Without wilds the boost starts
    // at once, and with neither of them reelsAreDone stays null and what follows starts at once
    // too.
    TimeLine* reelsAreDone = addPart(m_itemBoost.get(), addPart(m_wildSpecial.get(), nullptr));
    reelsAreDone = addPart(createReelChangesATL(), reelsAreDone);
    addPart(AddCoinsATL::createATL(m_info.addCoins, "AddCoinsATL"), reelsAreDone);
    addPart(MBoostATL::createATL(m_info.multiplierBoost, "MBoostATL"), reelsAreDone);
    addPart(WinLineATL::createATL(m_info.winLine, "WinLinATL"), reelsAreDone);
    addPart(flight, reelsAreDone);
    addPart(createScrollWinNumATL(bigWin, flight), reelsAreDone);
    addPart(outline, reelsAreDone);
    // addPart returns the big win if there is one and reelsAreDone if not, so the entries wait for
    // the right part in both cases.
    addEntries({freeSpin, scatterGame, bonus, metaGame}, addPart(bigWin, reelsAreDone));

    // With nothing to show, an empty part behind a delay of half a second keeps the result from
    // being over at once.
    if (numSubTimeLines() == 0) addSubTimeLine(new TimeLine("RollResultATL:delay"), nullptr, EMPTY_RESULT_TIME);
    // Has to come last, since it reads the three live pointers that were set above.
    registerSkipOrEndEvents();
}

TimeLine* RollResultATL::addPart(TimeLine* part, TimeLine* after) {
    // Handing back the predecessor lets the caller chain on as if the missing part had never been
    // there.
    if (!part) return after;
    addSubTimeLine(part, after);
    return part;
}

void RollResultATL::addEntries(const std::vector<TimeLine*>& entries, TimeLine* after) {
    TimeLine* last = nullptr;
    for (auto* entry : entries) {
        if (!entry) continue;
        // The room is darkened only once a real entry turns up. With only a scatter game and a
        // meta game the order is fade in, scatter game, meta game, fade out; with no entry at all
        // the mask is left alone.
        if (!last) {
            last = addPart(MaskFadeATL::createFadeIn(m_info.mask, "ngs_slots_border_mask1", MASK_ALPHA, MASK_FADE_TIME,
                                                     "RollResultATL:MaskFadeInATL"),
                           after);
        }
        last = addPart(entry, last);
    }
    if (!last) return;
    addPart(MaskFadeATL::createFadeOut(m_info.mask, MASK_ALPHA, MASK_FADE_TIME, "RollResultATL:MaskFadeOutATL"), last);
}

TimeLine* RollResultATL::createScrollWinNumATL(const BigWinATL* bigWin, const TimeLine* flight) {
    const auto& win = m_info.scrollWinNum;
    ScrollWinNumATL::INFO_tag info;
    // A flight or a plain win of coins counts on the win tip for two seconds.
    if (flight || (!bigWin && win.coins != 0)) {
        info.useWinTip = true;
        info.duration = COUNT_TIME;
        info.hideDelay = WIN_TIP_DELAY;
    } else if (bigWin) {
        // Both start behind the same part, so the same duration keeps this count in step with the
        // one of the big win.
        info.duration = bigWin->getNumIncDuration();
    } else {
        return nullptr;
    }
    info.winTipLabel = win.winTipLabel;
    info.winLabel = win.winLabel;
    info.winTitle = win.winTitle;
    info.winTipPanel = win.winTipPanel;
    info.coins = win.coins;
    info.base = win.freeSpinCoins;
    info.mode = m_info.scrollMode;
    return ScrollWinNumATL::createATL(info, "ScrollWinNumATL");
}

void RollResultATL::registerSkipOrEndEvents() {
    for (auto* part : {m_wildSpecial.get(), m_itemBoost.get(), m_bigWin.get()}) {
        if (!part) continue;
        part->registerEvent(TimeLineEvent::TIME_LINE_END, this, &RollResultATL::onPartSkipOrEnd);
        part->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &RollResultATL::onPartSkipOrEnd);
    }
}

void RollResultATL::onPartSkipOrEnd(TimeLineEvent& event) {
    // Goes over the addresses of the members, so that the member itself is emptied and not a copy
    // of it.
    for (auto* part : {&m_wildSpecial, &m_itemBoost, &m_bigWin}) {
        if (part->get() == event.getEventDispatcher()) *part = nullptr;
    }
}

void RollResultATL::hideMask() {
    if (m_mask) m_mask->setVisible(false);
}

void RollResultATL::showHeldWin() { m_info.winKind == WIN_POINTS ? showHeldPoints() : showHeldCoins(); }
