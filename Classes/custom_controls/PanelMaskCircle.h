/*
 * Declares a panel that draws itself as a mask and keeps the radius and the picture between
 * frames.
 */
#pragma once

#include <string>

#include "ui/IWindow.h"

class PieceInfo;

// A picture with a round hole in its middle.
class PanelMaskCircle : public Panel {
  public:
    inline static const std::string DEFAULT_PIECEINFO = "slots_border_mask1";
    using Panel::Panel;

    void render(const Point& origin, int state) override;

    void setRadius(float radius) { m_radius = radius; }
    float getRadius() const { return m_radius; }
    void setPieceInfo(const std::string& id);
    bool zoom(float from, float to, float duration);

  private:
    float m_radius = 100;
    // Null until setPieceInfo() or the first render() looks one up.
    PieceInfo* m_piece = nullptr;
};
