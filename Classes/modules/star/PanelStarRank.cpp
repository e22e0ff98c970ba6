/*
 * Draws the head of one rank's column: icon, name and either the points the rank takes or a
 * picture once it is passed. setRank() says which rank it is, and refresh() redraws it whenever
 * HandlerStar reports new costs or points.
 */
#include "modules/star/PanelStarRank.h"

#include "modules/star/HandlerStar.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelStarRank, PanelParser>("PanelStarRank");

bool PanelStarRank::postAttachedFromXml() {
    bind(m_Pic_Bg, "m_Pic_Bg");
    bind(m_Pic_Icon, "m_Pic_Icon");
    bind(m_LbRankName, "m_LbRankName");
    bind(m_LbMsdValue, "m_PanelLevelUpDes/m_LbMsdValue");
    bind(m_Label4, "m_PanelLevelUpDes/m_Label4");
    bind(m_Picture1, "m_PanelLevelUpDes/m_Picture1");
    // The name and the unit may be missing from the layout; these four may not.
    return m_Pic_Bg && m_Pic_Icon && m_LbMsdValue && m_Picture1;
}

void PanelStarRank::setRank(int rank) {
    m_rank = rank;
    if (m_Pic_Icon) m_Pic_Icon->setPieceInfo(StarDefine::getRankPicId(rank));
    setTextIfPresent(m_LbRankName, StarDefine::getRankName(rank));
    auto* star = HandlerStar::getInstance();
    // Registered only now, so refresh() never runs for a card without its rank.
    star->registerEvent(HandlerStarEvent::STAR_RANK_INFO, this, &PanelStarRank::refresh);
    star->registerEvent(HandlerStarEvent::STAR_EXP_UPDATE, this, &PanelStarRank::refresh);
    refresh();
}

void PanelStarRank::refresh() {
    const auto* star = HandlerStar::getInstance();
    // The first rank keeps the text of its layout, and so do the others until the costs arrive, as
    // getRankExpNum() is 0 till then.
    if (m_rank > 1 && m_rank <= star->getRankExpNum()) {
        setTextIfPresent(m_LbMsdValue, std::to_string(star->getTotalExpOfRank(m_rank)));
    }
    // At rank 3, cards 1 and 2 are passed, while 3 and up show points.
    const bool isPassed = m_rank < star->getStarRank();
    showIfPresent(m_Picture1, isPassed);
    showIfPresent(m_LbMsdValue, !isPassed);
    showIfPresent(m_Label4, !isPassed);
    const std::string background = m_rank < 2                      ? "slots_vip_information_left"
                                   : m_rank < StarDefine::MAX_RANK ? "slots_vip_information_middle"
                                                                   : "slots_vip_information_right";
    if (m_Pic_Bg) m_Pic_Bg->setPieceInfo(m_rank == star->getStarRank() ? background + "2" : background);
}
