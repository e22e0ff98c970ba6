/*
 * Draws a numbered miniature for each pay line of a theme and lays them out as a centred grid.
 * updateLinesInfo() fixes the order: the line count picks one of three grid sizes, the grid places
 * pictures and labels, and whatever is left from a larger theme is hidden. Pictures and labels are
 * created on demand and used again, so a change of theme moves them instead of rebuilding them.
 * Each picture draws its own background and then colours the cells its line runs through.
 */
#include "modules/in_game/windows/PanelLineInfo.h"

#include <algorithm>

#include "engine/graphics/Draw.h"
#include "modules/in_game/GameDefine.h"
#include "ui/controls/Label.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"

static const bool registered = registerWindow<PanelLineInfo, PanelParser>("PanelLineInfo");

// render() uses m_line as an index into the line table, so it has to stay within 0 and MAX_LINES -
// 1.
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
    // Sends out the queued background first; the cells are drawn directly and could otherwise end
    // up beneath it.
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
    // Red is in the lowest byte, then green and blue. A byte of 51 becomes 0.2; the top byte is
    // ignored, as alpha is fixed at 1.
    const auto channel = [&](int byte) { return static_cast<float>(color >> (8 * byte) & 0xff) / 255; };
    engine::draw::filledRects(cells, {channel(0), channel(1), channel(2), 1});
}

// --- The page

bool PanelLineInfo::postAttachedFromXml() {
    bind(m_PanelCont, "m_PanelCont");
    return true;
}

void PanelLineInfo::updateLinesInfo(int lines) {
    if (!m_PanelCont) return;
    m_lines = std::clamp(lines, 0, GameDefine::MAX_LINES);
    updateShowParameters();
    updateMaxBetLine();
    hidSurplusControl();
}

void PanelLineInfo::updateShowParameters() {
    // The picture sizes follow from cells and gaps: 5 * 18 + 4 * 4 = 106 across and 3 * 18 + 2 * 4
    // = 62 down. Whoever changes a cell size or the gaps in setLineSize() must work these out
    // again.
    static constexpr Grid LARGE{PictureShowLine::LARGE, {106, 62}, 49, 12, 5, 51, 30, {21, 38}};
    static constexpr Grid MIDDLE{PictureShowLine::MIDDLE, {62, 36}, 35, 10, 8, 36, 20, {14, 25}};
    static constexpr Grid SMALL{PictureShowLine::SMALL, {38, 22}, 33, 21, 11, 31, 18, {13, 23}};
    // Up to 25 lines use LARGE, 26 to 63 MIDDLE, and more use SMALL. Zero lines also get SMALL,
    // though nothing is laid out then.
    m_grid = m_lines < 1 || m_lines > 63 ? SMALL : m_lines > 25 ? MIDDLE : LARGE;
}

void PanelLineInfo::updateMaxBetLine() {
    // Rounds up, so a part-filled row counts: 26 lines in 8 columns give 33 / 8 = 4 rows.
    const int rows = (m_lines + m_grid.columns - 1) / m_grid.columns;
    const float rowHeight = m_grid.gapY + m_grid.picture.height;
    // Centres the rows and cuts the result to a whole number: five rows of 74 in a height of 500
    // start at 65.
    const auto top = static_cast<float>(
        static_cast<int>((m_PanelCont->getSize().height - rowHeight * static_cast<float>(rows)) * 0.5f));
    for (int i = 0; i < m_lines; ++i) {
        PictureShowLine* picture = getPictureCell(m_PanelCont, i);
        picture->setSize(m_grid.picture);
        picture->setLineId(i);
        picture->setLineSize(m_grid.cellSize);
        const Point corner{m_grid.left + (m_grid.gapX + m_grid.picture.width) * static_cast<float>(i % m_grid.columns),
                           top + rowHeight * static_cast<float>(i / m_grid.columns)};
        picture->setPosition(corner);
        Label* label = getIndexLabel(m_PanelCont, i);
        const Size place{m_grid.labelOffsets[i < 9 ? 0 : 1], m_grid.picture.height};
        label->setFontSize(m_grid.fontSize);
        label->setInt(i + 1);
        label->setSize(place);
        label->setPosition(corner - Point{place.width, 0});
    }
}

PictureShowLine* PanelLineInfo::getPictureCell(IWindow* parent, int index) {
    while (std::ssize(m_pictures) <= index) m_pictures.push_back(new PictureShowLine(parent));
    return m_pictures[index];
}

Label* PanelLineInfo::getIndexLabel(IWindow* parent, int index) {
    while (std::ssize(m_labels) <= index) m_labels.push_back(new Label(parent));
    return m_labels[index];
}

void PanelLineInfo::hidSurplusControl() {
    // One bound serves both vectors, because updateMaxBetLine() asks for a picture and a label at
    // every index and they grow together.
    for (int i = 0; i < std::ssize(m_pictures); ++i) {
        m_pictures[i]->setVisible(i < m_lines);
        m_labels[i]->setVisible(i < m_lines);
    }
}
