#include "engine/audio/AudioEngine.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/files/FileSystem.h"
#include "tests/support/TemporaryFolder.h"

using engine::AudioEngine;
using engine::FileSystem;

namespace {

void put(std::string& out, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

// Silence of some length: 8 bits, one channel, 8000 samples a second.
std::string makeWave(double seconds) {
    const auto samples = static_cast<uint32_t>(8000 * seconds);
    std::string wave = "RIFF";
    put(wave, 36 + samples, 4);
    wave += "WAVEfmt ";
    put(wave, 16, 4);
    put(wave, 1, 2);
    put(wave, 1, 2);
    put(wave, 8000, 4);
    put(wave, 8000, 4);
    put(wave, 1, 2);
    put(wave, 8, 2);
    wave += "data";
    put(wave, samples, 4);
    return wave + std::string(samples, static_cast<char>(128));
}

class Audio : public testing::Test {
  protected:
    Audio() {
        FileSystem::replaceFile(folder.path + "long.wav", makeWave(60));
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
    for (const char* path : {"missing.ogg", "broken.ogg", ""}) {
        EXPECT_EQ(audio.playEffect(path), -1);
        audio.playMusic("long.wav", true);
        EXPECT_TRUE(audio.isMusicPlaying());
        audio.playMusic(path, true);
        EXPECT_FALSE(audio.isMusicPlaying());
    }
}

TEST_F(Audio, PlaysOnAfterThePackageOfTheMusicIsGone) {
    audio.playMusic("long.wav", false);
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
    EXPECT_GT(audio.playEffect("long.wav"), before);
}
