#include "ui/controls/Picture.h"

#include <algorithm>

#include "ui/UiResMgr.h"

Picture::Picture(IWindow* parent) : IWindow(parent), m_piece(UiResMgr::getInstance()->findPieceInfo("null")) {}

bool Picture::setPieceInfo(const std::string& id) { return setPieceInfo(UiResMgr::getInstance()->findPieceInfo(id)); }

bool Picture::setPieceInfo(PieceInfo* piece) {
    if (!piece || piece == m_piece) return false;
    m_piece = piece;
    return true;
}

bool Picture::setScaleMode(SCALE_MODE mode) {
    if (mode == m_scaleMode) return false;
    m_scaleMode = mode;
    return true;
}

Rect Picture::getPieceRect(const Point& origin, const Size& pieceSize, SCALE_MODE mode) const {
    const Size natural{pieceSize.width > 0 ? pieceSize.width : 1, pieceSize.height > 0 ? pieceSize.height : 1};
    const Size& window = getSize();
    Point scale{window.width / natural.width, window.height / natural.height};
    switch (mode) {
        case SCALE_MODE_FIT_X:
            scale.y = scale.x;
            break;
        case SCALE_MODE_FIT_Y:
            scale.x = scale.y;
            break;
        case SCALE_MODE_FIT_XY:
            scale.x = scale.y = std::min(scale.x, scale.y);
            break;
        case SCALE_MODE_STRETCH:
            break;
        default:
            scale = {1, 1};
    }
    const Size size{natural.width * scale.x, natural.height * scale.y};
    const Point corner = origin + getPosition();
    return {corner.x + (window.width - size.width) / 2, corner.y + (window.height - size.height) / 2, size.width,
            size.height};
}

void Picture::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    const Rect rect = getPieceRect(origin, m_piece->getSize(), m_scaleMode);
    m_piece->render({rect.x, rect.y}, {rect.width, rect.height},
                    state == RENDER_DISABLED ? IStyle::RENDER_EFFECT_GREY : IStyle::RENDER_EFFECT_NONE);
}
