/*
 * Plays music and sound effects by mixing voices in the callback of an SDL device. The public
 * methods load sounds and note what is wanted: which piece is the music, and which ids still hold
 * an effect. mix(), on the device's thread, reads that under the lock and lets the voices fade in
 * or out. What is finished or silent stays in its list until a later playMusic() or playEffect()
 * clears it away. The device is opened when a sound is asked for, and always without holding the
 * lock.
 */
#include "engine/audio/AudioEngine.h"

#include <SDL.h>

#include <algorithm>
#include <list>
#include <map>
#include <mutex>
#include <vector>

#include "engine/audio/Voice.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"

namespace engine {
namespace {

constexpr int BLOCK = 1024;
constexpr size_t MOST_EFFECTS = 32;
// In frames: 44100 * 40 / 1000 = 1764. Played frames grow by a block at a time, so an effect can
// be joined after one block (1024) but not after two (2048).
constexpr int SAME_MOMENT = Voice::RATE * 40 / 1000;
constexpr int BEFORE_MUSIC_CHANGES = Voice::RATE * 70 / 1000;
constexpr int64_t MUSIC_IS_REMEMBERED = 60'000'000;  // microseconds
constexpr int64_t FIRST_WAIT_FOR_CARD = 10'000'000;

struct Effect : Voice {
    using Voice::Voice;
    std::vector<int> ids;  // of all who started it in the same moment and haven't stopped it
    bool isPaused = false;
};

struct Piece : Voice {
    using Voice::Voice;
    int64_t brokenOffAt = 0;
};

std::shared_ptr<const Voice::File> readSound(const std::string& path) {
    auto bytes = FileSystem::getInstance().read(path);
    if (bytes) return std::make_shared<const Voice::File>(Voice::File{path, std::move(*bytes)});
    logError("There is no sound %s", path.c_str());
    return nullptr;
}

}  // namespace

// The fields before the lock are used by the callers alone and have no guard, so the engine's
// methods must not be called from several threads at once.
struct AudioEngine::State {
    SDL_AudioDeviceID device = 0;
    int64_t waitForCard = 0;  // while there is none
    int64_t lookedForCardAt = 0;
    std::map<std::string, std::shared_ptr<const Voice::File>> effectFiles;
    int lastId = 0;

    std::mutex lock;  // for what the device's thread plays
    float musicVolume = 1;
    float effectsVolume = 1;
    std::list<Effect> effects;
    // A list, because music and heardMusic point into it and must stay valid while other pieces
    // come and go.
    std::list<Piece> pieces;  // of music, with those that may go on
    Piece* music = nullptr;   // what was asked for last
    Piece* heardMusic = nullptr;
    int framesUntilChange = 0;
    bool isMusicPaused = false;
    std::vector<float> sum;

