#pragma once

#include "ui/IWindow.h"

// Shows of its children what lies inside itself, or inside a rectangle of its own.
class ClipPanel : public Panel {
  public:
    using Panel::Panel;

    void setClipRect(bool ownBounds, const Rect& rect = {});
    void getScreenClipInfo(CLIP_INFO_tag& info) const override;
};
