/*
 * Keeps one stack of model-view matrices and one projection for the whole program. Changes apply
 * to the top matrix only, so a push before and a pop after confine them. ShaderProgram::use reads
 * the product of both.
 */
#include "engine/graphics/MatrixStack.h"

#include <vector>

namespace engine {
namespace {

// Deep enough for whatever is turned in space.
constexpr float DEPTH = 4096;

std::vector<Mat4>& stack() {
    static std::vector<Mat4> matrices(1);
    return matrices;
}

Mat4 s_projection;

}  // namespace

void MatrixStack::push() { stack().push_back(Mat4(stack().back())); }

void MatrixStack::pop() {
    // The bottom matrix stays, so back() is valid even after one pop too many.
    if (stack().size() > 1) stack().pop_back();
}

void MatrixStack::load(const Mat4& matrix) { stack().back() = matrix; }

void MatrixStack::multiply(const Mat4& matrix) { stack().back() = stack().back() * matrix; }

void MatrixStack::multiply(const Affine& affine) {
    multiply(Mat4{{affine.a, affine.b, 0, 0, affine.c, affine.d, 0, 0, 0, 0, 1, 0, affine.tx, affine.ty, 0, 1}});
}

void MatrixStack::translate(float x, float y) { multiply(Affine{1, 0, 0, 1, x, y}); }

void MatrixStack::scale(float x, float y) { multiply(Affine{x, 0, 0, y, 0, 0}); }

const Mat4& MatrixStack::getModelView() { return stack().back(); }

void MatrixStack::setProjection(const Size& windowPixels) {
    if (windowPixels.width <= 0 || windowPixels.height <= 0) return;
    // Column by column. For a width of 800, x = 0 lands on -1 and x = 800 on 800 * 2 / 800 - 1 =
    // 1; z is visible from -4096 to 4096.
    s_projection =
        Mat4{{2 / windowPixels.width, 0, 0, 0, 0, 2 / windowPixels.height, 0, 0, 0, 0, -1 / DEPTH, 0, -1, -1, 0, 1}};
}

Mat4 MatrixStack::getModelViewProjection() { return s_projection * getModelView(); }

void MatrixStack::reset() { stack().assign(1, Mat4()); }

}  // namespace engine
