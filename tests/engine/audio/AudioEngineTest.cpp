/*
 * Checks the sound engine by its ids and states and, in HeardAudio, by the very samples it puts
 * out. Test sounds are written as wave files into a temporary folder that is a search root.
 * HeardAudio points SDL at its disk driver through environment variables, which have to be set
 * before the sound that opens the device; listen then waits for the file to grow and returns the
 * new part. The engine is a singleton, so the fixtures end it after each test.
 */
#include "engine/audio/AudioEngine.h"

#include <gmock/gmock.h>

#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WaitUntil.h"

using engine::AudioEngine;
using engine::FileSystem;

namespace {

// Writes the lowest byte first, as wave files want it: 16000 in four bytes becomes 80 3E 00 00.
void put(std::string& out, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

constexpr int RATE = 16000;

double beSilent(double /*time*/) { return 0; }
// A second holds 440 whole waves, so a file of one second repeats without a jump at its seam.
double hum(double time) { return 0.5 * std::sin(2 * M_PI * 440 * time); }
// Sound heard at once shows that a piece did not start from its beginning. The silence lasts 440 ×
// 0.6 = 264 whole waves, so the hum sets in at zero, without a jump of its own.
double humAfterAWhile(double time) { return time < 0.6 ? 0 : hum(time); }

// One channel of 16 bits behind a header of 44 bytes. One second gives 16,000 samples, thus 32,000
// bytes of data and 36 + 32,000 in the RIFF size, which leaves out the first eight bytes. The
// sound has to stay within −1 and 1 to fit a sample.
std::string makeWave(double seconds, double (*sound)(double time)) {
    const auto samples = static_cast<uint32_t>(RATE * seconds);
    std::string wave = "RIFF";
    put(wave, 36 + samples * 2, 4);
    wave += "WAVEfmt ";
    put(wave, 16, 4);
    put(wave, 1, 2);
    put(wave, 1, 2);
    put(wave, RATE, 4);
    put(wave, RATE * 2, 4);
    put(wave, 2, 2);
    put(wave, 16, 2);
    wave += "data";
    put(wave, samples * 2, 4);
    for (uint32_t i = 0; i < samples; ++i) {
        put(wave, static_cast<uint16_t>(std::lround(sound(static_cast<double>(i) / RATE) * INT16_MAX)), 2);
    }
    return wave;
}

class Audio : public testing::Test {
  protected:
    Audio() {
        FileSystem::replaceFile(folder.path + "long.wav", makeWave(60, beSilent));
        FileSystem::replaceFile(folder.path + "broken.ogg", "OggS and nothing else");
        FileSystem::getInstance().addSearchRoot(folder.path);
    }
    ~Audio() override {
        audio.end();
        FileSystem::getInstance().removeAllSearchRoots();
    }

    TemporaryFolder folder;
    AudioEngine& audio = AudioEngine::getInstance();
};

// What a sound card would play is written to a file.
class HeardAudio : public Audio {
  protected:
    HeardAudio() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", (folder.path + "heard.raw").c_str(), 1);
        FileSystem::replaceFile(folder.path + "hum.wav", makeWave(1, hum));
        FileSystem::replaceFile(folder.path + "later.wav", makeWave(20, humAfterAWhile));
    }
    ~HeardAudio() override {
        // Ends the engine while the variables of its driver still stand; the base class then ends
        // it once more, which does no harm.
        audio.end();
        unsetenv("SDL_AUDIODRIVER");
        unsetenv("SDL_DISKAUDIOFILE");
        unsetenv("SDL_DISKAUDIODELAY");
        engine::Clock::setSystem();
    }

    // Counts the samples of both channels. file_size throws as long as there is no file, so a
    // sound must have opened the device before.
    size_t countHeard() const { return std::filesystem::file_size(folder.path + "heard.raw") / sizeof(int16_t); }
    // Some milliseconds of sound take half a second: a busy machine still does things in the same moment.
    static void playSlowly() { setenv("SDL_DISKAUDIODELAY", "500", 1); }
    // What is heard in the next so many seconds, from −1 to 1.
    std::vector<float> listen(double seconds) { return listenFrom(countHeard(), seconds); }
    // Waits until the file reaches the end of the wanted stretch, and so returns only while the
    // device keeps writing. Two channels at 44,100 a second make 0.4 s equal to 35,280 samples.
    std::vector<float> listenFrom(size_t begin, double seconds) {
        const size_t end = begin + static_cast<size_t>(2 * 44100 * seconds);
        while (countHeard() < end) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        const auto heard = readHeard();
        return {heard.begin() + static_cast<ptrdiff_t>(begin), heard.begin() + static_cast<ptrdiff_t>(end)};
    }
    std::vector<float> readHeard() const {
        std::vector<int16_t> samples(countHeard());
        std::ifstream(folder.path + "heard.raw", std::ios::binary)
            .read(reinterpret_cast<char*>(samples.data()), static_cast<std::streamsize>(samples.size() * 2));
        std::vector<float> heard(samples.size());
        std::ranges::transform(samples, heard.begin(), [](int16_t sample) { return sample / 32768.0F; });
        return heard;
    }
    // Needs at least one sample, as it dereferences the largest element.
    static float getPeak(const std::vector<float>& heard) {
        return std::abs(*std::ranges::max_element(heard, {}, [](float sample) { return std::abs(sample); }));
    }
    float getLargestStep() const {
        const auto heard = readHeard();
        float largest = 0;
        // The channels alternate, so the sample before in the same channel is two back. A large
        // step is a click; a hum by itself moves in small ones.
        for (size_t i = 2; i < heard.size(); ++i) largest = std::max(largest, std::abs(heard[i] - heard[i - 2]));
        return largest;
    }
};

}  // namespace

