/*
 * Plays an Armature inside a node that can move between windows. Loading hooks the armature's
 * callback to this object, which translates its events and passes them to registered listeners.
 * Most calls are forwarded to the armature and do nothing once destroy() has dropped it.
 */
#include "particles/MovieClipParticle.h"

#include "platform/LogUtil.h"

using engine::RefPtr;

// The list holds plain pointers and owns nothing, so constructor and destructor must keep it in
// step.
MovieClipParticle::MovieClipParticle() { m_Mcs.push_back(this); }
MovieClipParticle::~MovieClipParticle() { std::erase(m_Mcs, this); }

RefPtr<MovieClipParticle> MovieClipParticle::create(const std::string& path, float lifetime) {
    const RefPtr<MovieClipParticle> clip = new MovieClipParticle;
    return clip->initMovieClip(path, lifetime) ? clip : nullptr;
}

bool MovieClipParticle::initMovieClip(const std::string& path, float lifetime) {
    m_path = path;
    auto armature = engine::make<Armature>();
    if (!armature->initialize(path)) return false;
    m_armature = armature;
    m_armature->setupCallback([this](const std::string& event) { onAnimationEvent(event); });
    addChild(m_armature);
    if (lifetime > 0) scheduleOnce([this] { onTimeOut(); }, lifetime);
    // Entered before there is a window, so that the lifetime timer doesn't depend on being bound.
    enterByHand(*this);
    return true;
}

void MovieClipParticle::bindToWindow(IWindow* window, uint32_t flags, uint32_t tag, const Point& offset) {
    // The old window may hold the last reference, and removal would then destroy the clip before
    // it could be attached to the new one.
    const RefPtr<MovieClipParticle> keepAlive(this);
    // Removal runs the callback set in attach(), which clears the host.
    if (getHost()) getHost()->removeNode(this);
    if (window) attach(window, flags, tag, offset);
}

void MovieClipParticle::play(const std::string& movement, bool loop, int count) {
    // A count given without `loop` is ignored: play(name, false, 5) plays once.
    if (m_armature) m_armature->play(movement, loop ? count : 1);
}

void MovieClipParticle::play(int index, bool loop, int count) {
    if (m_armature) m_armature->play(index, loop ? count : 1);
}

void MovieClipParticle::stop() {
    // About 8.33; a movement that runs longer would need a larger value.
    constexpr float END = 500 / 60.0f;  // past the end of every movement
    if (m_armature) m_armature->gotoAndStop(END, Armature::PLAY);
}

void MovieClipParticle::gotoFrame(int frame) {
    if (m_armature) m_armature->gotoFrame(frame);
}

void MovieClipParticle::reset() {
    if (m_armature) m_armature->reset();
}

bool MovieClipParticle::isAnimationRunning() const { return m_armature && m_armature->isRunning(); }

void MovieClipParticle::setAlpha(float alpha) {
    // Reads the whole colour first, so that only the alpha changes.
    Color4F color = getColor();
    color.a = alpha;
    setColor(color);
}

float MovieClipParticle::getAlpha() const { return m_armature ? m_armature->getColor().a : 0; }

void MovieClipParticle::setColor(const Color4F& color) {
    if (m_armature) m_armature->setColor(color);
}

Color4F MovieClipParticle::getColor() const { return m_armature ? m_armature->getColor() : Color4F{}; }

void MovieClipParticle::setBlendFunc(const BlendFunc& blend) {
    if (m_armature) m_armature->setBlendFunc(blend);
}

void MovieClipParticle::update(float dt) {
    if (m_armature) m_armature->update(dt);
}

void MovieClipParticle::destroy() {
    if (!m_armature) return;
    // The callback captures this object, so it is cut before the armature is let go, in case
    // something else still holds that.
    m_armature->setupCallback(nullptr);
    removeChild(m_armature.get());
    m_armature = nullptr;
}

void MovieClipParticle::onTimeOut() {
    // Needed because onRemovedFromParent() does nothing in this class: unbinding alone would leave
    // the node's actions and timers running.
    leaveByHand(*this);
    bindToWindow(nullptr);
    destroy();
}

void MovieClipParticle::onAnimationEvent(const std::string& event) {
    // An armature event that isn't in this table makes at() throw, so a new event needs an entry
    // here.
    static const std::map<std::string, std::string> ids = {
        {Armature::EVENT_START, MovieClipParticleEvent::START},
        {Armature::EVENT_STOPPED, MovieClipParticleEvent::COMPLETE},
        {Armature::EVENT_LOOP_COMPLETE, MovieClipParticleEvent::LOOP_COMPLETE},
    };
    // A listener may drop the last reference to the clip while the event is being dispatched.
    const RefPtr<MovieClipParticle> keepAlive(this);
    m_dispatcher.dispatchEvent(MovieClipParticleEvent(ids.at(event), this));
}

void MovieClipParticle::logAllMcNames() {
    for (const MovieClipParticle* clip : m_Mcs) LogUtil::getInstance()->debug("%s", clip->m_path.c_str());
}
