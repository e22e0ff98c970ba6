#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "utils/TimerDispatcher.h"

class Label;

// The way back into the match that the connection was lost from, for as long as the server holds the seat.
class MsgBoxPvpRepeatEnter : public MsgBoxBase {
  public:
    MsgBoxPvpRepeatEnter() : MsgBoxBase("ui/huds/1280x720/MsgBoxPvpRepeatEnter.xml") {}
    static MsgBoxPvpRepeatEnter* getInstance();
    bool postAttachedFromXml() override;
    bool onKeyPressed(int /*key*/) override { return false; }
    void onShow() override;
    void onClose() override;

    void setupUi() {}
    void updateTime();

  private:
    void onTimer(const TimerDispatcher::TIMER_INFO* /*timer*/) { updateTime(); }

    Label* m_LbRemainTime = nullptr;
    int m_timer = 0;
};
