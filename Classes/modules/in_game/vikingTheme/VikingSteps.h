#pragma once

#include <functional>
#include <string>

#include "particles/EffectTimeLines.h"
#include "ui/TweenTimeLine.h"

// What the theme's long sequences are made of.

// A timeline that tells whoever built it how it goes. The calls may use their builder as long as he holds the timeline.
template <class Base = TimeLine>
class Watched : public Base {
  public:
    using Call = std::function<void()>;
    using Base::Base;

    void setWhenOver(const Call& call) { whenStopped = whenAborted = call; }

    Call whenStarted;
    Call whenStopped;
    Call whenAborted;

  protected:
    void onStart() override {
        Base::onStart();
        if (whenStarted) whenStarted();
    }
    void onStop() override {
        Base::onStop();
        if (whenStopped) whenStopped();
    }
    void onAbort() override {
        Base::onAbort();
        if (whenAborted) whenAborted();
    }
};
using WatchedTween = Watched<TweenTimeLine>;

// Does one thing when its turn comes.
Watched<>* createStep(const std::string& name, std::function<void()> call);

// Adds a child `delay` seconds after another one, or after now, and hands it back to hang the next one on.
template <class Child>
Child* addAfter(TimeLine* parent, TimeLine* before, Child* child, float delay = 0) {
    parent->addSubTimeLine(child, before, delay);
    return child;
}

// How a clip is played.
struct VikingClip {
    static constexpr int ENDLESS = Armature::ENDLESS;

    const char* file = "";
    IWindow* window = nullptr;
    Point offset = {};  // from the window's centre, y up
    int movement = 0;
    int loops = 1;
    float scale = 1;
    bool additive = false;
    uint32_t flags = EFFECT_UPDATED;
};

Watched<MovieClipATL>* createClipATL(const std::string& name, const VikingClip& clip);

// A clip that plays until its owner has had enough of it.
class KeptClip {
  public:
    KeptClip() = default;
    KeptClip(const KeptClip&) = delete;
    KeptClip& operator=(const KeptClip&) = delete;
    ~KeptClip() { remove(); }

    void play(const VikingClip& clip);  // the file is loaded once
    void remove();

  private:
    engine::RefPtr<MovieClipParticle> m_clip;
};