TEST_F(Audio, AnEffectIsStoppedByItsOwnIdAlone) {
    std::set<int> ids;
    for (int i = 0; i < 100; ++i) {
        const int id = audio.playEffect("long.wav");
        ASSERT_GE(id, 0);
        EXPECT_TRUE(audio.isEffectPlaying(id));
        EXPECT_TRUE(ids.insert(id).second) << "given before";
        audio.stopEffect(id);
        EXPECT_FALSE(audio.isEffectPlaying(id));
    }
    const int playing = audio.playEffect("long.wav", true);
    // The effect now playing may sit where the earlier ones did, yet their ids must not reach it.
    // Nor may −1, which playEffect returns on failure, or 0.
    for (const int id : ids) audio.stopEffect(id);
    audio.stopEffect(-1);
    audio.stopEffect(0);
    EXPECT_TRUE(audio.isEffectPlaying(playing));
    audio.unloadEffect("long.wav");
    EXPECT_FALSE(audio.isEffectPlaying(playing));
    const int last = audio.playEffect("long.wav");
    audio.stopAllEffects();
    EXPECT_FALSE(audio.isEffectPlaying(last));
}

TEST_F(Audio, MissingAndBrokenSoundsAreSilent) {
    const auto writeWave = [&](const char* name, uint32_t channels, uint32_t rate) {
        std::string header;
        put(header, channels, 2);
        put(header, rate, 4);
        put(header, rate * channels * 2, 4);
        put(header, channels * 2, 2);
        // From byte 22 on, the header holds channels, rate, bytes per second and bytes per frame.
        // These 12 bytes are replaced, while the bits per sample and the data stay as they were.
        FileSystem::replaceFile(folder.path + name, makeWave(1, hum).replace(22, header.size(), header));
    };
    writeWave("channels.wav", 256, RATE);
    writeWave("slow.wav", 1, 1);
    writeWave("fast.wav", 1, 100'000'000);
    for (const char* path : {"missing.ogg", "broken.ogg", "channels.wav", "slow.wav", "fast.wav", ""}) {
        EXPECT_EQ(audio.playEffect(path), -1);
        // Good music plays before each bad path, so the silence afterwards shows that a failed
        // start also ends the piece before it.
        audio.playMusic("long.wav", true);
        EXPECT_TRUE(audio.isMusicPlaying());
        audio.playMusic(path, true);
        EXPECT_FALSE(audio.isMusicPlaying());
    }
}

