/*
 * Fills two boxes about the fire and ice buffs: a notice that tells how the bonus grows, and a
 * summary with the amount gained. Both bind their controls when the layout is attached and are
 * then filled by setupUi. Each layout holds a picture for either buff, and setupUi shows the one
 * that fits and hides the other.
 */
#include "modules/msg_box/pvp/MsgBoxPvpBuff.h"

#include "modules/msg_box/AmountText.h"
#include "modules/pvp/PvpDisplay.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxPvpBuffNotice* MsgBoxPvpBuffNotice::getInstance() { return onlyOne<MsgBoxPvpBuffNotice>(); }

bool MsgBoxPvpBuffNotice::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_Lbl_Title, "m_PanelCont/m_Lbl_Title");
    bind(m_Lbl_Desc, "m_PanelCont/m_Lbl_Desc");
    bind(m_PicBuffIcon, "m_PanelCont/m_PicBuffIcon");
    bind(m_PicBuffIce, "m_PanelCont/m_PicBuffIce");
    bindButton("m_PanelCont/m_BtnOk", MsgBoxEvent::BUTTON_OK);
    return true;
}

void MsgBoxPvpBuffNotice::setupUi(HandlerPvp::BUFF_TYPE buff) {
    const bool isFire = buff == HandlerPvp::BUFF_FIRE;
    // A type that is neither fire nor ice leaves texts and pictures as they were. Past this line,
    // not fire means ice, which the two-way choices below depend on.
    if (!isFire && buff != HandlerPvp::BUFF_ICE) return;
    setTextIfPresent(m_Lbl_Title, locateGetTranslation(isFire ? "You are on Fire!" : "You are on Ice!"));
    setTextIfPresent(
        m_Lbl_Desc, locateGetTranslation(isFire ? "YOUR BREAK OUT BONUS WILL GROW EVERY TIME YOU MAKE A WINNING SPIN!"
                                                : "YOUR BREAK OUT BONUS WILL GROW EVERY TIME YOU MAKE A LOSING SPIN!"));
    // Both pictures are set on every fill, because the box is reused and may still show the other
    // buff from last time.
    showIfPresent(m_PicBuffIcon, isFire);
    showIfPresent(m_PicBuffIce, !isFire);
}

MsgBoxPvpBuffSummary* MsgBoxPvpBuffSummary::getInstance() { return onlyOne<MsgBoxPvpBuffSummary>(); }

bool MsgBoxPvpBuffSummary::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_Lbl_Bonus, "m_PanelCont/m_Lbl_Bonus");
    bind(m_Lbl_BuffName, "m_PanelCont/m_Lbl_BuffName");
    bind(m_Pic_ThemeIcon, "m_PanelCont/m_Pic_ThemeIcon");
    bind(m_PicFireBuff, "m_PanelCont/m_PicFireBuff");
    bind(m_PicIBuffIce, "m_PanelCont/m_PicIBuffIce");
    bindButton("m_PanelCont/m_BtnOk", MsgBoxEvent::BUTTON_OK);
    return true;
}

void MsgBoxPvpBuffSummary::setupUi(int roomId, HandlerPvp::BUFF_TYPE buff, int64_t bonus) {
    // Comes before the buff check, so the theme picture follows the room even when the type is
    // neither fire nor ice and the rest is left alone.
    PvpDisplay::setThemePiece(m_Pic_ThemeIcon, roomId);
    const bool isFire = buff == HandlerPvp::BUFF_FIRE;
    if (!isFire && buff != HandlerPvp::BUFF_ICE) return;
    setTextIfPresent(m_Lbl_BuffName, locateGetTranslation(isFire ? "FIRE BREAKER BONUS:" : "ICE BREAKER BONUS:"));
    setTextIfPresent(m_Lbl_Bonus, AmountText::twoDecimals(bonus));
    showIfPresent(m_PicFireBuff, isFire);
    showIfPresent(m_PicIBuffIce, !isFire);
}
