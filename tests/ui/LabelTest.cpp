/*
 * Checks labels and buttons by drawing them and measuring the result, since glyph shapes are not
 * known in advance. One helper finds the box around what was drawn, the other the strongest value
 * of each channel, and the tests compare these with the window, the measured text size or an
 * earlier frame. The last test builds a whole scene on a smaller screen and draws it again after
 * the graphics context is lost.
 */
#include <algorithm>

#include "engine/base/NotificationCenter.h"
#include "engine/graphics/GLState.h"
#include "engine/text/TextTexture.h"
#include "tests/support/UiFixture.h"
#include "ui/controls/Button.h"
#include "ui/UiResMgr.h"

namespace {

// Where something other than black was drawn, in design units.
Rect getInk(const engine::Image& image) {
    // Starts inside out so that the first bright pixel sets all four sides. If nothing is bright
    // enough, the width and height come out negative.
    int left = image.width, top = image.height, right = 0, bottom = 0;
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            const uint8_t* pixel = image.at(x, y);
            // Skips the faintest pixels, so a soft glyph edge does not widen the box. A grey of
            // 20, 20, 20 is just bright enough to count.
            if (pixel[0] + pixel[1] + pixel[2] < 60) continue;
            left = std::min(left, x);
            // The right and bottom ends are exclusive, hence the + 1: a single pixel gives a width
            // of 1.
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top)};
}

// Glyph edges are blended with the black behind them and are darker, so the largest values are
// those of the fully covered pixels, which is the text colour. The channels are taken apart and
// may come from different pixels.
Color3B getBrightest(const engine::Image& image) {
    Color3B brightest{0, 0, 0};
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        brightest.r = std::max(brightest.r, image.pixels[i]);
        brightest.g = std::max(brightest.g, image.pixels[i + 1]);
        brightest.b = std::max(brightest.b, image.pixels[i + 2]);
    }
    return brightest;
}

class Labels : public UiFixture {
  protected:
    template <class Window = Label>
    Window* add(const Rect& rect, const std::string& text) {
        auto* window = new Window(screen.get());
        window->setPosition(rect.x, rect.y);
        window->setSize(rect.width, rect.height);
        window->setFontSize(30);
        window->setText(text);
        return window;
    }
};

}  // namespace

