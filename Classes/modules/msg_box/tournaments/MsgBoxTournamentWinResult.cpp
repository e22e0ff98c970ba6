/*
 * Shows which tournament was won, the rank, the prize and a picture of the theme. The values come
 * straight from the caller, so the round itself need not be known to the handler any more. Only
 * the name and the picture's number are derived here.
 */
#include "modules/msg_box/tournaments/MsgBoxTournamentWinResult.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/msg_box/AmountText.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxTournamentWinResult* MsgBoxTournamentWinResult::getInstance() { return onlyOne<MsgBoxTournamentWinResult>(); }

bool MsgBoxTournamentWinResult::postAttachedFromXml() {
    bind(m_LbTitle, "m_Panel/m_PanelContent/m_LbTitle");
    bind(m_LbRank, "m_Panel/m_PanelContent/m_LbRank");
    bind(m_LbPrize, "m_Panel/m_PanelContent/m_LbPrize");
    bind(m_PicThemeId, "m_Panel/m_PanelContent/m_PicThemeId");
    bindButton("m_Panel/m_BtnOk", 6, STAYS);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxTournamentWinResult::setUI(int durationSeconds, int rank, int64_t prize, int themeId) {
    std::string name;
    // The name follows from the length alone: 1800 seconds give 30 Minute, 7200 give 2 Hours.
    HandlerNewTournaments::getTournamentName(name, durationSeconds);
    setTextIfPresent(m_LbTitle, formatTranslated("You won %s Special Tournament!", name));
    setTextIfPresent(m_LbRank, std::to_string(rank));
    setTextIfPresent(m_LbPrize, AmountText::twoDecimals(prize));
    const int resId = HandlerTheme::getInstance()->getResIdFromThemeId(themeId);
    // Pieces are numbered by resource id, not theme id, with at least two digits: 7 picks
    // slots_lobby_icon07.
    if (m_PicThemeId) m_PicThemeId->setPieceInfo(formatText("slots_lobby_icon%02d", resId));
}
