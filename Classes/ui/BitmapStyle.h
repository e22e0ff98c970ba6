#pragma once

#include "ui/IGraphicsStyle.h"

class PieceInfo;

// One piece per state, stretched over the window.
class BitmapStyle : public IGraphicsStyle {
  public:
    BitmapStyle();

    bool copyFrom(const IStyle* style) override;
    bool fromXml(const engine::XmlElement& element) override;
    void render(const Point& origin, const Size& size, int state) override;

    PieceInfo* getPieceInfo(int state) const { return m_looks[state].piece; }

  private:
    struct Look {
        PieceInfo* piece = nullptr;
        RENDER_EFFECT effect = RENDER_EFFECT_NONE;
    };
    Look m_looks[NUM_STATE];
};
