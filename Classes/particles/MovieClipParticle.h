#pragma once

#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "movie_clips/Armature.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

class MovieClipParticle;

class MovieClipParticleEvent : public IEvent {
  public:
    inline static const std::string START = "START";
    inline static const std::string COMPLETE = "COMPLETE";
    inline static const std::string LOOP_COMPLETE = "LOOP_COMPLETE";

    MovieClipParticleEvent(const std::string& id, MovieClipParticle* clip) : IEvent(id), clip(clip) {}

    MovieClipParticle* clip;
};

// A movie clip on a window. It may be kept, moved from window to window and played again.
class MovieClipParticle : public Effect<>, public InstanceCounter<MovieClipParticle> {
  public:
    // Null when the clip can't be loaded. Lifetime in seconds; 0: until its owner ends it.
    static engine::RefPtr<MovieClipParticle> create(const std::string& path, float lifetime = 0);

    // Null only takes it off its window. The window has to update it (NODE_LAYER_LISTEN_UPDATE), or the clip itself
    // does after scheduleUpdate().
    void bindToWindow(IWindow* window, uint32_t flags = EFFECT_UPDATED, uint32_t tag = 0, const Point& offset = {});

    // `count` times when it loops, once otherwise.
    void play(const std::string& movement, bool loop = false, int count = Armature::ENDLESS);
    void play(int index, bool loop = false, int count = Armature::ENDLESS);
    void stop();
    void gotoFrame(int frame);
    void reset();  // shows nothing until it plays again
    bool isAnimationRunning() const;

    // Of the clip, and nothing without one.
    void setAlpha(float alpha);
    float getAlpha() const;
    using engine::Node::setColor;
    void setColor(const Color4F& color);
    Color4F getColor() const;
    void setBlendFunc(const BlendFunc& blend) override;

    const std::string& getFilePath() const { return m_path; }
    // MovieClipParticleEvent's ids.
    template <class Listener, class Owner>
    void registerAnimEvent(const std::string& id, Listener* listener, void (Owner::*method)(MovieClipParticleEvent&)) {
        m_dispatcher.registerEvent(id, listener, method);
    }
    void update(float dt) override;
    // Lets go of the clip; the node stays, empty.
    void destroy();

    static void logAllMcNames();

  protected:
    MovieClipParticle();
    ~MovieClipParticle() override;
    bool initMovieClip(const std::string& path, float lifetime);
    void onRemovedFromParent() override {}

  private:
    static inline std::vector<MovieClipParticle*> m_Mcs;  // all that live

    void onTimeOut();
    void onAnimationEvent(const std::string& event);

    std::string m_path;
    engine::RefPtr<Armature> m_armature;
    IEventDispatcher m_dispatcher;
};
