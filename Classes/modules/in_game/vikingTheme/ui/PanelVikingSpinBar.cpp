/*
 * Binds the buttons and labels of the spin bar and turns clicks into events. The game loop answers
 * by calling the setters, which enable, show or fill the controls. Only the pay table is dealt
 * with here, without an event: the bar makes it, shows it and deletes it.
 */
#include "modules/in_game/vikingTheme/ui/PanelVikingSpinBar.h"

#include "modules/in_game/vikingTheme/ui/VikingPayTable.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/controls/Button.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelVikingSpinBar, PanelParser>("PanelVikingSpinBar");

// The pay table holds a reference to this bar, so it must not outlive it. If none was made, the
// pointer is null and delete does nothing.
PanelVikingSpinBar::~PanelVikingSpinBar() { delete m_payTable.get(); }

bool PanelVikingSpinBar::postAttachedFromXml() {
    bind(m_BtnAutoSpin, "m_BtnAutoSpin");
    bind(m_LbAuto, "m_BtnAutoSpin/m_LbAuto");
    bind(m_LbSpin, "m_BtnAutoSpin/m_LbSpin");
    bind(m_LbStop, "m_BtnAutoSpin/m_LbStop");
    bind(m_BtnBet, "m_BtnBet");
    bind(m_BtnPayTable, "m_BtnPayTable");
    bind(m_BtnMaxBet, "m_BtnMaxBet");
    bind(m_BtnGamble, "m_BtnGamble");
    bind(m_BtnSpin, "m_BtnSpin");
    bind(m_BtnStop, "m_BtnStop");
    bind(m_LbTotalBet, "m_LbTotalBet");
    bind(m_LbWinValue, "m_LbWinValue");
    onClick(m_BtnAutoSpin, &PanelVikingSpinBar::onBtnAutoSpin);
    onClick(m_BtnBet, &PanelVikingSpinBar::onBtnBet);
    onClick(m_BtnPayTable, &PanelVikingSpinBar::onBtnPayTable);
    onClick(m_BtnMaxBet, &PanelVikingSpinBar::onBtnMaxBet);
    onClick(m_BtnGamble, &PanelVikingSpinBar::onBtnGamble);
    onClick(m_BtnSpin, &PanelVikingSpinBar::onBtnSpin);
    onClick(m_BtnStop, &PanelVikingSpinBar::onBtnStop);
    setAutoSpinBtn(false);
    setNormalSpinBtn(true);
    return true;
}

void PanelVikingSpinBar::setBetInfo(const BET_INFO_tag& info) {
    // The whole record is kept because the pay table reads the total from it later.
    m_betInfo = info;
    m_LbTotalBet->setText(formatVikingCoins(info.totalBet));
}

// Changes whether buttons can be pressed, not whether they are seen. The stop button is left out:
// enableStopBtn() and onBtnStop() govern it.
void PanelVikingSpinBar::setBtnState(bool bet, bool payTable, bool maxBet, bool gamble, bool spin, bool autoSpin) {
    m_BtnBet->setEnable(bet);
    m_BtnPayTable->setEnable(payTable);
    m_BtnMaxBet->setEnable(maxBet);
    m_BtnGamble->setEnable(gamble);
    m_BtnSpin->setEnable(spin);
    m_BtnAutoSpin->setEnable(autoSpin);
}

void PanelVikingSpinBar::setAutoSpinBtn(bool on) {
    m_LbAuto->setVisible(!on);
    m_LbSpin->setVisible(!on);
    m_LbStop->setVisible(on);
}

void PanelVikingSpinBar::setNormalSpinBtn(bool normal) {
    // The two are switched together, so that one of them is on show.
    m_BtnSpin->setVisible(normal);
    m_BtnStop->setVisible(!normal);
}

void PanelVikingSpinBar::enableStopBtn() { m_BtnStop->setEnable(true); }

void PanelVikingSpinBar::setWinLableValue(const std::string& text) { m_LbWinValue->setText(text); }

Point PanelVikingSpinBar::getLbWinScreenPos() const { return m_LbWinValue->getScreenPositionCenter(); }

void PanelVikingSpinBar::onBtnSpin() {
    // The last press of stop has disabled that button. It is made ready before listeners hear of
    // the new spin.
    enableStopBtn();
    raise(VikingSpinBarEvent::VIKING_SPIN_BTN_CLICKED);
}

void PanelVikingSpinBar::onBtnStop() {
    // Disabled before the event goes out, so one spin can't be stopped twice.
    m_BtnStop->setEnable(false);
    raise(VikingSpinBarEvent::VIKING_STOP_BTN_CLICKED);
}

void PanelVikingSpinBar::onBtnPayTable() {
    // Made at the first click and then reused. If its layout can't be attached, the table is
    // deleted, m_payTable reads as null, nothing is shown, and the next click tries again.
    if (!m_payTable) {
        m_payTable = new VikingPayTable(*this);
        if (!attachVikingLayout("pay_table.xml", m_payTable.get())) delete m_payTable.get();
    }
    if (m_payTable) m_payTable->show();
}
