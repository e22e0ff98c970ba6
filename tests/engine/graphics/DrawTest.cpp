/*
 * Draws small scenes through the drawing functions, reads the pixels back and compares single
 * points with colours worked out by hand. The origin is at the bottom left, for drawing as well as
 * for the points checked. The points mostly lie just inside and just outside an edge, so a shift
 * by one pixel shows. Some tests throw the graphics context away in between, after which textures
 * and shaders have to work again without help from the caller.
 */
#include "engine/graphics/Draw.h"

#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/Texture.h"
#include "tests/support/GraphicsFixture.h"

using engine::GLState;
using engine::Image;
using engine::MatrixStack;
using engine::Texture;
using engine::TexturedVertex;

namespace {

constexpr Color3B BLACK{0, 0, 0};
constexpr Color3B RED{255, 0, 0};
constexpr Color3B GREEN{0, 255, 0};
constexpr Color3B BLUE{0, 0, 255};

struct DrawTest : GraphicsFixture {
    // A texture upright over a rectangle.
    static void drawTexture(const Texture& texture, const Rect& rect, const BlendFunc& blend = BLEND_NORMAL,
                            uint8_t opacity = 255) {
        const float right = rect.x + rect.width;
        const float top = rect.y + rect.height;
        // The first row of an image is its top one, so v is 1 at the bottom edge and 0 at the top.
        const TexturedVertex vertices[] = {{rect.x, rect.y, 0, 1, {255, 255, 255, opacity}},
                                           {right, rect.y, 1, 1, {255, 255, 255, opacity}},
                                           {rect.x, top, 0, 0, {255, 255, 255, opacity}},
                                           {right, top, 1, 0, {255, 255, 255, opacity}}};
        // Two triangles that share the diagonal from corner 1 to corner 2.
        const uint16_t indices[] = {0, 1, 2, 2, 1, 3};
        engine::draw::texturedTriangles(texture, blend, vertices, indices, 6);
    }
};

}  // namespace

TEST_F(DrawTest, DrawsAPictureUprightFromTheBottomLeft) {
    // Red and green form the upper row, blue and a fully transparent white the lower one.
    const auto texture =
        Texture::create(Image{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 0}});
    // Covers x 100 to 180 and y 50 to 130, so each of the four pixels becomes a square of 40.
    drawTexture(*texture, {100, 50, 80, 80});
    const Image shown = readPixels();
    expectColor(shown, 110, 120, RED);
    expectColor(shown, 170, 120, GREEN);
    expectColor(shown, 110, 60, BLUE);
    expectColor(shown, 170, 60, BLACK);  // straight alpha: white that is not there
    expectColor(shown, 99, 120, BLACK);
    EXPECT_EQ(GLState::getDrawCalls(), 1);
}

TEST_F(DrawTest, BlendsAndAddsOverWhatIsThere) {
    const auto white = Texture::create(Image{1, 1, {255, 255, 255, 255}});
    // Half red over black leaves 128, the ground for both textures below.
    engine::draw::filledRect({0, 0, 320, 240}, {1, 0, 0, 0.5f});
    expectColor(readPixels(), 10, 10, {128, 0, 0});
    drawTexture(*white, {0, 0, 40, 40}, BLEND_NORMAL, 128);
    drawTexture(*white, {100, 0, 40, 40}, BLEND_ADDITIVE, 64);
    const Image shown = readPixels();
    // Half white over (128, 0, 0): red goes halfway from 128 to 255, which is 192, and the others
    // from 0 to 128.
    expectColor(shown, 10, 10, {192, 128, 128});
    // Adding keeps the ground whole: 128 + 64 is 192, and 0 + 64 is 64.
    expectColor(shown, 110, 10, {192, 64, 64});
}

TEST_F(DrawTest, CutsAtTheScissorUntilTheNextFrame) {
    // Position and size, so the last pixels inside are 10 + 30 - 1 = 39 across and 20 + 40 - 1 =
    // 59 up.
    GLState::enableScissor({10, 20, 30, 40});
    engine::draw::filledRect({0, 0, 320, 240}, {0, 1, 0, 1});
    Image shown = readPixels();
    expectColor(shown, 10, 20, GREEN);
    expectColor(shown, 39, 59, GREEN);
    expectColor(shown, 9, 20, BLACK);
    expectColor(shown, 40, 59, BLACK);
    expectColor(shown, 39, 60, BLACK);
    // The point checked lies far outside the scissor, so it turns blue only if clearing has lifted
    // it.
    engine::draw::clear({0, 0, 1, 1});
    expectColor(readPixels(), 300, 200, BLUE);
}

TEST_F(DrawTest, DrawsUnderTheMatrixOfTheStack) {
    MatrixStack::push();
    MatrixStack::translate(100, 100);
    MatrixStack::scale(2, 1);
    // Scaled first and then moved: x runs from 100 to 120 and y from 100 to 110.
    engine::draw::filledRect({0, 0, 10, 10}, {1, 0, 0, 1});
    MatrixStack::pop();
    engine::draw::filledRect({0, 0, 10, 10}, {0, 0, 1, 1});
    const Image shown = readPixels();
    expectColor(shown, 119, 109, RED);
    expectColor(shown, 121, 109, BLACK);
    expectColor(shown, 5, 5, BLUE);
}

TEST_F(DrawTest, ShowsTheSameAfterTheContextWasLost) {
    const auto texture = Texture::create(Image{1, 2, {255, 0, 0, 255, 0, 255, 0, 255}});
    const auto draw = [&] {
        engine::draw::filledRect({0, 0, 200, 100}, {0, 0, 1, 1});
        drawTexture(*texture, {20, 20, 100, 100});
        return readPixels();
    };
    const Image before = draw();
    loseContext();
    // The old picture is gone with the context, so what matches below was really drawn anew.
    expectColor(readPixels(), 30, 30, BLACK);
    EXPECT_EQ(compare(before, draw()), 0);
}

TEST_F(DrawTest, KeepsTheShaderThatWorkedWhenAnotherDoesNotCompile) {
    using engine::ShaderProgram;
    // The source can't compile, yet the result is true because the program that worked stays.
    // Losing the context then forces another build, which must use the old source and not this
    // one.
    EXPECT_TRUE(ShaderProgram::getStock(ShaderProgram::POSITION_COLOR)->rebuild("", "no shader"));
    loseContext();
    engine::draw::filledRect({0, 0, 10, 10}, {1, 0, 0, 1});
    expectColor(readPixels(), 5, 5, RED);
}
