/*
 * Turns a sound file in memory into stereo float samples at the mixer's rate. addTo() pulls: while
 * the converter holds too little for the block, decodeChunk() reads on with libsndfile and puts
 * the samples in, and the converter changes rate and channels. The result is scaled by a fading
 * level and added to the sum. A file that can't be decoded or converted is over from the start.
 */
#include "engine/audio/Voice.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace engine {
namespace {

// Full level is reached or left in 15 ms, about 661 frames.
constexpr float FADE_A_FRAME = 1 / (0.015F * Voice::RATE);
constexpr int CHUNKS_A_SECOND = 25;  // whole frames at every usual rate, or they wouldn't join without a step

// The converter divides by what a file names, and takes memory for it.
bool isConvertible(const SF_INFO& info) {
    constexpr int MOST_CHANNELS = 8;
    constexpr int LOWEST_RATE = 4000;
    constexpr int HIGHEST_RATE = 192000;
    if (info.channels <= MOST_CHANNELS && info.samplerate >= LOWEST_RATE && info.samplerate <= HIGHEST_RATE)
        return true;
    // Left as SDL's error, so that the constructor's log names the reason.
    SDL_SetError("%d channels at %d Hz", info.channels, info.samplerate);
    return false;
}

SDL_RWops* of(void* reader) { return static_cast<SDL_RWops*>(reader); }

SF_VIRTUAL_IO MEMORY = {
    [](void* reader) -> sf_count_t { return SDL_RWsize(of(reader)); },
    [](sf_count_t offset, int whence, void* reader) -> sf_count_t { return SDL_RWseek(of(reader), offset, whence); },
    [](void* out, sf_count_t count, void* reader) {
        return static_cast<sf_count_t>(SDL_RWread(of(reader), out, 1, static_cast<size_t>(count)));
    },
    nullptr,
    [](void* reader) -> sf_count_t { return SDL_RWtell(of(reader)); },
};

}  // namespace

Voice::Voice(std::shared_ptr<const File> file, bool loop)
    : m_file(std::move(file)),
      m_reader(SDL_RWFromConstMem(m_file->bytes.data(), static_cast<int>(m_file->bytes.size())), SDL_RWclose),
      m_isLoop(loop) {
    // The decoder reads through m_reader, and that from the bytes of m_file. The header declares
    // the decoder after both, so it is destroyed first.
    m_decoder.reset(sf_open_virtual(&MEMORY, SFM_READ, &m_info, m_reader.get()));
    if (m_decoder && isConvertible(m_info)) {
        m_converter.reset(SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(m_info.channels), m_info.samplerate,
                                             AUDIO_F32SYS, CHANNELS, RATE));
    }
    m_isOver = !m_converter;
    if (m_isOver) logError("%s is no sound: %s", getPath().c_str(), m_decoder ? SDL_GetError() : sf_strerror(nullptr));
}

void Voice::addTo(std::vector<float>& sum, float volume, bool isOn) {
    // Nothing is decoded while it is off and silent, so it later goes on where it was.
    if (m_isOver || (!isOn && m_level == 0)) return;
    m_samples.resize(sum.size());
    const int wanted = static_cast<int>(sum.size() * sizeof(float));
    while (SDL_AudioStreamAvailable(m_converter.get()) < wanted && !m_isDecoded) decodeChunk();
    const int got = std::max(SDL_AudioStreamGet(m_converter.get(), m_samples.data(), wanted), 0);
    m_isOver = got < wanted;

    // What doesn't loop brings its own beginning.
    if (m_playedFrames == 0 && !m_isLoop) m_level = 1;
    for (size_t i = 0; i < static_cast<size_t>(got) / sizeof(float); ++i) {
        // Once a frame, so that left and right have the same level.
        if (i % CHANNELS == 0) m_level = std::clamp(m_level + (isOn ? FADE_A_FRAME : -FADE_A_FRAME), 0.0F, 1.0F);
        sum[i] += m_samples[i] * m_level * volume;
    }
    m_playedFrames += static_cast<int64_t>(sum.size()) / CHANNELS;
}

void Voice::decodeChunk() {
    std::vector<float> chunk(static_cast<size_t>(m_info.channels * (m_info.samplerate / CHUNKS_A_SECOND)));
    size_t filled = 0;
    for (bool hasRewound = false; filled < chunk.size() && !m_isDecoded;) {
        const auto left = static_cast<sf_count_t>(chunk.size() - filled);
        const auto read = static_cast<size_t>(sf_read_float(m_decoder.get(), chunk.data() + filled, left));
        filled += read;
        if (read > 0) {
            hasRewound = false;
        } else {
            // Two empty reads with a rewind between them mean that there is nothing to repeat;
            // without this check the loop would never end.
            m_isDecoded = !m_isLoop || hasRewound || sf_seek(m_decoder.get(), 0, SEEK_SET) != 0;
            hasRewound = true;
        }
    }
    SDL_AudioStreamPut(m_converter.get(), chunk.data(), static_cast<int>(filled * sizeof(float)));
    // Gives out the tail that the converter holds back for resampling.
    if (m_isDecoded) SDL_AudioStreamFlush(m_converter.get());
}

}  // namespace engine