TEST_F(Audio, ABrokenSoundIsHeardOnceItWasMended) {
    EXPECT_EQ(audio.playEffect("broken.ogg"), -1);
    audio.playMusic("broken.ogg", true);
    FileSystem::replaceFile(folder.path + "broken.ogg", makeWave(1, hum));
    // A failure is not remembered: the same path is read again. The content is now a wave under a
    // name ending in ogg, so the name does not decide the format.
    EXPECT_GE(audio.playEffect("broken.ogg"), 0);
    audio.playMusic("broken.ogg", true);
    EXPECT_TRUE(audio.isMusicPlaying());
}

TEST_F(Audio, LooksOnceForACardThatIsNotThere) {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    // The folder does not exist, so the driver cannot create its file and the device fails to
    // open. Effects still get valid ids, and three of them leave a single line in the log.
    setenv("SDL_DISKAUDIOFILE", "/no/such/folder/card", 1);
    const LogLines log;
    for (int i = 0; i < 3; ++i) EXPECT_GE(audio.playEffect("long.wav"), 0);
    unsetenv("SDL_AUDIODRIVER");
    unsetenv("SDL_DISKAUDIOFILE");
    EXPECT_EQ(log.all().size(), 1U);
}

TEST_F(Audio, PlaysOnAfterThePackageOfTheMusicIsGone) {
    audio.playMusic("long.wav", false);
    // The music can no longer be found by its path, so pausing and resuming have to work with what
    // the engine already holds.
    FileSystem::getInstance().removeAllSearchRoots();
    audio.pauseMusic();
    audio.resumeMusic();
    EXPECT_TRUE(audio.isMusicPlaying());
    audio.stopMusic();
    EXPECT_FALSE(audio.isMusicPlaying());
}

TEST_F(Audio, OpensTheDeviceAgainAfterItsEnd) {
    const int before = audio.playEffect("long.wav");
    audio.end();
    EXPECT_FALSE(audio.isEffectPlaying(before));
    audio.end();
    // Ids go on rising across an end, so one kept from before cannot match a new effect.
    EXPECT_GT(audio.playEffect("long.wav"), before);
}

// The game may end in the background.
TEST_F(HeardAudio, MusicOfTheNextGameIsHeardThoughThatOfTheLastWasPaused) {
    // The first round pauses with no music at all, the second with a piece playing. Neither pause
    // may outlast end, or the next music would be silent; the hum peaks at 0.5.
    for (const bool wasHeard : {false, true}) {
        if (wasHeard) audio.playMusic("hum.wav", true);
        audio.pauseMusic();
        audio.end();
        audio.playMusic("hum.wav", true);
        EXPECT_GT(getPeak(listen(0.4)), 0.45F);
    }
}

TEST_F(HeardAudio, GoesOnWithTheNextCardWhenItsOwnWasUnplugged) {
    // This file opens but refuses every write, so the device fails only once it is in use. The
    // variable is changed right after, for the device opened next.
    setenv("SDL_DISKAUDIOFILE", "/dev/full", 1);
    audio.playMusic("hum.wav", true);
    setenv("SDL_DISKAUDIOFILE", (folder.path + "heard.raw").c_str(), 1);
    // Each turn plays an effect to give the engine another chance to notice the loss and open the
    // next device.
    ASSERT_TRUE(waitUntil([this] {
        audio.playEffect("long.wav");
        return std::filesystem::exists(folder.path + "heard.raw");
    }));
    EXPECT_GT(getPeak(listen(0.4)), 0.45F) << "the music goes on";
}

