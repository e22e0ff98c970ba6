#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/MsgBoxPool.h"

// What the player has won in the ranking challenges, a line for each.
class MsgboxBillboardReward : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_COLLECT = 6 };

    MsgboxBillboardReward() : MsgBoxBase("ui/huds/1280x720/MsgBoxBillboardReward.xml") {}
    static MsgboxBillboardReward* getInstance();

    void setupUi(bool multi, const std::string& rewardText, const std::string& totalText);

    // A box for the caller alone, and back.
    static MsgboxBillboardReward* checkOutMsgBox() { return m_lMsgBox.checkOut(); }
    static bool checkInMsgBox(MsgboxBillboardReward* box) { return m_lMsgBox.checkIn(box); }

    void terminate() override;
    bool postAttachedFromXml() override;

  private:
    static inline MsgBoxPool<MsgboxBillboardReward> m_lMsgBox;

    Label* m_LbMultiRewardTitle = nullptr;
    Label* m_LbReward = nullptr;
};
