/*
 * Builds the actions that change a node over time and the ones that combine them. Timed actions
 * share one clock, which turns elapsed time into progress and leaves it to each kind to show that
 * progress on the node. Time flows through the results of step: what one action does not need goes
 * to the next, so chains do not lose a piece of a frame at each joint. Starting an action captures
 * the node's state at that moment, which lets a repeated or later action continue from wherever
 * the node has got to.
 */
#include "engine/scene/Action.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Node.h"
#include "engine/scene/Sprite.h"

namespace engine::action {
namespace {

// Sixty frames make a second, although their sum may be a little less.
constexpr double TOLERANCE = 1e-5;

Point mix(const Point& from, const Point& to, float progress) {
    return {std::lerp(from.x, to.x, progress), std::lerp(from.y, to.y, progress)};
}

// Shows how far it is, from 0 to 1, over a fixed time.
class Interval : public Action {
  public:
    explicit Interval(float seconds) : m_duration(seconds) {}

    float getDuration() const { return m_duration; }
    // Runs at every start, so this is where the node's values are read, not in the constructor.
    virtual void begin(Node& target) {}
    virtual void show(Node& target, float progress) = 0;

    void start(Node* target) override {
        Action::start(target);
        m_elapsed = 0;
        begin(*target);
    }
    // With a duration of 1 and 1.25 elapsed, the end is shown and 0.25 returned. An action short
    // of its end by less than the tolerance counts as done, and its small negative rest becomes 0,
    // because a negative result would mean that it goes on. A duration of 0 goes straight to the
    // end and never reaches the division.
    float step(float dt) override {
        m_elapsed += dt;
        const double left = m_elapsed - m_duration;
        if (left < -TOLERANCE) {
            show(*getTarget(), static_cast<float>(m_elapsed / m_duration));
            return GOES_ON;
        }
        // Exactly 1, however far the last frame overshot, so the node lands on its end value.
        show(*getTarget(), 1);
        return static_cast<float>(std::max(left, 0.0));
    }

  private:
    float m_duration;
    double m_elapsed = 0;
};

class Delay : public Interval {
  public:
    using Interval::Interval;
    void show(Node& target, float progress) override {}
};

// From the place where it starts over two controls to the end. A straight move is the simplest of them.
class Move : public Interval {
  public:
    Move(float seconds, const Point& end, bool relative) : Interval(seconds), m_end(end), m_relative(relative) {}

    void begin(Node& target) override {
        m_from = target.getPosition();
        // Added to the given points at every use, which keeps them unchanged for the next start.
        // From (10, 20), a relative (5, 0) ends at (15, 20); for an absolute move the offset is
        // zero.
        m_offset = m_relative ? m_from : Point{};
    }
    void show(Node& target, float progress) override { target.setPosition(mix(m_from, m_end + m_offset, progress)); }

  protected:
    Point m_from;
    Point m_end;
    Point m_offset;  // of the given points

  private:
    bool m_relative;
};

// Takes begin from Move, so a relative curve has its controls shifted along with its end.
class Bezier : public Move {
  public:
    Bezier(float seconds, const Point& control1, const Point& control2, const Point& end, bool relative)
        : Move(seconds, end, relative), m_control1(control1), m_control2(control2) {}

    // Mixes neighbouring points until one is left: four become three, then two, then one. With x
    // values 0, 0, 10, 10 and progress 0.5 the first round gives 0, 5, 10, the second 2.5 and 7.5,
    // the last 5.
    void show(Node& target, float progress) override {
        const Point control1 = m_control1 + m_offset;
        const Point control2 = m_control2 + m_offset;
        const Point middle = mix(control1, control2, progress);
        const Point first = mix(mix(m_from, control1, progress), middle, progress);
        const Point second = mix(middle, mix(control2, m_end + m_offset, progress), progress);
        target.setPosition(mix(first, second, progress));
    }

