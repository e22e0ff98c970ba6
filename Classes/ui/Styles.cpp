/*
 * Reads, copies and draws the looks of a window, one for each state. fromXml() takes the normal
 * state first, because a state without a definition of its own borrows from it, for bitmaps and
 * grids with an automatic effect. render() then picks the look by state: a bitmap stretches one
 * piece, a grid cuts its piece into cells, a color fills the rectangle. The state is used directly
 * as an array index, so it has to be from 0 to NUM_STATE - 1.
 */
#include <cstdlib>

#include "engine/files/Xml.h"
#include "engine/graphics/Draw.h"
#include "ui/BitmapStyle.h"
#include "ui/ColorStyle.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

namespace {

// The names of the child elements, indexed by state. "normal" has to stay first, as the loops
// below fall back on what it has stored.
constexpr const char* STATE_NAMES[IStyle::NUM_STATE] = {"normal", "down", "hover", "disabled"};

}  // namespace

bool IStyle::copyFrom(const IStyle* style) {
    if (!style) return false;
    m_id = style->m_id;
    return true;
}

bool IGraphicsStyle::copyFrom(const IStyle* style) {
    // Null for no style as well as for one of another kind. The subclasses cast in the same way
    // before anything is written, so a refused copy changes nothing.
    const auto* other = dynamic_cast<const IGraphicsStyle*>(style);
    if (!other || !IStyle::copyFrom(style)) return false;
    m_bestSize = other->m_bestSize;
    m_flags = other->m_flags;
    return true;
}

bool IGraphicsStyle::fromXml(const engine::XmlElement& element) {
    // Only the presence of the attribute counts: auto_bitmap="false" switches it on as well. The
    // subclasses call this before they read their states, since getAutomaticEffect() depends on
    // the flag.
    setState(STYLE_FLAG_AUTO_BITMAP, element.hasAttribute("auto_bitmap"));
    setState(STYLE_FLAG_FLIP_X, element.hasAttribute("flip_x"));
    setState(STYLE_FLAG_FLIP_Y, element.hasAttribute("flip_y"));
    return true;
}

// True when a flag really changed: switching on one that is already on gives false.
bool IGraphicsStyle::setState(uint32_t flags, bool on) {
    const uint32_t before = m_flags;
    m_flags = on ? m_flags | flags : m_flags & ~flags;
    return m_flags != before;
}

IStyle::RENDER_EFFECT IGraphicsStyle::getAutomaticEffect(int state) const {
    // In the order of STATE_NAMES: down is brighter, hover darker, disabled grey.
    static constexpr RENDER_EFFECT EFFECTS[NUM_STATE] = {RENDER_EFFECT_NONE, RENDER_EFFECT_BRIGHTER,
                                                         RENDER_EFFECT_DARKER, RENDER_EFFECT_GREY};
    return checkState(STYLE_FLAG_AUTO_BITMAP) ? EFFECTS[state] : RENDER_EFFECT_NONE;
}

// --- Bitmaps

BitmapStyle::BitmapStyle() {
    // render() calls the piece without testing it, so every state has one from the start.
    for (auto& look : m_looks) look.piece = UiResMgr::getInstance()->findPieceInfo("null");
}

bool BitmapStyle::copyFrom(const IStyle* style) {
    const auto* other = dynamic_cast<const BitmapStyle*>(style);
    if (!other || !IGraphicsStyle::copyFrom(style)) return false;
    std::copy(std::begin(other->m_looks), std::end(other->m_looks), m_looks);
    return true;
}

bool BitmapStyle::fromXml(const engine::XmlElement& element) {
    IGraphicsStyle::fromXml(element);
    auto* resources = UiResMgr::getInstance();
    for (int state = 0; state < NUM_STATE; ++state) {
        const std::string pieceId = element.getChild(STATE_NAMES[state]).getAttribute("piece_id");
        PieceInfo* piece = resources->findPieceInfo(pieceId);
        if (resources->hasPieceInfo(pieceId)) {
            // A piece of its own is drawn as it is, even with auto_bitmap set.
            m_looks[state] = {piece, RENDER_EFFECT_NONE};
        } else if (state == STATE_NORMAL) {
            return false;
        } else {
            // With only "normal" given and auto_bitmap set, down shows the normal piece brighter
            // and disabled shows it grey.
            m_looks[state] = {m_looks[STATE_NORMAL].piece, getAutomaticEffect(state)};
        }
    }
    setBestSize(m_looks[STATE_NORMAL].piece->getSize());
    return true;
}

