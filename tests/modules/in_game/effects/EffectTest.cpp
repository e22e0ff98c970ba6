/*
 * Runs the visual effects of the slot rooms on a simulated clock and checks how long they live,
 * what they draw and what they leave behind. An effect is created in a window, time is advanced
 * with run(), and then its instances, events, position or the pixels of a drawn picture are
 * examined. Most timings are probed shortly before and shortly after the expected moment, so a
 * changed duration shows up on one side or the other. Several tests also take the window away or
 * move the effect, since either can happen in the middle of a show.
 */
#include "tests/support/EffectFixture.h"

#include <cmath>

#include "custom_controls/PanelMaskParticle.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/effects/CoinParticle.h"
#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/in_game/effects/IconParticles.h"
#include "modules/in_game/effects/LineLinkerParticle.h"
#include "modules/in_game/effects/MegaBigWinParticle.h"
#include "modules/in_game/effects/NumIncreasingParticle.h"
#include "modules/in_game/effects/SuperBigWinParticle.h"
#include "modules/in_game/GameDefine.h"
#include "modules/role/HandlerRole.h"
#include "particles/FrameSpriteParticle.h"
#include "particles/GeneralParticle.h"
#include "particles/NumMovableParticle.h"
#include "particles/OutlineParticle.h"
#include "particles/ScreenTextParticle.h"

using engine::RefPtr;

namespace {

// Adds up the live instances of the given classes. At least one class is needed, because a fold
// over + has no value for an empty list.
template <class... Effects>
int countInstances() {
    return (Effects::getTotalInst() + ...);
}

struct Effects : EffectFixture {
    static int countEffects() {
        return countInstances<MovieClipParticle, GeneralParticle, FrameSpriteParticle, BonusIconParticle,
                              ScatterIconParticle, BigWinParticle, SuperBigWinPointsParticle, MegaBigWinParticle,
                              NumIncreasingParticle, NumMovableParticle, CoinParticle, FlyCoinParticle,
                              ScreenTextParticle, LineParticle, OutlineParticle>();
    }
    // What the effect made bright in the middle of the screen.
    static bool isSeen(const Point& point = {640, 360}) {
        const engine::Image picture = draw();
        const uint8_t* pixel = picture.at(static_cast<int>(point.x), static_cast<int>(point.y));
        // The first three channels have to add up to more than 30, so an almost black {10, 10, 10}
        // still counts as dark.
        return pixel[0] + pixel[1] + pixel[2] > 30;
    }
};

// Effects that nobody holds but their window, and how long they live.
struct {
    const char* name;
    float lifetime;
    // A plain function pointer, so the lambdas in the table cannot capture anything and get the
    // window as their argument.
    void (*play)(PanelMaskParticle* window);
} const EFFECTS[] = {
    {"clip", 1, [](auto* window) { MovieClipParticle::create("movie_clips/wild.xml", 1)->bindToWindow(window); }},
    {"cut scene", 3, [](auto* window) { CutSceneParticle::create(window, "over"); }},
    {"particles", 2, [](auto* window) { GeneralParticle::create(window, "particles/star.plist", 2); }},
    {"bonus icon", 30, [](auto* window) { BonusIconParticle::create(window, 7); }},
    {"scatter icon", 30, [](auto* window) { ScatterIconParticle::create(window, 7); }},
    {"big win", 4.2f, [](auto* window) { BigWinParticle::create()->play(window, 2); }},
    {"short big win", 3, [](auto* window) { BigWinParticle::create()->play(window, 0.5f); }},
    {"super big win", 5, [](auto* window) { SuperBigWinPointsParticle::create()->play(window, 2); }},
    {"mega big win", 5, [](auto* window) { MegaBigWinParticle::create()->play(window, 2); }},
    {"counting", 3, [](auto* window) { NumIncreasingParticle::create(window, 0, 100, 1, 3); }},
    {"reveal", 4, [](auto* window) { NumMovableParticle::create(window, 0, {window}, {500}); }},
    {"coins", 3,
     [](auto* window) {
         CoinParticle::create({}, {100, 100}, 5, window);
     }},
    {"spark", 1,
     [](auto* window) {
         // One run over 9 units at speed 10 takes 0.9 seconds. The spark is still expected at
         // 0.95, so it has to repeat until its time of 1 second is up.
         LineParticle::create("particles/line.plist", {{}, {9, 0}}, 10, -1, window, 1);
     }},
    {"outline", 6, [](auto* window) { OutlineParticle::create(window, "particles/outline.plist", 600); }},
};

}  // namespace

