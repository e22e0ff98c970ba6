/*
 * Runs whole frames of the game and checks who hears of a frame, how the scene makes room for the
 * keyboard, and what stands still in the background. A GameRun comes first in each test and moves
 * the game on with step and run. Witness and LoggingTimeLine write into one log, so the order of
 * its entries is the order in which timer, timeline and interface were told.
 */
#include <gmock/gmock.h>

#include "engine/audio/AudioEngine.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "platform/ThreadUtil.h"
#include "tests/support/GameRun.h"
#include "timeline/TimeLine.h"
#include "ui/UiSystem.h"
#include "utils/TimerDispatcher.h"

using engine::Director;
using engine::Input;

namespace {

// Writes down who is told of a frame, and how much time it hears of.
struct Witness : IEventDispatcher {
    void onTimer(const TimerDispatcher::TIMER_INFO*) { log.push_back("timer"); }
    void onUi(SystemEvent& event) {
        log.push_back("ui");
        dt = event.value;
    }
    std::vector<std::string> log;
    float dt = 0;
};

struct LoggingTimeLine : TimeLine {
    explicit LoggingTimeLine(Witness& witness) : TimeLine("witness"), witness(witness) {}
    bool onInternalUpdate(float) override {
        witness.log.push_back("timeline");
        return true;
    }
    Witness& witness;
};

TEST(LayerMain, PassesALongFrameOnAsAShortOne) {
    GameRun game;
    Witness witness;
    RootTimeLine::getInstance()->addSubTimeLine(new LoggingTimeLine(witness));
    game.step();
    TimerDispatcher::getInstance()->scheduleTimerFunction(&witness, &Witness::onTimer, 0.001f);
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, &witness, &Witness::onUi);
    // Drops what the first frame wrote, so that the order checked below is that of the long frame
    // alone.
    witness.log.clear();
    // The interface hears of 0.03 instead of 0.25, which is still far more than the 0.001 the
    // timer waits for.
    game.step(0.25f);
    EXPECT_THAT(witness.log, testing::ElementsAre("timer", "timeline", "ui"));
    EXPECT_FLOAT_EQ(witness.dt, 0.03f);
}

TEST(LayerMain, KeepsWhatIsTypedIntoAboveTheKeyboard) {
    GameRun game;
    const auto height = [] { return Director::getInstance().getRunningScene()->getPosition().y; };
    Panel field;
    UiSystem::getInstance()->getCurrentScreen()->addChild(&field);
    field.setSize(200, 40);
    field.setPosition(100, 640);  // its foot 40 above the lower edge
    Input::getInstance().setKeyboardHeight(300);

    // No window was given the focus yet, so the scene stays put even after a whole second.
    Input::getInstance().openKeyboard();
    game.run(1);
    EXPECT_EQ(height(), 0);
    Input::getInstance().closeKeyboard();

    UiSystem::getInstance()->setFocusedWindow(&field);
    Input::getInstance().openKeyboard();
    game.run(0.1f);
    EXPECT_GT(height(), 0);
    EXPECT_LT(height(), 260);
    game.run(0.2f);
    // The field leaves 40 free below it and the keyboard takes 300, so the scene moves by 300 − 40
    // = 260. It is still under way after 0.1 s and has arrived after 0.3 s.
    EXPECT_EQ(height(), 260);
    game.type("\n");
    EXPECT_FALSE(Input::getInstance().isKeyboardOpen());
    game.run(0.3f);
    EXPECT_EQ(height(), 0);
    // The field is declared after game and so destroyed before it; the screen has to let go of it
    // first.
    UiSystem::getInstance()->getCurrentScreen()->removeChild(&field, false);
}

TEST(LayerMain, RestsInTheBackground) {
    GameRun game;
    Witness witness;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, &witness, &Witness::onUi);
    auto& sounds = engine::AudioEngine::getInstance();
    const int sound = sounds.playEffect("base_sound/click.ogg");
    Director::getInstance().enterBackground();
    game.run(1);
    EXPECT_TRUE(witness.log.empty());
    EXPECT_FALSE(UiSystem::getInstance()->isResume());
    // As long as the paused one, which would have ended before.
    const int clock = sounds.playEffect("base_sound/click.ogg");
    while (sounds.isEffectPlaying(clock)) ThreadUtil::sleep(5);
    EXPECT_TRUE(sounds.isEffectPlaying(sound));
    Director::getInstance().enterForeground();
    game.step();
    // Just one entry: the second spent in the background is not made up for.
    EXPECT_EQ(witness.log.size(), 1U);
    EXPECT_TRUE(UiSystem::getInstance()->isResume());
}

}  // namespace
