#pragma once

#include <map>
#include <memory>

#include "custom_controls/CellList.h"
#include "custom_controls/PanelWithSpinner.h"
#include "modules/newTournaments/lobby/TouranmentsThemeTemplate.h"

// The heads of the columns, above the rounds that the player has a place in and above the others.
class TouranmentsThemeTitle : public TemplateCell<TouranmentsThemeTitle> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    void setData(bool isMyPlace);

  private:
    Label* m_LbPlayers = nullptr;
    Label* m_LbMyPlace = nullptr;
};

// A row for each tournament. A row lives as long as its round, so that it stays stretched while the list is renewed.
class PanelTouranmentsThemeList : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void requestList();
    void resetUI();

  private:
    using Rows = std::vector<TouranmentsThemeTemplate*>;

    void setTouranmentsListData();
    void addGroup(TouranmentsThemeTitle& title, const Rows& rows);
    void onAllRounds();
    void onTime();
    void onThemesUnlocked();
    void onReset();

    CellList<TouranmentsThemeTemplate> m_list;
    // The container only borrows these.
    std::unique_ptr<TouranmentsThemeTitle> m_myPlaceTitle;
    std::unique_ptr<TouranmentsThemeTitle> m_playersTitle;
    std::map<int64_t, std::unique_ptr<TouranmentsThemeTemplate>> m_rows;
};
