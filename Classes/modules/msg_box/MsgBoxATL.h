#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "timeline/TimeLine.h"

// Shows a message box, and ends when that reports a button or is gone. It never leaves the box open.
class MsgBoxATL : public TimeLine {
  protected:
    MsgBoxATL(MsgBoxBase* box, const std::string& name) : TimeLine(name), m_box(box) {}

    virtual void setupBox() {}
    virtual void onReported(uint32_t /*code*/) {}  // the box has closed; what is done here may end the timeline's life
    MsgBoxBase* getBox() const { return m_box; }

    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_running && m_box->isShown(); }
    void onAbort() override;

  private:
    void onMsgBox(MsgBoxEvent& event);

    MsgBoxBase* m_box;
    bool m_running = false;
};
