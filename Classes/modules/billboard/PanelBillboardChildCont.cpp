/*
 * Puts one ranking on the screen. The content hands updateRankCont the list and the player's own
 * entry; the own entry goes to a fixed card, the others to the cells of a scrolling list. Both use
 * the same card class, and isMine decides on the background, the title and the way the rank is
 * written. The cards copy what they show into their controls and keep no entry, so each change
 * needs another call.
 */
#include "modules/billboard/PanelBillboardChildCont.h"

#include "modules/billboard/RankingAward.h"
#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

// The registration happens while this constant is initialised, so nobody has to call it. The
// second class is registered only if the first succeeds.
static const bool registered = registerWindow<PanelBillboardChildCont, PanelParser>("PanelBillboardChildCont") &&
                               registerWindow<PanelBillboardInfoCard, PanelParser>("PanelBillboardInfoCard");

bool PanelBillboardInfoCard::postAttachedFromXml() {
    bind(m_PanelMySelfBg, "m_PanelMySelfBg");
    bind(m_PanelCellBg, "m_PanelCellBg");
    bind(m_LbRankTitle, "m_LbRankTitle");
    bind(m_LbRank, "m_LbRank");
    bind(m_PicHead, "m_PicHead");
    bind(m_LbName, "m_LbName");
    bind(m_LbValue, "m_LbValue");
    bind(m_LbPrize, "m_LbPrize");
    bind(m_PicRankValue, "m_PicRankValue");
    bind(m_PicCoins, "m_PicCoins");
    return true;
}

void PanelBillboardInfoCard::updateCardInfo(int index, bool isMine, RANKING_KIND kind,
                                            const HandlerTournament::RANK_INFO* entry) {
    // The own rank is exact up to here: 250 is shown as a number, 251 as "250+".
    constexpr int LAST_COUNTED = 250;
    showIfPresent(m_PicCoins, true);
    showIfPresent(m_PicRankValue, true);
    showIfPresent(m_PanelMySelfBg, isMine);
    showIfPresent(m_LbRankTitle, isMine);
    // Stripes the list: cells 0, 2 and 4 get the background, 1 and 3 don't. The own card also
    // comes with index 0, hence the test for isMine.
    showIfPresent(m_PanelCellBg, !isMine && index % 2 == 0);
    if (m_PicHead) m_PicHead->setOrvId(entry ? entry->orvId : 0);
    // There is no entry while the own place is unknown and after a reset. The texts have to be
    // emptied, or the card would go on showing the player before.
    if (!entry) {
        for (Label* label : {m_LbRank, m_LbName, m_LbValue, m_LbPrize}) setTextIfPresent(label, "");
        return;
    }
    setTextIfPresent(m_LbRank,
                     isMine && entry->rank > LAST_COUNTED ? locateGetTranslation("250+") : std::to_string(entry->rank));
    setTextIfPresent(m_LbName, entry->name);
    setTextIfPresent(m_LbValue, CoinsUtil::formatMoney(kind == RANKING_COINS ? entry->coins : entry->exp, 2, 0));
    setTextIfPresent(m_LbPrize, formatRankingAward(entry->rewardCoins));
}

bool PanelBillboardChildCont::postAttachedFromXml() {
    bind(m_PanelMyRank, "m_PanelMyRank");
    m_list.bind(this, "m_ScrollContainer1", "m_PanelTemplatRank", "m_pPanelScrollBar");
    return true;
}

void PanelBillboardChildCont::updateRankCont(RANKING_KIND kind, const HandlerTournament::RankList& list,
                                             const HandlerTournament::RANK_INFO* own) {
    if (m_PanelMyRank) m_PanelMyRank->updateCardInfo(0, true, kind, own);
    // The lambda holds references to the arguments, so it must not outlive this call. An empty
    // list asks for no cells.
    m_list.fill(list.size(), [&](auto& card, int index) { card.updateCardInfo(index, false, kind, &list[index]); });
}
