/*
 * Makes a set of windows glow by giving each a brightness tween, kept in a map under the window's
 * custom data. A finished tween leaves the map, and when the map is empty the next update starts
 * all of them again, so the windows stay in step. The timeline does not end by itself, so its
 * owner has to remove it.
 */
#include "modules/in_game/vikingTheme/bonus/VikingBonusTintIconATL.h"

#include <algorithm>

#include "modules/in_game/vikingTheme/VikingSteps.h"

VikingBonusTintIconATL::VikingBonusTintIconATL(INFO_tag info)
    : TimeLine("VikingBonusTintIconATL"), m_windows(std::move(info)) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

void VikingBonusTintIconATL::startTints() {
    for (IWindow* window : m_windows) {
        const int index = window->getCustomData();
        auto* tint = new WatchedTween(
            window,
            "t=0,tint=1|t=1,tint=1.5|t=1.5,tint=1.5|t=2.5,tint=1|t=2,tint=1|t=4,tint=1.5|t=4.5,tint=1.5|t=5.5,tint=1");
        tint->setNid(index);
        tint->setWhenOver([this, index] { m_tints.erase(index); });
        m_tints[index] = addAfter(this, nullptr, tint);
    }
}

bool VikingBonusTintIconATL::onInternalUpdate(float /*dt*/) {
    if (m_tints.empty()) startTints();
    return true;
}

void VikingBonusTintIconATL::removeIconTintFromIndex(int customData) {
    // The entry leaves the map before its tween is removed, so an erase by the tween's own
    // callback finds nothing. An unknown index gives an empty node and is skipped.
    if (const auto tint = m_tints.extract(customData)) removeSubTimeLine(tint.mapped());
    const auto window = std::ranges::find(m_windows, customData, &IWindow::getCustomData);
    if (window == m_windows.end()) return;
    (*window)->setTintColor({1, 1, 1, 1});
    m_windows.erase(window);
}

void VikingBonusTintIconATL::endTints() {
    removeAllSubTimeLines();
    m_tints.clear();
    // A tween may have been stopped half way, so the plain colour is put back by hand.
    for (IWindow* window : m_windows) window->setTintColor({1, 1, 1, 1});
}
