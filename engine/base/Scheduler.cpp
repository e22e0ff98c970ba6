#include "engine/base/Scheduler.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {
namespace {

// Frames of 1/60 s reach 0.2 s after 12 of them, although their sum is a little less.
constexpr double TOLERANCE = 1e-5;

struct Entry {
    Scheduler::Id id;
    Ref* target;
    std::function<void(float)> call;
    double interval;
    int timesLeft;  // or FOREVER
    bool paused;
    bool cancelled = false;
    double passed = 0;
    double sinceLastCall = 0;
};

}  // namespace

struct Scheduler::State {
    // In the order of their ids. Cancelled entries stay until no call is under way.
    std::vector<std::unique_ptr<Entry>> entries;
    std::unordered_multimap<const Ref*, Entry*> byTarget;
    Id lastId = 0;
    int updating = 0;
    bool hasCancelled = false;

    void cancel(Entry& entry) {
        if (entry.cancelled) return;
        entry.cancelled = true;
        hasCancelled = true;
        const auto [begin, end] = byTarget.equal_range(entry.target);
        const auto found = std::find_if(begin, end, [&](const auto& pair) { return pair.second == &entry; });
        if (found != end) byTarget.erase(found);
    }

    void sweep() {
        if (updating > 0 || !hasCancelled) return;
        hasCancelled = false;
        // What the calls hold may cancel others while it is destroyed.
        std::vector<std::unique_ptr<Entry>> dead;
        for (auto& entry : entries) {
            if (entry->cancelled) dead.push_back(std::move(entry));
        }
        std::erase(entries, nullptr);
    }

    void run(Entry& entry, double dt) {
        entry.passed += dt;
        entry.sinceLastCall += dt;
        if (entry.passed + TOLERANCE < entry.interval) return;
        // What is over counts towards the next call; calls that a long frame missed don't.
        entry.passed = entry.interval > 0 ? std::fmod(entry.passed, entry.interval) : 0;
        if (entry.interval - entry.passed < TOLERANCE) entry.passed = 0;
        const auto since = static_cast<float>(std::exchange(entry.sinceLastCall, 0));
        const RefPtr<Ref> alive = entry.target;
        if (entry.timesLeft != FOREVER && --entry.timesLeft <= 0) cancel(entry);
        entry.call(since);
    }
};

Scheduler::Scheduler() : m_state(std::make_unique<State>()) {}

Scheduler::~Scheduler() {
    // What the calls hold may still ask to be unscheduled while it is destroyed.
    const auto entries = std::move(m_state->entries);
    m_state->entries.clear();
    m_state->byTarget.clear();
}

Scheduler::Id Scheduler::schedule(Ref* target, std::function<void(float)> call, float interval, int times,
                                  bool paused) {
    if (!call || times == 0) return 0;
    State& state = *m_state;
    state.entries.push_back(std::make_unique<Entry>(
        Entry{++state.lastId, target, std::move(call), std::max(0.0f, interval), times, paused}));
    if (target) state.byTarget.emplace(target, state.entries.back().get());
    return state.lastId;
}

Scheduler::Id Scheduler::scheduleOnce(Ref* target, std::function<void(float)> call, float delay, bool paused) {
    return schedule(target, std::move(call), delay, 1, paused);
}

void Scheduler::unschedule(Id id) {
    auto& entries = m_state->entries;
    const auto found = std::lower_bound(entries.begin(), entries.end(), id,
                                        [](const auto& entry, Id wanted) { return entry->id < wanted; });
    if (found == entries.end() || (*found)->id != id) return;
    m_state->cancel(**found);
    m_state->sweep();
}

void Scheduler::unscheduleAll(const Ref* target) {
    const auto [begin, end] = m_state->byTarget.equal_range(target);
    if (begin == end) return;
    std::for_each(begin, end, [](const auto& pair) { pair.second->cancelled = true; });
    m_state->byTarget.erase(begin, end);
    m_state->hasCancelled = true;
    m_state->sweep();
}

void Scheduler::pause(const Ref* target) {
    const auto [begin, end] = m_state->byTarget.equal_range(target);
    std::for_each(begin, end, [](const auto& pair) { pair.second->paused = true; });
}

void Scheduler::resume(const Ref* target) {
    const auto [begin, end] = m_state->byTarget.equal_range(target);
    std::for_each(begin, end, [](const auto& pair) { pair.second->paused = false; });
}

void Scheduler::update(float dt) {
    State& state = *m_state;
    ++state.updating;
    // What is scheduled from inside stands behind, and waits for the next frame.
    const size_t count = state.entries.size();
    for (size_t i = 0; i < count; ++i) {
        Entry& entry = *state.entries[i];
        if (!entry.cancelled && !entry.paused) state.run(entry, dt);
    }
    --state.updating;
    state.sweep();
}

}  // namespace engine
