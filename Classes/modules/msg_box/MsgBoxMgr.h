#pragma once

#include <deque>
#include <vector>

#include "events/IEventDispatcher.h"
#include "modules/msg_box/MsgBoxBase.h"

class MsgBoxMgrEvent : public IEvent {
  public:
    inline static const std::string NOT_ABOUT_LEVEL_MSGBOX =
        "NOT_ABOUT_LEVEL_MSGBOX";  // no level-up box waits any more
    using IEvent::IEvent;
};

// Makes every box of the game at the start, and lets those wait that must not pile up.
class MsgBoxMgr : public IEventDispatcher {
  public:
    using GET_BOX = MsgBoxBase* (*)();

    static MsgBoxMgr* getInstance();

    void setMsgBoxes(const std::vector<GET_BOX>& boxes) { m_boxes = boxes; }
    // False at the first box without a layout; those behind it are not made.
    bool initialize();
    void terminate();

    template <class Listener, class Owner>
    void addShowMsgBox(MsgBoxBase* box, Listener* owner, void (Owner::*handler)(MsgBoxEvent&)) {
        addShowMsgBox(box, EventCallback(owner, handler));
    }
    // A box that need not wait is shown at once.
    void addShowMsgBox(MsgBoxBase* box, const EventCallback& callback);
    // For whoever showed it, when it has closed: the next one may come.
    void removeShowMsgBox(MsgBoxBase* box);
    bool showLevelUpMsgBox();
    bool isNotAboutLevelUpMsgbox() const;

  private:
    void onResetGame(IEvent& event) { m_queue.clear(); }

    std::vector<GET_BOX> m_boxes;
    std::deque<MsgBoxBase*> m_queue;
};
