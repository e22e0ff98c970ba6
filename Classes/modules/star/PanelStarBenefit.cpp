/*
 * Fills the shop page with a card for each star rank and a row for each benefit, and shows a row's
 * explanation in a shared tip. Rows come from HandlerStar, at once if the benefits are known and
 * again whenever they arrive.
 */
#include "modules/star/PanelStarBenefit.h"

#include "modules/star/HandlerStar.h"
#include "modules/star/PanelStarRank.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelStarBenefit, PanelParser>("PanelStarBenefit");

bool PanelStarBenefit::postAttachedFromXml() {
    for (int rank = 1; rank <= StarDefine::MAX_RANK; ++rank) {
        PanelStarRank* card = nullptr;
        // A missing card fails the whole page.
        if (!bind(card, formatText("m_Panel1/m_Panel%d", rank))) return false;
        card->setRank(rank);
    }
    m_rows.bind(this, "m_Panel16/m_ScrollContainer", "m_PanelBenefitTemplate", "m_Panel16/m_pSB");
    m_rows.scrollByCells();
    bind(m_PanelTips, "m_Panel16/m_PanelTips");
    bind(m_LbTips, "m_Panel16/m_PanelTips/m_LbTips");
    if (bind(m_BtnTips, "m_Panel16/m_PanelTips/m_BtnTips")) {
        m_BtnTips->registerEvent(ButtonEvent::BUTTON_CLICKED, &m_tip, &PassingTip::hide);
    }
    showIfPresent(m_PanelTips, false);
    HandlerStar::getInstance()->registerEvent(HandlerStarEvent::STAR_BENEFIT_INFO, this,
                                              &PanelStarBenefit::showBenefits);
    showBenefits();
    return true;
}

void PanelStarBenefit::showBenefits() {
    const auto* star = HandlerStar::getInstance();
    // Not an error: STAR_BENEFIT_INFO calls this again once there is something to show.
    if (!star->isBenefitInfoInitialized()) return;
    auto benefit = star->getStarBeneFitData().begin();
    m_rows.fill(star->getStarBeneFitData().size(), [&](PanelStarBenefitEntry& row, int /*index*/) {
        // The iterator moves on by one with each row, so the lambda must run exactly once per
        // benefit.
        row.setBenefitType(benefit++->first);
        row.registerEvent(BenefitTipsEvent::BENEFIT_TIPS, this, &PanelStarBenefit::showTips);
    });
}

// The tip's own button comes to lie on that of the row.
void PanelStarBenefit::showTips(BenefitTipsEvent& event) {
    constexpr float SECONDS = 5;
    if (!m_BtnTips) return;
    // Moves the panel by the distance between the two buttons: with the tip's at 340 and the row's
    // at 400, it shifts by 60.
    m_PanelTips->setPosition(m_PanelTips->getPosition() + event.position - m_BtnTips->getScreenPosition());
    setTextIfPresent(m_LbTips, event.text);
    m_tip.show(m_PanelTips, SECONDS);
}
