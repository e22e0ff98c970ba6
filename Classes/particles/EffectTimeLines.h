/*
 * Declares the timeline steps that show a particle system, an outline or a movie clip on a window.
 * Each is described by a struct that it copies when constructed, and it keeps the window in a
 * LivePtr and the effect in a counted reference. The copied structs still contain raw pointers, so
 * code that runs later should go through the members instead.
 */
#pragma once

#include <string>

#include "particles/FrameSpriteParticle.h"
#include "particles/MovieClipParticle.h"
#include "particles/OutlineParticle.h"
#include "timeline/LastingATL.h"

// Effects as steps of a sequence: each ends when its effect is over.

class ParticleSystemATL : public TimeLine {
  public:
    struct Info {
        IWindow* window = nullptr;
        uint32_t flags = EFFECT_UPDATED;  // as in IWindow::addNode
        Point position = {};              // the offset there
        int32_t tag = 0;
        // When set, `system` is shown and the file and frame fields are ignored, frameSprite
        // included; otherwise `system` is ignored.
        bool useExisting = false;
        engine::ParticleSystem* system = nullptr;
        // Takes precedence over emitTime and duration: the step then lasts until the system
        // reports that it has ended, or the window is gone.
        bool endWhenSpent = false;
        float emitTime = 0;  // 0: as long as it runs
        float duration = 0;  // 0: no limit
        float silence = 0;   // from its last particle to the timeline's end
        std::string file;
        std::string framesFile = {};  // for a FrameSpriteParticle, with the three below
        std::string frameNameFormat = {};
        int32_t frameCount = 0;
        int32_t firstIndex = 0;
        bool frameSprite = false;
    };

    ParticleSystemATL(const Info& info, const std::string& name);

  protected:
    // Not public, so outside code can neither delete a step directly nor create one on the stack.
    ~ParticleSystemATL() override;
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;

  private:
    void removeSystem();

    Info m_info;
    LivePtr<IWindow> m_window;
    // Null when loading failed; the step then ends at its first update.
    engine::RefPtr<engine::ParticleSystem> m_system;
    float m_elapsed = 0;
    bool m_emittingStopped = false;
    // True while this step has the system on the window; removeSystem() undoes only that.
    bool m_added = false;
};

// Shows an outline for the given duration. A longer duration doesn't stretch the effect, since
// OutlineParticle ends itself after six seconds.
class OutLineATL : public LastingATL {
  public:
    struct Info_tag {
        IWindow* window = nullptr;
        std::string file;
        float speed = 0;
        float duration = 0;
    };

    OutLineATL(const Info_tag& info, const std::string& name);

  protected:
    ~OutLineATL() override;
    void show() override;
    void finish() override { removeOutline(); }

  private:
    void removeOutline();

    Info_tag m_info;
    LivePtr<IWindow> m_window;
    // Set by show() and null again after removeOutline(); it also stays null when the outline
    // can't be made.
    engine::RefPtr<OutlineParticle> m_outline;
};

// Plays a movie clip that it loads itself or borrows from the caller. It ends when the animation
// stops, the optional time limit is passed, or the window or clip is missing.
class MovieClipATL : public TimeLine {
  public:
    struct INFO_tag {
        bool useExisting = false;
        MovieClipParticle* clip = nullptr;
        std::string clipName;
        IWindow* window = nullptr;
        bool timeLimited = false;
        // Ignored unless timeLimited is set. It only shortens the step: an animation that stops
        // earlier ends it earlier.
        float timeLimit = 0;
        int32_t loops = 1;
        Point position = {};  // from the window's centre
        int32_t animationIndex = 0;
        bool removeAtEnd = true;  // an existing clip; one made here always goes
        uint32_t flags = EFFECT_UPDATED;
        // Scale and blending apply only to a clip made here; an existing one keeps its own.
        float scale = 1;
        bool additive = false;
    };

    MovieClipATL(const INFO_tag& info, const std::string& name);
    static MovieClipATL* createATL(const INFO_tag& info, const std::string& name) {
        return new MovieClipATL(info, name);
    }

  protected:
    ~MovieClipATL() override;
    void onBegin() override;
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;

  private:
    void removeClip();

    INFO_tag m_info;
    LivePtr<IWindow> m_window;
    engine::RefPtr<MovieClipParticle> m_clip;
    float m_elapsed = 0;
};