TEST_F(HeardAudio, ComesBackWithACardThatWasAwayForAMoment) {
    engine::Clock::setManual(0);
    setenv("SDL_DISKAUDIOFILE", "/no/such/folder/card", 1);
    audio.playMusic("hum.wav", true);
    setenv("SDL_DISKAUDIOFILE", (folder.path + "heard.raw").c_str(), 1);
    audio.playEffect("long.wav");
    EXPECT_FALSE(std::filesystem::exists(folder.path + "heard.raw")) << "not looked for at every sound";
    // The manual clock stood still until now, so the second sound came too early for a new try; 11
    // s is late enough. The music asked for at the start is then heard without another playMusic.
    engine::Clock::advance(11);
    audio.playEffect("long.wav");
    EXPECT_GT(getPeak(listen(0.4)), 0.45F);
}

TEST_F(HeardAudio, NothingBreaksOffOrBeginsInTheMiddleOfAWave) {
    audio.playMusic("hum.wav", true);
    EXPECT_GT(getPeak(listen(0.4)), 0.45F);
    // The listening times let each change fall into sounding music: 0.9 s takes this piece past
    // its silent 0.6 s before the next one replaces it.
    audio.playMusic("later.wav", true);
    listen(0.9);
    audio.playMusic("hum.wav", true);
    listen(0.25);
    audio.pauseMusic();
    listen(0.1);
    audio.resumeMusic();
    const int loop = audio.playEffect("hum.wav", true);
    listen(0.2);
    audio.stopEffect(loop);
    audio.stopMusic();
    listen(0.2);
    // The 0.2 s before leave time for a fade; from here on the output has to be exactly zero.
    EXPECT_EQ(getPeak(listen(0.1)), 0);
    // A hum at half volume moves by at most 0.5 × 2π × 440 / 44,100 = 0.031 from one sample to the
    // next, two together by 0.063. Cutting a wave off near its peak would step by up to 0.5.
    constexpr float STEP_OF_TWO_HUMS = 0.063F;
    EXPECT_LT(getLargestStep(), 1.2F * STEP_OF_TWO_HUMS);
}

TEST_F(HeardAudio, WhatIsReplacedAtOnceIsNeverHeard) {
    playSlowly();
    audio.playMusic("hum.wav", true);
    listen(0.02);
    audio.playMusic("long.wav", true);
    listen(0.1);
    // Looks at the whole recording, so the 0.02 s in which the hum was the current piece must be
    // silent as well.
    EXPECT_EQ(getPeak(readHeard()), 0);
}

TEST_F(HeardAudio, EqualEffectsOfAMomentSoundLikeOne) {
    playSlowly();
    const int first = audio.playEffect("hum.wav");
    const int second = audio.playEffect("hum.wav");
    const int third = audio.playEffect("hum.wav");
    // One hum peaks at 0.5, two added up would reach 1.
    EXPECT_LT(getPeak(listen(0.04)), 0.51F);
    audio.stopEffect(first);
    audio.stopEffect(third);
    EXPECT_FALSE(audio.isEffectPlaying(first));
    EXPECT_TRUE(audio.isEffectPlaying(second));
    // The remaining effect keeps the full volume, whichever of the three the sound was started
    // for.
    EXPECT_GT(getPeak(listen(0.04)), 0.49F);
}

TEST_F(HeardAudio, APieceGoesOnWhereItWasBrokenOffForAMinute) {
    engine::Clock::setManual(1'000'000'000);
    audio.playMusic("long.wav", true);
    const auto isHeardAtOnce = [this] {
        // Counted before the music changes, so that the very beginning of the piece is part of
        // what is heard.
        const size_t before = countHeard();
        audio.playMusic("later.wav", true);
        const bool isHeard = getPeak(listenFrom(before, 0.6)) > 0;
        // Carries the piece past its silent start into the hum, so that going on from there can be
        // told from beginning anew.
        listen(0.5);
        audio.playMusic("long.wav", true);
        listen(0.3);
        return isHeard;
    };
    EXPECT_FALSE(isHeardAtOnce());
    // Only these steps count as time away, since the clock is manual: 50 s keeps the place in the
    // piece, 61 s loses it.
    engine::Clock::advance(50);
    EXPECT_TRUE(isHeardAtOnce());
    engine::Clock::advance(61);
    EXPECT_FALSE(isHeardAtOnce());
}
