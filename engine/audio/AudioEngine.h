#pragma once

#include <memory>
#include <string>

namespace engine {

// Music and effects by path, over the search roots. Without a sound card it plays in silence.
class AudioEngine {
  public:
    static AudioEngine& getInstance();

    // In place of the music before it, also when there is no such file. A piece that loops and was broken off less than
    // a minute ago goes on where it was.
    void playMusic(const std::string& path, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;        // also while it is paused
    void setMusicVolume(float volume);  // 0 to 1

    // An id that is never given again, or −1: no such sound, or too many at once. What is started several times in the
    // same moment sounds once, until all of them have been stopped.
    int playEffect(const std::string& path, bool loop = false);
    void stopEffect(int id);
    bool isEffectPlaying(int id) const;
    void stopAllEffects();
    void pauseAllEffects();  // those that play now
    void resumeAllEffects();
    void unloadEffect(const std::string& path);  // ends it where it plays
    void setEffectsVolume(float volume);
    // Some devices keep only a few effects in memory: whoever plays them has to unload the rest.
    void setEffectsMustBeUnloaded(bool must) { m_effectsMustBeUnloaded = must; }
    bool mustEffectsBeUnloaded() const { return m_effectsMustBeUnloaded; }

    // Stops everything and closes the device; the next sound opens it again.
    void end();

  private:
    AudioEngine();
    ~AudioEngine();
    struct State;
    std::unique_ptr<State> m_state;
    bool m_effectsMustBeUnloaded = false;
};

}  // namespace engine
