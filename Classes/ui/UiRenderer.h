#pragma once

#include <optional>

#include "ui/IGraphicsStyle.h"
#include "ui/VertexCache.h"

// Draws all windows. Quads are collected as long as texture and state stay the same; every change of state draws what
// was collected under the old one. Whoever draws past it calls flush() first.
class UiRenderer {
  public:
    enum COLOR_MATRIX_TYPE {
        COLOR_MATRIX_TYPE_IDENTITY,
        COLOR_MATRIX_TYPE_BRIGHTER,
        COLOR_MATRIX_TYPE_DARKER,
        COLOR_MATRIX_TYPE_GREY,
        COLOR_MATRIX_TYPE_CUSTOM
    };
    static constexpr Color4F DEFAULT_COLOR{1, 1, 1, 1};
    static const Mat4 DEFAULT_COLOR_MATRIX[COLOR_MATRIX_TYPE_CUSTOM];
    static constexpr uint32_t QUADS_PER_BATCH = 128;

    static UiRenderer* getInstance();

    bool initialize();
    void terminate() {}
    void reset();  // at the start of a frame

    // Each tells whether something changed.
    bool setTexture(engine::Texture* texture);
    bool setColorMatrix(COLOR_MATRIX_TYPE type);
    void setColorMatrix(const Mat4& matrix);
    bool setTintColor(const Color4F& color);
    void setColorTransform(const Mat4* matrix);  // null for none
    void setBlenFun(const BlendFunc& blend);

    engine::Texture* getTexture() const { return m_texture; }
    const Mat4& getColorMatrix() const;
    const Color4F& getTintColor() const { return m_tintColor; }
    const Mat4* getColorTransform() const { return m_colorTransform ? &*m_colorTransform : nullptr; }
    const BlendFunc& getBlendFun() const { return m_blendFunction; }
    static COLOR_MATRIX_TYPE toColorMatrixType(IStyle::RENDER_EFFECT effect);

    // In the current texture. False when the list is larger than a whole batch.
    bool drawTriangleList(const VertexCache::VERTEX_ATTR_tag* vertices, uint32_t vertexCount, const uint16_t* indices,
                          uint32_t indexCount);
    // A whole texture rectangle (u, v, du, dv) over a rectangle of the screen, in design units with y downwards.
    bool drawQuad(const Rect& rect, const Rect& textureRect);
    // The same at once, with a program of the caller's that has its uniforms.
    void drawQuad(engine::ShaderProgram* program, engine::Texture* texture, const Rect& rect, const Rect& textureRect);
    void flush();
    int getRenderBatchCount() const { return m_renderBatchCount; }

    // The engine's current matrix, for those who draw with a program of their own.
    static void setupUiMvpMatrix(engine::ShaderProgram* program);
    static void setupEngineMvpMatrix(engine::ShaderProgram* program) { setupUiMvpMatrix(program); }

  private:
    UiRenderer() = default;

    VertexCache m_cache;
    engine::Texture* m_texture = nullptr;
    COLOR_MATRIX_TYPE m_colorMatrixType = COLOR_MATRIX_TYPE_IDENTITY;
    Mat4 m_customMatrix;
    int m_renderBatchCount = 0;
    std::optional<Mat4> m_colorTransform;
    BlendFunc m_blendFunction;
    Color4F m_tintColor;
};
