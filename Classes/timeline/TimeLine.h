#pragma once

#include <cstdint>
#include <list>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"

class TimeLineEvent : public IEvent {
  public:
    inline static const std::string TIME_LINE_BEGIN = "TIME_LINE_BEGIN";
    inline static const std::string TIME_LINE_START = "TIME_LINE_START";
    inline static const std::string TIME_LINE_STOP = "TIME_LINE_STOP";
    inline static const std::string TIME_LINE_ABORT = "TIME_LINE_ABORT";
    inline static const std::string TIME_LINE_INTERNAL_STOP = "TIME_LINE_INTERNAL_STOP";
    inline static const std::string TIME_LINE_INTERNAL_ABORT = "TIME_LINE_INTERNAL_ABORT";
    inline static const std::string TIME_LINE_SKIP_START = "TIME_LINE_SKIP_START";
    inline static const std::string TIME_LINE_SKIP_BEGIN = "TIME_LINE_SKIP_BEGIN";
    inline static const std::string TIME_LINE_REPEATE = "TIME_LINE_REPEATE";
    inline static const std::string TIME_LINE_END = "TIME_LINE_END";
    inline static const std::string TIME_LINE_PAUSE = "TIME_LINE_PAUSE";
    inline static const std::string TIME_LINE_RESUME = "TIME_LINE_RESUME";
    inline static const std::string TIME_LINE_POST_UPDATE = "TIME_LINE_POST_UPDATE";
    using IEvent::IEvent;
};

// A node of the tree of timed sequences: a part of its own that runs until it says it is finished, and sub-timelines
// that begin a delay after another one has ended. It raises an event on itself at every step of its life.
//
// Made with new and owned by reference count, which starts at 0. The usual way is to hand it over and forget it: a
// parent holds one reference, the root lets go of what has ended. Who needs the pointer for longer pairs retain() and
// release(); nobody deletes it.
class TimeLine : public IEventDispatcher {
  public:
    enum FLAG : uint32_t { FLAG_RELEASE_ENDED = 1, FLAG_RESET_CLOCK = 2 };

    explicit TimeLine(const std::string& name);

    void begin();
    void start();
    void update(float dt);
    void stop();
    void end();
    void repeat();
    bool pause();
    bool resume();
    void reset();
    void destroy();

    void retain();
    void release();  // the last one destroys it; a timeline that nobody retained stays

    // The child begins `delay` seconds after the reference has ended; with the parent (or null) as the reference, that
    // long after now.
    bool addSubTimeLine(TimeLine* child, TimeLine* reference = nullptr, float delay = 0, bool skippable = false,
                        bool endsParent = false);
    bool insertSubTimeLine(bool after, TimeLine* child, TimeLine* anchor, float delay = 0, bool skippable = false,
                           bool endsParent = false);
    bool removeSubTimeLine(TimeLine* child);
    bool removeSubTimeLinesByName(const std::string& name);
    bool removeSubTimeLineByUId(int uid);
    bool removeAllSubTimeLines();

    bool isRunning() const;
    bool internalIsRunning() const;
    bool isPaused() const;
    int numSubTimeLines() const;
    int numRunningSubTimeLines() const;
    int numPendingSubTimeLinies() const;
    int getNumOfUnSkippableUnEndedTimelines() const;
    TimeLine* getSubTimeLineByUid(int uid) const;
    void getSubTimeLinesByName(std::vector<TimeLine*>& found, const std::string& name) const;
    TimeLine* getLastPendingTimeLine() const;

    const std::string& getName() const { return m_name; }
    int getUid() const { return m_uid; }
    void setNid(int nid) { m_nid = nid; }
    int getNid() const { return m_nid; }
    bool setFlag(uint32_t bits, bool on);
    uint32_t getFlag() const { return m_flags; }
    bool isFlagSet(uint32_t bits) const { return (m_flags & bits) == bits; }
    void setTotalLoop(int loops) { m_totalLoop = loops; }  // below 0: for ever
    void setTimeScale(float scale) { m_timeScale = scale; }
    float getTimeScale() const { return m_timeScale; }
    float getLifeTime() const { return static_cast<float>(m_lifeTime); }
    static int getTotalTimeLines() { return m_nTotalTimeLines; }

  protected:
    ~TimeLine() override;  // through release() or destroy()

    virtual void onBegin() {}
    virtual void onStart() {}
    virtual void onRepeat() {}
    virtual bool onInternalUpdate(float /*dt*/) { return false; }  // true while the own part goes on
    virtual bool onPostUpdate(float /*dt*/) { return false; }
    virtual void onPreStop() {}
    virtual void onStop() {}
    virtual void onInternalStop() {}
    virtual void onAbort() {}
    virtual void onInternalAbort() {}
    virtual void onPreEnd() {}
    virtual void onEnd() {}
    virtual void onSkipBegin() {}
    virtual void onSkipStart() {}
    virtual void onPause() {}
    virtual void onResume() {}

  private:
    struct SUB_TIME_LINE_INFO_tag;
    using SubTimeLines = std::vector<SUB_TIME_LINE_INFO_tag>;
    class Busy;
    class Kept;

    static SUB_TIME_LINE_INFO_tag* find(SubTimeLines& list, const TimeLine* child);
    void append(SUB_TIME_LINE_INFO_tag entry);
    void forget(const TimeLine* child);
    void retire(bool all);
    bool updateRunning(float dt);
    void beginPending();
    void stopInternal(bool aborted);
    void abortSubTimeLines();
    void restorePending();

    static inline int m_nNextUnusedUid = 1;
    static inline int m_nTotalTimeLines = 0;

    std::string m_name;
    int m_uid;
    int m_nid = 0;
    uint32_t m_flags = 0;
    int m_totalLoop = 1;
    int m_loopsDone = 0;
    int m_references = 0;
    float m_timeScale = 1;
    // Sums of many frames: exact here, rounded to floats where they are compared.
    double m_lifeTime = 0;
    double m_clock = 0;
    bool m_begun = false, m_started = false, m_stopped = false, m_ended = false;
    bool m_internalCompleted = false, m_completed = false, m_internalStopped = false;
    bool m_paused = false, m_isReset = true;
    bool m_stopping = false, m_ending = false, m_destroying = false;
    int m_busy = 0;
    int m_timesEnded = 0;
    int m_frame = 0;
    int m_changes = 0;  // of the lists by others: whoever walks one begins again

    SubTimeLines m_all;  // in the order of adding, as they were added; it holds the references
    SubTimeLines m_running, m_endedOnes, m_pending;
};

// The root of the tree, advanced once per frame. Never ends.
class RootTimeLine : public TimeLine {
  public:
    static RootTimeLine* getInstance();

  protected:
    bool onInternalUpdate(float) override { return true; }

  private:
    RootTimeLine();
};
