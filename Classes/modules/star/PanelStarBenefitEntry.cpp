/*
 * Shows one benefit type with its value at each star rank, read from HandlerStar. A click on the
 * tip button doesn't open anything here but raises an event for the page that owns the row.
 */
#include "modules/star/PanelStarBenefitEntry.h"

#include "modules/star/HandlerStar.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelStarBenefitEntry, PanelParser>("PanelStarBenefitEntry");

bool PanelStarBenefitEntry::postAttachedFromXml() {
    bind(m_Benefit_Type, "m_Benefit_Type");
    bind(m_Btn_Tip, "m_Btn_Tip");
    for (size_t i = 0; i < m_values.size(); ++i) bind(m_values[i], formatText("m_Lbl_Val_%d", i));
    onClick(m_Btn_Tip, &PanelStarBenefitEntry::onTip);
    return true;
}

void PanelStarBenefitEntry::setBenefitType(int type) {
    m_type = type;
    setTextIfPresent(m_Benefit_Type, StarDefine::getBenefitTypeName(type));
    const StarDefine::STAR_BENEFIT_tag& benefit = HandlerStar::getInstance()->getBenefit(type);
    for (int rank = 1; rank <= StarDefine::MAX_RANK; ++rank) {
        // A fixed benefit shows an amount, the others a multiplier: a rate of 1.5 reads x1.50.
        setTextIfPresent(m_values[rank - 1], benefit.valueKind == StarDefine::VK_FIXED
                                                 ? CoinsUtil::formatMoney(benefit.getFixedValue(rank))
                                                 : formatTranslated("x%.2f", benefit.getBenefitRate(rank)));
    }
}

void PanelStarBenefitEntry::onTip() {
    // The button's own position goes along so that the listener can line its tip up with it.
    dispatchEvent(BenefitTipsEvent(m_Btn_Tip->getScreenPosition(), StarDefine::getBenefitTypeDesc(m_type)));
}
