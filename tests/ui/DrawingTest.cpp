/*
 * Puts windows on a screen, draws a frame and reads single pixels back, to check styles,
 * nine-grids, tints, clips, batching, attached nodes and modal order. The fixture fills the shared
 * UiResMgr with test styles, and the tests then name these by id. A test adds windows, calls
 * draw() and compares colours at points worked out from the window rectangles, where a child's
 * position counts from its parent. UiResMgr, UiRenderer and UiSystem are singletons, so what a
 * test changes in them can outlast it; the style files are therefore read again for each test.
 */
#include <filesystem>

#include "engine/graphics/Draw.h"
#include "engine/graphics/GLState.h"
#include "engine/scene/Node.h"
#include "tests/support/UiFixture.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"

using engine::GLState;

namespace {

constexpr Color3B BLACK{0, 0, 0};
constexpr Color3B RED{255, 0, 0};
constexpr Color3B GREEN{0, 255, 0};
constexpr Color3B BLUE{0, 0, 255};
constexpr Color3B YELLOW{255, 255, 0};
// Three different channels make a change easy to tell: halved it is 80, 40, 20, with red and blue
// swapped 40, 80, 160, and as grey 99, 99, 99.
constexpr Color3B PLAIN{160, 80, 40};

class Drawing : public UiFixture {
  protected:
    Drawing() {
        auto* resources = UiResMgr::getInstance();
        // __FILE__ may be relative or absolute. Joining an absolute path with / drops what stands
        // before it, so the build folder only matters when the compiler was given a relative path.
        const auto here = (std::filesystem::path(getBuildFolder()) / "../.." / __FILE__).parent_path();
        const std::string folder = here.string() + "/styles/";
        EXPECT_TRUE(resources->loadImagePieceFromXml(folder + "ImagePieceList.xml"));
        EXPECT_TRUE(resources->loadBitmapStyleFromXml(folder + "BitmapStyleList.xml"));
        EXPECT_TRUE(resources->loadNineGridStyleFromXml(folder + "NineGridStyleList.xml"));
        EXPECT_TRUE(resources->loadColorStyleFromXml(folder + "ColorStyleList.xml"));
    }

    // Without a parent the window hangs directly on the screen, and without a style name it keeps
    // the background it was built with, which suits windows that only hold others or draw
    // themselves.
    template <class Window = Panel>
    Window* add(const Rect& rect, const std::string& style = "", IWindow* parent = nullptr) {
        auto* window = new Window(parent ? parent : screen.get());
        window->setPosition(rect.x, rect.y);
        window->setSize(rect.width, rect.height);
        if (!style.empty()) window->setBgStyle(style);
        return window;
    }
};

// A square of one colour that tells when it is drawn and updated.
struct Square : engine::Node {
    explicit Square(const Color4F& color) : color(color) {}
    // Drawn around the node's own origin, so the square reaches 5 units to each side of wherever
    // the node is placed.
    void draw() override { engine::draw::filledRect({-5, -5, 10, 10}, color); }
    void update(float dt) override { times.push_back(dt); }
    Color4F color;
    std::vector<float> times;
};

}  // namespace

