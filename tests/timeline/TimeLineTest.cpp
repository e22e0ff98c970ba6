/*
 * Drives timelines frame by frame with hand-fed time and compares the events they send, in order,
 * with what is expected. A Diary listens to the timelines passed through followed() and keeps
 * lines such as "a BEGIN"; take() hands them over and empties it, so an expectation covers just
 * what came since the last take. The fixture holds its own reference to a parent timeline and
 * checks at the end that no timeline is left over. The last two tests run a ProxyTimeLine that
 * calls back into an Owner.
 */
#include "timeline/TimeLine.h"

#include <gmock/gmock.h>

#include <functional>

#include "timeline/ProxyTimeLine.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float FRAME = 0.03f;

// Notes every event of the timelines it follows as "name EVENT", without the common "TIME_LINE_".
class Diary : public IEventDispatcher {
  public:
    void follow(TimeLine* timeLine) {
        for (const char* event : {"BEGIN", "START", "STOP", "ABORT", "INTERNAL_STOP", "INTERNAL_ABORT", "SKIP_START",
                                  "SKIP_BEGIN", "REPEATE", "END", "PAUSE", "RESUME"}) {
            timeLine->registerEvent(std::string("TIME_LINE_") + event, this, &Diary::onEvent);
        }
    }
    std::vector<std::string> take() { return std::exchange(lines, {}); }

    std::vector<std::string> lines;
    std::map<std::string, std::function<void()>> then;  // what to do at a line, once

  private:
    void onEvent(TimeLineEvent& event) {
        const auto* timeLine = static_cast<TimeLine*>(event.getEventDispatcher());
        // sizeof counts the closing zero too, hence the minus one: ten characters are cut off.
        lines.push_back(timeLine->getName() + " " + event.getId().substr(sizeof "TIME_LINE_" - 1));
        // extract takes the entry out before it is called, so the same line coming up again does
        // not run it twice, and the node keeps the function alive meanwhile. The timeline is not
        // touched after this, as the call may have destroyed it.
        if (const auto once = then.extract(lines.back())) once.mapped()();
    }
};

// An own part that lasts for a number of frames.
class Lasting : public TimeLine {
  public:
    Lasting(const std::string& name, int frames) : TimeLine(name), frames(frames) {}
    int frames;
    int updates = 0;
    std::function<void()> onFrame;

  protected:
    // Without this a repeated run would begin with its frames already used up.
    void onStart() override { updates = 0; }
    // False ends the own part. With two frames the first update finds 1 < 2 and goes on, the
    // second finds 2 < 2 and stops. A negative number lasts until something else ends it.
    bool onInternalUpdate(float) override {
        ++updates;
        if (onFrame) onFrame();
        return frames < 0 || updates < frames;
    }
};

class TimeLines : public testing::Test {
  public:
    void SetUp() override { parent->retain(); }
    // A test that releases the parent itself must set it to null, or it would be released a second
    // time here. The count then shows whether the children went with it.
    void TearDown() override {
        if (parent) parent->release();
        EXPECT_EQ(TimeLine::getTotalTimeLines(), alive);
    }
    template <class Child>
    Child* followed(Child* child) {
        diary.follow(child);
        return child;
    }
    void step(int frames = 1, float dt = FRAME) {
        for (int i = 0; i < frames; ++i) parent->update(dt);
    }

    // The order of these three matters: the count is taken before the parent exists, and
    // followed() needs a finished diary when the parent is made.
    int alive = TimeLine::getTotalTimeLines();
    Diary diary;
    TimeLine* parent = followed(new TimeLine("parent"));
};

}  // namespace

TEST_F(TimeLines, AChildBeginsItsDelayAfterAnotherHasEnded) {
    auto* a = followed(new Lasting("a", 2));
    auto* b = followed(new Lasting("b", 1));
    parent->addSubTimeLine(a);
    parent->addSubTimeLine(b, a, 0.5f);
    parent->begin();
    diary.take();
    step(3);  // a begins in the first frame and is updated in the two that follow
    EXPECT_THAT(diary.take(),
                ElementsAre("parent INTERNAL_STOP", "a BEGIN", "a START", "a INTERNAL_STOP", "a STOP", "a END"));
    step(16);
    EXPECT_THAT(diary.take(), IsEmpty());  // 0.48 s
    // The 17th frame since the end of a makes 0.51 s and passes the delay of 0.5. b begins in it,
    // but gets its first update in the next one.
    step();
    EXPECT_THAT(diary.take(), ElementsAre("b BEGIN", "b START"));
    EXPECT_EQ(b->updates, 0);
    step();
    EXPECT_THAT(diary.take(), ElementsAre("b INTERNAL_STOP", "b STOP", "b END", "parent STOP", "parent END"));
}

