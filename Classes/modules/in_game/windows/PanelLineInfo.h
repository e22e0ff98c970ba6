#pragma once

#include "ui/controls/Picture.h"

// The shape of one pay line.
class PictureShowLine : public Picture {
  public:
    enum LINE_CELL_SIZE { SMALL = 6, MIDDLE = 10, LARGE = 18 };

    using Picture::Picture;

    void setLineId(int line);
    void setLineSize(int size);
    void render(const Point& origin, int state) override;
};

// The page of the pay lines.
class PanelLineInfo : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateLinesInfo(int lines);
};
