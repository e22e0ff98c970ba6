/*
 * Counts down the time left to return to a match. Showing the box starts a one-second timer, each
 * tick redraws the time from HandlerPvp, and the box closes itself when none is left.
 */
#include "modules/msg_box/pvp/MsgBoxPvpRepeatEnter.h"

#include <utility>

#include "modules/pvp/HandlerPvp.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxPvpRepeatEnter* MsgBoxPvpRepeatEnter::getInstance() { return onlyOne<MsgBoxPvpRepeatEnter>(); }

bool MsgBoxPvpRepeatEnter::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbRemainTime, "m_PanelContent/m_LbRemainTime");
    bindButton("m_BtnStart", MsgBoxEvent::BUTTON_OK);
    HandlerPvp::getInstance()->registerEvent(HandlerPvpEvent::PVP_RESET, this, &MsgBoxPvpRepeatEnter::onClose);
    return true;
}

void MsgBoxPvpRepeatEnter::onShow() {
    // Scheduled before the first draw, because updateTime may close the box at once and the timer
    // id must be known by then.
    m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &MsgBoxPvpRepeatEnter::onTimer, 1.0f);
    updateTime();
}

void MsgBoxPvpRepeatEnter::onClose() {
    // Clears the id while handing it over, so a second call cannot cancel the same timer again.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
}

void MsgBoxPvpRepeatEnter::updateTime() {
    const int seconds = HandlerPvp::getInstance()->getRepetEnterRemainSeconds();
    if (seconds == 0) close();
    setTextIfPresent(m_LbRemainTime, formatText("%02d:%02d", seconds / 60, seconds % 60));
}
