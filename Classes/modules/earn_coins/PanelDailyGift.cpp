/*
 * Fills a row of seven days with the gifts the item handler knows and lets the player collect
 * today's. The layout itself serves as the sample: its texts and coin icon are taken once, before
 * anything is written over them, and reused for each day. News of the gifts runs setupUi(), and a
 * successful claim swaps the button for the picture that says it is done. If a widget is missing,
 * the panel stays as the layout drew it.
 */
#include "modules/earn_coins/PanelDailyGift.h"

#include "modules/msg_box/AmountText.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"
#include "utils/Placeholders.h"

// The variable is there for its initializer, which ties the class to its layout name at start-up.
static const bool registered = registerWindow<PanelDailyGift, PanelParser>("PanelDailyGift");

bool PanelDailyGift::postAttachedFromXml() {
    // The chain stops at the first widget that isn't found, so those after it stay null.
    m_isBound = bind(m_BtnCollect, "m_BtnCollect") && bind(m_PictOver, "m_PictOver") && bind(m_LblDays, "m_LblDays") &&
                bind(m_LblTodayCount, "m_PanelToday/m_LblCount") && bind(m_PicTodayIcon, "m_PanelToday/m_PicGiftIcon");
    for (int number = 1; number <= std::ssize(m_days); ++number) m_isBound = m_isBound && bindDay(number);
    // Still true, so a missing widget doesn't make the attachment fail, but nothing is subscribed
    // to.
    if (!m_isBound) return true;
    takeTextsFromLayout();
    onClick(m_BtnCollect, &PanelDailyGift::onCollect);
    auto* items = HandlerItem::getInstance();
    items->registerEvent(HandlerItemEvent::DIALY_GIFT_INFO_INIT, this, &PanelDailyGift::setupUi);
    items->registerEvent(HandlerItemEvent::DIALY_GIFT_CLAIM_SUCC, this, &PanelDailyGift::onClaimed);
    return true;
}

bool PanelDailyGift::bindDay(int number) {
    _ST_DAILY_GIFT_INFO& day = m_days[number - 1];
    // Day 3 is found under "m_PanelDay3" and kept at index 2.
    const std::string title = formatText("m_PanelDay%d", number) + "/m_PicTitle";
    const std::string gift = formatText("m_PanelDay%d", number) + "/m_PicGift";
    return bind(day.m_PicTitle, title) && bind(day.m_LblTitle, title + "/m_LblTitle") && bind(day.m_PicGift, gift) &&
           bind(day.m_LblCount, gift + "/m_LblCount") && bind(day.m_LblGift, gift + "/m_LblGift") &&
           bind(day.m_PicGiftIcon, gift + "/m_PicGiftIcon");
}

// The layout's first three days show how coins, items, today and tomorrow are written. A text with a place for a value
// is nothing to be read.
void PanelDailyGift::takeTextsFromLayout() {
    // Must run before the first setupUi(), which overwrites these very labels.
    m_daysText = m_LblDays->getText();
    m_coins = {m_days[0].m_LblCount->getText(), m_days[0].m_LblGift->getText()};
    m_coinIcon = m_days[0].m_PicGiftIcon->getPieceInfo();
    m_items = {m_days[2].m_LblCount->getText(), m_days[2].m_LblGift->getText()};
    m_todayTitle = m_days[1].m_LblTitle->getText();
    m_tomorrowTitle = m_days[2].m_LblTitle->getText();
    for (Label* label : {m_LblDays, m_days[0].m_LblCount, m_days[2].m_LblCount}) label->setText("");
}

void PanelDailyGift::setupUi() {
    if (!m_isBound) return;
    const auto* items = HandlerItem::getInstance();
    // Done before the test for an empty list, so the button works again even if there is nothing
    // to show.
    m_BtnCollect->setEnable(true);
    if (items->getDailyGiftInfo().empty()) return;
    // Each title is reset first because showDay() rewrites just today's and tomorrow's. Without
    // this, an earlier "today" would remain when the day moves on.
    for (int number = 1; auto& day : m_days) day.m_LblTitle->setText(formatTranslated("DAY %d", number++));
    for (const auto& day : items->getDailyGiftInfo()) {
        // A day outside 1 to 7 or without gifts is passed over, and of several gifts the first is
        // shown.
        if (day.day >= 1 && day.day <= m_days.size() && !day.gifts.empty())
            showDay(day.day, items->getReceDay(), day.gifts[0]);
    }
    m_LblDays->setText(fillPlaceholders(m_daysText, {std::to_string(items->getReceDay())}));
    showCollected(items->getDailyGiftClaimState() > 0);
}

void PanelDailyGift::showDay(int number, int today, const HandlerItem::_ST_GIFT_INFO& gift) {
    const _ST_DAILY_GIFT_INFO& day = m_days[number - 1];
    showGift(gift, day.m_PicGiftIcon, day.m_LblCount);
    day.m_LblGift->setText((gift.isCoins ? m_coins : m_items).name);
    if (number == today) {
        showGift(gift, m_PicTodayIcon, m_LblTodayCount);
        day.m_LblTitle->setText(m_todayTitle);
    } else if (number == today + 1) {
        day.m_LblTitle->setText(m_tomorrowTitle);
    }
    // If today is 3, days 1 and 2 are blue, 3 is green and 4 to 7 are white.
    const char* colour = number < today ? "blue" : number == today ? "green" : "white";
    day.m_PicGift->setPieceInfo(formatText("slots_daily_bg3_%s", colour));
    // Day 1 has a title picture of its own, such as "slots_daily_bg2_blue", and days 2 to 6 share
    // "slots_daily_bg1_". Day 7 keeps the one from the layout.
    if (number < std::ssize(m_days))
        day.m_PicTitle->setPieceInfo(formatText("slots_daily_bg%d_%s", number == 1 ? 2 : 1, colour));
}

void PanelDailyGift::showGift(const HandlerItem::_ST_GIFT_INFO& gift, Picture* icon, Label* count) const {
    if (gift.isCoins) {
        // Set each time, since the same place may have shown an item before.
        icon->setPieceInfo(m_coinIcon);
        count->setText(fillPlaceholders(m_coins.count, {AmountText::whole(gift.amount)}));
    } else {
        icon->setPieceInfo(gift.bigPicId);
        count->setText(fillPlaceholders(m_items.count, {AmountText::plain(gift.amount)}));
    }
}

void PanelDailyGift::showCollected(bool isCollected) {
    m_BtnCollect->setVisible(!isCollected);
    m_PictOver->setVisible(isCollected);
}

void PanelDailyGift::onCollect() {
    // Stops a second click while the claim is under way. enableCollect() or setupUi() undoes it.
    m_BtnCollect->setEnable(false);
    dispatchEvent(PanelDailyGiftEvent(PanelDailyGiftEvent::BUTTON_CLICKED));
}
