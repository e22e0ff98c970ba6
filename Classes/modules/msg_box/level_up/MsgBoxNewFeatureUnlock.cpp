/*
 * Tells the player of a newly opened feature by showing one of two pairs of picture and text from
 * the same layout.
 */
#include "modules/msg_box/level_up/MsgBoxNewFeatureUnlock.h"

#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"

MsgBoxNewFeatureUnlock* MsgBoxNewFeatureUnlock::getInstance() { return onlyOne<MsgBoxNewFeatureUnlock>(); }

bool MsgBoxNewFeatureUnlock::postAttachedFromXml() {
    bind(m_PicPvp, "m_PanelContent/m_PicPvp");
    bind(m_PicJackpot, "m_PanelContent/m_PicJackpot");
    bind(m_Lb_JackpotDes, "m_PanelContent/m_Lb_JackpotDes");
    bind(m_Lb_PvppotDes, "m_PanelContent/m_Lb_PvppotDes");
    bindButton("m_PanelContent/m_BtnOk", MsgBoxEvent::BUTTON_OK);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxNewFeatureUnlock::setupUi(int feature) {
    const bool isJackpot = feature == UNLOCKED_JACKPOT;
    // Both pairs are set on each call, because the box is reused and may still show the other
    // feature.
    showIfPresent(m_PicJackpot, isJackpot);
    showIfPresent(m_Lb_JackpotDes, isJackpot);
    showIfPresent(m_PicPvp, !isJackpot);
    showIfPresent(m_Lb_PvppotDes, !isJackpot);
}
