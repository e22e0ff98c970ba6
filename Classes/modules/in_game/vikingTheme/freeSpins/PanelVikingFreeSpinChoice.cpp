/*
 * Fills three buttons with the schemes that HandlerViking holds, and turns a click on one of them
 * into an event with its number of spins and its index. The texts are set when the layout is
 * attached and again whenever the player enters the game. Both show() and close() go through
 * reset(), so the window begins from the same position, alpha and scale however the last round of
 * animation ended.
 */
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinChoice.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<FreespinSchemeBtn, ButtonParser>("FreespinSchemeBtn");

bool FreespinSchemeBtn::postAttachedFromXml() {
    bind(m_LbSpinTime, "m_LbSpinTime");
    bind(m_LbLowBetMultiple, "m_LbLowBetMultiple");
    bind(m_LbHighBetMultiple, "m_LbHighBetMultiple");
    m_LbSpinTime->setFontName(FONT_NAME);
    m_LbSpinTime->setScale(1.1f);
    return true;
}

void FreespinSchemeBtn::updateBtnInfo(int spins, int lowMultiple, int highMultiple) {
    m_LbSpinTime->setText(formatTranslated("%d", spins));
    m_LbLowBetMultiple->setText(formatTranslated("%dX", lowMultiple));
    m_LbHighBetMultiple->setText(formatTranslated("%dX", highMultiple));
}

bool PanelVikingFreeSpinChoice::initialize() { return attachVikingLayout("PanelVikingFreeSpinChoice.xml", this); }

bool PanelVikingFreeSpinChoice::postAttachedFromXml() {
    bind(m_PanelMask, "m_PanelMask");
    bind(m_PanelControl, "m_PanelControl");
    bindRow(m_PanelControl, m_BtnScheme, "m_BtnScheme#0");
    bindRow(m_PanelControl, m_PanelEffectNode, "m_PanelEffectNode#0");
    bind(m_PanelBackBlowUpNode, "m_PanelBackBlowUpNode");
    // Must be read while the panel is still at rest, since reset() puts it back to this point.
    m_controlHome = m_PanelControl->getPosition();
    for (int i = 0; i < SCHEMES; ++i) {
        // The number that onBtnScheme() reads back, which lets one handler serve the three
        // buttons.
        m_BtnScheme[i]->setCustomData(i);
        onClick(m_BtnScheme[i], &PanelVikingFreeSpinChoice::onBtnScheme);
    }
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::ENTER_VIKING_GAME, this,
                                                &PanelVikingFreeSpinChoice::updateInfo);
    // The event tells of later entries, so the buttons are filled once here without waiting for
    // it.
    updateInfo();
    return true;
}

void PanelVikingFreeSpinChoice::show() {
    reset();
    m_isShow = true;
    UiSystem::getInstance()->showModalWindow(this);
}

void PanelVikingFreeSpinChoice::close() {
    // VikingFreeSpinATL asks for this flag in its update, and finishes when it finds it down.
    m_isShow = false;
    UiSystem::getInstance()->closeModalWindow(this);
    reset();
}

void PanelVikingFreeSpinChoice::reset() {
    m_PanelControl->setPosition(m_controlHome);  // it may have been closed while it shook
    for (auto* button : m_BtnScheme) {
        button->setAlpha(1);
        button->setScale(1);
    }
}

void PanelVikingFreeSpinChoice::updateInfo() {
    const auto& schemes = HandlerViking::getInstance()->getSchemes();
    // Stops at the shorter of the two: with 2 schemes the third button keeps the text it had, and
    // a fourth scheme would not be shown.
    for (int i = 0; i < std::ssize(schemes) && i < SCHEMES; ++i) {
        m_BtnScheme[i]->updateBtnInfo(schemes[i].freeSpins, schemes[i].lowMultiple, schemes[i].highMultiple);
    }
}

void PanelVikingFreeSpinChoice::controlAllMenuShowState(bool visible) {
    for (auto* button : m_BtnScheme) button->setVisible(visible);
}

void PanelVikingFreeSpinChoice::controlSingleMenuShowState(int index, bool visible) {
    showIfPresent(getFreespinSchemeBtnFromIndex(index), visible);
}

void PanelVikingFreeSpinChoice::onBtnScheme(ButtonEvent& event) {
    const int index = static_cast<IWindow*>(event.getEventDispatcher())->getCustomData();
    const auto& schemes = HandlerViking::getInstance()->getSchemes();
    // A button that has no scheme behind it sends nothing, for example the third one when there
    // are 2 schemes.
    if (index < std::ssize(schemes)) dispatchEvent(VikingFreeSpinChoiceEvent(schemes[index].freeSpins, index));
}
