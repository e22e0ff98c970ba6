/*
 * Collects triangles in m_cache and hands them to a shader program as one batch. Setters compare
 * where they can, flush, and only then store the new value, because flush() reads the members and
 * the waiting batch belongs to the old ones. flush() takes the plain program when no colour change
 * is active, and otherwise passes a matrix that combines colour matrix, tint and colour transform.
 * initialize() creates the cache and has to come before any drawing.
 */
#include "ui/UiRenderer.h"

#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/ShaderProgram.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiResMgr.h"

// Indexed by COLOR_MATRIX_TYPE, so the order must match; the custom type is the array's size and
// has no entry. The matrices are stored by columns: the last one turns pure green into 0.587 in
// red, green and blue alike.
const Mat4 UiRenderer::DEFAULT_COLOR_MATRIX[COLOR_MATRIX_TYPE_CUSTOM] = {
    {},
    {{1.5f, 0, 0, 0, 0, 1.5f, 0, 0, 0, 0, 1.5f, 0, 0, 0, 0, 1}},
    {{0.8f, 0, 0, 0, 0, 0.8f, 0, 0, 0, 0, 0.8f, 0, 0, 0, 0, 1}},
    {{0.299f, 0.299f, 0.299f, 0, 0.587f, 0.587f, 0.587f, 0, 0.114f, 0.114f, 0.114f, 0, 0, 0, 0, 1}},
};

UiRenderer* UiRenderer::getInstance() {
    static auto* instance = new UiRenderer;
    return instance;
}

bool UiRenderer::initialize() {
    m_cache.createCache(QUADS_PER_BATCH);
    reset();
    return true;
}

// The colour transform and the blend function carry over from before.
void UiRenderer::reset() {
    m_cache.reset();
    m_texture = nullptr;
    m_colorMatrixType = COLOR_MATRIX_TYPE_IDENTITY;
    m_customMatrix = {};
    m_renderBatchCount = 0;
    m_tintColor = DEFAULT_COLOR;
}

bool UiRenderer::setTexture(engine::Texture* texture) {
    if (texture == m_texture) return false;
    flush();
    m_texture = texture;
    return true;
}

bool UiRenderer::setColorMatrix(COLOR_MATRIX_TYPE type) {
    if (type == m_colorMatrixType) return false;
    flush();
    m_colorMatrixType = type;
    return true;
}

// Matrices aren't compared here, so each call ends the batch, even with an equal matrix.
void UiRenderer::setColorMatrix(const Mat4& matrix) {
    flush();
    m_customMatrix = matrix;
    m_colorMatrixType = COLOR_MATRIX_TYPE_CUSTOM;
}

const Mat4& UiRenderer::getColorMatrix() const {
    return m_colorMatrixType == COLOR_MATRIX_TYPE_CUSTOM ? m_customMatrix : DEFAULT_COLOR_MATRIX[m_colorMatrixType];
}

bool UiRenderer::setTintColor(const Color4F& color) {
    if (color == m_tintColor) return false;
    flush();
    m_tintColor = color;
    return true;
}

// The matrix is copied, so the caller's may go away after the call. Null equals an empty optional
// and then changes nothing.
void UiRenderer::setColorTransform(const Mat4* matrix) {
    if (matrix ? m_colorTransform == *matrix : !m_colorTransform) return;
    flush();
    m_colorTransform = matrix ? std::optional(*matrix) : std::nullopt;
}

void UiRenderer::setBlenFun(const BlendFunc& blend) {
    if (blend != m_blendFunction) {
        flush();
        m_blendFunction = blend;
    }
    // Passed on even when the value is unchanged, since other drawing code may have set a
    // different blend meanwhile.
    engine::GLState::blend(m_blendFunction);
}

