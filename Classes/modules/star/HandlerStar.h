/*
 * Holds the player's star rank and the benefits of each rank for the rest of the game to read.
 * Three private message handlers fill it, and the events tell listeners which part is new. Rank
 * costs and benefits each have a flag that says whether they have arrived, and reset() lowers
 * both.
 */
#pragma once

#include <map>

#include "messages/StarMessages.h"
#include "modules/star/StarDefine.h"
#include "net/IMsgHandler.h"

// Carries only its id; a listener reads the values from HandlerStar.
struct HandlerStarEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string STAR_RANK_UPDATE = "STAR_RANK_UPDATE";
    inline static const std::string STAR_EXP_UPDATE = "STAR_EXP_UPDATE";
    inline static const std::string STAR_RANK_INFO = "STAR_RANK_INFO";
    inline static const std::string STAR_BENEFIT_INFO = "STAR_BENEFIT_INFO";
};

// The star rank of players who buy, and what it brings them.
class HandlerStar : public IMsgHandler {
  public:
    using Benefits = std::map<int, StarDefine::STAR_BENEFIT_tag>;  // by type

    static HandlerStar* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    int getStarRank() const { return m_starRank; }  // 1 to 5; 0 until the server tells it
    int getStarExp() const { return m_starExp; }
    bool isInitialized() const { return m_isRankInfoInitialized; }
    bool isRankInfoInitialized() const { return m_isRankInfoInitialized; }
    int getTotalExpOfRank(int rank) const;  // 0 for a rank that isn't there
    // 0 until the costs arrive, so a check of rank <= getRankExpNum() also tells whether there is
    // a cost to show.
    int getRankExpNum() const { return m_isRankInfoInitialized ? StarDefine::MAX_RANK : 0; }

    static bool isSupportedBenefit(int type) {
        return type >= StarDefine::BT_COINS_PACKAGES && type <= StarDefine::BT_BONUS_GEMS;
    }
    bool isBenefitInfoInitialized() const { return m_isBenefitInfoInitialized; }
    // operator[] adds an empty entry for a type that isn't there, which is why this can't be
    // const; getBenefitPercent() looks without adding.
    const StarDefine::STAR_BENEFIT_tag& getBenefit(int type) { return m_benefits[type]; }
    int getBenefitPercent(int type) const;  // at the player's rank; amounts are reckoned with this, never with the rate
    int getBenefitsNum() const { return static_cast<int>(m_benefits.size()); }
    const Benefits& getStarBeneFitData() const { return m_benefits; }

  private:
    void onMsgStarExpUpdate(const MsgStarExpUpdate& message);
    void onMsgStarRankInfo(const MsgStarRankInfo& message);
    void onMsgStarBenefitInfo(const MsgStarBenefitInfo& message);

    int m_starRank = 0;
    int m_starExp = 0;
    // Indexed by rank - 1, and meaningful only while m_isRankInfoInitialized is set.
    std::array<int32_t, StarDefine::MAX_RANK> m_rankExp{};
    Benefits m_benefits;
    bool m_isRankInfoInitialized = false;
    bool m_isBenefitInfoInitialized = false;
};
