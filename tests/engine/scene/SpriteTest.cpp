/*
 * Draws sprites alone, under parents and inside batches, and compares pixels at chosen points or
 * whole pictures. Textures and frame sheets are written into the fixture's folder and then loaded
 * through the caches, which outlive a test and are emptied after it. The quarters of the picture
 * differ in colour, so a wrong turn, mirror or order shows at a probe. Batches are held to the
 * picture their sprites give without one, and to the number of draw calls.
 */
#include "engine/scene/Sprite.h"

#include <gmock/gmock.h>

#include "engine/graphics/GLState.h"
#include "tests/engine/scene/SceneFixture.h"

using engine::GLState;
using engine::Image;
using engine::make;
using engine::MatrixStack;
using engine::Node;
using engine::RefPtr;
using engine::Sprite;
using engine::SpriteBatchNode;
using engine::SpriteFrameCache;
using testing::Contains;
using testing::HasSubstr;

namespace {

struct SpriteTest : SceneFixture {
    // Runs before the destructor of SceneFixture, so the frames leave their cache before the
    // textures leave theirs.
    ~SpriteTest() override { SpriteFrameCache::getInstance().removeAll(); }
};

}  // namespace

TEST_F(SpriteTest, StandsWhereItsPlaceTurnAndMirrorPutIt) {
    const auto sprite = Sprite::create(writeQuarters());
    ASSERT_TRUE(sprite);
    sprite->setPosition(100, 100);
    sprite->setScale(2);
    // Scaled by 2, the picture covers 80 to 120 both ways. The probes at 90 and 110 are the
    // middles of its quarters, and 79 and 121 lie just outside. Positive rotation is clockwise: at
    // 90 the blue corner comes to the top left.
    const struct {
        float rotation;
        bool flipX, flipY;
        Color3B topLeft, topRight, bottomLeft, bottomRight;
    } cases[] = {
        {0, false, false, RED, GREEN, BLUE, WHITE},
        {90, false, false, BLUE, RED, WHITE, GREEN},
        {0, true, false, GREEN, RED, WHITE, BLUE},
        {0, false, true, BLUE, WHITE, RED, GREEN},
    };
    for (const auto& test : cases) {
        sprite->setRotation(test.rotation);
        sprite->setFlipX(test.flipX);
        sprite->setFlipY(test.flipY);
        const Image shown = show(*sprite);
        expectColor(shown, 90, 110, test.topLeft);
        expectColor(shown, 110, 110, test.topRight);
        expectColor(shown, 90, 90, test.bottomLeft);
        expectColor(shown, 110, 90, test.bottomRight);
        expectColor(shown, 79, 100, BLACK);
        expectColor(shown, 100, 121, BLACK);
    }
}

TEST_F(SpriteTest, DrawsUnderTheCurrentMatrixWithTintAndOpacity) {
    const auto parent = make<Node>();
    const auto sprite = Sprite::create(writeQuarters());
    parent->addChild(sprite);
    parent->setPosition(0, 100);
    sprite->setColor({255, 100, 0});
    sprite->setOpacity(128);
    MatrixStack::translate(50, 0);
    const Image shown = show(*parent);
    // The matrix moves by 50 and the parent by 100, so the centre is at (50, 100). The white
    // quarter shows the tint times opacity over black: 100 * 128 / 255 = 50 in green.
    expectColor(shown, 45, 105, {128, 0, 0});
    expectColor(shown, 55, 95, {128, 50, 0});
    sprite->setVisible(false);
    expectColor(show(*parent), 45, 105, BLACK);
}