TEST_F(Effects, EndByThemselvesOrWithTheirWindowAndLeaveNothingBehind) {
    for (const auto& effect : EFFECTS) {
        auto* window = new PanelMaskParticle(screen.get());
        window->setSize(200, 100);
        effect.play(window);
        // Together with the next run this brackets the lifetime: a big win of 4.2 seconds has to
        // exist at 4.15 and be gone at 4.25. The window stays, so the effect must have ended by
        // itself.
        run(effect.lifetime - 0.05f);
        EXPECT_GT(countEffects(), 0) << effect.name;
        run(0.1f);
        EXPECT_EQ(countEffects(), 0) << effect.name;

        // The same effect again, now cut short after 0.4 seconds by removing its window. It is
        // drawn once before, so that it goes away after it has really been shown.
        effect.play(window);
        run(0.4f);
        draw();
        screen->removeChild(window, true);
        run(0.1f);
        EXPECT_EQ(countEffects(), 0) << effect.name;
    }
}

TEST_F(Effects, BigWinsPlayAgainElsewhereWithoutDoubling) {
    auto* first = addPanel();
    auto* second = addPanel();
    auto* panel = new PanelMaskParticle(screen.get());
    panel->setSize(1280, 720);
    // Counts the actions running on the direct children, which would grow if a repeated show
    // started its animations on top of the old ones.
    const auto countActions = [](const engine::Node& show) {
        int actions = 0;
        for (const auto& piece : show.getChildren()) actions += piece->getNumberOfRunningActions();
        return actions;
    };

    const auto show = BigWinParticle::create();
    show->play(first, 3);
    run(1);
    const size_t pieces = show->getChildren().size();
    const int actions = countActions(*show);
    EXPECT_EQ(show->getHost(), first);
    EXPECT_TRUE(isSeen());

    // Played again after one second, in the middle of the first show, so it has to leave the first
    // window by itself.
    show->play(second, 3);
    EXPECT_FALSE(first->findNode(show.get()));
    EXPECT_EQ(show->getHost(), second);
    run(6);
    EXPECT_EQ(show->getHost(), nullptr);
    // By now the show has been interrupted once and finished once. The same numbers of pieces and
    // actions as in the first show prove that neither has piled up.
    show->play(first, 3);
    EXPECT_EQ(show->getChildren().size(), pieces);
    EXPECT_EQ(countActions(*show), actions);

    const auto mega = MegaBigWinParticle::create();
    // The mega win drops its children when it ends, so the second round has to build them anew to
    // be visible.
    for (int round = 0; round < 2; ++round) {
        mega->play(panel, 2);
        run(1);
        EXPECT_TRUE(isSeen({500, 390}));
        run(5);
        EXPECT_EQ(mega->getHost(), nullptr);
        EXPECT_TRUE(mega->getChildren().empty());
    }
}

