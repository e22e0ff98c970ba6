/*
 * Decides to which rectangle the children are cut: the one given to setClipRect(), or, when none
 * is set, the panel's present bounds on the screen.
 */
#include "custom_controls/ClipPanel.h"

#include "ui/registerWindow.h"

namespace {

const bool registered = registerWindow<ClipPanel, PanelParser>("ClipPanel");

}  // namespace

void ClipPanel::setClipRect(bool ownBounds, const Rect& rect) { Panel::setClipRect(ownBounds ? nullptr : &rect); }

void ClipPanel::getScreenClipInfo(CLIP_INFO_tag& info) const {
    if (getClipRect()) return Panel::getScreenClipInfo(info);
    const Point corner = getScreenPosition();
    info = {true, {corner.x, corner.y, getSize().width, getSize().height}};
}
