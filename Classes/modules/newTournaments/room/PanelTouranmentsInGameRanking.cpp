/*
 * Places the player's picture on a vertical scale of the round's field and shades the part without
 * prizes. setData() runs on each new ranking, turns ranks into parts of the field between 0 and 1,
 * and showScale() turns those into pixels. A tap on the open button is only passed on as an event,
 * for the owner to act upon.
 */
#include "modules/newTournaments/room/PanelTouranmentsInGameRanking.h"

#include <algorithm>

#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/role/HandlerRole.h"
#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered =
    registerWindow<PanelTouranmentsInGameRanking, PanelParser>("PanelTouranmentsInGameRanking");

bool PanelTouranmentsInGameRanking::postAttachedFromXml() {
    bind(m_BtnOpen, "m_BtnOpen");
    bind(m_PicRankGraduation, "m_PicRankGraduation");
    if (bind(m_PicAwardRule, "m_PicRankGraduation/m_PicAwardRule")) {
        const Point& corner = m_PicAwardRule->getPosition();
        // The shade's full size has to be read here, before showScale() changes it; later sizes
        // are worked out from this one.
        m_fullShade = {corner.x, corner.y, m_PicAwardRule->getSize().width, m_PicAwardRule->getSize().height};
    }
    bind(m_BtnMyRank, "m_BtnMyRank");
    bind(m_PicHead, "m_BtnMyRank/m_PicHead");
    bind(m_LbRank, "m_BtnMyRank/m_LbRank");
    showIfPresent(m_LbRank, false);
    onClick(m_BtnOpen, &PanelTouranmentsInGameRanking::onOpen);
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_RANK_INFO,
                                                        this, &PanelTouranmentsInGameRanking::setData);
    return true;
}

void PanelTouranmentsInGameRanking::setData() {
    const auto* handler = HandlerNewTournaments::getInstance();
    const int64_t me = HandlerRole::getInstance()->getOrvId();
    if (m_PicHead) m_PicHead->setOrvId(me);
    HandlerNewTournaments::RankLine line;
    handler->getTournamentRoundRandkInfoByOrvId(me, line);
    const int players = handler->getCurRoundPlayerNum();
    const bool isPlaced = players > 0 && line.rank > 0;
    showIfPresent(m_LbRank, isPlaced);
    // Without a rank the whole scale is shaded and the picture stands at the bottom. Leaving here
    // also keeps partOf() from dividing by zero players.
    if (!isPlaced) return showScale(1, 1);
    const auto partOf = [players](int places) {
        return std::clamp(static_cast<float>(places) / static_cast<float>(players), 0.0F, 1.0F);
    };
    setTextIfPresent(m_LbRank, std::to_string(line.rank));
    // With 200 players, 50 winning places and rank 20, the lower 0.75 is shaded and the picture
    // stands at 0.1 from the top.
    showScale(1 - partOf(handler->getCurRound().roundValue), partOf(line.rank));
}

void PanelTouranmentsInGameRanking::showScale(float shadedPart, float myPart) {
    // The graduation needs no check of its own: the shade is found inside it.
    if (!m_PicAwardRule || !m_BtnMyRank) return;
    const float shaded = shadedPart * m_fullShade.height;
    m_PicAwardRule->setVisible(shaded > 0);
    m_PicAwardRule->setSize(m_fullShade.width, shaded);
    // Keeps the lower edge in place: a full shade 400 high at 10, cut to 300, moves down to 110.
    m_PicAwardRule->setPosition(m_fullShade.x, m_fullShade.y + m_fullShade.height - shaded);
    const float middle = m_PicRankGraduation->getPosition().y + myPart * m_PicRankGraduation->getSize().height;
    m_BtnMyRank->setPosition(m_BtnMyRank->getPosition().x, middle - m_BtnMyRank->getSize().height / 2);
}

void PanelTouranmentsInGameRanking::onOpen() {
    dispatchEvent(PanelTouranmentsInGameRankingEvent(PanelTouranmentsInGameRankingEvent::OPEN_RANKING_DETAILED_INFO));
}