// Each row names a style, a state and the colours expected near the left and right edge. The
// disabled t_auto follows the grey formula: 47.84 + 46.96 + 4.56 = 99.36, so 99. The disabled
// t_orange does not, as its sum would be about 151 and not 64.
TEST_F(Drawing, StylesShowEachState) {
    auto* resources = UiResMgr::getInstance();
    // 0.299 R + 0.587 G + 0.114 B
    struct {
        const char* style;
        int state;
        Color3B left, right;
    } cases[] = {
        {"t_auto", IStyle::STATE_NORMAL, PLAIN, PLAIN},
        {"t_auto", IStyle::STATE_DOWN, {240, 120, 60}, {240, 120, 60}},
        {"t_auto", IStyle::STATE_HOVER, {128, 64, 32}, {128, 64, 32}},
        {"t_auto", IStyle::STATE_DISABLED, {99, 99, 99}, {99, 99, 99}},
        {"t_given", IStyle::STATE_DOWN, YELLOW, YELLOW},
        {"t_given", IStyle::STATE_DISABLED, PLAIN, PLAIN},
        {"t_flipped", IStyle::STATE_NORMAL, BLUE, RED},
        {"t_orange", IStyle::STATE_DOWN, {255, 128, 0}, {255, 128, 0}},
        {"t_orange", IStyle::STATE_DISABLED, {64, 64, 64}, {64, 64, 64}},
        {"t_broken", IStyle::STATE_NORMAL, BLACK, BLACK},
        {"t_uncut", IStyle::STATE_NORMAL, BLACK, BLACK},
        {"t_unknown", IStyle::STATE_NORMAL, BLACK, BLACK},
    };
    struct Sample : Panel {
        using Panel::Panel;
        // Ignores the state handed in and draws the background in the state chosen by the row, so
        // no touch or hover has to be played to reach it.
        void render(const Point& origin, int) override {
            getBgStyle()->render(origin + getPosition(), getSize(), look);
        }
        int look = 0;
    };
    float x = 0;
    for (const auto& c : cases) {
        // The state is set after the window is added, which is early enough because nothing is
        // drawn before the loop ends.
        add<Sample>({x, 0, 40, 40}, c.style)->look = c.state;
        x += 50;
    }
    const auto image = draw();
    x = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.style) + " " + std::to_string(c.state));
        // The windows are 40 wide and 50 apart, so both points lie 5 units inside an edge. Two
        // points are needed for t_flipped, whose halves differ.
        expectColorAt(image, {x + 5, 20}, c.left);
        expectColorAt(image, {x + 35, 20}, c.right);
        x += 50;
    }
    // A style that cannot be used is looked up as the one with the id "null", which is why its row
    // above expects black.
    EXPECT_EQ(resources->findGraphicsStyle("t_broken")->getId(), "null");
    EXPECT_EQ(resources->findPieceInfo("t_no_height"), resources->findPieceInfo("t_no_image"));
}

// Stretches one source to three shapes. In the 200 by 100 window the corners must keep their size:
// (192, 92) is 8 units from both edges and still red, while (25, 5) and (5, 16) already belong to
// the stretched edges.
TEST_F(Drawing, NineGridsKeepTheirCorners) {
    add({0, 0, 200, 100}, "t_grid");
    // Only 30 high: the red, green and blue are looked for across its width, with (400, 15) in the
    // exact middle.
    add({300, 0, 200, 30}, "t_columns");
    add({600, 0, 30, 200}, "t_rows");
    const auto image = draw();
    for (const Point corner : {Point{2, 2}, {7, 7}, {197, 2}, {192, 92}, {2, 97}}) expectColorAt(image, corner, RED);
    for (const Point edge : {Point{25, 5}, {175, 5}, {5, 16}, {195, 84}, {100, 95}}) expectColorAt(image, edge, GREEN);
    for (const Point centre : {Point{25, 16}, {175, 84}, {100, 50}}) expectColorAt(image, centre, BLUE);
    expectColorAt(image, {305, 5}, RED);
    expectColorAt(image, {400, 5}, GREEN);
    expectColorAt(image, {400, 15}, BLUE);
    expectColorAt(image, {605, 195}, RED);
    expectColorAt(image, {605, 100}, GREEN);
    expectColorAt(image, {615, 100}, BLUE);
}

