#pragma once

#include "modules/in_game/windows/SceneGame.h"

class SpecialGameRoom;
class SpecialPayTable;

// The screen of a special theme: its own room under the common spin bar.
class SceneSpecialGame : public SceneGame {
  public:
    ~SceneSpecialGame() override;
    bool initialize() override;  // false when the theme's package has no room

  protected:
    // Both are its own from now on. Without a table of its own a theme has the spin bar's.
    SceneSpecialGame(SpecialGameRoom* room, SpecialPayTable* payTable);

    IWindow* createRoom() override;

  private:
    SpecialGameRoom* m_room;
    LivePtr<SpecialPayTable> m_payTable;
};