TEST_F(TimeLines, EndingARunningOneAbortsItAndSkipsWhatNeverBegan) {
    auto* own = followed(new Lasting("own", -1));
    auto* later = followed(new TimeLine("later"));
    own->addSubTimeLine(later, nullptr, 10);
    // Keeps own alive beyond its end, for the second end() and the release() below.
    own->retain();
    own->begin();
    own->update(FRAME);
    diary.take();
    own->end();
    // The second call must add no events. The child is still waiting out its delay of 10, so it is
    // reported as skipped and not as aborted.
    own->end();
    EXPECT_THAT(diary.take(), ElementsAre("own INTERNAL_ABORT", "later SKIP_BEGIN", "own ABORT", "own END"));
    own->release();
    EXPECT_THAT(diary.take(), IsEmpty());

    auto* idle = followed(new TimeLine("idle"));
    idle->destroy();
    EXPECT_THAT(diary.take(), ElementsAre("idle SKIP_BEGIN"));
}

TEST_F(TimeLines, RepeatsWithItsChildrenAsOftenAsAsked) {
    auto* a = new Lasting("a", 1);
    auto* b = followed(new TimeLine("b"));
    parent->addSubTimeLine(a);
    parent->addSubTimeLine(b, a, FRAME);
    parent->setTotalLoop(3);
    parent->begin();
    diary.take();
    step(30);
    const auto lines = diary.take();
    const auto count = [&](const char* line) { return std::count(lines.begin(), lines.end(), line); };
    EXPECT_EQ(count("parent REPEATE"), 2);
    // Three runs have three starts, but the first came with begin() and went with the take()
    // above.
    EXPECT_EQ(count("parent START"), 2);
    EXPECT_EQ(count("b END"), 3);
    EXPECT_EQ(lines.back(), "parent END");

    parent->reset();
    // -1 repeats without end.
    parent->setTotalLoop(-1);
    parent->begin();
    step(100);
    EXPECT_TRUE(parent->isRunning());
}

TEST_F(TimeLines, WhoWaitsForARemovedOneStillBegins) {
    auto* a = new Lasting("a", -1);
    auto* b = followed(new TimeLine("b"));
    parent->addSubTimeLine(a);
    parent->addSubTimeLine(b, a, 2 * FRAME);
    parent->setTotalLoop(2);
    parent->begin();
    step(5);
    // b now counts its delay of two frames from the removal: nothing happens in the first frame,
    // and it begins in the second.
    EXPECT_TRUE(parent->removeSubTimeLine(a));
    EXPECT_FALSE(parent->removeSubTimeLine(a));
    diary.take();
    step();
    EXPECT_THAT(diary.take(), IsEmpty());
    step();
    EXPECT_THAT(diary.take(), ElementsAre("b BEGIN", "b START"));
    step(10);
    // b begins in the second run too, where the one it waited for is no longer there.
    EXPECT_THAT(diary.take(), testing::IsSupersetOf({"parent REPEATE", "b BEGIN", "parent END"}));
}

TEST_F(TimeLines, DoesNotWaitForSkippableOnes) {
    auto* a = followed(new Lasting("a", -1));
    // The fourth argument lets the parent end without this child. The parent is through in the
    // very frame in which a starts, while a runs on until the parent is freed.
    parent->addSubTimeLine(a, nullptr, 0, true);
    parent->begin();
    diary.take();
    step();
    EXPECT_THAT(diary.take(), ElementsAre("parent INTERNAL_STOP", "a BEGIN", "a START", "parent STOP", "parent END"));
    EXPECT_TRUE(a->isRunning());
    parent->release();
    parent = nullptr;
    EXPECT_THAT(diary.take(), ElementsAre("a INTERNAL_ABORT", "a ABORT", "a END"));
}

TEST_F(TimeLines, AChildMayEndItsParentAtOnce) {
    auto* before = new Lasting("before", -1);
    auto* last = new Lasting("last", 2);
    auto* after = new Lasting("after", -1);
    parent->addSubTimeLine(before);
    // The fifth argument makes the end of this child the end of its parent. Children are updated
    // in their order: in the third frame "before" gets its second update, "last" ends, and "after"
    // is not reached any more, so it stays at one.
    parent->addSubTimeLine(last, nullptr, 0, false, true);
    parent->addSubTimeLine(after);
    parent->begin();
    step(2);
    diary.take();
    step();
    EXPECT_THAT(diary.take(), ElementsAre("parent STOP", "parent END"));
    EXPECT_EQ(before->updates, 2);
    EXPECT_EQ(after->updates, 1);
}

