#pragma once

#include <vector>

#include "ui/controls/Picture.h"

class Label;

// The shape of one pay line.
class PictureShowLine : public Picture {
  public:
    enum LINE_CELL_SIZE { SMALL = 6, MIDDLE = 10, LARGE = 18 };

    using Picture::Picture;

    void setLineId(int line);
    void setLineSize(int size);
    void render(const Point& origin, int state) override;

  private:
    int m_line = 0;
    int m_cellSize = LARGE;
    int m_gap = 4;  // between the cells
};

// The page of the pay lines.
class PanelLineInfo : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateLinesInfo(int lines);

  private:
    Panel* m_PanelCont = nullptr;
    std::vector<PictureShowLine*> m_pictures;  // by line index; they only grow in number
    std::vector<Label*> m_labels;
};
