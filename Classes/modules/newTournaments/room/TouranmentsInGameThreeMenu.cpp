/*
 * Switches between three child panels and gets their data. The game and prize panels send their
 * own queries when told to, while the top three cards are handled here: requestTop3Info sends the
 * query, and the handler's event later leads to setTournamentsTop3CardData, which reads the list.
 * Showing a panel and requesting its data are separate calls, and neither triggers the other.
 */
#include "modules/newTournaments/room/TouranmentsInGameThreeMenu.h"

#include <utility>

#include "modules/newTournaments/room/TournmentsAllPrizes.h"
#include "modules/newTournaments/room/TournmentsSwitchGame.h"
#include "modules/ranking/RankText.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<TouranmentsInGameThreeMenu, PanelParser>("TouranmentsInGameThreeMenu");

bool TouranmentsInGameThreeMenu::postAttachedFromXml() {
    bind(m_switchgame, "m_switchgame");
    bind(m_allprizes, "m_allprizes");
    bind(m_Paneltop3, "m_Paneltop3");
    for (size_t i = 0; i < m_cards.size(); ++i)
        m_cards[i].bind(findByPath(formatText("m_Paneltop3/m_PicRankCard%d", i)));
    // Run once without an event, so that the cards start with what the handler already holds, or
    // cleared if it holds nothing.
    setTournamentsTop3CardData();
    for (const std::string& id :
         {HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_TOP3_INFO, HandlerNewTournamentsEvent::TOURNAMENTS_RESET}) {
        HandlerNewTournaments::getInstance()->registerEvent(id, this,
                                                            &TouranmentsInGameThreeMenu::setTournamentsTop3CardData);
    }
    return true;
}

// NONE matches none of the three comparisons and so hides them all.
void TouranmentsInGameThreeMenu::showChildPanel(CHILD_PANEL panel) {
    showIfPresent(m_switchgame, panel == SWITCH_GAMES);
    showIfPresent(m_allprizes, panel == ALL_PRIZES);
    showIfPresent(m_Paneltop3, panel == TOP3);
}

// Asking also changes the answer: after resetUI, TOP3 gives false the first time and true the
// second. Call it once per click.
bool TouranmentsInGameThreeMenu::isClickSameOne(CHILD_PANEL panel) { return std::exchange(m_shown, panel) == panel; }

// Leaves m_shown alone, which resetUI sets back.
void TouranmentsInGameThreeMenu::resetData() {
    if (m_switchgame) m_switchgame->reset();
    if (m_allprizes) m_allprizes->reset();
    m_top3Gate.reset();
}

void TouranmentsInGameThreeMenu::requestTop3Info() {
    // When the gate refuses, no query goes out and the cards keep what they show.
    if (!m_top3Gate.pass()) return;
    auto* handler = HandlerNewTournaments::getInstance();
    handler->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_TOP3, handler->getCurRoundId());
}

void TouranmentsInGameThreeMenu::requestAllPrizes() {
    if (m_allprizes) m_allprizes->requestPrizesInfo();
}

void TouranmentsInGameThreeMenu::requestSwitchGameTheme() {
    if (m_switchgame) m_switchgame->requestRoundThemeInfo();
}

void TouranmentsInGameThreeMenu::setTournamentsTop3CardData() {
    const auto& lines = HandlerNewTournaments::getInstance()->getTop3List();
    // Runs over the cards and not the lines, so places without a player are cleared: with one
    // line, cards 1 and 2 are emptied.
    for (size_t i = 0; i < m_cards.size(); ++i) {
        if (i >= lines.size()) {
            m_cards[i].clear();
            continue;
        }
        m_cards[i].show(lines[i].accountId, formatTranslated("%s #%d", lines[i].name, i + 1),
                        formatTranslated("Score: %s", RankText::amount(lines[i].score)),
                        formatTranslated("Prize: %s", RankText::amount(lines[i].prize, 1)));
    }
}