// Windows must pick up a redefined piece without having their style set again. The first draw
// matters, since it makes them use the old pieces before the new list arrives.
TEST_F(Drawing, ANewDefinitionShowsOnWindowsThatStand) {
    add({0, 0, 40, 40}, "t_auto");
    add({50, 0, 40, 40}, "t_grid");
    expectColorAt(draw(), {20, 20}, PLAIN);
    // Both ids stay the same and only their image changes. The point (55, 5) lies in what was a
    // red corner of the grid, so yellow there shows that nine-grids follow too.
    UiResMgr::getInstance()->parseImagePieceFromXml("", R"(<Theme><ImageList/><PieceList>
        <Piece id="t_plain" image_id="t_other" x="0" y="0" width="16" height="16"/>
        <Piece id="t_grid" image_id="t_other" x="0" y="0" width="30" height="30"/></PieceList></Theme>)");
    const auto image = draw();
    expectColorAt(image, {20, 20}, YELLOW);
    expectColorAt(image, {55, 5}, YELLOW);
}

// A 16 by 16 piece in a 40 by 80 window. FIT_X scales by 40 / 16 = 2.5 and FIT_Y by 80 / 16 = 5,
// so the latter gives 80 by 80 and reaches 20 units past the window on both sides. FIT_XY takes
// the smaller factor, and STRETCH alone gives up the proportions.
TEST_F(Drawing, PicturesFitAsTheirModeSays) {
    struct {
        Picture::SCALE_MODE mode;
        float width, height;
    } cases[] = {{Picture::SCALE_MODE_NO_SCALE, 16, 16},
                 {Picture::SCALE_MODE_FIT_X, 40, 40},
                 {Picture::SCALE_MODE_FIT_Y, 80, 80},
                 {Picture::SCALE_MODE_FIT_XY, 40, 40},
                 {Picture::SCALE_MODE_STRETCH, 40, 80}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.mode);  // not too near the edge, where its neighbours in the image shine through
        // The picture of the previous mode has to go, or a larger one would show around a smaller
        // one and spoil the black points.
        screen->removeAllChildren(true);
        auto* picture = add<Picture>({100, 100, 40, 80});
        EXPECT_TRUE(picture->setPieceInfo("t_plain"));
        // The result tells whether the piece changed, so setting the same one twice gives false.
        EXPECT_FALSE(picture->setPieceInfo("t_plain"));
        picture->setScaleMode(c.mode);
        const auto image = draw();
        const Point center{120, 140};
        for (const float side : {-1.0f, 1.0f}) {
            // Looks 4 units inside and 2 units outside of each edge. For FIT_X half the width is
            // 20, so the points are 16 and 22 from the centre.
            expectColorAt(image, center + Point{side * (c.width / 2 - 4), 0}, PLAIN);
            expectColorAt(image, center + Point{side * (c.width / 2 + 2), 0}, BLACK);
            expectColorAt(image, center + Point{0, side * (c.height / 2 - 4)}, PLAIN);
            expectColorAt(image, center + Point{0, side * (c.height / 2 + 2)}, BLACK);
        }
        picture->setEnable(false);
        expectColorAt(draw(), center, {99, 99, 99});
    }
}

// A tint belongs to one window and is not multiplied down the tree. The red child shows 160, 0, 0;
// combined with its parent's half tint it would be 80, 0, 0. The child without a tint stays plain
// although it stands on a tinted parent.
TEST_F(Drawing, TintsReplaceEachOtherAndEndWithTheirWindow) {
    auto* parent = add({0, 0, 300, 40}, "t_auto");
    parent->setTintColor({0.5f, 0.5f, 0.5f, 1});
    add({100, 0, 40, 40}, "t_auto", parent)->setTintColor({1, 0, 0, 1});
    add({200, 0, 40, 40}, "t_auto", parent);
    add({400, 0, 40, 40}, "t_auto")->setAlpha(0);
    const auto image = draw();
    expectColorAt(image, {20, 20}, {80, 40, 20});
    expectColorAt(image, {120, 20}, {160, 0, 0});
    expectColorAt(image, {220, 20}, PLAIN);
    expectColorAt(image, {420, 20}, BLACK);
}

