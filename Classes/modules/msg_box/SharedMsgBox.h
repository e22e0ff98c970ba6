#pragma once

#include <deque>
#include <functional>

#include "modules/msg_box/MsgBoxBase.h"

// A box that anybody may fill and show at any time. While its owner waits for the answer it is not written over: the
// newcomer's turn comes when it has closed.
class SharedMsgBox : public MsgBoxBase {
  public:
    using MsgBoxBase::MsgBoxBase;

    void terminate() override;

  protected:
    void fill(std::function<void()> contents);
    void resize(float height);

  private:
    struct Newcomer {
        std::function<void()> contents;
        EventCallback callback;
    };

    bool makeWait(const EventCallback& newcomer) override;
    void showNext();
    void forgetNewcomers();

    std::function<void()> m_nextContents;  // until it is known whose they are
    std::deque<Newcomer> m_newcomers;
};
