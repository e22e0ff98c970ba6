/*
 * Shows up to five gifts as steps and lets the player claim them in order. setupUi copies each
 * gift into its step and works out which single one is due. onClaim later sends the id and rounds
 * from that copy to HandlerTournament, so a claim refers to what the last setupUi showed.
 */
#include "modules/earn_coins/PanelTournamentBonus.h"

#include <algorithm>

#include "modules/billboard/HandlerTournament.h"
#include "modules/lobby/PanelLobby.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelTournamentBonus, PanelParser>("PanelTournamentBonus");

bool PanelTournamentBonus::postAttachedFromXml() {
    bind(m_BtnStart, "m_BtnStart");
    bind(m_ProgressBar, "m_PanelProgress/m_ProgressBar");
    onClick(m_BtnStart, &PanelTournamentBonus::onStart);
    for (size_t i = 0; i < m_steps.size(); ++i) {
        Step& step = m_steps[i];
        const std::string panel = formatText("m_PanelStep%d/", i);
        bind(step.count, panel + "m_LblCount");
        bind(step.claim, panel + "m_BtnClaim");
        bind(step.over, panel + "m_PictOver");
        // The last step's pointer stays null, which is why setupUi and clear write it through
        // setTextIfPresent.
        if (i + 1 < m_steps.size()) bind(step.coins, panel + "m_LblCoin");
        // All steps share one handler, which finds its step by the button that sent the event.
        onClick(step.claim, &PanelTournamentBonus::onClaim);
    }
    return true;
}

void PanelTournamentBonus::setupUi(int roundsFinished, const std::vector<Gift>& gifts) {
    enum { OPEN = 0, CLAIMED = 1 };
    // The shorter of the two bounds the loop, so a sixth gift is ignored.
    const int count = static_cast<int>(std::min(gifts.size(), m_steps.size()));
    int current = -1;
    for (int i = 0; i < count; ++i) {
        Step& step = m_steps[i];
        const Gift& gift = step.gift = gifts[i];
        // The first open gift holds back those after it. With gifts claimed, open at 10 and open
        // at 20, a player with 25 rounds can claim just the second.
        if (current < 0 && gift.claimState == OPEN) current = i;
        const bool canBeClaimed = i == current && roundsFinished >= gift.roundsToWin;
        showIfPresent(step.over, gift.claimState == CLAIMED);
        showIfPresent(step.claim, canBeClaimed);
        enableIfPresent(step.claim, true);
        showIfPresent(step.count, gift.claimState == OPEN && !canBeClaimed);
        setTextIfPresent(step.count, formatTranslated("%d ROUNDS\nTO WIN", gift.roundsToWin));
        setTextIfPresent(step.coins, CoinsUtil::formatMoney(gift.rewardCoins, 2, 0));
    }
    // With five gifts and the third one due, this is 2 of 4. When none is open it is 5 of 5.
    if (m_ProgressBar) m_ProgressBar->setProgress(current < 0 ? count : current, current < 0 ? count : count - 1);
}

void PanelTournamentBonus::clear() {
    for (const Step& step : m_steps) {
        for (IWindow* part : {step.over, step.claim}) showIfPresent(part, false);
        // Blanked instead of hidden, because setupUi doesn't show the coins label again.
        for (Label* label : {step.count, step.coins}) setTextIfPresent(label, "");
    }
    if (m_ProgressBar) m_ProgressBar->setProgress(0, 1);
}

void PanelTournamentBonus::onClaim(ButtonEvent& event) {
    for (const Step& step : m_steps) {
        if (step.claim != event.getEventDispatcher()) continue;
        step.claim->setEnable(false);
        HandlerTournament::getInstance()->claimTournamentGift(step.gift.giftId, step.gift.roundsToWin);
    }
}

void PanelTournamentBonus::onStart() {
    PanelLobby::getInstance()->quickPvpEntrance();
    dispatchEvent(PanelTournamentBonusEvent(PanelTournamentBonusEvent::BUTTON_CLICKED));
}
