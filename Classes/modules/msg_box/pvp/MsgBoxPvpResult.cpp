/*
 * Shows the place and prize of a finished match. Both come from HandlerPvp, so they must be up to
 * date there before setupUi is called; the end message supplies only the room for the theme
 * picture.
 */
#include "modules/msg_box/pvp/MsgBoxPvpResult.h"

#include "modules/msg_box/AmountText.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/PvpDisplay.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxPvpResult* MsgBoxPvpResult::getInstance() { return onlyOne<MsgBoxPvpResult>(); }

bool MsgBoxPvpResult::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_Lbl_Earn, "m_Lbl_Earn");
    bind(m_Lbl_BetterLuck, "m_Lbl_BetterLuck");
    bind(m_PicThemeIcon, "m_PicThemeIcon");
    bind(m_Lbl_Rank, "m_Lbl_Rank");
    // The button is kept as a member as well, since setupUi changes its caption.
    bind(m_Btn_Ok, "m_Btn_Ok");
    bindButton("m_Btn_Ok", MsgBoxEvent::BUTTON_OK);
    return true;
}

void MsgBoxPvpResult::setupUi(bool inMatchRoom, const MsgPvpEnd* end) {
    const auto* pvp = HandlerPvp::getInstance();
    const int64_t prize = pvp->getRewards();
    setTextIfPresent(m_Lbl_Rank, std::to_string(pvp->getRank()));
    setTextIfPresent(m_Btn_Ok, locateGetTranslation(inMatchRoom ? "Back to lobby" : "OK"));
    // Exactly one of the two labels is shown: a prize of 0 gets the consolation, a prize of 1 the
    // winning line.
    showIfPresent(m_Lbl_BetterLuck, prize <= 0);
    showIfPresent(m_Lbl_Earn, prize > 0);
    setTextIfPresent(m_Lbl_Earn, formatTranslated("You won %s coins.", AmountText::whole(prize)));
    // The end message may be null; room 0 is then used.
    PvpDisplay::setThemePiece(m_PicThemeIcon, end ? end->roomId : 0);
}