TEST_F(SpriteTest, ShowsATrimmedAndTurnedFrameLikeThePictureItWasCutFrom) {
    // 6 × 4 with a mark at its top left. It was cut out of 20 × 20, and lies in the sheet upright and turned.
    Image sheet{16, 8, std::vector<uint8_t>(16 * 8 * 4)};
    const auto paint = [&](int x, int y, const Color3B& color) {
        const uint8_t pixel[] = {color.r, color.g, color.b, 255};
        std::copy_n(pixel, 4, &sheet.pixels[4 * (y * 16 + x)]);
    };
    for (int y = 0; y < 4; ++y) {
        for (int x = 0; x < 6; ++x) {
            const Color3B color = x < 2 && y < 2 ? RED : GREEN;
            paint(1 + x, 1 + y, color);
            // The turned copy lies a quarter turn clockwise in the sheet and takes 4 × 6 there:
            // the mark's corner (0, 0) goes to (13, 1), the top right. Its frame below still
            // states the upright 6 × 4.
            paint(10 + 3 - y, 1 + x, color);
        }
    }
    sheet.savePng(folder.path + "marks.png");
    // The offset runs from the centre of the 20 × 20 original to the centre of the cut-out, y
    // upwards. At scale 4, (3, -5) becomes (12, -20). With no texture named, the sheet uses
    // marks.png beside it.
    const std::string plist = write("marks.plist", R"(<sheet>
        <frame name="upright" x="1" y="1" width="6" height="4" offsetX="3" offsetY="-5" originalWidth="20" originalHeight="20"/>
        <frame name="turned" x="10" y="1" width="6" height="4" rotated="true" offsetX="3" offsetY="-5" originalWidth="20" originalHeight="20"/>
        </sheet>)");
    ASSERT_TRUE(SpriteFrameCache::getInstance().addSheet(plist));
    const auto sprite = Sprite::createWithFrame("upright");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->getContentSize(), (Size{20, 20}));
    sprite->setPosition(100, 100);
    sprite->setScale(4);
    const Image upright = show(*sprite);
    expectColor(upright, 104, 84, RED);  // its centre is at (112, 80)
    expectColor(upright, 118, 76, GREEN);
    expectColor(upright, 98, 80, BLACK);
    sprite->setFrame(SpriteFrameCache::getInstance().find("turned"));
    EXPECT_EQ(compare(upright, show(*sprite)), 0);
}

TEST_F(SpriteTest, BatchShowsTheSameAsItsSpritesAloneInOneCall) {
    const std::string path = writeQuarters();
    // Room for one sprite is asked for and twelve follow, so the batch has to grow.
    const auto batch = SpriteBatchNode::create(path, 1);
    const auto plain = make<Node>();
    for (Node* parent : {static_cast<Node*>(batch.get()), plain.get()}) {
        parent->setPosition(30, 30);
        for (int i = 0; i < 12; ++i) {
            const auto sprite = Sprite::create(path);
            sprite->setAnchorPoint({0, 0.5f});
            sprite->setRotation(static_cast<float>(10 * i));
            sprite->setOpacity(i == 3 ? 100 : 255);
            sprite->setVisible(i != 5);
            const auto step = static_cast<float>(i);
            sprite->setAdditionalTransform({1.5f, 0.2f * step, 0.7f, 1, 18 * step, 12 * step});
            // 5 and 12 share no factor, so the z-orders are 0 to 11 once each but not in the order
            // of adding. The batch must sort as a plain node does, or overlapping sprites differ.
            parent->addChild(sprite, (i * 5) % 12);
        }
    }
    const Image alone = show(*plain);
    GLState::resetDrawCalls();
    const Image together = show(*batch);
    EXPECT_EQ(GLState::getDrawCalls(), 1);
    EXPECT_EQ(compare(alone, together), 0);

    // Set anew in every frame.
    batch->getChildren().front()->setAdditionalTransform({});
    // The batch was drawn before, so it must not reuse the corners it worked out then.
    EXPECT_GT(compare(alone, show(*batch)), 0);
}

TEST_F(SpriteTest, AdditionalTransformShearsInsideABatch) {
    const auto batch = SpriteBatchNode::create(writeQuarters());
    const auto sprite = Sprite::create(writeQuarters());
    batch->addChild(sprite);
    sprite->setAdditionalTransform({2, 0, 2, 2, 100, 100});  // x' = 2 x + 2 y + 100, y' = 2 y + 100
    const Image shown = show(*batch);
    // Traced back, y = (115 - 100) / 2 = 7.5 and x = (105 - 100 - 15) / 2 = -5, in the red
    // quarter. For (85, 115) x is -15, outside the picture; without the shear it would be -7.5 and
    // red.
    expectColor(shown, 105, 115, RED);
    expectColor(shown, 125, 115, GREEN);
    expectColor(shown, 75, 85, BLUE);
    expectColor(shown, 95, 85, WHITE);
    expectColor(shown, 85, 115, BLACK);
    expectColor(shown, 115, 85, BLACK);
}

