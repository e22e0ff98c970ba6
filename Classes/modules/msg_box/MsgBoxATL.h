#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "timeline/TimeLine.h"

// Shows a message box and ends when it closes.
class MsgBoxATL : public TimeLine {
  protected:
    MsgBoxATL(MsgBoxBase* box, const std::string& name) : TimeLine(name), m_box(box) {}

    virtual void setupBox() = 0;
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_box->isShown(); }
    void onAbort() override { m_box->close(); }

  private:
    MsgBoxBase* m_box;
};
