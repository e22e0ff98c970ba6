#pragma once

#include "ui/IWindow.h"

class PieceInfo;

// Shows one image piece, centred.
class Picture : public IWindow {
  public:
    enum SCALE_MODE {
        SCALE_MODE_NO_SCALE,
        SCALE_MODE_FIT_X,
        SCALE_MODE_FIT_Y,
        SCALE_MODE_FIT_XY,
        SCALE_MODE_STRETCH,
        NUM_SCALE_MODE
    };

    explicit Picture(IWindow* parent = nullptr);

    void render(const Point& origin, int state) override;

    // Both tell whether the piece changed.
    bool setPieceInfo(const std::string& id);
    virtual bool setPieceInfo(PieceInfo* piece);
    PieceInfo* getPieceInfo() const { return m_piece; }
    bool setScaleMode(SCALE_MODE mode);
    SCALE_MODE getScaleMode() const { return m_scaleMode; }

  protected:
    // Where a piece of that size goes, with the window's parent at the origin.
    Rect getPieceRect(const Point& origin, const Size& pieceSize, SCALE_MODE mode) const;

  private:
    PieceInfo* m_piece;
    SCALE_MODE m_scaleMode = SCALE_MODE_NO_SCALE;
};
