#include "timeline/TimeLine.h"

#include <algorithm>

#include "platform/LogUtil.h"

struct TimeLine::SUB_TIME_LINE_INFO_tag {
    TimeLine* child = nullptr;
    TimeLine* reference = nullptr;  // whose end it waits for; the parent: its start time; null: it has ended
    TimeLine* initialReference = nullptr;
    double startTime = -1;  // this and the next two on the parent's clock
    double endTime = -1;
    double beginTime = -1;
    float delay = 0;
    bool endsParent = false;
    bool skippable = false;
    int timesEnded = 0;  // by the child when it was added: one that had run before runs again
    int frame = 0;       // of the parent in which it was last updated

    bool isOver() const { return child->m_ended && child->m_timesEnded != timesEnded; }
    bool hasBegun() const { return child->m_begun && !child->m_ended; }
};

// Keeps a timeline in memory while it works, whatever its hooks and listeners do with it.
class TimeLine::Busy {
  public:
    explicit Busy(TimeLine* timeLine) : m_timeLine(timeLine) { ++m_timeLine->m_busy; }
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;
    ~Busy() {
        if (--m_timeLine->m_busy == 0 && m_timeLine->m_destroying) delete m_timeLine;
    }

  private:
    TimeLine* m_timeLine;
};

// A reference to a child while its parent works with it.
class TimeLine::Kept {
  public:
    explicit Kept(TimeLine* timeLine) : m_timeLine(timeLine) { m_timeLine->retain(); }
    Kept(const Kept& other) : Kept(other.m_timeLine) {}
    Kept& operator=(const Kept&) = delete;
    ~Kept() { m_timeLine->release(); }
    TimeLine* operator->() const { return m_timeLine; }
    TimeLine* get() const { return m_timeLine; }

  private:
    TimeLine* m_timeLine;
};

TimeLine::TimeLine(const std::string& name) : m_name(name), m_uid(m_nNextUnusedUid++) { ++m_nTotalTimeLines; }

TimeLine::~TimeLine() {
    removeAllSubTimeLines();
    --m_nTotalTimeLines;
}

void TimeLine::retain() { ++m_references; }

void TimeLine::release() {
    if (m_references > 0 && --m_references == 0) destroy();
}

void TimeLine::destroy() {
    if (m_destroying) return;
    const Busy busy(this);  // deletes it when nothing works with it any more
    m_destroying = true;
    end();
    removeAllSubTimeLines();
}

void TimeLine::begin() {
    if (m_begun && !m_ended) return;
    const Busy busy(this);
    LogUtil::getInstance()->info("begin timeline %s", m_name.c_str());
    m_lifeTime = m_clock = 0;
    m_loopsDone = 0;
    m_isReset = m_begun = m_started = m_stopped = m_ended = false;
    m_internalCompleted = m_completed = m_internalStopped = false;
    onBegin();
    if (m_ended) return;
    m_begun = true;
    dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_BEGIN));
    if (!m_ended) start();
}

void TimeLine::start() {
    if (m_started && !m_stopped) return;
    const Busy busy(this);
    onStart();
    if (m_ended) return;
    m_started = true;
    dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_START));
}

void TimeLine::update(float dt) {
    if (m_paused || !isRunning()) return;
    const Busy busy(this);
    dt *= m_timeScale;
    m_lifeTime += dt;
    m_clock += dt;

    if (internalIsRunning()) {
        const bool goesOn = onInternalUpdate(dt);
        if (!isRunning()) return;
        if (!goesOn) {
            m_internalCompleted = true;
            stopInternal(false);
        }
    }

    // Each of these may run into somebody who stops this timeline, which is then done for this frame.
    const bool childEndsIt = isRunning() && updateRunning(dt);
    if (isRunning()) retire(false);
    if (isRunning() && !childEndsIt) beginPending();
    if (isRunning()) onPostUpdate(dt);
    if (!isRunning()) return;

    if (isFlagSet(FLAG_RESET_CLOCK) && m_pending.empty()) m_clock = 0;
    if (!childEndsIt && (internalIsRunning() || getNumOfUnSkippableUnEndedTimelines() > 0)) return;

    m_completed = true;
    stop();
    if (m_ended || !m_completed) return;  // a listener ended it, or began it anew
    if (m_totalLoop < 0 || m_loopsDone + 1 < m_totalLoop) {
        repeat();
        if (!m_ended) start();
    } else {
        end();
    }
}

