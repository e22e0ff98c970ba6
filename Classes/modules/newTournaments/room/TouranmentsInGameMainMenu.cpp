/*
 * Shows the current round inside the room: prize pool, time, player count, three ranking cards and
 * one enlarged card that a click on a small one opens. The callbacks get no data with their
 * events; they read HandlerNewTournaments and write what they find into the controls.
 * updateRoundDetails keeps a copy of the round that updateTime draws from, so the details have to
 * be refreshed before the time. Clicks on the more and close buttons go out as
 * TouranmentsInGameMainMenuEvent, and whoever listens moves the other panels.
 */
#include "modules/newTournaments/room/TouranmentsInGameMainMenu.h"

#include <algorithm>

#include "modules/newTournaments/RoundTime.h"
#include "modules/ranking/RankText.h"
#include "modules/role/HandlerRole.h"
#include "modules/role/UserImage.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<TouranmentsInGameMainMenu, PanelParser>("TouranmentsInGameMainMenu");

bool TouranmentsInGameMainMenu::postAttachedFromXml() {
    using Self = TouranmentsInGameMainMenu;
    bind(m_PicNormalbg, "m_PicNormalbg");
    bind(m_PicShowChildMenuBg, "m_PicShowChildMenuBg");
    bind(m_PicMainMenuMask, "m_PicMainMenuMask");
    bind(m_ProgressBarHTime, "m_ProgressBarHTime");
    bind(m_BtnClose, "m_BtnClose");
    bind(m_PicClose, "m_BtnClose/m_PicClose");
    bind(m_PicOpen, "m_BtnClose/m_PicOpen");
    bind(m_LaTime, "m_LaTime");
    bind(m_LbPrizePool, "m_LbPrizePool");
    bind(m_LbPlayerNum, "m_LbPlayerNum");
    bind(m_BtnMore, "m_BtnMore");
    bindCards();
    onClick(m_BtnClose, &Self::onClose);
    onClick(m_BtnMore, &Self::onMore);
    // Both resets work through the bound pointers, so they come after the binds; before them the
    // members are still null and nothing would be hidden.
    reset();
    resetRoundRankInfo();

    using Event = HandlerNewTournamentsEvent;
    auto* handler = HandlerNewTournaments::getInstance();
    // Two events share updateRoundDetails because either may bring a change to the current round.
    // As the callbacks take no arguments, updateCurRoundInfo can also run them by hand.
    handler->registerEvent(Event::UPDATE_TOURNAMENTS_ROUND_INFO, this, &Self::updateRoundDetails);
    handler->registerEvent(Event::UPDATE_SINGLE_ROUND_INFO, this, &Self::updateRoundDetails);
    handler->registerEvent(Event::UPDATE_TOURNAMENTS_ROUND_RANK_INFO, this, &Self::updateRankCards);
    handler->registerEvent(Event::UPDATE_TOURNMENTS_TIME, this, &Self::updateTime);
    return true;
}

void TouranmentsInGameMainMenu::bindCards() {
    for (int i = 0; i < CARDS; ++i) {
        PLAYER_INFO_CARD_tag& card = m_cards[i];
        const std::string button = formatText("m_BtnCard%d", i);
        // The index travels with the button, so that onCard can tell which ranking line was
        // clicked: m_BtnCard2 carries 2 and opens lines[2].
        if (bind(card.card, button)) card.card->setCustomData(i);
        onClick(card.card, &TouranmentsInGameMainMenu::onCard);
        bind(card.myFrame, button + "/m_PicInfoCard/m_PicMyFrame");
        bind(card.head, button + "/m_PicInfoCard/m_PicHead");
        bind(card.rank, button + "/m_PicInfoCard/m_LbRank");
        bind(card.score, button + "/m_PicInfoCard/m_LbScore");
        bind(card.winToRank, button + "/m_PicInfoCard/m_LbWinToRank");
    }
    // The enlarged card gets no card and no myFrame, and the small ones get no name.
    // setRankCardData fills both kinds, so it must accept null for any part.
    bind(m_PicInfoBigCard, "m_PicInfoBigCard");
    bind(m_bigCard.head, "m_PicInfoBigCard/m_PicBigCardHead");
    bind(m_bigCard.rank, "m_PicInfoBigCard/m_LbBigCardRank");
    bind(m_bigCard.score, "m_PicInfoBigCard/m_LbBigCardScore");
    bind(m_bigCard.winToRank, "m_PicInfoBigCard/m_LbWinToRank");
    bind(m_bigCard.name, "m_PicInfoBigCard/m_LbBigCardName");
}

// Puts the child menu and the handle back to their closed look without dispatching
// CLOSE_CHILD_MENU, so listeners have to bring their own state back themselves. The ranking cards
// keep their contents; resetRoundRankInfo blanks those.
void TouranmentsInGameMainMenu::reset() {
    showChildMenuState(false);
    showIfPresent(m_PicClose, false);
    showIfPresent(m_PicOpen, true);
    closeBigCard();
}

// --- The round

void TouranmentsInGameMainMenu::updateCurRoundInfo() {
    // This has to come first: updateTime draws from m_round, which is set here, and would
    // otherwise show the time of the previous round.
    updateRoundDetails();
    updateRankCards();
    updateTime();
}

void TouranmentsInGameMainMenu::updateRoundDetails() {
    m_round = HandlerNewTournaments::getInstance()->getCurRound();
    setTextIfPresent(m_LbPrizePool, RankText::amount(m_round.prizePool));
}

