#pragma once

#include "modules/lobby/Shine.h"
#include "ui/IWindow.h"

class Button;
class Label;
class PanelSocietyBar;
class Picture;

// The part of the social bar that is always seen: the way to the tournaments and back, the time bonus, and the ways to
// more coins.
class SocietyFunctionBar : public Panel {
  public:
    static const uint32_t NORMAL_EARNCOIN_ACTION;

    using Panel::Panel;

    bool postAttachedFromXml() override;

    void setParentWindow(PanelSocietyBar* bar) { m_parentWindow = bar; }
    void setParentShade(Panel* shade);  // a touch on it closes the parent
    void updateUi();                    // by the lobby's view and page
    void changeTournamentBtnState(bool showsTournaments);
    void resetQvaPromotoinTip();

  private:
    void bindTimeBonus();
    void bindCoinButtons();
    void listen();
    void showViewButtons(bool tournaments, bool back);
    void updateTournamentLogo();
    void updateEarnCoins();
    void updateQvaPromotion();

    void onShadeTouched(IEvent& event);
    void onShadeReleased(IEvent& event);
    void onTournaments();
    void onBack();
    void onEarnCoins();
    void onOffers();
    void onQvaPromotion();

    PanelSocietyBar* m_parentWindow = nullptr;
    Button* m_BtnTournaments = nullptr;
    Picture* m_PicNew = nullptr;
    Button* m_BtnBack = nullptr;
    Button* m_BtnEarnCoins = nullptr;
    Label* m_LbEarnCoinsNum = nullptr;
    Button* m_BtnQvapromotion = nullptr;
    Label* m_LbQvapromotionNum = nullptr;

    bool m_isBusy = false;  // a page is being turned
    Shine m_earnCoinsShine{NORMAL_EARNCOIN_ACTION};
};