// True when a child ended that ends its parent.
bool TimeLine::updateRunning(float dt) {
    ++m_frame;
    for (size_t i = 0; i < m_running.size() && isRunning();) {
        if (m_running[i].frame == m_frame) {
            ++i;
            continue;
        }
        m_running[i].frame = m_frame;
        const int changes = m_changes;
        const TimeLine* child = m_running[i].child;
        {
            const Kept kept(m_running[i].child);
            kept->update(dt);
        }
        if (auto* entry = m_changes == changes ? &m_running[i] : find(m_running, child); entry && child->m_ended) {
            entry->reference = nullptr;
            entry->endTime = m_clock;
            if (entry->endsParent) return true;
        }
        i = m_changes == changes ? i + 1 : 0;
    }
    return false;
}

// Moves the running ones that have ended, or all of them, to where the ended ones are kept. Who waited for one of them
// waits for the clock from now on.
void TimeLine::retire(bool all) {
    ++m_changes;
    SubTimeLines retired;
    std::erase_if(m_running, [&](const auto& entry) {
        if (!all && entry.reference) return false;
        retired.push_back(entry);
        return true;
    });
    for (const auto& entry : retired) {
        for (auto& waiting : m_pending) {
            if (waiting.reference != entry.child) continue;
            waiting.reference = this;
            waiting.startTime = entry.endTime + waiting.delay;
        }
        if (isFlagSet(FLAG_RELEASE_ENDED)) {
            forget(entry.child);
        } else {
            m_endedOnes.push_back(entry);
        }
    }
    if (!isFlagSet(FLAG_RELEASE_ENDED)) return;
    for (const auto& entry : retired) entry.child->release();
}

void TimeLine::beginPending() {
    for (size_t i = 0; i < m_pending.size() && isRunning();) {
        const int changes = m_changes;
        const auto& entry = m_pending[i];
        const bool isDue =
            entry.reference == this && static_cast<float>(entry.startTime) <= static_cast<float>(m_clock);
        if (isDue && !entry.isOver() && !entry.hasBegun()) {
            const Kept kept(entry.child);
            kept->begin();
        }
        if (m_changes != changes) {
            i = 0;
        } else if (m_pending[i].isOver() || m_pending[i].hasBegun()) {
            m_running.push_back(m_pending[i]);
            m_running.back().beginTime = m_clock;
            m_pending.erase(m_pending.begin() + static_cast<std::ptrdiff_t>(i));
        } else {
            ++i;
        }
    }
}

void TimeLine::stopInternal(bool aborted) {
    m_internalStopped = true;
    if (aborted) {
        onInternalAbort();
        dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_INTERNAL_ABORT));
    } else {
        onInternalStop();
        dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_INTERNAL_STOP));
    }
}

void TimeLine::stop() {
    if (m_stopped || m_stopping) return;
    const Busy busy(this);
    m_stopping = true;
    onPreStop();
    if (internalIsRunning()) stopInternal(!m_internalCompleted);

    const std::string* event = nullptr;
    if (!m_started) {
        onSkipStart();
        event = &TimeLineEvent::TIME_LINE_SKIP_START;
    } else if (m_completed) {
        onStop();
        event = &TimeLineEvent::TIME_LINE_STOP;
    } else {
        abortSubTimeLines();
        onAbort();
        event = &TimeLineEvent::TIME_LINE_ABORT;
    }
    m_stopping = false;
    m_stopped = true;
    dispatchEvent(TimeLineEvent(*event));
}

void TimeLine::abortSubTimeLines() {
    for (auto* list : {&m_running, &m_pending}) {
        std::vector<Kept> children;
        children.reserve(list->size());
        for (const auto& entry : *list) children.emplace_back(entry.child);
        for (const auto& child : children) {
            if (!find(*list, child.get())) continue;
            child->end();
            if (auto* entry = find(*list, child.get()); entry && list == &m_running) entry->endTime = m_clock;
        }
    }
    retire(true);
}

