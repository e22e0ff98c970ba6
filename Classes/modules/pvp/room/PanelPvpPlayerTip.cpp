/*
 * Fills a small panel with the name, score and credits of whoever holds a given place, and moves
 * it so that its pointer touches a given spot. It starts hidden; the list positions it, sets the
 * place and then shows it.
 */
#include "modules/pvp/room/PanelPvpPlayerTip.h"

#include "modules/msg_box/AmountText.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/LabelUserName.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpPlayerTip, PanelParser>("PanelPvpPlayerTip");

bool PanelPvpPlayerTip::postAttachedFromXml() {
    bind(m_Lbl_Name, "m_Panel3/m_Lbl_Name");
    bind(m_Lbl_Score, "m_Panel4/m_Lbl_Score");
    bind(m_Lbl_Points, "m_Lbl_Points");
    bind(m_Pic_Pointer, "m_Pic_Pointer");
    setVisible(false);
    return true;
}

void PanelPvpPlayerTip::setPlace(int place) {
    m_place = place;
    const auto* player = HandlerPvp::getInstance()->getPlayerInfoByPlace(place);
    // Without a player at the place the old texts stay.
    if (!player) return;
    const auto& user = player->display;
    if (m_Lbl_Name) m_Lbl_Name->setOrvId(user.orvId);
    setTextIfPresent(m_Lbl_Score, AmountText::whole(user.scores));
    const std::string credits = CoinsUtil::formatMoney(user.points, 2, 2, 3, true, false, 2);
    setTextIfPresent(m_Lbl_Points,
                     user.points <= 0 ? locateGetTranslation("FINISHED") : formatTranslated("Credits: %s", credits));
}

void PanelPvpPlayerTip::setMidPointScreenPosition(const Point& point) {
    // With the pointer at (10, 40) inside the panel, a target of (300, 200) puts the panel at
    // (290, 160).
    CoordinateUtil::setScreenPosition(this, m_Pic_Pointer ? point - m_Pic_Pointer->getPosition() : point);
}
