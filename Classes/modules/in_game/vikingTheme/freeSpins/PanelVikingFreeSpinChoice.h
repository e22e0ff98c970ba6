/*
 * Lets the player pick one of three schemes for the free spins, and reports the pick as an event.
 * The window hands out its mask, panel, buttons and effect nodes, so that a timeline from outside
 * can animate them while the window keeps the numbers and the clicks to itself. Buttons, effect
 * nodes and schemes share one index from 0.
 */
#pragma once

#include <array>

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/controls/Button.h"

class LabelBMFont;

struct VikingFreeSpinChoiceEvent : IEvent {
    inline static const std::string FREESPIN_SCHEME_BTN_CLICKED = "FREESPIN_SCHEME_BTN_CLICKED";

    VikingFreeSpinChoiceEvent(int spins, int index) : IEvent(FREESPIN_SCHEME_BTN_CLICKED), spins(spins), index(index) {}
    // Goes to the server with the request, while the index serves to find the button that pulses.
    int spins;
    int index;
};

// So many free spins, each with a bet multiple between two numbers.
class FreespinSchemeBtn : public Button {
  public:
    static constexpr const char* FONT_NAME = VIKING_NUMBER_FONT;

    using Button::Button;
    bool postAttachedFromXml() override;

    void updateBtnInfo(int spins, int lowMultiple, int highMultiple);

  private:
    LabelBMFont* m_LbSpinTime = nullptr;
    Label* m_LbLowBetMultiple = nullptr;
    Label* m_LbHighBetMultiple = nullptr;
};

// The player chooses how to play the free spins.
class PanelVikingFreeSpinChoice : public VikingDialog {
  public:
    // The layout has to hold as many buttons and effect nodes, as the buttons are used without a
    // test for null.
    static constexpr int SCHEMES = 3;

    static PanelVikingFreeSpinChoice* getInstance() { return oneForTheScene<PanelVikingFreeSpinChoice>(); }
    bool initialize();
    bool postAttachedFromXml() override;

    void show();
    void close();
    void reset();
    bool isShow() const { return m_isShow; }
    void updateInfo();
    void controlAllMenuShowState(bool visible);
    void controlSingleMenuShowState(int index, bool visible);

    FreespinSchemeBtn* getFreespinSchemeBtnFromIndex(int index) const { return windowAt(m_BtnScheme, index); }
    Panel* getSchemeBtnEffectNode(int index) const { return windowAt(m_PanelEffectNode, index); }
    Panel* getPanelMask() const { return m_PanelMask; }
    Panel* getPanelControl() const { return m_PanelControl; }
    Panel* getBackBlowUpNode() const { return m_PanelBackBlowUpNode; }

  private:
    void onBtnScheme(ButtonEvent& event);

    Panel* m_PanelMask = nullptr;
    Panel* m_PanelControl = nullptr;
    // Where the panel rests; a shake that is cut short leaves it elsewhere until reset().
    Point m_controlHome;
    std::array<FreespinSchemeBtn*, SCHEMES> m_BtnScheme{};
    std::array<Panel*, SCHEMES> m_PanelEffectNode{};
    Panel* m_PanelBackBlowUpNode = nullptr;
    bool m_isShow = false;
};
