/*
 * Builds timelines out of steps that wait for one another; each added step is remembered, so that
 * then() can continue from it.
 */
#include "modules/in_game/special/SequenceATL.h"

#include "modules/sound/SoundMgr.h"

namespace {

class StepATL : public TimeLine {
  public:
    StepATL(const std::string& name, IEventDispatcher* owner, std::function<void()> action)
        : TimeLine(name), m_owner(owner), m_action(std::move(action)) {}

  protected:
    void onStart() override {
        if (m_owner) m_action();
    }

  private:
    LivePtr<IEventDispatcher> m_owner;
    std::function<void()> m_action;
};

}  // namespace

TimeLine* SequenceATL::add(TimeLine* step, TimeLine* after, float delay) {
    // m_last stays as it is, so a later then() still waits for the step before.
    if (!step) return after;
    // A step that can't be hung after the other is added without one.
    if (!addSubTimeLine(step, after, delay)) addSubTimeLine(step, nullptr, delay);
    m_last = step;
    return step;
}

TimeLine* createStepATL(const std::string& name, IEventDispatcher* owner, std::function<void()> action) {
    return new StepATL(name, owner, std::move(action));
}

TimeLine* createSoundATL(const std::string& name, const char* sfx) {
    // The lambda keeps the pointer, not the text, so sfx must stay valid until the step starts.
    return createStepATL(name, SoundMgr::getInstance(), [sfx] { SoundMgr::getInstance()->playSfx(sfx); });
}
