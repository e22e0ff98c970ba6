#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class ActionEvent;

// What a game of the room has won. It waits until nothing covers the room: over the shop it would tear the player out
// of there.
class AwardBox : public MsgBoxBase {
  public:
    using MsgBoxBase::MsgBoxBase;

  private:
    bool makeWait(const EventCallback& newcomer) override;
    void onRoomClear(ActionEvent& event);

    int m_sceneId = 0;  // of the game
};