  private:
    Point m_control1;
    Point m_control2;
};

class Scale : public Interval {
  public:
    Scale(float seconds, const Point& scale) : Interval(seconds), m_to(scale) {}

    void begin(Node& target) override { m_from = {target.getScaleX(), target.getScaleY()}; }
    void show(Node& target, float progress) override {
        const Point scale = mix(m_from, m_to, progress);
        target.setScale(scale.x, scale.y);
    }

  private:
    Point m_from;
    Point m_to;
};

class Rotate : public Interval {
  public:
    Rotate(float seconds, float degrees, bool relative) : Interval(seconds), m_degrees(degrees), m_relative(relative) {}

    void begin(Node& target) override {
        m_from = target.getRotation();
        // An endless turn must not grow until a float no longer tells one frame from the next.
        if (m_relative) m_from = std::fmod(m_from, 360.0f);
        // A turn by 90 from 350 runs to 440; started again, it begins at 80 and runs to 170. An
        // absolute turn takes no shortcut: from 350 to 10 it goes back through 340 degrees.
        m_to = m_relative ? m_from + m_degrees : m_degrees;
    }
    void show(Node& target, float progress) override { target.setRotation(std::lerp(m_from, m_to, progress)); }

  private:
    float m_degrees;
    bool m_relative;
    float m_from = 0;
    float m_to = 0;
};

class Fade : public Interval {
  public:
    Fade(float seconds, int opacity, bool fromNothing = false)
        : Interval(seconds), m_to(opacity), m_fromNothing(fromNothing) {}

    void begin(Node& target) override {
        // Before the opacity is read below, so the fade starts from 0, and the node is already
        // invisible before the first step.
        if (m_fromNothing) target.setOpacity(0);
        m_from = target.getOpacity();
    }
    void show(Node& target, float progress) override {
        // Rounded, not cut off: halfway from 0 to 255 is 127.5 and gives 128.
        target.setOpacity(
            static_cast<int>(std::lround(std::lerp(static_cast<float>(m_from), static_cast<float>(m_to), progress))));
    }

  private:
    int m_from = 0;
    int m_to;
    bool m_fromNothing;
};

class Animate : public Interval {
  public:
    explicit Animate(const RefPtr<Animation>& animation)
        : Interval(animation->secondsPerFrame * static_cast<float>(animation->frames.size())), m_animation(animation) {}

    // On a node that is not a sprite the action only uses up its time. Forgetting the shown frame
    // makes a repeated run set its first frame again, at once and not with the next step.
    void begin(Node& target) override {
        m_sprite = dynamic_cast<Sprite*>(&target);
        m_shown = -1;
        show(target, 0);
    }
    void show(Node& target, float progress) override {
        const int count = static_cast<int>(m_animation->frames.size());
        // The small addition keeps a progress that falls just short of a border, such as 0.99999
        // of a frame, from showing the old picture once more. At progress 1 four frames would give
        // index 4, so the last one is the limit.
        const int frame = std::min(static_cast<int>(progress * static_cast<float>(count) + 0.001f), count - 1);
        if (!m_sprite || frame == m_shown || count == 0) return;
        m_shown = frame;
        m_sprite->setFrame(m_animation->frames[frame].get());
    }

  private:
    RefPtr<Animation> m_animation;
    Sprite* m_sprite = nullptr;
    int m_shown = -1;
};

// Uses only begin and show of the inner action, which is itself never started or stepped: the
// clock and the target are those of this object, and the inner one merely draws a bent progress.
class Ease : public Interval {
  public:
    using Curve = float (*)(float progress, float rate);
    Ease(const RefPtr<Interval>& inner, float rate, Curve curve)
        : Interval(inner->getDuration()), m_inner(inner), m_rate(rate), m_curve(curve) {}

    void begin(Node& target) override { m_inner->begin(target); }
    void show(Node& target, float progress) override { m_inner->show(target, m_curve(progress, m_rate)); }