TEST_F(Drawing, ColorTransformsAndBlendFunctionsHoldForOneWindow) {
    // The first four numbers say where red goes, the next four where green goes, and so on. Red
    // lands in blue, green stays and blue is dropped, so 160, 80, 40 becomes 0, 80, 160.
    const Mat4 redToBlue{{0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1}};
    auto* parent = add({0, 0, 100, 40}, "t_auto");
    parent->setColorTransform(&redToBlue);
    add({50, 0, 50, 40}, "t_auto", parent);
    add({200, 0, 100, 40}, "t_auto");
    // Covers only the left half of the window before it. There the two add up to 320, 160, 80,
    // with red capped at 255; the right half at x = 270 keeps the single colour.
    add({200, 0, 50, 40}, "t_auto")->setBlendFun(BLEND_ADDITIVE);
    const auto image = draw();
    expectColorAt(image, {20, 20}, {0, 80, 160});
    expectColorAt(image, {70, 20}, PLAIN);
    expectColorAt(image, {220, 20}, {255, 160, 80});
    expectColorAt(image, {270, 20}, PLAIN);
}

// A widget that draws with a matrix of its own changes nothing for those after it, be they plain or tinted.
TEST_F(Drawing, AColorMatrixHoldsForItsOwnQuads) {
    struct Swapped : Panel {
        using Panel::Panel;
        void render(const Point& origin, int) override {
            auto* piece = UiResMgr::getInstance()->findPieceInfo("t_plain");
            auto* renderer = UiRenderer::getInstance();
            renderer->setTexture(piece->getTexture());
            // Set straight on the shared renderer and not taken back here, so the next two windows
            // show whether it leaks. This matrix swaps red and blue, giving 40, 80, 160.
            renderer->setColorMatrix(Mat4{{0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1}});
            const Point corner = origin + getPosition();
            renderer->drawQuad({corner.x, corner.y, 40, 40}, piece->getTextureRect());
        }
    };
    add<Swapped>({0, 0, 40, 40});
    add({50, 0, 40, 40}, "t_auto");
    add({100, 0, 40, 40}, "t_auto")->setTintColor({0.5f, 0.5f, 0.5f, 1});
    const auto image = draw();
    expectColorAt(image, {20, 20}, {40, 80, 160});
    expectColorAt(image, {70, 20}, PLAIN);
    expectColorAt(image, {120, 20}, {80, 40, 20});
}

// The picture turns around its centre (120, 110) and then covers 110 to 130 by 90 to 130, so (105,
// 110), inside it before the turn, is black.
TEST_F(Drawing, ScaleAndRotationTurnAroundTheAnchor) {
    auto* halves = add<Picture>({100, 100, 40, 20});
    halves->setPieceInfo("t_halves");
    halves->setScaleMode(Picture::SCALE_MODE_STRETCH);
    halves->setRotation(1.5707963f);  // counter-clockwise: the red left side goes down
    auto* corner = add({300, 100, 40, 40}, "t_auto");
    // With the anchor in the top left corner, doubling keeps (300, 100) in place and the window
    // ends at (380, 180). The child's offset doubles as well: it covers 320 to 340, so (330, 130)
    // is yellow and (315, 115), where it would stand unscaled, is not.
    corner->setAchorPoint({0, 0});
    corner->setScale(2);
    add({10, 10, 10, 10}, "t_other", corner);
    const auto image = draw();
    expectColorAt(image, {120, 125}, RED);
    expectColorAt(image, {120, 95}, BLUE);
    expectColorAt(image, {105, 110}, BLACK);
    expectColorAt(image, {375, 175}, PLAIN);
    expectColorAt(image, {385, 175}, BLACK);
    expectColorAt(image, {330, 130}, YELLOW);
    expectColorAt(image, {315, 115}, PLAIN);
}

