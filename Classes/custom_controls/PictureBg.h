#pragma once

#include "ui/controls/Picture.h"

// A picture whose colours are moved by a tint, which can blend into another.
class PictureBg : public Picture {
  public:
    struct Tint {
        float r = 1, g = 1, b = 1;  // added to the picture's own
        bool operator==(const Tint&) const = default;
    };

    explicit PictureBg(IWindow* parent = nullptr);
    ~PictureBg() override;

    void setFlipXY(bool x, bool y);
    bool isFlipX() const { return m_flipX; }
    bool isFlipY() const { return m_flipY; }
    void setFinalColor(const Tint& tint);
    const Tint& getColor() const { return m_tint; }
    // Ignored while the last one still blends.
    void blendTo(const Tint& from, const Tint& to, float duration);

    void render(const Point& origin, int state) override;

  private:
    void renderPiece(PieceInfo* piece, const Point& origin, const Size& size, bool flipX, bool flipY) const;
    void setBlend(float progress);

    Tint m_tint, m_startTint, m_targetTint;
    bool m_flipX = false;
    bool m_flipY = false;
    uint32_t m_actionId;
};