UiRenderer::COLOR_MATRIX_TYPE UiRenderer::toColorMatrixType(IStyle::RENDER_EFFECT effect) {
    switch (effect) {
        case IStyle::RENDER_EFFECT_DARKER:
            return COLOR_MATRIX_TYPE_DARKER;
        case IStyle::RENDER_EFFECT_BRIGHTER:
            return COLOR_MATRIX_TYPE_BRIGHTER;
        case IStyle::RENDER_EFFECT_GREY:
            return COLOR_MATRIX_TYPE_GREY;
        default:
            return COLOR_MATRIX_TYPE_IDENTITY;
    }
}

bool UiRenderer::drawTriangleList(const VertexCache::VERTEX_ATTR_tag* vertices, uint32_t vertexCount,
                                  const uint16_t* indices, uint32_t indexCount) {
    // A refusal is first taken as a full batch: what waits is drawn and the list is offered once
    // more.
    if (m_cache.addVerts(vertices, vertexCount, indices, indexCount, m_texture)) return true;
    flush();
    return m_cache.addVerts(vertices, vertexCount, indices, indexCount, m_texture);
}

bool UiRenderer::drawQuad(const Rect& rect, const Rect& textureRect) {
    const Point top = CoordinateUtil::uiPosition2ScenePosition({rect.x, rect.y});
    const float right = top.x + rect.width;
    // Scene y grows upwards, so the bottom is the smaller value: a top at 600 and a height of 100
    // give 500. The top edge still takes v and the bottom edge endV.
    const float bottom = top.y - rect.height;
    const float u = textureRect.x;
    const float v = textureRect.y;
    const float endU = u + textureRect.width;
    const float endV = v + textureRect.height;
    const VertexCache::VERTEX_ATTR_tag vertices[] = {
        {top.x, bottom, u, endV}, {right, bottom, endU, endV}, {top.x, top.y, u, v}, {right, top.y, endU, v}};
    // Both triangles run counter-clockwise and share the edge between vertices 1 and 2.
    static constexpr uint16_t INDICES[] = {0, 1, 2, 2, 1, 3};
    return drawTriangleList(vertices, 4, INDICES, 6);
}

void UiRenderer::drawQuad(engine::ShaderProgram* program, engine::Texture* texture, const Rect& rect,
                          const Rect& textureRect) {
    // Whatever waits must be drawn first with its own texture and program; after that the cache
    // holds just this quad. The given texture stays the current one afterwards.
    flush();
    m_texture = texture;
    if (!drawQuad(rect, textureRect)) return;
    engine::GLState::blend(m_blendFunction);
    m_cache.flush(program);
    ++m_renderBatchCount;
}

void UiRenderer::flush() {
    // Empty flushes end here, so they cost no draw and don't raise the batch count.
    if (m_cache.isEmpty()) return;
    const bool plain =
        m_colorMatrixType == COLOR_MATRIX_TYPE_IDENTITY && m_tintColor == DEFAULT_COLOR && !m_colorTransform;
    auto* program = UiResMgr::getInstance()->findShaderProgram(plain ? "ui_normal" : "ui_advance");
    if (!program) return;
    // Whoever drew in between has set its own.
    engine::GLState::blend(m_blendFunction);
    if (plain) {
        m_cache.flush(program);
    } else {
        // A copy, because the tint is multiplied in for this batch only and must not build up in
        // m_customMatrix. The brighter matrix with a red tint of 0.5 gets 1.5 * 0.5 = 0.75 in its
        // first place.
        Mat4 matrix = getColorMatrix();
        matrix.m[0] *= m_tintColor.r;
        matrix.m[5] *= m_tintColor.g;
        matrix.m[10] *= m_tintColor.b;
        matrix.m[15] *= m_tintColor.a;
        m_cache.flush(program, m_colorTransform ? *m_colorTransform * matrix : matrix);
    }
    ++m_renderBatchCount;
}

void UiRenderer::setupUiMvpMatrix(engine::ShaderProgram* program) {
    // Takes the matrix as it is now; after a change of the matrix stack the call has to be
    // repeated.
    program->setUniform("u_mvpMatrix", engine::MatrixStack::getModelViewProjection());
}
