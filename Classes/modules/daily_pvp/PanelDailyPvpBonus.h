/*
 * Declares the card board, with its fifteen cells, and the screen that hosts it. The screen keeps
 * no state of its own: entering, leaving and terminating are passed on to the one panel instance,
 * which holds the cells, the chosen card and the picking flag.
 */
#pragma once

#include <array>

#include "particles/MovieClipParticle.h"
#include "ui/IScreen.h"

class Button;
class Label;
class MsgBoxEvent;
class Picture;

// The board of the daily tournament's card game: the player turns cards for as long as the server lets him.
class PanelDailyPvpBonus : public Panel {
  public:
    static PanelDailyPvpBonus* getInstance();
    ~PanelDailyPvpBonus() override;
    bool initialize();
    // Terminating only resets the board; the instance itself stays, and getInstance() goes on
    // serving it.
    void terminate() { reset(); }
    bool postAttachedFromXml() override;

    void onEnterScreen();
    void onExitScreen();
    void reset();

  private:
    struct BONUS_OPER_CELL_tag {
        Picture* picture = nullptr;
        Button* button = nullptr;
        Label* label = nullptr;
        // The windows above are plain pointers that a cell doesn't release, while the two
        // particles are counted references, kept alive for as long as the cell holds them.
        engine::RefPtr<MovieClipParticle> back;
        engine::RefPtr<MovieClipParticle> bubble;
    };

    PanelDailyPvpBonus();
    void initGameIcon();
    void resetGameIcon();
    void onSelectBtnClicked(ButtonEvent& event);
    void onSelectCardRet();
    void endWithoutPicks();
    void actShowResult(ActionEvent& event);
    void actBubbling(ActionEvent& event);
    void showSelectedValue(ActionEvent& event);
    void actEnd(ActionEvent& event);
    void onBackToSlotsBtnClicked(MsgBoxEvent& event);
    bool hasPickLeft() const;

    const uint32_t m_actionId;
    std::array<BONUS_OPER_CELL_tag, 15> m_cells;
    std::string m_folder;
    int m_chosen = 0;
    bool m_mayPick = true;  // no card is being turned
};

class SceneDailyPvpBonus : public IScreen {
  public:
    bool initialize() override;
    void terminate() override { PanelDailyPvpBonus::getInstance()->terminate(); }
    void onExitScreen() override { PanelDailyPvpBonus::getInstance()->onExitScreen(); }
    void onEnterScreen() override { PanelDailyPvpBonus::getInstance()->onEnterScreen(); }
};
