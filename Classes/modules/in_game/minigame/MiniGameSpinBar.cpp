/*
 * Fills the status bar of a bonus game and passes on a press of its stop button. The layout must
 * be attached by initialize before the labels exist. After that beginGame writes the figures of a
 * new game, and createSpinNumATL animates the counter between spins. The win labels are handed out
 * through getters, so their later text is set from outside.
 */
#include "modules/in_game/minigame/MiniGameSpinBar.h"

#include <algorithm>

#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/special/SequenceATL.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/TweenTimeLine.h"
#include "ui/UiParser.h"
#include "utils/CoinsUtil.h"

MiniGameSpinBar* MiniGameSpinBar::getInstance() { return sceneWindow<MiniGameSpinBar>(); }

bool MiniGameSpinBar::initialize() {
    // m_isInit is set once the controls are bound, so a second call returns true without attaching
    // the layout again.
    return m_isInit || UiParser::getInstance()->attachFromFile("ui/huds/1280x720/minigame_spinbar.xml", this);
}

bool MiniGameSpinBar::postAttachedFromXml() {
    bind(m_PanelSpinBar, "m_PanelSpinBar");
    bind(m_LbSpinNum, "m_PanelSpinBar/m_Picture2/m_LbSpinNum");
    bind(m_LbLine, "m_PanelSpinBar/m_Picture1/m_LbLine");
    bind(m_LbBet, "m_PanelSpinBar/m_Picture3/m_LbBet");
    bind(m_LbTotalBet, "m_PanelSpinBar/m_Picture4/m_LbTotalBet");
    bind(m_LbWin, "m_PanelSpinBar/m_Picture6/m_LbWin");
    bind(m_LabWinTitle, "m_PanelSpinBar/m_Picture6/m_LabWinTitle");
    bind(m_LbTotalWin, "m_PanelSpinBar/m_Picture5/m_LbTotalWin");
    bind(m_BtnStop, "m_PanelSpinBar/m_BtnStop");
    onClick(m_BtnStop, &MiniGameSpinBar::onStopClicked);
    m_isInit = true;
    return true;
}

void MiniGameSpinBar::adjustPopupLayer(IWindow* screen) {
    // Centred across and flush with the lower edge: a bar of 800x100 on a screen of 1280x720 goes
    // to (240, 620).
    setPosition((screen->getSize().width - getSize().width) / 2, screen->getSize().height - getSize().height);
}

void MiniGameSpinBar::beginGame(int spins, int lines, int64_t bet, int64_t totalBet) {
    showSpinNum(spins);
    if (m_LbSpinNum) m_LbSpinNum->setScale(1);
    if (m_LbLine) m_LbLine->setInt(lines);
    setTextIfPresent(m_LbBet, CoinsUtil::formatMoney(bet));
    setTextIfPresent(m_LbTotalBet, CoinsUtil::formatMoney(totalBet));
    setTextIfPresent(m_LbTotalWin, "");
    wishLuck();
}

void MiniGameSpinBar::wishLuck() {
    setTextIfPresent(m_LbWin, "GOOD LUCK!");
    showIfPresent(m_LabWinTitle, false);
}

void MiniGameSpinBar::showSpinNum(int spins) {
    // A negative count is shown as 0.
    if (m_LbSpinNum) m_LbSpinNum->setInt(std::max(spins, 0));
}

TimeLine* MiniGameSpinBar::createSpinNumATL(int spins) {
    auto* pulse = new SequenceATL("MiniGameSpinBar:SpinNumATL");
    pulse->add(new TweenTimeLine(m_LbSpinNum, "t=0,s=1.0|t=0.2,s=2.5"));
    // The number changes between the two tweens, while the label is at 2.5 times its size; the
    // pulse takes 0.4 s.
    pulse->then(createStepATL("MiniGameSpinBar:ShowSpinNum", this, [this, spins] { showSpinNum(spins); }));
    pulse->then(new TweenTimeLine(m_LbSpinNum, "t=0,s=2.5|t=0.2,s=1.0"));
    return pulse;
}

void MiniGameSpinBar::setStopEnable(bool enabled) { enableIfPresent(m_BtnStop, enabled); }

void MiniGameSpinBar::onStopClicked() { dispatchEvent(MiniGameSpinBarEvent(MiniGameSpinBarEvent::STOP_BTN_CLICKED)); }
