/*
 * Binds the particle track and the splitter bars of a theme's foreground and answers questions
 * about their places. A bar that the layout lacks stays null, and the readers allow for that.
 */
#include "modules/in_game/windows/PanelFrontBg.h"

#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelFrontBg, PanelParser>("PanelFrontBg");

bool PanelFrontBg::postAttachedFromXml() {
    bind(m_PanelParticleTrack, "m_PanelParticleTrack");
    // Layout names count from 1 and the array from 0, so m_PicSpliter[0] holds "m_PicSpliter1".
    for (int i = 0; i < SPLITTERS; ++i) bind(m_PicSpliter[i], formatText("m_PicSpliter%d", i + 1));
    return true;
}

bool PanelFrontBg::replaceParticleTrack(Panel* panel) {
    if (!m_PanelParticleTrack || !panel) return false;
    if (!CoordinateUtil::replaceWindow(m_PanelParticleTrack, panel, true, true, true)) return false;
    // Changed only after a successful replacement, since a failed one leaves the old track in use.
    m_PanelParticleTrack = panel;
    return true;
}

Picture* PanelFrontBg::getSplitter(int index) const {
    return index >= 0 && index < SPLITTERS ? m_PicSpliter[index] : nullptr;
}

void PanelFrontBg::collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper) const {
    for (const Picture* splitter : m_PicSpliter) {
        if (!splitter) continue;
        // Halfway across the bar: at x 100 with width 20 and height 300, the ends are (110, y) and
        // (110, y + 300).
        const Point top = splitter->getScreenPosition() + Point{splitter->getSize().width / 2, 0};
        upper.push_back(top);
        lower.push_back(top + Point{0, splitter->getSize().height});
    }
}
