#include "engine/audio/AudioEngine.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"

namespace engine {
namespace {

constexpr int VOICES = 32;

int toMixerVolume(float volume) { return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME + 0.5f); }

using Chunk = std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)>;
using Music = std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)>;

bool openDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

std::optional<std::vector<uint8_t>> readSound(const std::string& path) {
    auto bytes = FileSystem::getInstance().read(path);
    if (!bytes) logError("There is no sound %s", path.c_str());
    return bytes;
}

SDL_RWops* openBytes(const std::vector<uint8_t>& bytes) {
    return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
}

}  // namespace

struct AudioEngine::State {
    bool isOpen = false;
    int musicVolume = MIX_MAX_VOLUME;
    int effectsVolume = MIX_MAX_VOLUME;
    std::vector<uint8_t> musicBytes;  // decoded while it plays
    Music music{nullptr, Mix_FreeMusic};
    std::map<std::string, Chunk> effects;
    std::array<int, VOICES> voices{};  // the effect that a voice played last
    int lastId = 0;

    bool open() {
        if (isOpen) return true;
        isOpen = openDevice();
        if (!isOpen) {
            logInfo("No sound card (%s), playing in silence", SDL_GetError());
            SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
            isOpen = openDevice();
        }
        if (!isOpen) {
            logError("No sound: %s", SDL_GetError());
            return false;
        }
        Mix_AllocateChannels(VOICES);
        Mix_Volume(-1, effectsVolume);
        Mix_VolumeMusic(musicVolume);
        return true;
    }

    Mix_Chunk* load(const std::string& path) {
        const auto known = effects.find(path);
        if (known != effects.end()) return known->second.get();
        if (!open()) return nullptr;
        const auto bytes = readSound(path);
        if (!bytes) return nullptr;
        Chunk chunk(Mix_LoadWAV_RW(openBytes(*bytes), 1), Mix_FreeChunk);
        if (!chunk) {
            logError("%s is no sound: %s", path.c_str(), Mix_GetError());
            return nullptr;
        }
        return effects.emplace(path, std::move(chunk)).first->second.get();
    }

    // The voice that plays the effect, or −1.
    int findVoice(int id) const {
        const auto voice = std::find(voices.begin(), voices.end(), id);
        if (!isOpen || id <= 0 || voice == voices.end()) return -1;
        const int number = static_cast<int>(voice - voices.begin());
        return Mix_Playing(number) ? number : -1;
    }
};

AudioEngine& AudioEngine::getInstance() {
    // Never destroyed: the device's thread may run longer than what is destroyed at the end of the process.
    static auto* instance = new AudioEngine;
    return *instance;
}

AudioEngine::AudioEngine() : m_state(std::make_unique<State>()) {}
AudioEngine::~AudioEngine() { end(); }

void AudioEngine::playMusic(const std::string& path, bool loop) {
    stopMusic();
    if (!m_state->open()) return;
    auto bytes = readSound(path);
    if (!bytes) return;
    m_state->musicBytes = std::move(*bytes);
    m_state->music.reset(Mix_LoadMUS_RW(openBytes(m_state->musicBytes), 1));
    if (!m_state->music || Mix_PlayMusic(m_state->music.get(), loop ? -1 : 1) != 0) {
        logError("%s is no music: %s", path.c_str(), Mix_GetError());
        stopMusic();
    }
}

void AudioEngine::stopMusic() {
    m_state->music.reset();
    m_state->musicBytes.clear();
}

void AudioEngine::pauseMusic() {
    if (m_state->isOpen) Mix_PauseMusic();
}

void AudioEngine::resumeMusic() {
    if (m_state->isOpen) Mix_ResumeMusic();
}

bool AudioEngine::isMusicPlaying() const { return m_state->isOpen && Mix_PlayingMusic(); }

void AudioEngine::setMusicVolume(float volume) {
    m_state->musicVolume = toMixerVolume(volume);
    if (m_state->isOpen) Mix_VolumeMusic(m_state->musicVolume);
}

int AudioEngine::playEffect(const std::string& path, bool loop) {
    Mix_Chunk* chunk = m_state->load(path);
    const int voice = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (voice < 0) return -1;
    return m_state->voices[static_cast<size_t>(voice)] = ++m_state->lastId;
}

void AudioEngine::stopEffect(int id) {
    const int voice = m_state->findVoice(id);
    if (voice >= 0) Mix_HaltChannel(voice);
}

bool AudioEngine::isEffectPlaying(int id) const { return m_state->findVoice(id) >= 0; }

void AudioEngine::stopAllEffects() {
    if (m_state->isOpen) Mix_HaltChannel(-1);
}

void AudioEngine::pauseAllEffects() {
    if (m_state->isOpen) Mix_Pause(-1);
}

void AudioEngine::resumeAllEffects() {
    if (m_state->isOpen) Mix_Resume(-1);
}

void AudioEngine::unloadEffect(const std::string& path) { m_state->effects.erase(path); }

void AudioEngine::setEffectsVolume(float volume) {
    m_state->effectsVolume = toMixerVolume(volume);
    if (m_state->isOpen) Mix_Volume(-1, m_state->effectsVolume);
}

void AudioEngine::end() {
    if (!m_state->isOpen) return;
    stopMusic();
    m_state->effects.clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    m_state->isOpen = false;
}

}  // namespace engine
