#pragma once

#include <array>

#include "custom_controls/CellList.h"
#include "custom_controls/PanelWithSpinner.h"
#include "modules/newTournaments/TournamentThemeIcon.h"

// Two themes, side by side.
class ChoseGameListCell : public TemplateCell<ChoseGameListCell> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    void setCellData(int themeA, int themeB);  // 0 for none

  private:
    void onIcon(ButtonEvent& event);
    void updateLocks();

    std::array<TournamentThemeIcon*, 2> m_icons{};
};

// The themes in which the player's round is played.
class TournmentsSwitchGame : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void requestRoundThemeInfo();
    void reset();

  private:
    bool showThemes();  // false when the list of tournaments lacks the round
    void onTournamentList();

    CellList<ChoseGameListCell> m_list;
    int64_t m_shownRoundId = 0;
};
