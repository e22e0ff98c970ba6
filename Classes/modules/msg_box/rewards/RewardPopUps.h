/*
 * Declares the pop-ups for push awards and ranking prizes. The first leaves its box and info to
 * PopUpATL, the second brings a pooled box and keeps the prizes until setupBox writes them.
 */
#pragma once

#include "messages/RankMessages.h"
#include "modules/msg_box/PopUpATL.h"
#include "modules/msg_box/rewards/MsgBoxPushAward.h"

class PushAwardMsgATL : public PopUpATL<PushAwardMsgATL, MsgBoxPushAward, MsgNotifyPushRewardInfo> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
};

// The prizes of the ranking challenges, in a box of its own.
class TournamentRewardMsgATL : public MsgBoxATL {
  public:
    using INFO_tag = std::vector<MsgGiveReward::RANK_REWARD_INFO_tag>;

    // The constructor is private, so these objects come from here, on the heap.
    static TournamentRewardMsgATL* createATL(const std::string& name, const INFO_tag& rewards) {
        return new TournamentRewardMsgATL(name, rewards);
    }

  private:
    TournamentRewardMsgATL(const std::string& name, INFO_tag rewards);
    ~TournamentRewardMsgATL() override;
    void setupBox() override;
    void onReported(uint32_t code) override;

    const INFO_tag m_rewards;
};
