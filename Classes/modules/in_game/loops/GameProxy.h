#pragma once

#include "modules/scene/roomCovered.h"
#include "timeline/TimeLine.h"

// One stay in a slot room, from the loading screen until the player leaves: the base of every game loop.
class GameProxy : public TimeLine {
  public:
    explicit GameProxy(const std::string& name) : TimeLine(name) { setFlag(FLAG_RELEASE_ENDED, true); }

    virtual void onEnterScreen() = 0;
    virtual void onExitScreen() = 0;
    virtual void requestExitGame() = 0;

    // The gateway calls it when the loop has ended, however it did and whatever was running: held coins are shown, and
    // effects and sounds are gone.
    void endStay();

  protected:
    virtual void restoreRoom() {}  // its part in that: reels at rest, every window in its place
    void onExitRefused();          // by the server

    // The most urgent pop-up of the room.
    static TimeLine* createPopUpATL();

    // Begins a part `delay` seconds after another one has ended, or at once, and keeps it in its slot.
    template <class Part, class Loop>
    void addPart(LivePtr<Part>& slot, Part* part, void (Loop::*onSkipOrEnd)(TimeLineEvent&), TimeLine* after = nullptr,
                 float delay = 0) {
        slot = part;
        if (!part) return;
        part->registerEvent(TimeLineEvent::TIME_LINE_END, static_cast<Loop*>(this), onSkipOrEnd);
        part->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, static_cast<Loop*>(this), onSkipOrEnd);
        if (!addSubTimeLine(part, after, delay)) addSubTimeLine(part, nullptr, delay);
    }
    // What the game goes on with by itself: not while the player can't see or stop it.
    template <class Loop>
    void addNext(LivePtr<TimeLine>& slot, TimeLine* next, void (Loop::*onSkipOrEnd)(TimeLineEvent&), TimeLine* after,
                 float delay = 0) {
        if (!next) return;
        auto* covered = createRoomCoveredATL();
        if (!addSubTimeLine(covered, after)) addSubTimeLine(covered);
        addPart(slot, next, onSkipOrEnd, covered, delay);
    }
    template <class Part>
    void removePart(LivePtr<Part>& slot) {
        removeSubTimeLine(slot.get());
        slot = nullptr;
    }
    // A part that has skipped or ended leaves its slot, unless another one has taken it already.
    template <class Part>
    static void emptySlot(LivePtr<Part>& slot, const TimeLineEvent& event) {
        if (!slot || slot.get() == event.getEventDispatcher()) slot = nullptr;
    }

  private:
    bool m_wasExitRefused = false;
};
