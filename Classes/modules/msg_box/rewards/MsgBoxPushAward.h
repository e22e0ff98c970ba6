#pragma once

#include "messages/GiftMessages.h"
#include "modules/msg_box/MsgBoxBase.h"

// Coins for coming back at a notification. However it closes, they are claimed.
class MsgBoxPushAward : public MsgBoxBase {
  public:
    MsgBoxPushAward() : MsgBoxBase("ui/huds/1280x720/MsgBoxPushAward.xml") {}
    static MsgBoxPushAward* getInstance();

    void setUi(int64_t coins);  // of the reward that came last
    void setUi(int64_t coins, const MsgNotifyPushRewardInfo& reward);

    bool postAttachedFromXml() override;
    void onClose() override;

  private:
    Label* m_LbAwardDes = nullptr;
    MsgNotifyPushRewardInfo m_reward;
};