TEST_F(Effects, ClipsMoveFromWindowToWindowAndTellWhatTheyDo) {
    struct Listener : IEventDispatcher {
        void onEvent(MovieClipParticleEvent& event) { events.push_back(event.getId()); }
        std::vector<std::string> events;
    } listener;
    // An unknown file gives no clip, and no half-made instance stays in the count.
    EXPECT_FALSE(MovieClipParticle::create("movie_clips/unheard.xml"));
    EXPECT_EQ(MovieClipParticle::getTotalInst(), 0);

    auto* first = addPanel();
    auto* second = addPanel();
    const auto clip = MovieClipParticle::create("movie_clips/win_sfx_1.xml");
    for (const auto& id :
         {MovieClipParticleEvent::START, MovieClipParticleEvent::LOOP_COMPLETE, MovieClipParticleEvent::COMPLETE}) {
        clip->registerAnimEvent(id, &listener, &Listener::onEvent);
    }
    clip->bindToWindow(first);
    // A clip has one window at a time: binding it to the second takes it out of the first without
    // a separate call.
    clip->bindToWindow(second);
    EXPECT_FALSE(first->findNode(clip.get()));
    EXPECT_TRUE(second->findNode(clip.get()));
    clip->play(0, true, 2);
    run(3.8f);
    EXPECT_EQ(listener.events, (std::vector{MovieClipParticleEvent::START}));  // four seconds long, at single speed
    EXPECT_TRUE(isSeen());
    // After 8.2 seconds both runs of four seconds are over. The end of the first is told as
    // LOOP_COMPLETE, the end of the second only as COMPLETE.
    run(4.4f);
    EXPECT_EQ(listener.events, (std::vector{MovieClipParticleEvent::START, MovieClipParticleEvent::LOOP_COMPLETE,
                                            MovieClipParticleEvent::COMPLETE}));
    clip->bindToWindow(nullptr);
    EXPECT_FALSE(second->findNode(clip.get()));
    EXPECT_FALSE(isSeen());
}

TEST_F(Effects, TheCurtainHoldsStillForFourFrames) {
    auto* panel = addPanel();
    const auto count = [](MovieClipParticle& clip) {
        int frames = 0;
        // Counts updates until the clip stops. The limit of 200 keeps an endless clip from hanging
        // the test, and the comparison still fails then, as 200 is not 200 + 4.
        for (; clip.isAnimationRunning() && frames < 200; ++frames) clip.update(FRAME);
        return frames;
    };
    const auto plain = MovieClipParticle::create("movie_clips/0_minigame_1.xml");
    plain->play("play");
    EXPECT_EQ(count(*CutSceneParticle::create(panel, "play")), count(*plain) + 4);
}

TEST_F(Effects, ParticlesStopEmittingWhenTheyAreTold) {
    struct {
        // An emission time of 1 stops new particles halfway through the effect's 2 seconds. With 0
        // there is no earlier stop, and 3 lies beyond the end, so both still emit after 1.1
        // seconds.
        float emitTime;
        bool emitsAfterOneSecond;
    } cases[] = {{1, false}, {0, true}, {3, true}};
    for (const auto& c : cases) {
        const auto effect = GeneralParticle::create(addPanel(), "particles/star.plist", 2, EFFECT_UPDATED, c.emitTime);
        run(0.9f);
        EXPECT_TRUE(effect->getSystem()->isActive());
        run(0.2f);
        EXPECT_EQ(effect->getSystem()->isActive(), c.emitsAfterOneSecond) << c.emitTime;
        EXPECT_TRUE(effect->isAlive());
        // At 2.1 seconds the effect is over in all three cases, so the longer emission time of 3
        // does not extend it.
        run(1);
        EXPECT_FALSE(effect->isAlive());
    }
    EXPECT_FALSE(GeneralParticle::create(nullptr, "particles/star.plist", 2));
}

TEST_F(Effects, CoinsReachTheTopBarAsTheyAreShown) {
    auto* role = HandlerRole::getInstance();
    role->setAddCoinsForDisplay(12345);
    const auto number = NumIncreasingParticle::create(addPanel(), 0, 12345, 2, 5);
    run(1);
    // Halfway through the two seconds of counting about half of 12345 is still to be shown, with
    // 300 allowed for the size of a step. At 2.1 seconds nothing is left.
    EXPECT_NEAR(static_cast<double>(role->getAddCoinsForDisplay()), 12345 / 2.0, 300);
    run(1.1f);
    EXPECT_EQ(role->getAddCoinsForDisplay(), 0);
    const auto* label = static_cast<const engine::BitmapLabel*>(number->getChildren().back().get());
    // The label shows whole units of a hundred, with the rest cut off: 12345 becomes 123.
    EXPECT_EQ(label->getText(), "123");
    EXPECT_EQ(label->getOpacity(), 255);
    run(1.6f);
    // After 3.7 seconds the number has faded out, although the effect was given 5.
    EXPECT_EQ(label->getOpacity(), 0);

    role->setAddCoinsForDisplay(1000);
    FlyCoinParticle::create({0, 0}, {500, 500}, 100, addPanel());
    run(1.2f);
    EXPECT_EQ(role->getAddCoinsForDisplay(), 1000);
    run(1.5f);
    // Nothing is taken off at 1.2 seconds. By 2.7 the display has fallen by 15 * 7 = 105, not by
    // the 100 passed in, so 895 remain.
    EXPECT_EQ(role->getAddCoinsForDisplay(), 1000 - 15 * 7);
    // The role is a singleton, so the remaining coins are taken off for the tests that follow.
    role->decAddCoinsForDisplay(1000);
}