  private:
    RefPtr<Interval> m_inner;
    float m_rate;
    Curve m_curve;
};

// An action without a progress of its own, such as a sequence, can't be bent and comes back as it
// was.
ActionPtr ease(const ActionPtr& inner, float rate, Ease::Curve curve) {
    auto* interval = dynamic_cast<Interval*>(inner.get());
    return interval ? ActionPtr(make<Ease>(interval, rate, curve)) : inner;
}

class Instant : public Action {
  public:
    explicit Instant(std::function<void(Node&)> function) : m_function(std::move(function)) {}
    float step(float dt) override {
        m_function(*getTarget());
        // No time is used, so what follows in a sequence begins within the same step.
        return dt;
    }

  private:
    std::function<void(Node&)> m_function;
};

// Actions that play others look up after every step: it may have stopped them, or taken the node out of the running.

class Sequence : public Action {
  public:
    explicit Sequence(std::vector<ActionPtr> members) : m_members(std::move(members)) {}

    // Starts just the first member. The others start when their turn comes, so each takes its
    // beginning from what the one before left.
    void start(Node* target) override {
        Action::start(target);
        m_current = 0;
        if (!m_members.empty()) m_members[0]->start(target);
    }
    void stop() override {
        Action::stop();
        for (const ActionPtr& member : m_members) member->stop();
    }
    // With two members of 0.1 seconds and a step of 0.15, the first returns 0.05 and the second is
    // started and stepped with that. An empty sequence hands back all its time.
    float step(float dt) override {
        while (m_current < m_members.size()) {
            dt = m_members[m_current]->step(dt);
            // The target is gone if the member's step led to a stop of this sequence; the members
            // were stopped with it, and none may be started again.
            if (dt < 0 || !getTarget()) return GOES_ON;
            if (++m_current < m_members.size()) m_members[m_current]->start(getTarget());
            // The next member is already started, so the sequence picks up there when the node
            // runs again. If the last one has just ended, the next step skips the loop and reports
            // the end.
            if (!getTarget()->isRunning()) return GOES_ON;
        }
        return dt;
    }

  private:
    std::vector<ActionPtr> m_members;
    size_t m_current = 0;
};

class Parallel : public Action {
  public:
    explicit Parallel(std::vector<ActionPtr> members) : m_members(std::move(members)) {}

    void start(Node* target) override {
        Action::start(target);
        m_done.assign(m_members.size(), false);
        for (const ActionPtr& member : m_members) member->start(target);
    }
    void stop() override {
        Action::stop();
        for (const ActionPtr& member : m_members) member->stop();
    }
    // Done when its longest member is. With members of 0.1 and 0.3 seconds and steps of 0.2, the
    // first step goes on; the second skips the finished member and returns the 0.1 that the other
    // left over.
    float step(float dt) override {
        float left = dt;
        bool allDone = true;
        for (size_t i = 0; i < m_members.size(); ++i) {
            if (m_done[i]) continue;
            const float memberLeft = m_members[i]->step(dt);
            if (!getTarget()) return GOES_ON;
            // Noted before the way out below, or a finished member would be played a second time
            // once the node runs again.
            m_done[i] = memberLeft >= 0;
            allDone = allDone && m_done[i];
            left = std::min(left, memberLeft);
            if (!getTarget()->isRunning()) return GOES_ON;
        }
        return allDone ? left : GOES_ON;
    }

  private:
    std::vector<ActionPtr> m_members;
    std::vector<bool> m_done;
};

class Repeat : public Action {
  public:
    Repeat(const ActionPtr& inner, int times) : m_inner(inner), m_times(times) {}