void TimeLine::end() {
    if (m_ended || m_ending) return;
    const Busy busy(this);
    m_ending = true;
    LogUtil::getInstance()->info("end timeline %s", m_name.c_str());
    onPreEnd();
    const bool wasBegun = m_begun;
    if (wasBegun) {
        stop();
        onEnd();
    } else {
        onSkipBegin();
    }
    m_ending = false;
    m_ended = true;
    m_isReset = false;
    ++m_timesEnded;
    dispatchEvent(TimeLineEvent(wasBegun ? TimeLineEvent::TIME_LINE_END : TimeLineEvent::TIME_LINE_SKIP_BEGIN));
}

void TimeLine::repeat() {
    if (!m_started) return;
    const Busy busy(this);
    stop();
    onRepeat();
    if (m_ended) return;
    ++m_loopsDone;
    m_clock = 0;
    m_started = m_stopped = m_internalCompleted = m_internalStopped = m_completed = false;
    for (auto& entry : m_all) {
        entry.reference = entry.initialReference;
        entry.startTime = entry.reference == this ? entry.delay : -1;
        entry.endTime = entry.beginTime = -1;
    }
    restorePending();
    dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_REPEATE));
}

void TimeLine::reset() {
    if (m_isReset) return;
    m_begun = m_started = m_stopped = m_ended = false;
    m_internalCompleted = m_completed = m_internalStopped = false;
    m_clock = 0;
    m_loopsDone = 0;
    m_isReset = true;
    restorePending();
}

void TimeLine::restorePending() {
    ++m_changes;
    for (auto& entry : m_all) entry.child->reset();
    m_pending = m_all;
    m_running.clear();
    m_endedOnes.clear();
}

bool TimeLine::pause() {
    if (m_paused) return false;
    const Busy busy(this);
    onPause();
    m_paused = true;
    dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_PAUSE));
    return true;
}

bool TimeLine::resume() {
    if (!m_paused) return false;
    const Busy busy(this);
    onResume();
    m_paused = false;
    dispatchEvent(TimeLineEvent(TimeLineEvent::TIME_LINE_RESUME));
    return true;
}

TimeLine::SUB_TIME_LINE_INFO_tag* TimeLine::find(SubTimeLines& list, const TimeLine* child) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.child == child; });
    return found == list.end() ? nullptr : &*found;
}

void TimeLine::append(SUB_TIME_LINE_INFO_tag entry) {
    ++m_changes;
    entry.child->retain();
    entry.timesEnded = entry.child->m_timesEnded;
    m_all.push_back(entry);
    m_pending.push_back(entry);
}

bool TimeLine::addSubTimeLine(TimeLine* child, TimeLine* reference, float delay, bool skippable, bool endsParent) {
    if (!reference) reference = this;
    if (!child || m_destroying || find(m_all, child) || (reference != this && !find(m_all, reference))) return false;
    const bool onClock = reference == this || find(m_endedOnes, reference);
    append({.child = child,
            .reference = onClock ? this : reference,
            .initialReference = reference,
            .startTime = onClock ? m_clock + delay : -1,
            .delay = delay,
            .endsParent = endsParent,
            .skippable = skippable});
    return true;
}

bool TimeLine::insertSubTimeLine(bool after, TimeLine* child, TimeLine* anchor, float delay, bool skippable,
                                 bool endsParent) {
    if (!child || m_destroying || find(m_all, child)) return false;
    if (!anchor) anchor = m_all.empty() ? this : m_all.back().child;
    if (anchor == this) return addSubTimeLine(child, this, delay, skippable, endsParent);

    auto* waiting = find(m_pending, anchor);
    if (!waiting && (!after || !find(m_running, anchor))) return false;
    SUB_TIME_LINE_INFO_tag entry{.child = child,
                                 .reference = anchor,
                                 .initialReference = anchor,
                                 .delay = delay,
                                 .endsParent = endsParent,
                                 .skippable = skippable};
    if (after) {
        for (auto& follower : m_all) {  // from the next run on
            if (follower.initialReference == anchor) follower.initialReference = child;
        }
    } else {
        auto* original = find(m_all, anchor);
        entry.initialReference = original->initialReference;
        entry.reference = waiting->reference == this ? this : original->initialReference;
        if (entry.reference == this) entry.startTime = m_clock + delay;
        for (auto* follower : {waiting, original}) {
            follower->reference = follower->initialReference = child;
            follower->startTime = -1;
        }
    }
    append(entry);
    return true;
}

