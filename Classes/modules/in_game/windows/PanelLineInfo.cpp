#include "modules/in_game/windows/PanelLineInfo.h"

#include <algorithm>

#include "engine/graphics/Draw.h"
#include "modules/in_game/GameDefine.h"
#include "ui/controls/Label.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"

static const bool registered = registerWindow<PanelLineInfo, PanelParser>("PanelLineInfo");

void PictureShowLine::setLineId(int line) { m_line = std::clamp(line, 0, GameDefine::MAX_LINES - 1); }

void PictureShowLine::setLineSize(int size) {
    m_cellSize = size;
    m_gap = size == SMALL ? 2 : size == MIDDLE ? 3 : 4;
    setPieceInfo(size == SMALL    ? "slots_paytable_grid1"
                 : size == MIDDLE ? "slots_paytable_grid2"
                                  : "slots_paytable_grid3");
}

void PictureShowLine::render(const Point& origin, int state) {
    Picture::render(origin, state);
    UiRenderer::getInstance()->flush();
    Rect cells[GameDefine::COLUMNS];
    const auto size = static_cast<float>(m_cellSize);
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        const Point cell{static_cast<float>(column * (m_cellSize + m_gap)),
                         static_cast<float>(GameDefine::LINES[m_line][column] * (m_cellSize + m_gap)) + size};
        const Point corner = CoordinateUtil::uiPosition2ScenePosition(origin + getPosition() + cell);
        cells[column] = {corner.x, corner.y, size, size};
    }
    const uint32_t color = GameDefine::getLineColor(m_line);
    const auto channel = [&](int byte) { return static_cast<float>(color >> (8 * byte) & 0xff) / 255; };
    engine::draw::filledRects(cells, {channel(0), channel(1), channel(2), 1});
}

// --- The page

bool PanelLineInfo::postAttachedFromXml() {
    bind(m_PanelCont, "m_PanelCont");
    return true;
}

void PanelLineInfo::updateLinesInfo(int lines) {
    struct Grid {
        int cellSize;
        Size picture;
        float gapX, gapY;
        int columns;
        float left;
        float fontSize;
        float labelOffsets[2];  // to the left: of numbers with one figure, and with two
    };
    static constexpr Grid LARGE{PictureShowLine::LARGE, {106, 62}, 49, 12, 5, 51, 30, {21, 38}};
    static constexpr Grid MIDDLE{PictureShowLine::MIDDLE, {62, 36}, 35, 10, 8, 36, 20, {14, 25}};
    static constexpr Grid SMALL{PictureShowLine::SMALL, {38, 22}, 33, 21, 11, 31, 18, {13, 23}};
    if (!m_PanelCont) return;
    lines = std::clamp(lines, 0, GameDefine::MAX_LINES);
    const Grid& grid = lines < 1 || lines > 63 ? SMALL : lines > 25 ? MIDDLE : LARGE;

    const int rows = (lines + grid.columns - 1) / grid.columns;
    const float rowHeight = grid.gapY + grid.picture.height;
    const auto top = static_cast<float>(
        static_cast<int>((m_PanelCont->getSize().height - rowHeight * static_cast<float>(rows)) * 0.5f));
    for (int i = 0; i < lines; ++i) {
        if (i == static_cast<int>(m_pictures.size())) {
            m_pictures.push_back(new PictureShowLine(m_PanelCont));
            m_labels.push_back(new Label(m_PanelCont));
        }
        PictureShowLine* picture = m_pictures[i];
        picture->setSize(grid.picture);
        picture->setLineId(i);
        picture->setLineSize(grid.cellSize);
        const Point corner{grid.left + (grid.gapX + grid.picture.width) * static_cast<float>(i % grid.columns),
                           top + rowHeight * static_cast<float>(i / grid.columns)};
        picture->setPosition(corner);
        Label* label = m_labels[i];
        const Size place{grid.labelOffsets[i < 9 ? 0 : 1], grid.picture.height};
        label->setFontSize(grid.fontSize);
        label->setInt(i + 1);
        label->setSize(place);
        label->setPosition(corner - Point{place.width, 0});
    }
    for (int i = 0; i < static_cast<int>(m_pictures.size()); ++i) {
        m_pictures[i]->setVisible(i < lines);
        m_labels[i]->setVisible(i < lines);
    }
}