    void start(Node* target) override {
        Action::start(target);
        m_timesLeft = m_times;
        m_inner->start(target);
    }
    void stop() override {
        Action::stop();
        m_inner->stop();
    }
    // What a run leaves over goes into the next: an inner action of 0.1 seconds and a step of 0.25
    // give two whole runs and half of a third. With 0 times the inner action is started but never
    // stepped.
    float step(float dt) override {
        while (m_timesLeft != 0) {
            const float left = m_inner->step(dt);
            if (left < 0 || !getTarget()) return GOES_ON;
            // An endless count stays negative, so it never meets the 0 that ends the loop.
            if (m_times >= 0) --m_timesLeft;
            if (m_timesLeft != 0) m_inner->start(getTarget());
            if (!getTarget()->isRunning()) return GOES_ON;
            // Without end and without taking any time: once a frame.
            if (m_times < 0 && left >= dt) return GOES_ON;
            dt = left;
        }
        return dt;
    }

  private:
    ActionPtr m_inner;
    int m_times;
    int m_timesLeft = 0;
};

}  // namespace

ActionPtr moveTo(float seconds, const Point& position) { return make<Move>(seconds, position, false); }
ActionPtr moveBy(float seconds, const Point& offset) { return make<Move>(seconds, offset, true); }
ActionPtr bezierTo(float seconds, const Point& control1, const Point& control2, const Point& end) {
    return make<Bezier>(seconds, control1, control2, end, false);
}
ActionPtr bezierBy(float seconds, const Point& control1, const Point& control2, const Point& end) {
    return make<Bezier>(seconds, control1, control2, end, true);
}
ActionPtr scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
ActionPtr scaleTo(float seconds, float x, float y) { return make<Scale>(seconds, Point{x, y}); }
ActionPtr rotateTo(float seconds, float degrees) { return make<Rotate>(seconds, degrees, false); }
ActionPtr rotateBy(float seconds, float degrees) { return make<Rotate>(seconds, degrees, true); }
ActionPtr fadeTo(float seconds, int opacity) { return make<Fade>(seconds, opacity); }
ActionPtr fadeIn(float seconds) { return make<Fade>(seconds, 255, true); }
ActionPtr fadeOut(float seconds) { return make<Fade>(seconds, 0); }
ActionPtr delay(float seconds) { return make<Delay>(seconds); }
ActionPtr show() {
    return make<Instant>([](Node& target) { target.setVisible(true); });
}
ActionPtr hide() {
    return make<Instant>([](Node& target) { target.setVisible(false); });
}
ActionPtr call(std::function<void()> function) {
    return make<Instant>([function = std::move(function)](Node&) { function(); });
}
ActionPtr animate(const RefPtr<Animation>& animation) { return make<Animate>(animation); }
ActionPtr removeFromParent(bool cleanup) {
    return make<Instant>([cleanup](Node& target) { target.removeFromParent(cleanup); });
}

// At rate 2, half the time shows a quarter of the way. Like the two curves below, it keeps 0 at 0
// and 1 at 1 for a positive rate, so the end value is still reached.
ActionPtr easeIn(const ActionPtr& inner, float rate) {
    return ease(inner, rate, [](float progress, float rate) { return std::pow(progress, rate); });
}
// The mirror image of easeIn: at rate 2, half the time shows three quarters of the way.
ActionPtr easeOut(const ActionPtr& inner, float rate) {
    return ease(inner, rate, [](float progress, float rate) { return 1 - std::pow(1 - progress, rate); });
}
// Two half-size curves that meet at 0.5: at rate 2, progress 0.25 gives 0.125 and 0.75 gives
// 0.875.
ActionPtr easeInOut(const ActionPtr& inner, float rate) {
    return ease(inner, rate, [](float progress, float rate) {
        return progress < 0.5f ? std::pow(2 * progress, rate) / 2 : 1 - std::pow(2 - 2 * progress, rate) / 2;
    });
}

ActionPtr sequence(std::vector<ActionPtr> actions) { return make<Sequence>(std::move(actions)); }
ActionPtr parallel(std::vector<ActionPtr> actions) { return make<Parallel>(std::move(actions)); }
ActionPtr repeat(const ActionPtr& inner, int times) { return make<Repeat>(inner, times); }
ActionPtr repeatForever(const ActionPtr& inner) { return repeat(inner, -1); }

}  // namespace engine::action
