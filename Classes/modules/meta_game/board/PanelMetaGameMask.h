#pragma once

#include "modules/meta_game/Sequences.h"
#include "ui/IWindow.h"

class PanelMetaGame;
class PanelMetaGameCard;

// Dims the board after a run. Copies of the cards that matter play on it.
class PanelMetaGameMask : public Panel {
  public:
    static const uint32_t ACTID_MASK_FADE_IN;
    static const uint32_t ACTID_MASK_FADE_OUT;
    static const uint32_t ACTID_SHOW_BOMB_ICON;

    using Panel::Panel;

    void setPanelMetaGame(PanelMetaGame* board) { m_board = board; }
    void fadeIn();
    void fadeOut();
    void playWinningIconAct(int cardId);
    void playBombIconExplodeAct(int cardId);
    void playShowBombIcon();  // the new ones
    void clear();

  private:
    PanelMetaGameCard* addCopyOf(int cardId);

    PanelMetaGame* m_board = nullptr;
    Sequences m_sequences;
};
