/*
 * Loads particle definitions written into a temporary folder, lets time pass and checks how many
 * particles live, where they are and what they paint. The counts follow from rate, life and
 * elapsed time. step() reaches a system through the director and so needs it to be entered, while
 * update() moves it directly. Subclasses that override updateParticle() watch or change single
 * particles.
 */
#include "engine/scene/ParticleSystem.h"

#include <gmock/gmock.h>

#include "engine/scene/Action.h"
#include "engine/scene/Director.h"
#include "tests/engine/scene/SceneFixture.h"

using engine::Image;
using engine::make;
using engine::Node;
using engine::ParticleSystem;
using engine::RefPtr;
using testing::Contains;
using testing::HasSubstr;

namespace {

// Writes down where the last particle is.
struct Recorder : ParticleSystem {
    using ParticleSystem::initWithFile;
    void updateParticle(Particle& particle, float) override { position = particle.position; }
    Point position;
};

struct ParticleSystemTest : SceneFixture {
    // 10 particles a second of 20 × 20 that live for a second.
    std::string writeDots(const std::string& attributes = "", const std::string& parts = "<life mean=\"1\"/>") const {
        // The definition names dot.png without a folder, so the picture has to lie beside the
        // plist before that is loaded.
        writeQuarters("dot.png");
        return write("dots.plist", "<particles texture=\"dot.png\" rate=\"10\" max=\"50\" " + attributes +
                                       "><startSize mean=\"20\"/>" + parts + "</particles>");
    }
    RefPtr<ParticleSystem> create(const std::string& attributes = "") const {
        return ParticleSystem::create(writeDots(attributes));
    }
    static void step(float dt) { engine::Director::getInstance().step(dt); }
};

}  // namespace

TEST_F(ParticleSystemTest, UpdatesItselfWhileEnteredAndEndsWithItsLastParticle) {
    const auto system = create("duration=\"0.5\"");
    ASSERT_TRUE(system);
    step(0.25f);
    EXPECT_EQ(system->getParticleCount(), 0);
    for (int run = 0; run < 2; ++run) {
        system->enter();
        // Entering twice must not bring two updates per step: 0.25 s at 10 a second make 2.5, so 2
        // particles, where a double update would make 5.
        system->enter();
        step(0.25f);
        EXPECT_EQ(system->getParticleCount(), 2);
        // No time passes, so nothing is emitted. The half particle left over still counts towards
        // the 5 after 0.5 s.
        system->update(0);
        EXPECT_EQ(system->getParticleCount(), 2);
        step(0.25f);
        EXPECT_EQ(system->getParticleCount(), 5);
        // The duration of 0.5 s is over and ends the emission, but the particles already out live
        // on for their second.
        EXPECT_FALSE(system->isActive());
        EXPECT_FALSE(system->hasEnded());
        step(0.75f);
        step(0.25f);
        EXPECT_TRUE(system->hasEnded());
        // Played again after it was taken apart.
        system->exit();
        system->cleanup();
        system->restart();
    }
    system->setDuration(ParticleSystem::ENDLESS);
    system->enter();
    for (int i = 0; i < 40; ++i) step(0.25f);
    EXPECT_TRUE(system->isActive());
    EXPECT_NEAR(system->getParticleCount(), 9, 1);
    system->stopEmitting();
    step(1);
    EXPECT_TRUE(system->hasEnded());
}

TEST_F(ParticleSystemTest, NeverHoldsMoreThanItsMost) {
    const auto system = create();
    system->setEmissionRate(1e9f);
    // Half a second at this rate asks for 500 million particles, and max="50" has to cap them.
    system->update(0.5f);
    EXPECT_EQ(system->getParticleCount(), 50);
}

TEST_F(ParticleSystemTest, FreeParticlesStayInTheSpaceOfTheParent) {
    using Position = ParticleSystem::PositionType;
    const auto parent = make<Node>();
    parent->setPosition(50, 50);
    parent->setScale(2);
    const auto system = create();
    parent->addChild(system);
    system->setRotation(90);
    system->setScale(0.5f, 1);
    system->update(0.1f);
    ASSERT_EQ(system->getParticleCount(), 1);
    const Image before = show(*parent);
    expectColor(before, 45, 45, WHITE);
    expectColor(before, 55, 55, RED);
    system->setPosition(40, 30);
    EXPECT_EQ(compare(before, show(*parent)), 0);
    system->setPositionType(Position::Relative);
    const Image followed = show(*parent);
    expectColor(followed, 55, 55, BLACK);
    // Relative particles hang on the system. Its (40, 30) under a parent at (50, 50) with scale 2
    // is (130, 110), and the probe lies 5 beyond that both ways.
    expectColor(followed, 135, 115, RED);
}