TEST_F(Effects, AFlightWithoutCoinsEndsLikeAllOthers) {
    struct Listener : IEventDispatcher {
        void onEnd(ParticleEvent&) { ++ends; }
        int ends = 0;
    } listener;
    // The last argument asks for no coins at all. Nobody would then be left to finish the flight
    // by arriving, yet it has to report its end once, after the same 3 seconds as other flights.
    const auto flight = CoinParticle::create({}, {}, 100, addPanel(), 0);
    flight->registerEvent(ParticleEvent::PARTICLE_END, &listener, &Listener::onEnd);
    EXPECT_TRUE(flight->getChildren().empty());
    run(2.9f);
    EXPECT_EQ(listener.ends, 0);
    run(0.2f);
    EXPECT_EQ(listener.ends, 1);
}

TEST_F(Effects, ShakenWindowsComeHome) {
    auto* host = addPanel();
    auto* shaken = addPanel({100, 50, 300, 200});
    const Point home = shaken->getPosition();
    // The first round lets the shake run out, the second removes the text in the middle of it.
    for (const bool interrupted : {false, true}) {
        const auto text = ScreenTextParticle::create(host, shaken, "particles/big_win.png", {}, true);
        run(0.28f);
        EXPECT_EQ(shaken->getPosition(), home);
        // The shake starts between 0.28 and 0.36 seconds and is over by 0.46.
        run(0.08f);
        EXPECT_NE(shaken->getPosition(), home);
        if (interrupted) {
            // Removing the text has to put the window back at once, since no later update of the
            // effect would do it.
            host->removeNode(text.get());
        } else {
            run(0.1f);
        }
        EXPECT_EQ(shaken->getPosition(), home);
        run(0.3f);
        EXPECT_EQ(isSeen({500, 360}), false);
        // Left alone, the text is still in its host at this time although it can no longer be
        // seen, so the host is cleared for the next round.
        EXPECT_EQ(text->getHost(), interrupted ? nullptr : host);
        host->removeAllNodes();
    }
}

TEST_F(Effects, SparksRunAsFastAsTheyAreTold) {
    const std::string file = "particles/line.plist";
    // A path needs at least two points, and the next line shows that it also needs a speed above
    // zero.
    EXPECT_FALSE(LineParticle::create(file, {{0, 0}}, 1000, 1));
    EXPECT_FALSE(LineParticle::create(file, {{0, 0}, {9, 9}}, 0, 1));
    // 500 units at 1000 a second make 0.5 seconds a run, and there are two runs. The spark is
    // halfway at 0.25 and again at 0.75 seconds.
    const auto spark = LineParticle::create(file, {{0, 0}, {500, 0}}, 1000, 2, addPanel());
    run(0.25f);
    EXPECT_NEAR(spark->getPosition().x, 250, 20);
    run(0.5f);
    EXPECT_NEAR(spark->getPosition().x, 250, 20);
    EXPECT_TRUE(spark->isActive());
    run(0.3f);
    // The second run starts over from the first point, so the spark ends at 500 and not back at 0.
    EXPECT_EQ(spark->getPosition().x, 500);
    EXPECT_FALSE(spark->isActive());

    std::unique_ptr<LoopOutlineParticle> outline(LoopOutlineParticle::create(addPanel(), file, 500));
    run(10);
    // Two sparks belong to the outline, and the third is the finished one that is still held
    // above. Deleting the outline takes its two along and leaves that one.
    EXPECT_EQ(LineParticle::getTotalInst(), 3);
    outline = nullptr;
    EXPECT_EQ(LineParticle::getTotalInst(), 1);
}

