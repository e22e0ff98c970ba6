/*
 * Builds the small pieces that the theme's sequences are put together from: a step that makes one
 * call as it starts, a timeline around one clip, and a clip that its owner starts and removes
 * himself.
 */
#include "modules/in_game/vikingTheme/VikingSteps.h"

Watched<>* createStep(const std::string& name, std::function<void()> call) {
    auto* step = new Watched<>(name);
    step->whenStarted = std::move(call);
    return step;
}

Watched<MovieClipATL>* createClipATL(const std::string& name, const VikingClip& clip) {
    MovieClipATL::INFO_tag info;
    info.clipName = clip.file;
    info.window = clip.window;
    info.position = clip.offset;
    info.animationIndex = clip.movement;
    info.loops = clip.loops;
    info.scale = clip.scale;
    info.additive = clip.additive;
    info.flags = clip.flags;
    return new Watched<MovieClipATL>(info, name);
}

// While a clip is held, another call replays that one and ignores the file it is given; only after
// remove() is a file loaded again.
void KeptClip::play(const VikingClip& clip) {
    if (!m_clip) m_clip = MovieClipParticle::create(clip.file);
    if (!m_clip) return;
    m_clip->setScale(clip.scale);
    if (clip.additive) m_clip->setBlendFunc(BLEND_ADDITIVE);
    m_clip->bindToWindow(clip.window, clip.flags, 0, clip.offset);
    m_clip->play(clip.movement, true, clip.loops);
}

void KeptClip::remove() {
    if (m_clip) m_clip->bindToWindow(nullptr);
    m_clip = nullptr;
}