TEST_F(ParticleSystemTest, MovesAsItsDefinitionSays) {
    // After one second, speed 30 upwards from y = 20 gives 50, gravity gives -100 / 2 = -50, and
    // the radial case gives 5 + 10 + 20 / 2 = 25. The radius shrinks from 40 to 20 over a life of
    // 2 s, so halfway it is 30, turned by 90 degrees onto the y axis.
    const struct {
        const char* attributes;
        const char* parts;
        Point expected;  // of the first particle after a second
    } cases[] = {
        {"", R"(<source x="10" y="20"/><angle mean="90"/><speed mean="30"/>)", {10, 50}},
        {"", R"(<gravity x="0" y="-100"/>)", {0, -50}},
        {"", R"(<source x="5"/><speed mean="10"/><radialAcceleration mean="20"/>)", {25, 0}},
        {"mode=\"radius\"", R"(<startRadius mean="40"/><endRadius mean="20"/><rotatePerSecond mean="90"/>)", {0, 30}},
    };
    for (const auto& test : cases) {
        const auto system = make<Recorder>();
        ASSERT_TRUE(system->initWithFile(writeDots(test.attributes, std::string("<life mean=\"2\"/>") + test.parts)));
        // 1000 a second times 0.001 s is one particle. Emission stops right after it, so the
        // recorded position cannot be that of another.
        system->setEmissionRate(1000);
        system->update(0.001f);
        system->stopEmitting();
        // These 999 steps complete the second. They are short so that the summed motion stays
        // within 0.1 of the exact curve.
        for (int i = 1; i < 1000; ++i) system->update(0.001f);
        EXPECT_NEAR(system->position.x, test.expected.x, 0.1) << test.parts;
        EXPECT_NEAR(system->position.y, test.expected.y, 0.1) << test.parts;
    }
}

TEST_F(ParticleSystemTest, FadesAsAWholeByActions) {
    const auto system = create();
    system->setPosition(100, 100);
    system->enter();
    step(0.1f);
    expectColor(show(*system), 95, 105, RED);
    system->runAction(engine::action::fadeOut(1));
    step(0.5f);
    EXPECT_EQ(system->getOpacity(), 128);
    step(0.5f);
    expectColor(show(*system), 95, 105, BLACK);
}

TEST_F(ParticleSystemTest, ASubclassChoosesThePartThatEachParticleShows) {
    struct Animated : ParticleSystem {
        using ParticleSystem::initWithFile;
        void updateParticle(Particle& particle, float) override {
            // particle.life counts down, so age runs from 0 towards 1. textureRect is in fractions
            // of the texture: the red quarter first, the green one from half the life on.
            const float age = 1 - particle.life / getLife();
            particle.textureRect = age < 0.5f ? Rect{0, 0, 0.5f, 0.5f} : Rect{0.5f, 0, 0.5f, 0.5f};
        }
    };
    const auto system = make<Animated>();
    ASSERT_TRUE(system->initWithFile(writeDots()));
    system->setPosition(100, 100);
    system->update(0.1f);
    // Later particles would start red at the same place and could cover the green one.
    system->stopEmitting();
    Image shown = show(*system);
    expectColor(shown, 92, 92, RED);
    expectColor(shown, 108, 108, RED);
    system->update(0.5f);
    shown = show(*system);
    expectColor(shown, 92, 92, GREEN);
    expectColor(shown, 108, 108, GREEN);
}

TEST_F(ParticleSystemTest, RefusesBrokenDefinitionsWithALineInTheLog) {
    // An empty file is reported as missing. Without max, rate or life, with 2001 particles or with
    // an infinite rate, a definition counts as having no particles.
    const struct {
        const char* text;
        const char* line;
    } cases[] = {
        {"", "missing"},
        {"<particles max=", "no XML"},
        {"<sheet/>", "no particles"},
        {R"(<particles max="5" rate="1"/>)", "no particles"},
        {R"(<particles rate="1"><life mean="1"/></particles>)", "no particles"},
        {R"(<particles max="2001" rate="1"><life mean="1"/></particles>)", "no particles"},
        {R"(<particles max="5" rate="inf"><life mean="1"/></particles>)", "no particles"},
        {R"(<particles max="5" rate="1" texture="gone.png"><life mean="1"/></particles>)", "gone.png"},
    };
    for (const auto& test : cases) {
        const std::string path = write("broken.plist", test.text);
        const LogLines log;
        EXPECT_FALSE(ParticleSystem::create(path)) << test.text;
        EXPECT_THAT(log.all(), Contains(HasSubstr(test.line))) << test.text;
    }
    EXPECT_FALSE(ParticleSystem::create(folder.path + "gone.plist"));
}