TEST_F(TimeLines, InsertsBehindAndAheadOfOthers) {
    auto* a = followed(new TimeLine("a"));
    auto* b = followed(new TimeLine("b"));
    auto* ahead = followed(new TimeLine("ahead"));
    auto* last = followed(new TimeLine("last"));
    auto* stranger = new TimeLine("stranger");
    parent->addSubTimeLine(a);
    parent->addSubTimeLine(b, a);
    // Refused are a child that is already in, and a neighbour that is no child of this parent.
    EXPECT_FALSE(parent->addSubTimeLine(a));
    EXPECT_FALSE(parent->addSubTimeLine(ahead, stranger));
    EXPECT_FALSE(parent->insertSubTimeLine(true, ahead, stranger));
    // The first argument chooses the side: true is behind the given child, false ahead of it.
    EXPECT_TRUE(parent->insertSubTimeLine(false, ahead, b));
    EXPECT_TRUE(parent->insertSubTimeLine(true, last, nullptr));  // behind the one added last
    // It was not taken in by the parent, so it has to be freed by hand, or the count in TearDown
    // would be off by one.
    stranger->destroy();
    parent->setTotalLoop(2);
    parent->begin();
    const auto begun = [this] {
        std::string names;
        for (const auto& line : diary.take()) {
            // The space before BEGIN matters: it keeps out lines that end in SKIP_BEGIN.
            if (line.ends_with(" BEGIN") && !line.starts_with("parent")) names += line.substr(0, line.find(' ')) + " ";
        }
        return names;
    };
    step(30);
    EXPECT_EQ(begun(),
              "a ahead b last a ahead last b ");  // from the second run on b follows what was put behind "ahead"
}

TEST_F(TimeLines, ChildrenAddedFromWithinAnUpdateBeginInTheSameFrame) {
    auto* a = new Lasting("a", 5);
    auto* added = followed(new Lasting("added", 1));
    parent->addSubTimeLine(a);
    parent->begin();
    step();
    // Runs in the first update of a, while the parent is going through its children; the new one
    // must still get its turn in that frame.
    a->onFrame = [&] { parent->addSubTimeLine(added); };
    diary.take();
    step();
    EXPECT_THAT(diary.take(), ElementsAre("added BEGIN", "added START"));
    EXPECT_EQ(a->updates, 1);
}

// The ways in which a listener pulls the rug from under a running frame.
TEST_F(TimeLines, SurvivesWhatItsListenersDo) {
    struct {
        const char* at;
        std::function<void(TimeLines&, TimeLine* child)> act;
    } cases[] = {
        {"child END", [](TimeLines& t, TimeLine*) { t.parent->end(); }},
        {"child START", [](TimeLines& t, TimeLine*) { t.parent->end(); }},
        {"child INTERNAL_STOP", [](TimeLines& t, TimeLine* child) { t.parent->removeSubTimeLine(child); }},
        {"child END", [](TimeLines& t, TimeLine*) { std::exchange(t.parent, nullptr)->release(); }},
        {"parent STOP", [](TimeLines& t, TimeLine*) { std::exchange(t.parent, nullptr)->release(); }},
        {"parent END", [](TimeLines& t, TimeLine*) { t.parent->retain(), t.parent->release(); }},
        {"child END", [](TimeLines& t, TimeLine*) { t.parent->removeAllSubTimeLines(); }},
        {"child BEGIN", [](TimeLines& t, TimeLine* child) { t.parent->removeSubTimeLine(child); }},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.at);
        auto* child = followed(new Lasting("child", 2));
        parent->addSubTimeLine(child);
        parent->addSubTimeLine(new Lasting("other", 1));
        diary.then[c.at] = [&, child] { c.act(*this, child); };
        parent->begin();
        // The listener may have set the parent to null, hence the check before each frame.
        for (int i = 0; i < 10 && parent; ++i) parent->update(FRAME);
        // An entry that is still here means that its event did not come and the case has shown
        // nothing.
        EXPECT_TRUE(diary.then.empty());
        if (parent) {
            EXPECT_FALSE(parent->isRunning());
            parent->release();
        }
        const auto lines = diary.take();
        // Whatever the listener does, parent and child must each have ended exactly once by now.
        // The release above belongs to that, so the lines are taken after it.
        EXPECT_EQ(std::count(lines.begin(), lines.end(), "parent END"), 1);
        EXPECT_EQ(std::count(lines.begin(), lines.end(), "child END"), 1);
        // A fresh parent with a reference, as SetUp leaves it, for the next case and for TearDown.
        parent = followed(new TimeLine("parent"));
        parent->retain();
    }
}