TEST_F(SpriteTest, BatchGrowsBeyondWhatOneCallHolds) {
    const std::string path = writeQuarters();
    const auto batch = SpriteBatchNode::create(path, 29);
    for (int i = 0; i < 16385; ++i) batch->addChild(Sprite::create(path));
    // The last sprite falls into the second call and is the only one away from the origin, so red
    // here shows that the second call is drawn too.
    batch->getChildren().back()->setPosition(100, 100);
    GLState::resetDrawCalls();
    expectColor(show(*batch), 95, 105, RED);
    EXPECT_EQ(GLState::getDrawCalls(), 2);
}

TEST_F(SpriteTest, BatchRefusesWhatItCannotDrawAlong) {
    const auto batch = SpriteBatchNode::create(writeQuarters());
    const auto other = Sprite::create(writeQuarters("other.png"));
    const LogLines log;
    batch->addChild(make<Node>());
    batch->addChild(other);
    EXPECT_EQ(batch->getChildren().size(), 0u);
    EXPECT_EQ(log.all().size(), 2u);

    // Released and loaded again, the picture is another texture.
    engine::TextureCache::getInstance().removeAll();
    // The same path now gives a new texture object, so comparing objects alone would turn this
    // sprite away.
    batch->addChild(Sprite::create(writeQuarters()));
    EXPECT_EQ(batch->getChildren().size(), 1u);
}

TEST_F(SpriteTest, SheetsComeAndGo) {
    auto& cache = SpriteFrameCache::getInstance();
    writeQuarters("a.png");
    writeQuarters("b.png");
    const std::string a = write("a.plist", R"(<sheet><frame name="x" width="5" height="5"/></sheet>)");
    const std::string b = write(
        "b.plist",
        R"(<sheet texture="b.png"><frame name="x" width="9" height="9"/><frame name="y" width="1" height="1"/></sheet>)");
    EXPECT_TRUE(cache.addSheet(a));
    EXPECT_TRUE(cache.addSheet(b));
    // Loading a sheet that is already there succeeds but must not take "x" back from b, whose 9
    // wide frame replaced the 5 wide one.
    EXPECT_TRUE(cache.addSheet(a));
    ASSERT_TRUE(cache.find("x"));
    EXPECT_EQ(cache.find("x")->getRect().width, 9);
    // "x" belongs to b by now, so it has to survive the removal of a.
    cache.removeSheet(a);
    EXPECT_TRUE(cache.find("x"));
    const RefPtr<engine::SpriteFrame> held = cache.find("y");
    cache.removeSheet(b);
    EXPECT_FALSE(cache.find("x"));
    EXPECT_TRUE(Sprite::createWithFrame(held.get()));
    EXPECT_FALSE(Sprite::createWithFrame("y"));
}

TEST_F(SpriteTest, RefusesBrokenSheetsWithALineInTheLog) {
    writeQuarters("sheet.png");
    // A sheet that cannot be read or lacks its picture fails as a whole, while a bad frame is left
    // out and the sheet still loads. With x = 15 and width 6 the frame would end at 21 in a
    // picture 20 wide.
    const struct {
        const char* text;
        bool loaded;
        const char* line;
    } cases[] = {
        {"", false, "missing"},
        {"<sheet><frame name=\"x\"", false, "no XML"},
        {"<plist/>", false, "no sprite sheet"},
        {"<sheet texture=\"gone.png\"/>", false, "gone.png"},
        {"<sheet><frame name=\"x\" x=\"15\" width=\"6\" height=\"1\"/></sheet>", true, "no place for the frame \"x\""},
        {"<sheet><frame name=\"x\" x=\"nan\" width=\"6\" height=\"1\"/></sheet>", true, "no place for the frame \"x\""},
        {"<sheet><frame name=\"x\" height=\"1\"/></sheet>", true, "no place for the frame \"x\""},
    };
    for (const auto& test : cases) {
        const std::string plist = write("sheet.plist", test.text);
        const LogLines log;
        EXPECT_EQ(SpriteFrameCache::getInstance().addSheet(plist), test.loaded) << test.text;
        EXPECT_THAT(log.all(), Contains(HasSubstr(test.line))) << test.text;
        EXPECT_FALSE(SpriteFrameCache::getInstance().find("x"));
        // The next case uses the same path, and a sheet that counts as loaded would not be read
        // again.
        SpriteFrameCache::getInstance().removeSheet(plist);
    }
    EXPECT_FALSE(Sprite::create(folder.path + "gone.png"));
    EXPECT_FALSE(SpriteBatchNode::create(folder.path + "gone.png"));
}
