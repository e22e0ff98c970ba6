/*
 * Checks the playing of bone animations with clips that the tests write themselves as a picture, a
 * sheet and an XML file. writeClip() and movement() build the files, load() reads them and
 * collects the events, and getX() tells where the visible picture stands, from which the tests
 * judge timing and interpolation. Parsed clips live in a shared store keyed by path without
 * extension, and sheet frames in a shared cache, so several tests check what clips share and what
 * must stay apart.
 */
#include <cmath>
#include <filesystem>

#include "movie_clips/Armature.h"
#include "movie_clips/ConnectionData.h"
#include "tests/engine/scene/SceneFixture.h"

using engine::RefPtr;

namespace {

constexpr float FRAME = 1.0f / 60;

// Clips of two 10 × 10 pictures, red and blue, that turn around their bottom left corners.
struct ArmatureTest : SceneFixture {
    // The store outlives a test and would go on holding the clips written for it.
    ~ArmatureTest() override { ConnectionData::getInstance()->removeAll(); }

    // Writes three files of the same name and returns the path of the XML. The bone lists red
    // first and blue second, so dI="0" selects red and dI="1" blue.
    std::string writeClip(const std::string& movements, const std::string& name = "clip") const {
        writeQuarters(name + ".png");
        write(name + ".plist", "<sheet><frame name=\"" + name +
                                   "red.png\" x=\"0\" y=\"0\" width=\"10\" height=\"10\"/>" + "<frame name=\"" + name +
                                   "blue.png\" x=\"0\" y=\"10\" width=\"10\" height=\"10\"/></sheet>");
        return write(
            name + ".xml",
            "<clip><TextureAtlas><SubTexture name=\"" + name + "red\" width=\"10\" height=\"10\" pX=\"0\" pY=\"10\"/>" +
                "<SubTexture name=\"" + name + "blue\" width=\"10\" height=\"10\" pX=\"0\" pY=\"10\"/></TextureAtlas>" +
                "<armatures><armature name=\"" + name + "\"><b name=\"bone\"><d name=\"" + name + "red\"/><d name=\"" +
                name + "blue\"/></b></armature></armatures><animations><animation name=\"" + name + "\">" + movements +
                "</animation></animations></clip>");
    }
    // The frames argument is the length of the whole movement; each key in it carries its own dr.
    static std::string movement(const std::string& keys, int frames, const std::string& name = "play") {
        return "<mov name=\"" + name + "\" dr=\"" + std::to_string(frames) + "\"><b name=\"bone\">" + keys +
               "</b></mov>";
    }
    RefPtr<Armature> load(const std::string& path) {
        auto clip = engine::make<Armature>();
        EXPECT_TRUE(clip->initialize(path));
        // The callback writes into the fixture, which outlives the clips because they are local to
        // the test bodies.
        clip->setupCallback([this](const std::string& event) { events.push_back(event); });
        return clip;
    }
    // Of the one picture that is seen.
    static float getX(const Armature& clip) {
        for (const auto& picture : clip.getChildren()) {
            if (picture->isVisible()) return picture->getNodeToParentTransform().tx;
        }
        // Not equal to any number, itself included, so a comparison with an expected position
        // fails when nothing is visible.
        return NAN;
    }

    std::vector<std::string> events;
};

}  // namespace

TEST_F(ArmatureTest, TellsWhenItStartsLoopsAndStops) {
    const auto clip = load(writeClip(movement("<f dr=\"30\"/>", 30)));
    clip->play("play", 2);
    // Must not restart the movement or change its repeats. Two rounds of 30 frames end after about
    // 60 updates; five would take 150 and run into the limit of 100.
    clip->play("play", 5);  // it does already
    int frames = 0;
    for (; clip->isRunning() && frames < 100; ++frames) clip->update(FRAME);
    EXPECT_NEAR(frames, 60, 2);
    EXPECT_EQ(events, (std::vector{Armature::EVENT_START, Armature::EVENT_LOOP_COMPLETE, Armature::EVENT_STOPPED}));

    events.clear();
    // An unknown movement leaves the clip stopped and tells nothing.
    clip->play("unheard", 1);
    EXPECT_FALSE(clip->isRunning());
    EXPECT_TRUE(events.empty());
}

TEST_F(ArmatureTest, ShowsExactlyTheFrameThatIsAskedFor) {
    std::string keys;
    for (int i = 0; i <= 300; ++i) {
        // x equals the number of the frame, and the picture changes at each key, which rules out
        // values in between. Being one frame off therefore shows as a difference of 1.
        keys += "<f dr=\"1\" x=\"" + std::to_string(i) + "\" dI=\"" + std::to_string(i % 2) + "\"/>";
    }
    const auto clip = load(writeClip(movement(keys, 301)));
    for (int frame = 0; frame <= 300; ++frame) {
        clip->gotoFrame(frame);
        ASSERT_EQ(getX(*clip), static_cast<float>(frame));
    }
}

