#pragma once

#include <array>

#include "custom_controls/PanelWithSpinner.h"
#include "modules/billboard/PanelBillboardChildCont.h"

class Picture;
class TabBar;

// A main tab of the billboard: the three rankings of one kind, and the time that is left of the one on show.
class PanelBillboardContent : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void setRankingType(RANKING_KIND kind);
    void showChildBillboard(RANKING_KIND kind) { requestRankInfo(kind); }
    void requestRankInfo(RANKING_KIND kind);
    void updateCountDown();
    void setRankAwardRuleInfo();
    void setRankAwardEventsLogo();

  private:
    static constexpr int PERIODS = 3;

    static int getRankType(RANKING_KIND kind, int period);  // 0 for what is no period
    void showRanking(int period);
    void onRankList(IEvent& event);
    void onRequestIgnored();
    void onSubTabChanged();
    void onViewPrizes();
    void onReset();
    void updateRankAwardEventsState();

    Label* m_LbHour = nullptr;
    Label* m_LbMinute = nullptr;
    Label* m_LbSecond = nullptr;
    IWindow* m_BtnViewprizes = nullptr;
    Picture* m_PicEventsLogo = nullptr;
    std::array<PanelBillboardChildCont*, PERIODS> m_rankings{};
    std::array<bool, PERIODS> m_isTold{};  // since the login
    TabBar* m_TabBarExpChildMenu = nullptr;
    RANKING_KIND m_kind = RANKING_EXP;
    int m_period = HandlerTournament::PERIOD_HOUR;  // the sub-tab
};
