/*
 * Turns UTF-8 text into textures and checks the picture, the line breaks and the handling of odd
 * bytes. Line counts are worked out from measured heights and box widths from measured words, so
 * they do not depend on the metrics of a particular font.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Draw.h"
#include "engine/text/TextTexture.h"
#include "tests/support/GraphicsFixture.h"

using engine::createTextTexture;
using engine::Image;
using engine::measureText;
using engine::TextAlign;
using engine::TextStyle;
using engine::Texture;

namespace {

struct TextTest : GraphicsFixture {
    // From the top left.
    static void draw(const Texture& texture, float x, float y) {
        const auto [width, height] = texture.getSize();
        // The screen is 240 high with y upwards, so y = 5 puts the top edge at 235. The first row
        // of the texture is its top, hence v = 0 there.
        const float top = 240 - y;
        const engine::TexturedVertex vertices[] = {{x, top - height, 0, 1, {255, 255, 255, 255}},
                                                   {x + width, top - height, 1, 1, {255, 255, 255, 255}},
                                                   {x, top, 0, 0, {255, 255, 255, 255}},
                                                   {x + width, top, 1, 0, {255, 255, 255, 255}}};
        engine::draw::texturedStrip(texture, BLEND_NORMAL, vertices, 4);
    }

    static int countLines(const std::string& text, float boxWidth) {
        TextStyle style;
        // Measured before the box width is set, as the height of a single line; a text three times
        // as high has 3 lines.
        const float line = measureText("x", style).height;
        style.boxWidth = boxWidth;
        return static_cast<int>(measureText(text, style).height / line);
    }
};

}  // namespace

TEST_F(TextTest, DrawsEveryScriptAndTheSameAfterTheContextWasLost) {
    TextStyle plain;
    TextStyle emphasized{.size = 30, .bold = true, .italic = true, .underline = true};
    TextStyle paragraph{.size = 20, .boxWidth = 150, .align = TextAlign::Right};
    const auto latin = createTextTexture("Jackpot! Grüße", plain);
    const auto mixed = createTextTexture("Удача 大奖 잭팟", emphasized);
    const auto wrapped = createTextTexture("Fünf Glocken 五个铃铛在一条线上 win\nthe ring", paragraph);
    const auto drawAll = [&] {
        draw(*latin, 5, 5);
        draw(*mixed, 5, 45);
        draw(*wrapped, 150, 100);
        return readPixels();
    };
    const Image before = drawAll();
    expectPicture("texts", before, 60, 0.01);
    loseContext();
    // The textures made before the loss are drawn again as they are, and here no difference is
    // allowed.
    EXPECT_EQ(compare(before, drawAll()), 0);
}

TEST_F(TextTest, BreaksLinesAtBlanksAndBetweenIdeographs) {
    const TextStyle style;
    const float word = measureText("bells", style).width;
    const float ideograph = measureText("铃", style).width;
    struct {
        const char* text;
        float boxWidth;
        int lines;
    } cases[] = {
        {"bells bells bells", 0, 1},
        {"bells bells bells", word + 4, 3},
        {"bells\n\nbells", 0, 3},
        {"bells", word * 0.7f, 2},  // wider than the box on its own
        {"铃铃铃铃铃铃", ideograph * 2 + 1, 3},
        {"bells铃铃", word + ideograph + 2, 2},
        {"铃", 1, 1},
    };
    for (const auto& c : cases) EXPECT_EQ(countLines(c.text, c.boxWidth), c.lines) << c.text << " in " << c.boxWidth;
}

TEST_F(TextTest, DrawsWhatIsNoText) {
    // Among these are sequences that end too early, bytes that UTF-8 does not use, and control
    // characters. Each must still give a texture with some height.
    for (const std::string text : {"\xe5\xa4", "\xff\xfe", "a\xc3", "\xed\xa0\x80", "\xf0\x9f\x98\x80", "\x01\x7f\t"}) {
        const auto texture = createTextTexture(text, TextStyle());
        ASSERT_TRUE(texture);
        EXPECT_GT(texture->getSize().height, 0);
    }
    // The length is given because a plain literal would end at the zero byte.
    EXPECT_TRUE(createTextTexture(std::string("a\0b", 3), TextStyle()));
    EXPECT_FALSE(createTextTexture("", TextStyle()));
    // With no box to wrap it, the line would grow without bound, so its width is capped at 4096.
    const std::string endless(20000, 'W');
    EXPECT_LE(createTextTexture(endless, TextStyle())->getSize().width, 4096);
}
