/*
 * Declares the box for an ended round and the pop-up that carries the round's id to it. The id is
 * looked up only when setupBox runs, so the round should still be known then.
 */
#pragma once

#include "modules/msg_box/PopUpATL.h"

class Label;

// The round in which the player has scored is over.
class MsgBoxTournamentEnd : public MsgBoxBase {
  public:
    MsgBoxTournamentEnd() : MsgBoxBase("ui/huds/1280x720/MsgboxTournamentEnd.xml") {}
    static MsgBoxTournamentEnd* getInstance();
    bool postAttachedFromXml() override;

    void setUI(int64_t roundId);

  private:
    void onGoToTournamentLobby();

    Label* m_LbTitle = nullptr;
};

class NewTournamentEndATL : public PopUpATL<NewTournamentEndATL, MsgBoxTournamentEnd, int64_t> {
    using PopUpATL::PopUpATL;
    void setupBox() override { box().setUI(m_info); }
};
