#pragma once

#include "ui/IGraphicsStyle.h"

// A color per state: for texts, and as a plain background. Where no style was set it is white.
class ColorStyle : public IGraphicsStyle {
  public:
    bool copyFrom(const IStyle* style) override;
    bool fromXml(const engine::XmlElement& element) override;
    void render(const Point& origin, const Size& size, int state) override;

    void setColor(int state, const Color4F& color) { m_colors[state] = color; }
    const Color4F& getColor(int state) const { return m_colors[state]; }

  private:
    Color4F m_colors[NUM_STATE];
};