// The outer clip leaves 100 to 200 on the screen, the inner one 160 to 260, so only 160 to 200 of
// the inner window may show. The points lie close to either side of these limits.
TEST_F(Drawing, NestedClipsCutToTheirIntersection) {
    auto* outer = add({100, 100, 200, 200});
    const Rect outerClip{0, 0, 100, 100};
    outer->setClipRect(&outerClip);
    // Scrolling moves the children and not the clip: the inner window lands at 100 + 60 - 10 =
    // 150.
    outer->setScrollPosition(10, 0);
    auto* inner = add({60, 50, 200, 200}, "t_auto", outer);  // on the screen at 150, 150
    const Rect innerClip{10, 10, 100, 100};
    inner->setClipRect(&innerClip);
    add({110, 60, 200, 20}, "t_other", outer);  // after the inner clip the outer one holds again
    // Stands outside of both clips and must show whole, so no clip may outlive the window that set
    // it.
    add({400, 100, 50, 50}, "t_auto");
    const auto image = draw();
    expectColorAt(image, {155, 170}, BLACK);
    expectColorAt(image, {162, 190}, PLAIN);
    expectColorAt(image, {198, 198}, PLAIN);
    expectColorAt(image, {202, 190}, BLACK);
    expectColorAt(image, {190, 202}, BLACK);
    expectColorAt(image, {198, 170}, PLAIN);
    expectColorAt(image, {425, 125}, PLAIN);
}

// A batch holds 128 quads, which are 512 vertices and 768 indices. The 129th quad therefore costs
// a second call.
TEST_F(Drawing, EqualQuadsShareACall) {
    auto* parent = add({0, 0, 1280, 720});
    for (int i = 0; i < 128; ++i)
        add({static_cast<float>(i % 40) * 20, static_cast<float>(i / 40) * 20, 16, 16}, "t_auto", parent);
    draw();
    EXPECT_EQ(GLState::getDrawCalls(), 1);
    auto* last = add({0, 200, 16, 16}, "t_auto", parent);
    draw();
    EXPECT_EQ(GLState::getDrawCalls(), 2);
    // The window now ends exactly at x = 0, and a quad with nothing on the screen must not take up
    // room in a batch.
    last->setPosition(-16, 200);  // off the screen
    draw();
    EXPECT_EQ(GLState::getDrawCalls(), 1);
    // Another texture in the second place splits the run: one call for child 0, one for child 1
    // and one for the rest. Drawing order is kept, so the equal quads around it cannot be joined.
    parent->getChild(1)->setBgStyle("t_other");
    draw();
    EXPECT_EQ(GLState::getDrawCalls(), 3);
}

// One vertex or one index over the limit is refused, each tried alone, while a list that fills the
// batch exactly is accepted. The indices are all zero and so point at a vertex that exists.
TEST_F(Drawing, AListLargerThanABatchIsDropped) {
    auto* renderer = UiRenderer::getInstance();
    std::vector<VertexCache::VERTEX_ATTR_tag> vertices(513);
    const std::vector<uint16_t> indices(769);
    EXPECT_FALSE(renderer->drawTriangleList(vertices.data(), 513, indices.data(), 3));
    EXPECT_FALSE(renderer->drawTriangleList(vertices.data(), 3, indices.data(), 769));
    EXPECT_TRUE(renderer->drawTriangleList(vertices.data(), 512, indices.data(), 768));
}

