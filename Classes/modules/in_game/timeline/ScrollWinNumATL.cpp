/*
 * Counts a win up from zero on two labels, in proportion to the time that has passed. One step
 * does the counting, and a second one hides the win tip after a delay if the tip is in use. The
 * windows are held by live pointers and tested before each use, so one that goes away during the
 * count is passed over.
 */
#include "modules/in_game/timeline/ScrollWinNumATL.h"

#include "modules/in_game/timeline/AddCoinsATL.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/controls/Label.h"

ScrollWinNumATL* ScrollWinNumATL::createATL(const INFO_tag& info, const std::string& name) {
    return new ScrollWinNumATL(info, name);
}

ScrollWinNumATL::ScrollWinNumATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name),
      m_info(info),
      m_winTipLabel(info.winTipLabel),
      m_winLabel(info.winLabel),
      m_winTitle(info.winTitle),
      m_winTipPanel(info.winTipPanel) {
    auto* count = new ProxyTimeLine("ScrollWinNumATL", this, nullptr, false, 0, &ScrollWinNumATL::onCountUpdate,
                                    &ScrollWinNumATL::onCountStop, &ScrollWinNumATL::onCountStop);
    addSubTimeLine(count);
    if (!info.useWinTip) return;
    addSubTimeLine(new ProxyTimeLine("ScrollWinNUmATL:hidWinTipPanelATL", this, &ScrollWinNumATL::onHideWinTip), count,
                   info.hideDelay);
}

// At once: the whole win, which may stand there already, is not seen before it has been counted.
void ScrollWinNumATL::onStart() {
    showWinTip(true);
    if (m_winTipLabel && m_info.useWinTip) m_winTipLabel->setText("0");
    if (m_winLabel) m_winLabel->setText(m_info.base > 0 ? formatWin(0, m_info.mode, m_info.base) : "0");
    if (m_winTitle) m_winTitle->setVisible(true);
    m_elapsed = 0;
}

bool ScrollWinNumATL::onCountUpdate(float dt) {
    m_elapsed += dt;
    // A duration of zero or less ends the count before the division below. The last update writes
    // nothing, as onCountStop then sets the exact amount.
    if (m_info.duration <= 0 || m_elapsed > m_info.duration) return false;
    // 1000 coins over 2 seconds show 250 after half a second. The double keeps digits of large
    // wins that a float would lose.
    showCoins(static_cast<int64_t>(static_cast<double>(m_info.coins) * m_elapsed / m_info.duration));
    return true;
}

void ScrollWinNumATL::showCoins(int64_t coins) {
    if (m_winTipLabel && m_info.useWinTip) m_winTipLabel->setText(formatWin(coins, m_info.mode));
    // Only this label gets the base on top; the win tip shows this win alone.
    if (m_winLabel) m_winLabel->setText(formatWin(coins, m_info.mode, m_info.base));
}

void ScrollWinNumATL::showWinTip(bool visible) {
    if (m_winTipPanel && m_info.useWinTip) m_winTipPanel->setVisible(visible);
}