// Counts its own calls to close the enlarged card. onCard starts the count at 0, so calls one to
// three leave the card open and the fourth closes it. The count also runs while no card is open,
// and then the fourth call only hides what is hidden and starts again from 0.
void TouranmentsInGameMainMenu::updateTime() {
    constexpr int BIG_CARD_TICKS = 3;
    showRoundTime(m_round, m_LaTime, m_ProgressBarHTime,
                  {"ngs_jbs_panel_036", "ngs_jbs_panel_031", "ngs_jbs_panel_035"});
    if (++m_bigCardTicks > BIG_CARD_TICKS) closeBigCard();
}

// --- The cards

void TouranmentsInGameMainMenu::updateRankCards() {
    const auto* handler = HandlerNewTournaments::getInstance();
    const auto& lines = handler->getRoundRankList();
    // Bounded by the shorter side: of five lines only the first three are read, and with two lines
    // m_cards[2] is not touched.
    for (size_t i = 0; i < std::min(lines.size(), m_cards.size()); ++i) setRankCardData(lines[i], m_cards[i]);
    setTextIfPresent(m_LbPlayerNum, std::to_string(handler->getCurRoundPlayerNum()));
}

void TouranmentsInGameMainMenu::setRankCardData(const HandlerNewTournaments::RankLine& line,
                                                const PLAYER_INFO_CARD_tag& card) {
    const bool isMine = line.accountId == HandlerRole::getInstance()->getOrvId();
    // A rank below 1 means no place yet. On the player's own line the winToRank label then takes
    // the place of the number: rank 0 shows the label, rank 4 shows "4". Lines of others show
    // their number whatever it is.
    const bool hasYetToWin = isMine && line.rank < 1;
    setTextIfPresent(card.rank, std::to_string(line.rank));
    setTextIfPresent(card.score, formatTranslated("Score: %s", RankText::amount(line.score)));
    setTextIfPresent(card.name, formatText("Name: %s", line.name));
    if (card.head) card.head->setOrvId(line.accountId);
    // Needed because resetRoundRankInfo hides the score, and no other code here shows it again.
    showIfPresent(card.score, true);
    showIfPresent(card.myFrame, isMine);
    showIfPresent(card.winToRank, hasYetToWin);
    showIfPresent(card.rank, !hasYetToWin);
}

// Blanks the small cards until setRankCardData fills them again. The buttons themselves stay
// visible, but onCard ignores a click on one that has no ranking line behind it.
void TouranmentsInGameMainMenu::resetRoundRankInfo() {
    for (const PLAYER_INFO_CARD_tag& card : m_cards) {
        for (IWindow* part : std::array<IWindow*, 4>{card.score, card.myFrame, card.winToRank, card.rank}) {
            showIfPresent(part, false);
        }
        if (card.head) card.head->setOrvId(0);
    }
}

void TouranmentsInGameMainMenu::onCard(ButtonEvent& event) {
    // Closing first also zeroes the tick count, so a newly opened card gets its full time even if
    // another was about to expire. It also means that a click on an empty card still hides the one
    // that was open.
    closeBigCard();
    const auto* card = static_cast<IWindow*>(event.getEventDispatcher());
    const auto& lines = HandlerNewTournaments::getInstance()->getRoundRankList();
    const auto index = static_cast<size_t>(card->getCustomData());
    // The list may have become shorter since the card was filled, so the index is checked against
    // it as it is now. Lines without a positive account id open nothing.
    if (!m_PicInfoBigCard || index >= lines.size() || lines[index].accountId <= 0) return;
    setRankCardData(lines[index], m_bigCard);
    // Centres the enlarged card vertically on the clicked one: with heights of 200 and 120 the
    // overhang is 40, so it starts 40 before the small card and ends 40 after it. Both are bound
    // directly under this panel, so their positions can be compared.
    const float overhang = (m_PicInfoBigCard->getSize().height - card->getSize().height) / 2;
    m_PicInfoBigCard->setPosition(card->getPosition() - Point{0, overhang});
    m_PicInfoBigCard->setVisible(true);
}

void TouranmentsInGameMainMenu::closeBigCard() {
    showIfPresent(m_PicInfoBigCard, false);
    m_bigCardTicks = 0;
}

// --- The buttons

void TouranmentsInGameMainMenu::controlCloseBtnState(bool on) {
    showIfPresent(m_BtnClose, on);
    showIfPresent(m_PicClose, on);
    showIfPresent(m_PicOpen, !on);
}

void TouranmentsInGameMainMenu::showChildMenuState(bool isOpen) {
    m_isChildMenuOpen = isOpen;
    showIfPresent(m_PicNormalbg, !isOpen);
    showIfPresent(m_PicShowChildMenuBg, isOpen);
    showIfPresent(m_PicMainMenuMask, isOpen);
}

void TouranmentsInGameMainMenu::onMore() {
    using Event = TouranmentsInGameMainMenuEvent;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SECOND_CLS_UI_BTN);
    // The state flips before the event is chosen, as the event reports the new state: a click
    // while the child menu is closed sends OPEN_CHILD_MENU.
    showChildMenuState(!m_isChildMenuOpen);
    dispatchEvent(Event(m_isChildMenuOpen ? Event::OPEN_CHILD_MENU : Event::CLOSE_CHILD_MENU));
}

// Only announces the wish. The handle's pictures stay as they are until controlCloseBtnState or
// reset is called from outside.
void TouranmentsInGameMainMenu::onClose() {
    dispatchEvent(TouranmentsInGameMainMenuEvent(TouranmentsInGameMainMenuEvent::CLOSE_MAIN_MENU));
}
