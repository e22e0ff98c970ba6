#pragma once

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "modules/msg_box/PopUpATL.h"

class DailyPvpNoticeMsgATL : public PopUpATL<DailyPvpNoticeMsgATL, MsgBoxDailyPvpNotice> {
    using PopUpATL::PopUpATL;

    // The lobby queues one each time it is entered until the box has been seen.
    void onStart() override {
        if (!HandlerDailyPvp::getInstance()->isShowedDailyPvpNotice()) PopUpATL::onStart();
    }
};

class DailyPvpRewardMsgATL : public PopUpATL<DailyPvpRewardMsgATL, MsgBoxDailyPvpReward, MsgDailyPvpRankAward> {
    using PopUpATL::PopUpATL;
    void setupBox() override { box().setupUi(m_info.rank, m_info.coins); }
    void onReported(uint32_t /*code*/) override { HandlerDailyPvp::getInstance()->requestGetDailyPvpDailyAward(); }
};
