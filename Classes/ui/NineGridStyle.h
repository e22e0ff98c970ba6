#pragma once

#include "ui/IGraphicsStyle.h"

class PieceInfo;

// A piece whose corners keep their size while its edges and centre grow with the window.
class NineGridStyle : public IGraphicsStyle {
  public:
    enum GRID_TYPE { GRID_TYPE_NONE, GRID_TYPE_3X3, GRID_TYPE_1X3, GRID_TYPE_3X1 };
    struct NINE_GRID_INFO_tag {
        PieceInfo* piece = nullptr;
        int min_x = 0;  // the cut lines, in pixels inside the piece
        int min_y = 0;
        int max_x = 0;
        int max_y = 0;
        GRID_TYPE type = GRID_TYPE_NONE;
        RENDER_EFFECT effect = RENDER_EFFECT_NONE;
    };

    bool copyFrom(const IStyle* style) override;
    bool fromXml(const engine::XmlElement& element) override;
    void render(const Point& origin, const Size& size, int state) override;
    virtual void render3x3Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid);
    virtual void render1x3Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid);  // three columns
    virtual void render3x1Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid);  // three rows

  private:
    NINE_GRID_INFO_tag m_grids[NUM_STATE];
};
