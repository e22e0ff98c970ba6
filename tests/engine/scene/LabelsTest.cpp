/*
 * Checks the size and the drawn pixels of labels, both those built from a bitmap font and those
 * set in a system font. The bitmap tests write a tiny font of coloured squares, so one pixel tells
 * which glyph landed where. System text has no such fixed measures, so its pictures are compared
 * with each other instead.
 */
#include "engine/scene/Labels.h"

#include <gmock/gmock.h>

#include "engine/files/FileSystem.h"
#include "tests/engine/scene/SceneFixture.h"

using engine::BitmapLabel;
using engine::Image;
using engine::SystemLabel;
using engine::TextAlign;

namespace {

// "r", "g" and "b" are squares of 10 × 10 in these colours, on lines 12 high.
struct LabelsTest : SceneFixture {
    // The ids are character codes, such as 98 for "b". An offset of 1 centres a 10-high square on
    // its 12-high line, so its middle is at 6. The kerning pair widens "gb" to 10 + 5 + 10 = 25.
    std::string writeFont() const {
        writeQuarters("squares.png");
        return write("squares.fnt",
                     "font lineHeight=12 texture=squares.png\n"
                     "glyph id=32 x=0 y=0 width=0 height=0 offsetX=0 offsetY=0 advance=10\n"
                     "glyph id=114 x=0 y=0 width=10 height=10 offsetX=0 offsetY=1 advance=10\n"
                     "glyph id=103 x=10 y=0 width=10 height=10 offsetX=0 offsetY=1 advance=10\n"
                     "glyph id=98 x=0 y=10 width=10 height=10 offsetX=0 offsetY=1 advance=10\n"
                     "kerning first=103 second=98 amount=5\n");
    }
};

}  // namespace

TEST_F(LabelsTest, BitmapTextBreaksIntoAlignedLines) {
    // "b rr rr" would be 70 wide, over the limit of 55, so it breaks after "b rr", which is 40
    // wide; "b" is then on the upper line at 24 - 6 = 18. "rrrrb" has no space and breaks inside
    // the word. Characters without a glyph and broken UTF-8 take no room. That literal is split
    // because "b" would otherwise be read as part of the hex escape.
    const struct {
        const char* text;
        float maxWidth;
        TextAlign align;
        Size size;
        Point blue;  // the middle of "b", from the label's bottom left
    } cases[] = {
        {"rrb", 0, TextAlign::Left, {30, 12}, {25, 6}},
        {"gb", 0, TextAlign::Left, {25, 12}, {20, 6}},
        {"rrr\nb", 0, TextAlign::Left, {30, 24}, {5, 6}},
        {"rrr\nb", 0, TextAlign::Center, {30, 24}, {15, 6}},
        {"rrr\nb", 0, TextAlign::Right, {30, 24}, {25, 6}},
        {"b rr rr", 55, TextAlign::Left, {40, 24}, {5, 18}},
        {"rr rr b", 65, TextAlign::Left, {50, 24}, {5, 6}},
        {"rrrrb", 40, TextAlign::Left, {40, 24}, {5, 6}},
        {"r?\xff\xc3"
         "b",
         0,
         TextAlign::Left,
         {20, 12},
         {15, 6}},
    };
    const std::string font = writeFont();
    for (const auto& test : cases) {
        const auto label = BitmapLabel::create(test.text, font, test.maxWidth, test.align);
        ASSERT_TRUE(label);
        // With its bottom left at the origin, positions in the label equal pixels in the picture.
        label->setAnchorPoint({0, 0});
        EXPECT_EQ(label->getContentSize(), test.size) << test.text;
        expectColor(show(*label), static_cast<int>(test.blue.x), static_cast<int>(test.blue.y), BLUE);
    }
}

TEST_F(LabelsTest, BitmapTextChangesAndTakesTint) {
    const auto label = BitmapLabel::create("", writeFont());
    label->setPosition(100, 100);
    expectColor(show(*label), 100, 100, BLACK);
    label->setText("r");
    label->setScale(3);
    label->setColor({100, 255, 255});
    const Image shown = show(*label);
    // The tint multiplies the glyph's colour: red 255 becomes 100, and the zeros stay 0.
    expectColor(shown, 100, 100, {100, 0, 0});
    // An unscaled glyph is 10 wide and could not cover both x = 100 and x = 112, so this pixel
    // proves the scale.
    expectColor(shown, 112, 100, {100, 0, 0});
    label->setText("");
    expectColor(show(*label), 100, 100, BLACK);

    // Has to exist before the failing call in order to catch the line it logs.
    const LogLines log;
    EXPECT_FALSE(BitmapLabel::create("r", folder.path + "gone.fnt"));
    EXPECT_FALSE(log.all().empty());
}

TEST_F(LabelsTest, SystemTextTakesTheSizeOfWhatItSays) {
    engine::FileSystem::getInstance().setResourceFolder(getBuildFolder() + "resources/");
    const auto label = SystemLabel::create("100", {.font = "Thonburi", .size = 36});
    const Size size = label->getContentSize();
    EXPECT_GT(size.width, 30);
    label->setPosition(100, 100);
    const Image shown = show(*label);
    label->setText("100 000");
    EXPECT_GT(label->getContentSize().width, size.width);
    label->setText("");
    EXPECT_EQ(label->getContentSize(), (Size{}));
    // Shows that the label did draw something at first, without which the equality below would
    // prove nothing.
    EXPECT_GT(compare(shown, show(*label)), 0.001);
    label->setText("100");
    EXPECT_EQ(compare(shown, show(*label)), 0);
}
