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
    struct Grid {
        int cellSize;
        Size picture;
        float gapX, gapY;
        int columns;
        float left;
        float fontSize;
        float labelOffsets[2];  // to the left: of numbers with one figure, and with two
    };

    void updateShowParameters();
    void updateMaxBetLine();
    PictureShowLine* getPictureCell(IWindow* parent, int index);
    Label* getIndexLabel(IWindow* parent, int index);
    void hidSurplusControl();

    Panel* m_PanelCont = nullptr;
    int m_lines = 0;
    Grid m_grid{};
    std::vector<PictureShowLine*> m_pictures;  // by line index; they only grow in number
    std::vector<Label*> m_labels;
};