void BitmapStyle::render(const Point& origin, const Size& size, int state) {
    const Look& look = m_looks[state];
    look.piece->render(origin, size, look.effect, checkState(STYLE_FLAG_FLIP_X), checkState(STYLE_FLAG_FLIP_Y));
}

// --- Nine-grids

bool NineGridStyle::copyFrom(const IStyle* style) {
    const auto* other = dynamic_cast<const NineGridStyle*>(style);
    if (!other || !IGraphicsStyle::copyFrom(style)) return false;
    std::copy(std::begin(other->m_grids), std::end(other->m_grids), m_grids);
    return true;
}

bool NineGridStyle::fromXml(const engine::XmlElement& element) {
    IGraphicsStyle::fromXml(element);
    auto* resources = UiResMgr::getInstance();
    for (int state = 0; state < NUM_STATE; ++state) {
        const engine::XmlElement look = element.getChild(STATE_NAMES[state]);
        const std::string pieceId = look.getAttribute("piece_id");
        NINE_GRID_INFO_tag grid{resources->findPieceInfo(pieceId),
                                look.getInt("min_x"),
                                look.getInt("min_y"),
                                look.getInt("max_x"),
                                look.getInt("max_y"),
                                GRID_TYPE_NONE,
                                RENDER_EFFECT_NONE};
        // Equal cut lines mean no cut on that axis: min_x = 10, max_x = 20 and both y at 0 make
        // three columns in one row.
        const bool columns = grid.min_x != grid.max_x;
        const bool rows = grid.min_y != grid.max_y;
        if (resources->hasPieceInfo(pieceId) && (columns || rows)) {
            grid.type = columns && rows ? GRID_TYPE_3X3 : columns ? GRID_TYPE_1X3 : GRID_TYPE_3X1;
        } else if (state == STATE_NORMAL) {
            // The normal state needs both a known piece and at least one cut axis; the others have
            // nothing to borrow without it.
            return false;
        } else {
            // Takes piece, cuts and type together. This also happens when the state names a known
            // piece but gives no cuts.
            grid = m_grids[STATE_NORMAL];
            grid.effect = getAutomaticEffect(state);
        }
        m_grids[state] = grid;
    }
    setBestSize(m_grids[STATE_NORMAL].piece->getSize());
    return true;
}

namespace {

// The cuts of one axis: places on the screen and in the texture, in the same order.
struct Cuts {
    // The lines including both ends, so one more than the cells: 2 or 4.
    int count;
    float place[4];
    float texture[4];
};

// `cells` is 3, or 1 for an axis without inner cuts.
Cuts cutAxis(int cells, float start, float length, float pieceLength, int min, int max, float texture,
             float textureLength) {
    if (cells == 1) return {2, {start, start + length}, {texture, texture + textureLength}};
    // Texture units for one pixel of the piece; a piece without length avoids the division and
    // gets 0.
    const float perPixel = pieceLength > 0 ? textureLength / pieceLength : 0;
    // The ends keep their pixels and the middle takes the rest. A piece 30 long with cuts at 10
    // and 20, drawn 100 long from 0, has places 0, 10, 90, 100: the middle grows from 10 to 80. If
    // it fills the whole texture, the texture cuts stay at 0, 1/3, 2/3 and 1.
    return {4,
            {start, start + min, start + length - (pieceLength - max), start + length},
            {texture, texture + min * perPixel, texture + max * perPixel, texture + textureLength}};
}

void renderGrid(const Point& origin, const Size& size, const NineGridStyle::NINE_GRID_INFO_tag& grid, int columns,
                int rows) {
    engine::Texture* texture = grid.piece->getTexture();
    if (!texture) return;
    const Size piece = grid.piece->getSize();
    const Rect& part = grid.piece->getTextureRect();
    const Cuts x = cutAxis(columns, origin.x, size.width, piece.width, grid.min_x, grid.max_x, part.x, part.width);
    const Cuts y = cutAxis(rows, origin.y, size.height, piece.height, grid.min_y, grid.max_y, part.y, part.height);

    // Enough for the largest grid: 4 x 4 corners, and 9 cells of two triangles with 3 indices
    // each.
    VertexCache::VERTEX_ATTR_tag vertices[16];
    uint16_t indices[54];
    uint32_t vertexCount = 0;
    uint32_t indexCount = 0;
    // From the bottom row up, so that the corners below a cell are already stored when its upper
    // ones are reached.
    for (int row = y.count - 1; row >= 0; --row) {
        const float sceneY = CoordinateUtil::uiPosition2ScenePosition({0, y.place[row]}).y;
        for (int column = 0; column < x.count; ++column) {
            // The bottom row and the left column have no cell to their lower left.
            if (row < y.count - 1 && column > 0) {
                // The cell whose upper right corner this is.
                const uint32_t corner = vertexCount;
                const uint32_t below = corner - x.count;
                // Two triangles with the same winding. With four corners in a row, corner 5 closes
                // the first cell with 0, 1, 4 and 4, 1, 5.
                for (const uint32_t index : {below - 1, below, corner - 1, corner - 1, below, corner}) {
                    indices[indexCount++] = static_cast<uint16_t>(index);
                }
            }
            vertices[vertexCount++] = {x.place[column], sceneY, x.texture[column], y.texture[row]};
        }
    }
    auto* renderer = UiRenderer::getInstance();
    renderer->setTexture(texture);
    renderer->setColorMatrix(UiRenderer::toColorMatrixType(grid.effect));
    renderer->drawTriangleList(vertices, vertexCount, indices, indexCount);
}

}  // namespace