// Offsets count from the window's centre with y upwards: (0, 40) from (130, 130) is (130, 90) on
// the screen.
TEST_F(Drawing, AttachedNodesStandWhereTheirFlagsSay) {
    auto* window = add({100, 100, 60, 60}, "t_auto");
    add({10, 10, 20, 20}, "t_other", window);
    const auto attach = [&](const Color4F& color, uint32_t flags, const Point& offset) {
        auto square = engine::make<Square>(color);
        // Most callers drop the returned handle at once, so the later draws rely on the window
        // keeping the node alive itself.
        window->addNode(square.get(), flags, 0, offset);
        return square;
    };
    attach({0, 0, 1, 1}, IWindow::NODE_LAYER_FLAG_BACK, {0, 40});     // above the window
    attach({0, 0, 1, 1}, IWindow::NODE_LAYER_FLAG_BACK, {0, 0});      // hidden by it
    attach({0, 1, 0, 1}, IWindow::NODE_LAYER_FLAG_FRONT, {-10, 10});  // over the child
    attach({1, 0, 0, 1}, IWindow::NODE_LAYER_FLAG_FRONT | IWindow::NODE_LAYER_UPDATE_POSITION, {40, 0});
    auto free = attach({1, 0, 0, 1}, IWindow::NODE_LAYER_FLAG_FRONT | IWindow::NODE_LAYER_NO_RESET_POSITION, {0, 0});
    // Keeps the position it is given, counted from the bottom of the screen: 720 - 700 = 20 from
    // the top.
    free->setPosition(20, 700);
    auto image = draw();
    expectColorAt(image, {130, 90}, BLUE);
    expectColorAt(image, {137, 137}, PLAIN);
    expectColorAt(image, {120, 120}, GREEN);
    expectColorAt(image, {170, 130}, RED);
    expectColorAt(image, {20, 20}, RED);

    // Only the node with the update flag moves along, to 300 + 30 + 40 = 370. The green one was
    // placed once and remains where the window used to be.
    window->setPosition(300, 300);
    image = draw();
    expectColorAt(image, {370, 330}, RED);    // follows
    expectColorAt(image, {120, 120}, GREEN);  // stays
}

// Hiding a window lets its texture go at the gentle recycling, while the one still being drawn is
// held. The forced recycling frees that one too, and a plain draw must bring both back.
TEST_F(Drawing, TexturesOfThePastAreFreedAndComeBack) {
    auto* resources = UiResMgr::getInstance();
    auto* plain = add({0, 0, 40, 40}, "t_auto");
    auto* other = add({50, 0, 40, 40}, "t_other");
    draw();
    other->setVisible(false);
    UiSystem::getInstance()->recycleTextures(false);
    draw();
    EXPECT_TRUE(resources->findImageInfo("t_image")->isUsing());
    EXPECT_FALSE(resources->findImageInfo("t_other")->isUsing());
    UiSystem::getInstance()->recycleTextures(true);
    EXPECT_FALSE(resources->findImageInfo("t_image")->isUsing());
    plain->setVisible(true);
    other->setVisible(true);
    const auto image = draw();
    expectColorAt(image, {20, 20}, PLAIN);
    expectColorAt(image, {70, 20}, YELLOW);
}

TEST_F(Drawing, NoListRedefinesTheStyleThatWindowsBeginWith) {
    // Only the address is kept and compared, as the panel itself is gone at the end of this line.
    const IGraphicsStyle* plain = Panel().getBgStyle();
    UiResMgr::getInstance()->parseBitmapStyleFromXml(R"(<Styles>
        <BitmapStyle id="null"><normal piece_id="t_plain"/></BitmapStyle>
        <BitmapStyle id="t_named"><normal piece_id="t_plain"/></BitmapStyle></Styles>)");
    // Shows that the list was read, so the entry for "null" was passed over and not the whole list
    // refused.
    ASSERT_TRUE(UiResMgr::getInstance()->hasGraphicsStyle("t_named"));
    EXPECT_EQ(Panel().getBgStyle(), plain);
}

// Modal windows are shown centred, so the lower one covers 440 to 840 across and the upper one 590
// to 690. The point (500, 360) is on the lower window only, and has the shade's orange until the
// upper window is deleted.
TEST_F(Drawing, OnlyTheLastModalWindowIsAboveTheShade) {
    auto* system = UiSystem::getInstance();
    system->getModalLayer()->setBgStyle("t_orange");
    Panel* lower = add({0, 0, 400, 400}, "t_auto");
    Panel* upper = add({0, 0, 100, 100}, "t_other");
    system->showModalWindow(lower);
    system->showModalWindow(upper);
    const Point onLower{500, 360};
    const engine::Image both = draw();
    expectColorAt(both, {640, 360}, YELLOW);
    expectColorAt(both, onLower, {255, 128, 0});
    delete upper;
    expectColorAt(draw(), onLower, PLAIN);
    delete lower;
}