TEST_F(ArmatureTest, ChangesEvenlyUnlessThePictureChanges) {
    // At 60 frames per second 0.1 seconds is frame 6, so between keys at 0 and 10 x is 60. If the
    // picture changes, x stays 0 until the second key, passed at 0.2 seconds with frame 12. An
    // index of -1, or 7 where there are two pictures, hides the bone. The largest int as a
    // duration must not overflow.
    struct {
        const char* second;
        float seconds, x;  // NAN: hidden
    } cases[] = {
        {"<f dr=\"10\" x=\"100\"/>", 0.1f, 60},           {"<f dr=\"10\" x=\"100\"/>", 0.3f, 100},
        {"<f dr=\"10\" x=\"100\" dI=\"1\"/>", 0.1f, 0},   {"<f dr=\"10\" x=\"100\" dI=\"1\"/>", 0.2f, 100},
        {"<f dr=\"10\" x=\"100\" dI=\"-1\"/>", 0.1f, 0},  {"<f dr=\"10\" x=\"100\" dI=\"-1\"/>", 0.2f, NAN},
        {"<f dr=\"10\" x=\"100\" dI=\"7\"/>", 0.2f, NAN}, {"<f dr=\"2147483647\" x=\"100\"/>", 0.1f, 60},
    };
    int number = 0;
    for (const auto& c : cases) {
        // Parsed data stays in the store after its clip has gone, so a reused name could bring
        // back the previous case.
        const std::string name = "clip" + std::to_string(number++);
        const auto clip = load(writeClip(movement(std::string("<f dr=\"10\"/>") + c.second, 20), name));
        clip->gotoAndStop(c.seconds, "play");
        const float x = getX(*clip);
        EXPECT_TRUE(std::isnan(c.x) ? std::isnan(x) : std::abs(x - c.x) < 0.01f) << c.second << ": " << x;
    }
}

TEST_F(ArmatureTest, DrawsBonesSheared) {
    // Four times as large, its left edge leaning to the right by 45 degrees.
    const auto clip = load(writeClip(movement("<f dr=\"10\" x=\"100\" y=\"-100\" cX=\"4\" cY=\"4\" kX=\"45\"/>", 10)));
    clip->gotoFrame(0);
    const auto picture = show(*clip);
    // One unit up the picture's left edge as seen on screen: scaled by 4 and leaning by 45
    // degrees, here in radians. The point (1, 9) lands at x = 100 + 4 + 25.5 and y = 100 + 25.5,
    // cut to 129 and 125.
    const Point side{4 * std::sin(0.7853982f), 4 * std::cos(0.7853982f)};
    struct {
        float x, y;  // in the picture
        Color3B color;
    } cases[] = {{1, 1, RED}, {9, 1, RED}, {1, 9, RED}, {9, 9, RED}, {-1, 5, BLACK}, {11, 5, BLACK}, {5, 11, BLACK}};
    for (const auto& c : cases) {
        expectColor(picture, static_cast<int>(100 + 4 * c.x + side.x * c.y), static_cast<int>(100 + side.y * c.y),
                    c.color);
    }
    // Halves the red channel: 255 * 0.5 rounds to 128.
    clip->setColor({0.5f, 1, 1, 1});
    expectColor(show(*clip), 110, 104, {128, 0, 0});
}

TEST_F(ArmatureTest, SharesItsSheetUntilTheLastOneGoes) {
    const std::string path = writeClip(movement("<f dr=\"10\"/>", 10) + movement("<f dr=\"5\"/>", 5, "over"));
    auto first = load(path);
    auto second = load(path);
    // The frames must stay cached as long as the second clip uses them, and go with it.
    first = nullptr;
    EXPECT_TRUE(engine::SpriteFrameCache::getInstance().find("clipred.png"));
    second = nullptr;
    EXPECT_FALSE(engine::SpriteFrameCache::getInstance().find("clipred.png"));

    // The parsed animation outlasts both clips. Index 1 is the second movement; 5 is beyond the
    // two there are and gives the first.
    const auto* animation = ConnectionData::getInstance()->findAnimationData(folder.path + "clip");
    EXPECT_EQ(animation->getMovementName(1), "over");
    EXPECT_EQ(animation->getMovementName(5), "play");
}

// Every theme has clips of the same names.
TEST_F(ArmatureTest, KnowsClipsByTheirFolders) {
    std::vector<RefPtr<Armature>> clips;
    for (const char* theme : {"one", "two"}) {
        std::filesystem::create_directory(folder.path + theme);
        // Written under the same names each time and then moved into the theme's folder. The
        // movement is named after the theme, which tells the two clips apart.
        writeClip(movement("<f dr=\"10\"/>", 10, theme));
        for (const char* type : {".xml", ".plist", ".png"}) {
            std::filesystem::rename(folder.path + "clip" + type, folder.path + theme + "/clip" + type);
        }
        clips.push_back(load(folder.path + theme + "/clip.xml"));
        EXPECT_EQ(ConnectionData::getInstance()->findAnimationData(folder.path + theme + "/clip")->getMovementName(0),
                  theme);
    }
    // Their pictures have the same names.
    clips[1]->gotoFrame(0);
    EXPECT_EQ(clips[1]->getChildren().size(), 1u);
    clips[0]->gotoFrame(0);
    EXPECT_EQ(clips[0]->getChildren().size(), 1u);
    // The second clip goes and takes its sheet along. The first must still find its own picture
    // when it is built anew after a reset.
    clips.pop_back();
    clips[0]->reset();
    clips[0]->gotoFrame(0);
    EXPECT_EQ(clips[0]->getChildren().size(), 1u);
}

TEST_F(ArmatureTest, RefusesWhatIsMissingOrBroken) {
    // Writes a good picture and sheet first and then replaces just the XML, so the refusal comes
    // from the XML: one has no armature, the other breaks off inside a tag. For "nowhere" there is
    // no file at all.
    writeClip("", "headless");
    write("headless.xml", "<clip><armatures/></clip>");
    writeClip("", "torn");
    write("torn.xml", "<clip><arm");
    for (const char* name : {"nowhere", "headless", "torn"}) {
        EXPECT_FALSE(engine::make<Armature>()->initialize(folder.path + name + ".xml")) << name;
    }
}