// Takes the child out of what is kept for the next run. Who would wait for it then waits for the clock.
void TimeLine::forget(const TimeLine* child) {
    ++m_changes;
    std::erase_if(m_all, [&](const auto& entry) { return entry.child == child; });
    for (auto& entry : m_all) {
        if (entry.initialReference != child) continue;
        entry.reference = entry.initialReference = this;
        entry.startTime = entry.delay;
    }
}

bool TimeLine::removeSubTimeLine(TimeLine* child) {
    if (!find(m_all, child)) return false;
    forget(child);
    for (auto* list : {&m_running, &m_endedOnes, &m_pending}) {
        std::erase_if(*list, [&](const auto& entry) { return entry.child == child; });
    }
    for (auto& waiting : m_pending) {
        if (waiting.reference != child) continue;
        waiting.reference = this;
        waiting.startTime = m_clock + waiting.delay;
    }
    child->release();
    return true;
}

bool TimeLine::removeSubTimeLinesByName(const std::string& name) {
    std::vector<TimeLine*> found;
    getSubTimeLinesByName(found, name);
    for (auto* child : found) removeSubTimeLine(child);
    return !found.empty();
}

bool TimeLine::removeSubTimeLineByUId(int uid) { return removeSubTimeLine(getSubTimeLineByUid(uid)); }

bool TimeLine::removeAllSubTimeLines() {
    std::vector<Kept> children;
    for (const auto& entry : m_all) children.emplace_back(entry.child);
    for (const auto& child : children) removeSubTimeLine(child.get());
    return !children.empty();
}

bool TimeLine::isRunning() const { return m_started && !m_stopped; }
bool TimeLine::internalIsRunning() const { return m_started && !m_internalStopped; }
bool TimeLine::isPaused() const { return m_paused; }
int TimeLine::numSubTimeLines() const { return static_cast<int>(m_all.size()); }
int TimeLine::numRunningSubTimeLines() const { return static_cast<int>(m_running.size()); }
int TimeLine::numPendingSubTimeLinies() const { return static_cast<int>(m_pending.size()); }

int TimeLine::getNumOfUnSkippableUnEndedTimelines() const {
    const auto isAwaited = [](const auto& entry) { return !entry.skippable; };
    return static_cast<int>(std::count_if(m_running.begin(), m_running.end(), isAwaited) +
                            std::count_if(m_pending.begin(), m_pending.end(), isAwaited));
}

TimeLine* TimeLine::getSubTimeLineByUid(int uid) const {
    for (const auto& entry : m_all) {
        if (entry.child->m_uid == uid) return entry.child;
    }
    return nullptr;
}

void TimeLine::getSubTimeLinesByName(std::vector<TimeLine*>& found, const std::string& name) const {
    for (const auto& entry : m_all) {
        if (entry.child->m_name == name) found.push_back(entry.child);
    }
}

TimeLine* TimeLine::getLastPendingTimeLine() const { return m_pending.empty() ? nullptr : m_pending.back().child; }

bool TimeLine::setFlag(uint32_t bits, bool on) {
    const uint32_t before = m_flags;
    m_flags = on ? m_flags | bits : m_flags & ~bits;
    return m_flags != before;
}

RootTimeLine::RootTimeLine() : TimeLine("RootTimeLine") { setFlag(FLAG_RELEASE_ENDED | FLAG_RESET_CLOCK, true); }

RootTimeLine* RootTimeLine::getInstance() {
    static auto* root = new RootTimeLine;  // lives as long as the process, so that nothing outlives it
    return root;
}