void NineGridStyle::render(const Point& origin, const Size& size, int state) {
    UiSystem::getInstance()->addArea(size.width * size.height);
    const NINE_GRID_INFO_tag& grid = m_grids[state];
    switch (grid.type) {
        case GRID_TYPE_3X3:
            return render3x3Grid(origin, size, grid);
        case GRID_TYPE_1X3:
            return render1x3Grid(origin, size, grid);
        case GRID_TYPE_3X1:
            return render3x1Grid(origin, size, grid);
        case GRID_TYPE_NONE:
            // The grids start with this type and a null piece, which renderGrid() couldn't use, so
            // a state that was never read has to end here.
            return;
    }
}

void NineGridStyle::render3x3Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid) {
    renderGrid(origin, size, grid, 3, 3);
}

void NineGridStyle::render1x3Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid) {
    // With a single row, min_y and max_y are ignored and the full height of the piece is
    // stretched.
    renderGrid(origin, size, grid, 3, 1);
}

void NineGridStyle::render3x1Grid(const Point& origin, const Size& size, const NINE_GRID_INFO_tag& grid) {
    // Here the columns are uncut, so min_x and max_x play no part.
    renderGrid(origin, size, grid, 1, 3);
}

// --- Colors

bool ColorStyle::copyFrom(const IStyle* style) {
    const auto* other = dynamic_cast<const ColorStyle*>(style);
    if (!other || !IGraphicsStyle::copyFrom(style)) return false;
    std::copy(std::begin(other->m_colors), std::end(other->m_colors), m_colors);
    return true;
}

bool ColorStyle::fromXml(const engine::XmlElement& element) {
    IGraphicsStyle::fromXml(element);
    for (int state = 0; state < NUM_STATE; ++state) {
        const std::string value = element.getChild(STATE_NAMES[state]).getAttribute("value");
        if (value.empty()) {
            // A missing normal color is assigned to itself and so keeps its former value.
            m_colors[state] = m_colors[STATE_NORMAL];
            continue;
        }
        // Hexadecimal red, green, blue: "FF8000" gives 1, about 0.5 and 0. Higher digits are
        // dropped and alpha is always 1. A leading "#" stops the reading at once and gives black.
        const unsigned long rgb = std::strtoul(value.c_str(), nullptr, 16);
        const auto channel = [&](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 255; };
        m_colors[state] = {channel(16), channel(8), channel(0), 1};
    }
    return true;
}

void ColorStyle::render(const Point& origin, const Size& size, int state) {
    // The rectangle is drawn without the renderer, so what that still holds has to go out first to
    // keep the order of drawing.
    UiRenderer::getInstance()->flush();
    // The rectangle starts at its lower left corner, hence the added height.
    const Point corner = CoordinateUtil::uiPosition2ScenePosition({origin.x, origin.y + size.height});
    engine::draw::filledRect({corner.x, corner.y, size.width, size.height}, m_colors[state]);
}
