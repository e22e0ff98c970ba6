/*
 * Shows one PvP room with its prizes before the buy-in. setupUi keeps the room index, and updateUi
 * looks the room up in HandlerPvp and writes the prize rows, pool, duration and icon. Each row is
 * a small cell that receives rank and amount through setData. The index is stored so that the
 * redraw at the end of binding can use it too.
 */
#include "modules/msg_box/pvp/MsgBoxEnterPvpTheme.h"

#include "modules/msg_box/AmountText.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/PvpDisplay.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

static const bool registered = registerWindow<PanelPvpPrizeInfo, PanelParser>("PanelPvpPrizeInfo");

bool PanelPvpPrizeInfo::postAttachedFromXml() {
    bind(m_Lbl_Rank, "m_Lbl_Rank");
    bind(m_Lbl_Prize, "m_Lbl_Prize");
    return true;
}

void PanelPvpPrizeInfo::setData(int rank, int64_t prize) {
    m_rank = rank;
    m_prize = prize;
    updateUi();
}

void PanelPvpPrizeInfo::updateUi() {
    setTextIfPresent(m_Lbl_Rank, std::to_string(m_rank));
    setTextIfPresent(m_Lbl_Prize, AmountText::twoDecimals(m_prize));
}

MsgBoxEnterPvpTheme* MsgBoxEnterPvpTheme::getInstance() { return onlyOne<MsgBoxEnterPvpTheme>(); }

bool MsgBoxEnterPvpTheme::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_Lbl_TotalDuration, "m_PanelContent/m_Panel1/m_Lbl_TotalDuration");
    bind(m_Lbl_TotalPrize, "m_PanelContent/m_Lbl_TotalPrize");
    bind(m_Pic_ThemeIcon, "m_PanelContent/m_Pic_ThemeIcon");
    bind(m_Lbl_BuyIn_Big, "m_PanelContent/m_Lbl_BuyIn_Big");
    bindButton("m_PanelContent/m_Btn_PlayNow", MsgBoxEvent::BUTTON_OK);
    m_prizes.bind(this, "m_Panel_Rewards_Intro/m_Scr_RewardInfo", "m_PanelTemplate",
                  "m_Panel_Rewards_Intro/m_pPanelScrollBar");
    updateUi();
    return true;
}

void MsgBoxEnterPvpTheme::setupUi(int roomIndex) {
    m_roomIndex = roomIndex;
    updateUi();
}

void MsgBoxEnterPvpTheme::updateUi() {
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByIndex(m_roomIndex);
    // A room that is not found asks for zero rows. The lambda dereferences room, so it relies on
    // not being called in that case, and this must stay ahead of the return below. Rows count from
    // 0 but ranks from 1: row 0 shows rank 1 with prizes[0].
    m_prizes.fill(room ? room->prizeCount : 0,
                  [room](auto& row, int index) { row.setData(index + 1, room->prizes[index]); });
    if (!room) return;
    // Brings the top ranks back into view each time a room is drawn.
    if (auto* list = m_prizes.getContainer()) list->setScrollPosition(0, 0);
    // The label takes the number of prize places, not a price: a prizeCount of 3 gives "TOP 3"
    // before translation.
    setTextIfPresent(m_Lbl_BuyIn_Big, formatTranslated("TOP %d", room->prizeCount));
    setTextIfPresent(m_Lbl_TotalPrize, AmountText::twoDecimals(room->prizePool));
    setTextIfPresent(m_Lbl_TotalDuration, PvpDisplay::describeMinutes(room->durationMinutes));
    PvpDisplay::setThemeStyle(m_Pic_ThemeIcon, room->themeId);
}
