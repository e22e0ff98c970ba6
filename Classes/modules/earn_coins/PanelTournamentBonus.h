#pragma once

#include <array>
#include <vector>

#include "messages/TournamentMessages.h"
#include "ui/IWindow.h"

class Label;
class ProgressBarH;

struct PanelTournamentBonusEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string BUTTON_CLICKED = "BUTTON_CLICKED";
};

// A page of the bonus box: five gifts for finished tournament rounds, claimed one after the other.
class PanelTournamentBonus : public Panel {
  public:
    using Gift = MsgTournamentGiftInfoRet::TOURNAMENT_ROUNDS_GIFT_tag;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setupUi(int roundsFinished, const std::vector<Gift>& gifts);
    void clear();  // until the next player's steps are told

  private:
    struct Step {
        Label* count = nullptr;
        IWindow* claim = nullptr;
        IWindow* over = nullptr;
        Label* coins = nullptr;  // the last step has the wheel instead
        Gift gift;
    };

    void onClaim(ButtonEvent& event);
    void onStart();

    IWindow* m_BtnStart = nullptr;
    ProgressBarH* m_ProgressBar = nullptr;
    std::array<Step, 5> m_steps;
};
