/*
 * Turns rewards told as an item and a count into coins and fills the boxes that show them. A push
 * award passes its amount on with its info, while tournament prizes become numbered lines in a box
 * checked out of the pool. That box is held from the constructor to the destructor.
 */
#include "modules/msg_box/rewards/RewardPopUps.h"

#include "modules/billboard/HandlerTournament.h"
#include "modules/item/HandlerItem.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/rewards/MsgboxBillboardReward.h"
#include "utils/Localization.h"

namespace {

// The item's param is the worth of one piece: a param of 500 and a count of 3 make 1500.
int64_t getWorth(int itemId, int64_t count) {
    return AmountText::times(HandlerItem::getInstance()->getItemParam(itemId), count);
}

}  // namespace

// In this message rewardValue is the item id and rewardCoins the count.
void PushAwardMsgATL::setupBox() { box().setUi(getWorth(m_info.rewardValue, m_info.rewardCoins), m_info); }

TournamentRewardMsgATL::TournamentRewardMsgATL(const std::string& name, INFO_tag rewards)
    : MsgBoxATL(MsgboxBillboardReward::checkOutMsgBox(), name), m_rewards(std::move(rewards)) {}

TournamentRewardMsgATL::~TournamentRewardMsgATL() {
    MsgboxBillboardReward::checkInMsgBox(static_cast<MsgboxBillboardReward*>(getBox()));
}

void TournamentRewardMsgATL::setupBox() {
    std::string lines;
    int64_t total = 0;
    int number = 0;
    for (const auto& reward : m_rewards) {
        const int64_t coins = getWorth(reward.itemId, reward.itemCount);
        // The sum stops at the limit of its type instead of wrapping to a negative total.
        total = saturatedSum(total, coins);
        lines += formatTranslated("%d. %s Rank %d,%s Coins!\n", ++number,
                                  HandlerTournament::getInstance()->getRankAwardTitle(reward.rankType), reward.rank,
                                  AmountText::whole(coins));
    }
    const bool hasSeveral = m_rewards.size() > 1;
    const std::string summary =
        hasSeveral ? formatTranslated("You won a total of %s coins!", AmountText::whole(total)) : "";
    static_cast<MsgboxBillboardReward*>(getBox())->setupUi(hasSeveral, lines, summary);
}

// The reward is requested whatever code the box reports.
void TournamentRewardMsgATL::onReported(uint32_t /*code*/) { HandlerMise::getInstance()->requestGiveReward(1); }
