#pragma once

#include "custom_controls/CellList.h"
#include "modules/earn_coins/PanelEarnCoinsInfoCard.h"

class MsgBoxEvent;

struct PanelEarnCoinsEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string CLOSE_PANEL = "CLOSE_PANEL";
};

// The page of the bonus box that lists the ways to earn coins, and leads the player along them.
class PanelEarnCoins : public Panel {
  public:
    using Panel::Panel;

    void initEarnCoinsOrderInfoCard();
    void onEarnCardGoBtnClicked(int index);

    bool postAttachedFromXml() override;

  private:
    void onGo(PanelEarnCoinsInfoCardEvent& event) { onEarnCardGoBtnClicked(event.index); }
    void onRateBox(MsgBoxEvent& event);
    void onCoinsAwarded(HandlerEarnCoinsEvent& event);
    void countUp(SystemEvent& event);

    CellList<PanelEarnCoinsInfoCard> m_cards;
    int64_t m_coinsToCount = 0;
    float m_secondsToCount = 0;
};