// The expected box follows from the measured text, the scale and the side. Text 100 wide in the
// wide window and centred would begin at 200 + (400 - 100) * 0.5 = 350.
TEST_F(Labels, StandOnTheirSideAndShrinkToFit) {
    const Size text = engine::measureText("HHHHHH", {.size = 30});
    ASSERT_GT(text.width, 60);
    const Rect wide{200, 200, 400, 100};
    // Half as wide as the text, so it must shrink to 0.5. It then fills the width exactly, and
    // only the vertical side still makes a difference.
    const Rect narrow{200, 200, text.width / 2, 100};
    struct {
        const char* name;
        uint32_t state;
        Rect window;
        Point side;  // 0 left or top, 0.5 centre, 1 right or bottom
        float scale;
    } cases[] = {
        {"as it is", Label::LABEL_STATE_DEFAULT, wide, {0, 0.5f}, 1},
        {"top left", Label::LABEL_STATE_LEFT, wide, {0, 0}, 1},
        {"centre", Label::LABEL_STATE_CENTER | Label::LABEL_STATE_MIDDLE, wide, {0.5f, 0.5f}, 1},
        {"bottom right", Label::LABEL_STATE_RIGHT | Label::LABEL_STATE_BOTTOM, wide, {1, 1}, 1},
        {"narrow", Label::LABEL_STATE_DEFAULT, narrow, {0, 0.5f}, 0.5f},
        {"narrow, bottom right", Label::LABEL_STATE_RIGHT | Label::LABEL_STATE_BOTTOM, narrow, {1, 1}, 0.5f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        screen->removeAllChildren(true);
        auto* label = add(c.window, "HHHHHH");
        label->resetLabelState(c.state | Label::LABEL_STATE_INVALIDATE);
        const Rect ink = getInk(draw());
        const Size shown{text.width * c.scale, text.height * c.scale};
        const float left = c.window.x + (c.window.width - shown.width) * c.side.x;
        const float top = c.window.y + (c.window.height - shown.height) * c.side.y;
        // Across, the ink has to meet the expected edges within 4 units. Down, it only has to stay
        // between them, because a line is taller than its letters.
        EXPECT_NEAR(ink.x, left, 4);
        EXPECT_NEAR(ink.x + ink.width, left + shown.width, 4);
        EXPECT_GE(ink.y, top);
        EXPECT_LE(ink.y + ink.height, top + shown.height);
    }
}

// Two lines need not be exactly twice as high as one, so 1.7 times is enough to tell that a second
// line is there.
TEST_F(Labels, WrapBreakAndMeasure) {
    auto* label = add({0, 0, 200, 300}, "one");
    const Size line = label->getTextSize();
    label->setText("one\ntwo");
    EXPECT_GT(label->getTextSize().height, line.height * 1.7f);
    label->setLabelState(Label::LABEL_STATE_WORD_WRAP, true);
    label->setText("one two three four five six seven");
    EXPECT_LE(label->getTextSize().width, 200);
    EXPECT_GT(label->getTextSize().height, line.height * 1.7f);
    // The same text again reports no change.
    EXPECT_FALSE(label->setText("one two three four five six seven"));
    // Text without a visible glyph has no size and must not cost a draw call; the label is alone
    // on the screen, so the count is 0.
    for (const char* blank : {"", " \n\t "}) {
        label->setText(blank);
        EXPECT_EQ(label->getTextSize(), Size{});
        draw();
        EXPECT_EQ(engine::GLState::getDrawCalls(), 0);
    }
    // Too large for 32 bits, so a narrower conversion on the way would show.
    label->setInt64(-9000000000);
    EXPECT_EQ(label->getText(), "-9000000000");
}

// White is the colour before a style is set. At half alpha over black, 255 becomes about 128, with
// 2 allowed for rounding.
TEST_F(Labels, ShowTheirStylesColorWithinTheWindowsTint) {
    UiResMgr::getInstance()->parseColorStyleFromXml(R"(<Styles><ColorStyle id="t_text">
        <normal value="0xFF8000"/><disabled value="0x0000FF"/></ColorStyle></Styles>)");
    auto* label = add({0, 0, 400, 100}, "HHHH");
    EXPECT_EQ(getBrightest(draw()), (Color3B{255, 255, 255}));
    EXPECT_TRUE(label->setColorStyle("t_text"));
    EXPECT_EQ(getBrightest(draw()), (Color3B{255, 128, 0}));
    label->setTintColor({1, 1, 1, 0.5f});
    EXPECT_NEAR(getBrightest(draw()).r, 128, 2);
    // Back to full strength first, or the blue of the disabled state would be halved as well.
    label->setTintColor({1, 1, 1, 1});
    label->setEnable(false);
    EXPECT_EQ(getBrightest(draw()), (Color3B{0, 0, 255}));
}

// The label's own text and a child panel must shift together by one unit while the button is held.
// Comparing the box around both before and after also shows that nothing stays displaced.
TEST_F(Labels, APressedButtonMovesWithAllThatStandsOnIt) {
    auto* button = add<Button>({100, 100, 200, 60}, "Play");
    auto* icon = new Panel(button);
    icon->setPosition(150, 10);
    icon->setSize(30, 30);
    icon->setBgStyle("t_text");
    const auto before = getInk(draw());
    touchBegin({110, 110});
    const auto pressed = getInk(draw());
    EXPECT_NEAR(pressed.x, before.x + 1, 0.1f);
    // Let go outside of the button, which ends at x = 300; it has to return to its place all the
    // same.
    touchEnd({500, 110});
    EXPECT_EQ(getInk(draw()), before);
}

// A little of everything, on a screen that is not the design's.
TEST(Scene, LooksTheSameInANewContext) {
    // Needs another screen size than the other tests, so the fixture is built by hand inside a
    // plain TEST. TestBody is pure virtual in the test framework and must be given for that.
    struct Fixture : UiFixture {
        Fixture() : UiFixture(640, 400) {}
        void TestBody() override {}
    } fixture;
    auto* panel = new Panel(fixture.screen.get());
    panel->setPosition(160, 90);
    panel->setSize(960, 540);
    panel->setBgStyle("ngs_panel");
    float x = 60;
    for (const char* style : {"ngs_btn_coral", "ngs_btn_mint", "ngs_btn_grey"}) {
        auto* button = new Button(panel);
        button->setPosition(x, 400);
        button->setSize(260, 90);
        button->setBgStyle(style);
        button->setFontSize(40);
        // x runs through 60, 350 and 640, so the three buttons get Latin, Cyrillic and Chinese
        // text in turn and the font has to serve all three.
        button->setText(x < 100 ? "Spin" : x < 400 ? "Привет" : "抽奖");
        x += 290;
    }
    // The third button, so the stored picture also holds a disabled look.
    panel->getChild(2)->setEnable(false);
    auto* label = new Label(panel);
    label->setPosition(60, 60);
    label->setSize(840, 280);
    label->setFontSize(48);
    label->setLabelState(Label::LABEL_STATE_WORD_WRAP | Label::LABEL_STATE_CENTER | Label::LABEL_STATE_BOLD, true);
    label->setText("The harbour lights are on, and every reel is turning tonight.");
    const auto before = UiFixture::draw();
    GraphicsFixture::expectPicture("ui_scene", before);
    GraphicsFixture::loseContext();
    // Has to come after the context is lost and before the next draw: it is the signal on which
    // graphics resources are made anew. The second frame must then equal the first without a
    // single difference.
    engine::NotificationCenter::getInstance().post("event_come_to_foreground");
    EXPECT_EQ(GraphicsFixture::compare(before, UiFixture::draw()), 0);
}