    bool openDevice() {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        SDL_AudioSpec spec{};
        spec.freq = Voice::RATE;
        spec.format = AUDIO_S16SYS;
        spec.channels = Voice::CHANNELS;
        spec.samples = BLOCK;
        spec.userdata = this;
        spec.callback = [](void* state, Uint8* out, int bytes) {
            static_cast<State*>(state)->mix(reinterpret_cast<int16_t*>(out), static_cast<size_t>(bytes) / 2);
        };
        // No changes are allowed, so SDL converts for the card and mix() can count on the format
        // asked for.
        device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
        if (device == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return device != 0;
    }

    // A card that was unplugged gives way to the next one. There may be none for a moment, as when the sound server
    // starts anew. To look for it takes some frames, so that is done ever more seldom.
    bool mustLookForCard() const {
        if (device == 0 || SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) return true;
        return waitForCard != 0 && Clock::steadyMicroseconds() - lookedForCardAt > waitForCard;
    }

    // Must be called without the lock: closing waits for the callback, which takes the lock in
    // mix().
    bool open() {
        if (!mustLookForCard()) return true;
        close();
        if (openDevice()) {
            waitForCard = 0;
        } else {
            if (waitForCard == 0) logInfo("No sound card (%s), playing in silence", SDL_GetError());
            // 10 seconds after the first failure, then 20, then 40; a card that is found sets it
            // back to 0.
            waitForCard = std::max(2 * waitForCard, FIRST_WAIT_FOR_CARD);
            lookedForCardAt = Clock::steadyMicroseconds();
            // The dummy driver keeps calling mix(), so sounds still run to their end and
            // isMusicPlaying() turns false in time. The hint is reset right after, or the next
            // search would find only the dummy again.
            SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
            const bool isOpen = openDevice();
            SDL_ResetHint(SDL_HINT_AUDIODRIVER);
            if (!isOpen) {
                logError("No sound: %s", SDL_GetError());
                return false;
            }
        }
        SDL_PauseAudioDevice(device, 0);
        return true;
    }

    void close() {
        if (device == 0) return;
        SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        device = 0;
    }

    void mix(int16_t* out, size_t count) {
        const std::lock_guard guard(lock);
        sum.assign(count, 0);
        for (Effect& effect : effects) effect.addTo(sum, effectsVolume, !effect.ids.empty() && !effect.isPaused);
        // 3087 frames pass in four blocks: 2063, 1039, 15, 0. Until then the old piece stays on;
        // then it fades out while the new one fades in.
        framesUntilChange = std::max(framesUntilChange - static_cast<int>(count) / Voice::CHANNELS, 0);
        if (framesUntilChange == 0) heardMusic = music;
        for (Piece& piece : pieces) piece.addTo(sum, musicVolume, &piece == heardMusic && !isMusicPaused);
        // Many voices may add up to more than 1, which wouldn't fit into 16 bits: 1.5 becomes
        // 32767.
        std::ranges::transform(
            sum, out, [](float sample) { return static_cast<int16_t>(std::clamp(sample, -1.0F, 1.0F) * INT16_MAX); });
    }

    // A moment later, in which something else may be asked for: it would be heard as a blip.
    void changeMusic(Piece* next) {
        const std::lock_guard guard(lock);
        if (music) music->brokenOffAt = Clock::steadyMicroseconds();
        music = next;
        // Starts anew with every call. When a looping piece that is being heard is asked for
        // again, playMusic() sets null and then the same piece; if that happens before this runs
        // out, it goes on without a gap.
        framesUntilChange = BEFORE_MUSIC_CHANGES;
    }

    // What was broken off not long ago goes on, or a player who keeps spinning would only ever hear how it begins.
    Piece* findPiece(const std::string& path, bool loop) {
        const std::lock_guard guard(lock);
        pieces.remove_if([this](const Piece& piece) { return isForgotten(piece); });
        const auto found = std::ranges::find_if(pieces, [&](const Piece& piece) {
            return loop && piece.isLoop() && !piece.isOver() && piece.getPath() == path;
        });
        return found == pieces.end() ? nullptr : &*found;
    }

    // Never true for a piece that a pointer still refers to or that is still fading out. One that
    // doesn't loop is dropped as soon as it is silent, a looping one a minute after it was broken
    // off.
    bool isForgotten(const Piece& piece) const {
        if (&piece == music || &piece == heardMusic || !piece.isSilent()) return false;
        return !piece.isLoop() || Clock::steadyMicroseconds() - piece.brokenOffAt > MUSIC_IS_REMEMBERED;
    }

    // The caller has to hold the lock, and for as long as it uses the result.
    Effect* findEffect(int id) {
        const auto found = std::ranges::find_if(
            effects, [id](const Effect& effect) { return !effect.isOver() && std::ranges::count(effect.ids, id) > 0; });
        return found == effects.end() ? nullptr : &*found;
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
    Piece* piece = m_state->findPiece(path, loop);
    if (!piece) {
        const auto file = readSound(path);
        if (!file) return;
        // Built in a list of its own, so the file is opened without holding up the device's
        // thread. The splice moves the node, so the pointer stays valid.
        std::list<Piece> opened;
        piece = &opened.emplace_back(file, loop);
        const std::lock_guard guard(m_state->lock);
        m_state->pieces.splice(m_state->pieces.end(), opened);
    }
    // After the guard's block, for changeMusic() locks the same mutex, which isn't recursive.
    m_state->changeMusic(piece);
}

void AudioEngine::stopMusic() { m_state->changeMusic(nullptr); }

void AudioEngine::pauseMusic() {
    const std::lock_guard guard(m_state->lock);
    m_state->isMusicPaused = true;
}

void AudioEngine::resumeMusic() {
    const std::lock_guard guard(m_state->lock);
    m_state->isMusicPaused = false;
}

bool AudioEngine::isMusicPlaying() const {
    const std::lock_guard guard(m_state->lock);
    return m_state->music && !m_state->music->isOver();
}

void AudioEngine::setMusicVolume(float volume) {
    const std::lock_guard guard(m_state->lock);
    m_state->musicVolume = std::clamp(volume, 0.0F, 1.0F);
}

int AudioEngine::playEffect(const std::string& path, bool loop) {
    auto& file = m_state->effectFiles[path];
    if (!file) file = readSound(path);
    if (!file || !m_state->open()) return -1;
    const std::lock_guard guard(m_state->lock);
    auto& effects = m_state->effects;
    effects.remove_if(
        [](const Effect& effect) { return effect.isOver() || (effect.ids.empty() && effect.isSilent()); });
    auto effect = std::ranges::find_if(effects, [&](const Effect& known) {
        return known.getPath() == path && known.isLoop() == loop && known.getPlayedFrames() < SAME_MOMENT &&
               !known.ids.empty() && !known.isPaused;
    });
    if (effect == effects.end()) {
        // Paused effects and those still fading out count too.
        if (effects.size() == MOST_EFFECTS) return -1;
        effect = effects.emplace(effects.end(), file, loop);
        if (effect->isOver()) {
            m_state->effectFiles.erase(path);  // a mended one may follow
            return -1;
        }
    }
    return effect->ids.emplace_back(++m_state->lastId);
}

void AudioEngine::stopEffect(int id) {
    const std::lock_guard guard(m_state->lock);
    if (Effect* effect = m_state->findEffect(id)) std::erase(effect->ids, id);
}

bool AudioEngine::isEffectPlaying(int id) const {
    const std::lock_guard guard(m_state->lock);
    return m_state->findEffect(id) != nullptr;
}

void AudioEngine::stopAllEffects() {
    const std::lock_guard guard(m_state->lock);
    for (Effect& effect : m_state->effects) effect.ids.clear();
}

void AudioEngine::pauseAllEffects() {
    const std::lock_guard guard(m_state->lock);
    for (Effect& effect : m_state->effects) effect.isPaused = true;
}

void AudioEngine::resumeAllEffects() {
    const std::lock_guard guard(m_state->lock);
    for (Effect& effect : m_state->effects) effect.isPaused = false;
}

void AudioEngine::unloadEffect(const std::string& path) {
    // An effect that still fades holds the file through its own shared pointer.
    m_state->effectFiles.erase(path);
    const std::lock_guard guard(m_state->lock);
    for (Effect& effect : m_state->effects) {
        if (effect.getPath() == path) effect.ids.clear();
    }
}

void AudioEngine::setEffectsVolume(float volume) {
    const std::lock_guard guard(m_state->lock);
    m_state->effectsVolume = std::clamp(volume, 0.0F, 1.0F);
}

void AudioEngine::end() {
    // Comes first, since it ends the callback: what follows is cleared without the lock.
    m_state->close();
    m_state->waitForCard = 0;
    m_state->effectFiles.clear();
    m_state->effects.clear();
    m_state->pieces.clear();
    m_state->music = m_state->heardMusic = nullptr;
    m_state->isMusicPaused = false;
}

}  // namespace engine
