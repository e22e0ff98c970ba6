/*
 * Drives SlotsProxy without windows or a server and checks in which order the parts of a stay
 * follow one another. TestLoop supplies timelines of fixed length and logs the main hooks it is
 * called through. The fixture begins it; a test then moves time with run(), asks for spins and
 * hands in results, and reads back through parts() what exists at that moment. A separate test
 * checks how BigWinATL divides a win into shows.
 */
#include "modules/in_game/loops/SlotsProxy.h"

#include <gtest/gtest.h>

namespace {

// Rolls until it gets a result.
struct TestSpin : RollingATL {
    explicit TestSpin(const PRE_SPIN_INFO_tag& info) : RollingATL(info, "TestSpin") {}
    // True keeps the timeline going, so the reels roll on until a result has been noted.
    bool onInternalUpdate(float) override { return !m_resultReceived; }
};

// A room without windows: its parts are plain timelines of known length, and it tells what happens.
class TestLoop : public SlotsProxy {
  public:
    TestLoop() : SlotsProxy("TestLoop") { retain(); }

    void requestExitGame() override {}
    void initGameRes() override { log += "load "; }
    void initInGameUi() override {}
    void initSpinBar() override {}
    void initIcons() override {}
    void registerEvents() override { log += "register "; }
    void unregisterEvents() override { log += "unregister "; }
    void disposeGameRes() override { log += "dispose "; }
    void onPreSpin() override { log += "prespin "; }
    bool isPreparedToSpin() override { return true; }
    // The test chooses the id; with 0 the request counts as refused and requestSpin() returns
    // false.
    int sendSpinRequestToServer() override { return nextSpinId; }
    void collectThemeInfo() override {}
    void collectPreSpinInfo() override {}
    void collectPostSpinInfo() override {}
    void collectRollResultATLInfo(RollResultATL::INFO_tag&) override {}
    void collectPostWinATLInfo(PostWinATL::INFO_tag&) override {}
    void collectHighRateIconATLInfo(RollingATL::HIGH_RATE_ICON_INFO_tag&) override {}

    TimeLine* lasting(const char* name, float seconds) {
        return new ProxyTimeLine(name, nullptr, nullptr, true, seconds);
    }
    TimeLine* createLoadingATL() override { return lasting("loading", 1); }
    TimeLine* createEnterRoomATL(const std::string& name) override { return lasting("enter", 1); }
    TimeLine* createOnGameBeginATL() override { return lasting("opening", 1); }
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override { return new TestSpin(info); }
    RollResultATL* createRollResultATL(const RollResultATL::INFO_tag&) override { return nullptr; }
    // Far longer than a test runs, so it goes away only when something ends it.
    TimeLine* createPostWinATL(const PostWinATL::INFO_tag&) override { return lasting("postwin", 100); }
    TimeLine* createNextRollingATL(float&) override {
        ++timesAsked;
        return isSequenceDue ? lasting("sequence", 1) : nullptr;
    }

    // As the room does when the server has answered.
    void giveResult(int spinId) {
        m_resultSpinId = spinId;
        // Only the answer to the spin last asked for reaches the reels. With 1 requested,
        // giveResult(7) leaves them rolling.
        if (m_rolling && spinId == m_requestedSpinId) m_rolling->onGetSpinResult({});
    }
    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) update(0.1f);
    }
    // The parts that there are, in the order of a stay.
    std::string parts() const {
        std::string found;
        const auto add = [&](const TimeLine* part) {
            // A part can be made before its turn. It then exists without running, and the tests
            // must tell the two apart.
            if (part) found += part->getName() + (part->isRunning() ? " " : "(waits) ");
        };
        add(m_loading.get());
        add(m_enterRoom.get());
        add(m_gameBegin.get());
        add(m_rolling.get());
        add(m_nextSequence.get());
        add(m_postWin.get());
        return found;
    }

    int nextSpinId = 1;
    bool isSequenceDue = false;
    int timesAsked = 0;
    std::string log;
};

struct SlotsProxyTest : testing::Test {
    // The member is made before this body runs, so the log already holds the loading when a test
    // starts.
    SlotsProxyTest() { loop.begin(); }
    // Pairs with the retain() in TestLoop's constructor.
    ~SlotsProxyTest() override { loop.release(); }
    TestLoop& loop = *new TestLoop;
};

TEST_F(SlotsProxyTest, LoadsEntersAndOpensBeforeAnythingFollows) {
    EXPECT_EQ(loop.log, "load register ");
    loop.isSequenceDue = true;
    loop.run(0.5f);
    EXPECT_EQ(loop.parts(), "loading enter(waits) opening(waits) ");
    // Now 2.5 s are over and the opening lasts until 3, so no sequence may have been asked for. At
    // 3.4 s the one that is due has begun.
    loop.run(2);
    EXPECT_EQ(loop.timesAsked, 0);
    loop.run(0.9f);
    EXPECT_EQ(loop.parts(), "sequence ");
    loop.log.clear();
    loop.end();
    EXPECT_EQ(loop.log, "unregister dispose ");
}

TEST_F(SlotsProxyTest, PresentsEachResultOnceAfterTheReelsAndUntilTheNextSpin) {
    loop.run(4);
    ASSERT_TRUE(loop.requestSpin(false, false, false));
    loop.run(1);
    EXPECT_EQ(loop.parts(), "TestSpin ");

    loop.timesAsked = 0;
    loop.giveResult(7);  // of a spin long past
    loop.run(0.1f);
    EXPECT_EQ(loop.timesAsked, 0);

    loop.giveResult(1);
    // No sequence is due, so the next one comes back null and the post win show takes the stage.
    loop.run(1);
    EXPECT_EQ(loop.parts(), "postwin ");

    loop.nextSpinId = 0;  // refused: nothing changes
    EXPECT_FALSE(loop.requestSpin(false, false, false));
    EXPECT_EQ(loop.parts(), "postwin ");
    loop.nextSpinId = 2;
    // An accepted spin ends the post win show at once, before any update, while its own reels
    // still wait to run.
    ASSERT_TRUE(loop.requestSpin(false, false, false));
    EXPECT_EQ(loop.parts(), "TestSpin(waits) ");

    loop.isSequenceDue = true;
    loop.giveResult(2);
    // The sequence is made as soon as the result is in, but waits while the reels are still there.
    loop.update(0.1f);
    EXPECT_EQ(loop.parts(), "TestSpin sequence(waits) ");
    loop.run(0.5f);
    EXPECT_EQ(loop.parts(), "sequence ");
}

TEST(BigWin, GrowsWithTheBetItIsWorth) {
    // The limits are 15 and 25 times the second argument: 1500 / 100 adds the super show, 2500 /
    // 100 the mega show. A show that another follows is cut to 3.5 s, so 2500 gives 3.5 + 3.5 + 5
    // = 12, while 1499 leaves a single show of 7.
    struct {
        int64_t win;
        float big, super, mega, total;
    } cases[] = {{1499, 7, 0, 0, 7}, {1500, 3.5f, 4.5f, 0, 8}, {2499, 3.5f, 4.5f, 0, 8}, {2500, 3.5f, 3.5f, 5, 12}};
    for (const auto& c : cases) {
        BigWinATL::INFO_tag info;
        info.chooseShows(c.win, 100);
        EXPECT_EQ(info.bigDuration, c.big) << c.win;
        EXPECT_EQ(info.superDuration, c.super) << c.win;
        EXPECT_EQ(info.megaDuration, c.mega) << c.win;
        EXPECT_EQ(info.totalDuration, c.total) << c.win;
    }
}

}  // namespace
