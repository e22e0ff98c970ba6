/*
 * Stores the star rank, points and benefits that arrive in three server messages, and raises an
 * event after each so that panels can read the new values from here.
 */
#include "modules/star/HandlerStar.h"

#include "utils/OnlyOne.h"

HandlerStar* HandlerStar::getInstance() { return onlyOne<HandlerStar>(); }

bool HandlerStar::initialize() {
    subscribe(&HandlerStar::onMsgStarExpUpdate);
    subscribe(&HandlerStar::onMsgStarRankInfo);
    subscribe(&HandlerStar::onMsgStarBenefitInfo);
    return true;
}

bool HandlerStar::reset() {
    m_isRankInfoInitialized = m_isBenefitInfoInitialized = false;
    m_benefits.clear();
    return true;
}

int HandlerStar::getTotalExpOfRank(int rank) const {
    // Ranks count from 1 and the array from 0: rank 3 reads m_rankExp[2].
    return rank >= 1 && rank <= StarDefine::MAX_RANK ? m_rankExp[rank - 1] : 0;
}

int HandlerStar::getBenefitPercent(int type) const {
    const auto found = m_benefits.find(type);
    // 100 percent leaves an amount as it is, so an unknown benefit changes nothing.
    return found == m_benefits.end() ? 100 : found->second.getBenefitPercent(m_starRank);
}

void HandlerStar::onMsgStarExpUpdate(const MsgStarExpUpdate& message) {
    // Compared before the old rank is overwritten. Both values are stored before either event goes
    // out, so listeners never see a new rank with old points.
    bool rankChanged = m_starRank != message.starRank;
    m_starRank = message.starRank;
    m_starExp = message.starExp;
    if (rankChanged) dispatchEvent(HandlerStarEvent(HandlerStarEvent::STAR_RANK_UPDATE));
    dispatchEvent(HandlerStarEvent(HandlerStarEvent::STAR_EXP_UPDATE));
}

void HandlerStar::onMsgStarRankInfo(const MsgStarRankInfo& message) {
    m_rankExp = message.rankExp;
    m_isRankInfoInitialized = true;
    dispatchEvent(HandlerStarEvent(HandlerStarEvent::STAR_RANK_INFO));
}

void HandlerStar::onMsgStarBenefitInfo(const MsgStarBenefitInfo& message) {
    // Each message replaces the whole set.
    m_benefits.clear();
    for (auto& benefit : message.benefits) {
        if (!isSupportedBenefit(benefit.benefitType)) continue;
        m_benefits.insert({benefit.benefitType, {benefit.benefitType, benefit.valueKind, benefit.values}});
    }
    m_isBenefitInfoInitialized = true;
    dispatchEvent(HandlerStarEvent(HandlerStarEvent::STAR_BENEFIT_INFO));
}
