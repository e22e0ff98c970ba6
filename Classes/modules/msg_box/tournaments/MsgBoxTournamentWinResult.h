/*
 * Declares the box for a won prize and the pop-up that brings it up. The pop-up holds a
 * TournamentPrize and spreads its fields over the arguments of setUI when the box is set up.
 */
#pragma once

#include "modules/msg_box/PopUpATL.h"

class Label;
class Picture;

// The player's place in a round has won a prize.
class MsgBoxTournamentWinResult : public MsgBoxBase {
  public:
    MsgBoxTournamentWinResult() : MsgBoxBase("ui/huds/1280x720/MsgboxTournamentWinResult.xml") {}
    static MsgBoxTournamentWinResult* getInstance();
    bool postAttachedFromXml() override;

    void setUI(int durationSeconds, int rank, int64_t prize, int themeId);

  private:
    Label* m_LbTitle = nullptr;
    Label* m_LbRank = nullptr;
    Label* m_LbPrize = nullptr;
    Picture* m_PicThemeId = nullptr;
};

// Bundles the four values into one, as PopUpATL takes a single info type.
struct TournamentPrize {
    int durationSeconds = 0;
    int rank = 0;
    int64_t coins = 0;
    int themeId = 0;
};

class NewTournamentAwardATL : public PopUpATL<NewTournamentAwardATL, MsgBoxTournamentWinResult, TournamentPrize> {
    using PopUpATL::PopUpATL;
    void setupBox() override { box().setUI(m_info.durationSeconds, m_info.rank, m_info.coins, m_info.themeId); }
};
