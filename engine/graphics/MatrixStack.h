#pragma once

#include "engine/base/Types.h"

namespace engine {

// The current model-view and projection matrix. Projection: window pixels, origin at the bottom left.
class MatrixStack {
  public:
    static void push();
    static void pop();
    static void load(const Mat4& matrix);
    static void multiply(const Mat4& matrix);
    static void multiply(const Affine& affine);
    static void translate(float x, float y);
    static void scale(float x, float y);
    static const Mat4& getModelView();

    static void setProjection(const Size& windowPixels);
    static Mat4 getModelViewProjection();

    static void reset();  // an empty stack, identity
};

}  // namespace engine
