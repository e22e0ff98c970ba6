#pragma once

#include <memory>
#include <vector>

#include "custom_controls/TemplateCell.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/newTournaments/TournamentThemeIcon.h"

class ClipPanel;
class ProgressBarH;
class TimeLine;

// A tournament in the list: its round, and its first theme, from behind which the others can be pulled out.
class TouranmentsThemeTemplate : public TemplateCell<TouranmentsThemeTemplate> {
  public:
    using TemplateCell::TemplateCell;
    ~TouranmentsThemeTemplate() override;
    bool postAttachedFromXml() override;

    void setTouranmentsRoundData(const HandlerNewTournaments::Tournament& tournament, const TournamentRound& round);
    void updateRoundData(const TournamentRound& round);
    void updateEndTime();
    void updateLocks();
    void resetUI();  // only the first theme is seen

  private:
    void addIcons(const std::vector<int32_t>& themeIds);
    void onThemeIconClicked(ButtonEvent& event);
    void onStretch() { slide(false); }
    void onShrink() { slide(true); }
    void slide(bool isShrinking);
    void endSlide();
    void enableOtherIcons() { setOtherIconsEnabled(true); }
    void disableOtherIcons() { setOtherIconsEnabled(false); }
    void setOtherIconsEnabled(bool enabled);

    Label* m_LbTitle = nullptr;
    IWindow* m_PicTouranmentsInfo = nullptr;
    Label* m_LbPrize = nullptr;
    ProgressBarH* m_ProgressTime = nullptr;
    Label* m_LbTime = nullptr;
    Label* m_LbPlayerNum = nullptr;
    ClipPanel* m_PanelThemeCont = nullptr;
    IWindow* m_PicThemeContBg = nullptr;
    Panel* m_PanelThemeIconCont = nullptr;
    Button* m_BtnStretch = nullptr;
    Label* m_LbThemeNum = nullptr;
    Button* m_BtnShrink = nullptr;

    TournamentRound m_round;
    std::unique_ptr<TournamentThemeIcon> m_iconPrototype;  // null when the layout lacks a part of the themes' drawer
    std::vector<TournamentThemeIcon*> m_icons;
    Point m_stretchBase;
    Size m_closedSize;
    Size m_openSize;
    LivePtr<TimeLine> m_slide;
};
