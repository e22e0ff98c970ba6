#pragma once

#include <SDL.h>
#include <sndfile.h>

#include <memory>
#include <string>
#include <vector>

namespace engine {

// A sound while it plays: decoded as it goes on. It comes and goes within some milliseconds, for a wave that breaks off
// clicks.
class Voice {
  public:
    static constexpr int RATE = 44100;
    static constexpr int CHANNELS = 2;
    struct File {
        std::string path;
        std::vector<uint8_t> bytes;
    };

    Voice(std::shared_ptr<const File> file, bool loop);

    const std::string& getPath() const { return m_file->path; }
    bool isLoop() const { return m_isLoop; }
    bool isOver() const { return m_isOver; }  // or never was: the file is no sound
    bool isSilent() const { return m_isOver || m_level == 0; }
    int64_t getPlayedFrames() const { return m_playedFrames; }

    // Its next samples, left and right by turns. Once it is off it fades out, and waits where it is.
    void addTo(std::vector<float>& sum, float volume, bool isOn);

  private:
    void decodeChunk();

    std::shared_ptr<const File> m_file;
    std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> m_reader;
    SF_INFO m_info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> m_decoder{nullptr, sf_close};
    std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> m_converter{nullptr, SDL_FreeAudioStream};
    std::vector<float> m_samples;
    bool m_isLoop;
    bool m_isDecoded = false;  // to its end
    bool m_isOver = false;
    float m_level = 0;
    int64_t m_playedFrames = 0;
};

}  // namespace engine