TEST_F(TimeLines, PausesWithAllBelowAndScalesTheirTime) {
    auto* child = new Lasting("child", -1);
    parent->addSubTimeLine(child);
    parent->setTimeScale(2);
    parent->begin();
    step(2, 0.5f);
    // The child begins in the first frame and gets 0.5 · 2 = 1 in the second.
    EXPECT_EQ(child->getLifeTime(), 1);
    EXPECT_TRUE(parent->pause());
    EXPECT_FALSE(parent->pause());
    step(5);
    EXPECT_EQ(child->updates, 1);
    EXPECT_TRUE(parent->resume());
    EXPECT_FALSE(parent->resume());
    step();
    EXPECT_EQ(child->updates, 2);
}

TEST_F(TimeLines, TheRootLetsGoOfWhatHasEnded) {
    auto* root = RootTimeLine::getInstance();
    root->begin();
    ++alive;  // the root itself stays
    auto* sequence = followed(new TimeLine("sequence"));
    sequence->begin();
    root->addSubTimeLine(sequence);
    // The delay lies between one frame, 0.03, and two, 0.06, so "late" begins in the second. The
    // third ends it and leaves the root empty but running.
    root->addSubTimeLine(followed(new TimeLine("late")), nullptr, 0.05f);
    diary.take();
    root->update(FRAME);
    root->update(FRAME);
    EXPECT_THAT(diary.take(),
                ElementsAre("sequence INTERNAL_STOP", "sequence STOP", "sequence END", "late BEGIN", "late START"));
    root->update(FRAME);
    EXPECT_EQ(root->numSubTimeLines(), 0);
    EXPECT_TRUE(root->isRunning());
}

namespace {

struct Owner : IEventDispatcher {
    void onStart(TimeLineEvent& event) { calls.push_back(event.getId()); }
    void onEnd(TimeLineEvent& event) { calls.push_back(event.getId()); }
    // True at the first call and false at the second, which makes two frames.
    bool onUpdate(float) { return --updatesLeft > 0; }
    std::vector<std::string> calls;
    int updatesLeft = 2;
};

}  // namespace

TEST(ProxyTimeLine, LastsAsLongAsItsOwnerOrItsLimitSays) {
    // With an update function the owner decides, and ends before a limit of 9. With the limit
    // alone, 2 s make four frames of 0.5, and a limit of -1 does not end it. With neither it is
    // over after one frame, and the 9 does not count because the limit is off.
    struct {
        bool hasUpdate, limitOn;
        float limit;
        int frames;  // of half a second; -1: never by itself
    } cases[] = {
        {true, false, 0, 2}, {true, true, 9, 2}, {false, true, 2, 4}, {false, true, -1, -1}, {false, false, 9, 1}};
    for (auto& c : cases) {
        Owner owner;
        auto* timeLine = new ProxyTimeLine("proxy", &owner, &Owner::onStart, c.limitOn, c.limit);
        if (c.hasUpdate) timeLine->setOnInternalUpdateFun(&Owner::onUpdate);
        timeLine->setOnEnd(&Owner::onEnd);
        timeLine->setOnStop(nullptr);
        timeLine->begin();
        int frames = 0;
        for (; timeLine->isRunning() && frames < 100; ++frames) timeLine->update(0.5f);
        EXPECT_EQ(frames, c.frames < 0 ? 100 : c.frames);
        // For the one that does not end by itself, this brings the END that is expected below.
        timeLine->destroy();
        EXPECT_THAT(owner.calls, ElementsAre("TIME_LINE_START", "TIME_LINE_END"));
    }
}

TEST(ProxyTimeLine, DoesNotCallAnOwnerThatIsGone) {
    auto owner = std::make_unique<Owner>();
    auto* timeLine = new ProxyTimeLine("proxy", owner.get(), &Owner::onStart, true, 1);
    timeLine->setOnInternalUpdateFun(&Owner::onUpdate);
    timeLine->setOnEnd(&Owner::onEnd);
    // Gone before begin(), so none of its three functions may be called. The limit of 1 s still
    // counts: the timeline runs after 0.5 s and is over after 1.
    owner.reset();
    timeLine->begin();
    timeLine->update(0.5f);
    EXPECT_TRUE(timeLine->isRunning());
    timeLine->update(0.5f);
    EXPECT_FALSE(timeLine->isRunning());
    timeLine->destroy();
}
