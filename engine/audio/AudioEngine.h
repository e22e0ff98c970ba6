#pragma once

#include <memory>
#include <string>

namespace engine {

// Music and effects by path, over the search roots. Without a sound card it plays in silence.
class AudioEngine {
  public:
    static AudioEngine& getInstance();

    void playMusic(const std::string& path, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;
    void setMusicVolume(float volume);  // 0 to 1

    // An id that is never given again, or −1.
    int playEffect(const std::string& path, bool loop = false);
    void stopEffect(int id);
    bool isEffectPlaying(int id) const;
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    void preloadEffect(const std::string& path);
    void unloadEffect(const std::string& path);
    void setEffectsVolume(float volume);

    void end();

  private:
    AudioEngine();
    ~AudioEngine();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