TEST_F(Effects, TheChosenButtonShowsTheFirstValue) {
    const std::vector<IWindow*> buttons{addPanel({100, 300, 80, 80}), addPanel({300, 300, 80, 80}),
                                        addPanel({500, 300, 80, 80})};
    // Button 1 is chosen and gets the first value, 500. The other buttons share the rest in order,
    // which gives 100, 500, 200 from left to right.
    const auto reveal = NumMovableParticle::create(addPanel(), 1, buttons, {500, 100, 200});
    std::vector<std::string> texts;
    for (const auto& label : reveal->getChildren()) {
        texts.push_back(static_cast<const engine::SystemLabel*>(label.get())->getText());
    }
    EXPECT_EQ(texts, (std::vector<std::string>{"100", "500", "200"}));
    run(2.1f);
    // The button's centre is (100 + 40, 300 + 40) = (140, 340) measured from the top. Nodes count
    // upwards in a height of 720, which makes 380, and the label has risen by 200 to 580.
    EXPECT_EQ(reveal->getChildren()[0]->getPosition(), (Point{140, 720 - 340 + 200}));
}

TEST_F(Effects, RibbonsFollowTheirPayLine) {
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        for (int column = 0; column < GameDefine::COLUMNS; ++column) {
            // Icon points count upwards from the bottom: row 0 lies at 560, row 1 at 360 and row 2
            // at 160. In the pictures, which count from the top, the lowest row is therefore found
            // at 560.
            GameDefine::setIconPoint(row, column, {200 + 200.0f * column, 560 - 200.0f * row});
        }
    }
    auto* panel = addPanel();
    constexpr int STRAIGHT = 0;  // through the middle row
    constexpr int VALLEY = 3;    // down to the lowest row and up again
    const auto line = LineLinkerParticle::create(panel, STRAIGHT, 25, 1);
    run(0.1f);
    EXPECT_FALSE(isSeen());  // not before it fades in
    line->blendIn();
    run(0.3f);
    struct {
        int line;
        // An empty `seen` is the corner {0, 0}, which has to be dark. The cases with line numbers
        // outside the range use it, as they show no ribbon.
        Point seen, dark;
    } cases[] = {
        {STRAIGHT, {90, 360}, {400, 260}},  // beyond the first column, towards the number buttons
        {STRAIGHT, {640, 360}, {640, 385}},
        {VALLEY, {400, 360}, {640, 360}},
        {VALLEY, {600, 560}, {400, 560}},
        {GameDefine::MAX_LINES, {}, {640, 360}},
        {-1, {}, {640, 360}},
    };
    for (const auto& c : cases) {
        // The ribbon is blended in once before the loop and stays visible through each reset, so
        // no case has to wait for it to fade in.
        line->reset(c.line, 25, 1);
        EXPECT_EQ(isSeen(c.seen), c.seen != Point{}) << c.line;
        EXPECT_FALSE(isSeen(c.dark)) << c.line;
        // Also called for the line numbers that do not exist, where it must do no harm.
        line->playParticle();
        run(0.1f);
        line->hideParticle();
    }
    line->reset(STRAIGHT, 25, 1);
    line->blendOut();
    // Fading out takes between 0.1 and 0.3 seconds, so the ribbon is still visible at the first
    // check and gone at the second.
    run(0.1f);
    EXPECT_TRUE(isSeen());
    run(0.2f);
    EXPECT_FALSE(isSeen());

    // Whoever keeps one may lose its window.
    screen->removeChild(panel, true);
    // The ribbon is still held here, so it survives its window and has to forget it instead of
    // keeping a dangling pointer.
    EXPECT_EQ(line->getHost(), nullptr);
}
