/*
 * Drives the sound manager through scene changes, settings, timers and window events, and judges
 * it by the audio engine's state, by returned ids and times and by what was written to the log.
 * The managers, the audio engine and the file system are singletons that outlive a test, so the
 * fixture brings them to a known state in its constructor and undoes the changes in its
 * destructor. Music is followed through startedMusic(), which consumes log lines: what one
 * expectation has read, the next no longer sees. Tests about elapsed time put the clock into
 * manual mode first and advance it themselves.
 */
#include "modules/sound/SoundMgr.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/audio/AudioEngine.h"
#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/UiFixture.h"

using engine::AudioEngine;

namespace {

// Stands in for whatever scene is asked for, so the music heard comes from the manager's reaction
// to the change and not from a screen.
struct EmptyScreen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

class SoundMgrTest : public UiFixture {
  protected:
    // The scene factory is set before any scene can be built. Music is switched on explicitly
    // because the settings outlive a test and may have been left off.
    SoundMgrTest() {
        files.setExternalFolder(folder.path);
        scenes->setSceneFactory([](int) { return new EmptyScreen; });
        scenes->initialize();
        settings->initialize();
        settings->setBool(GameSettingMgrEvent::SETTING_MUSIC, true);
        EXPECT_TRUE(sounds->initialize());
    }
    // Sounds end while the scenes still exist. The search roots, the unloading switch and the
    // manual clock are process-wide and would otherwise reach into the next test.
    ~SoundMgrTest() override {
        sounds->stopAllSfx();
        sounds->stopSpecialBgm();
        scenes->terminate();
        files.removeAllSearchRoots();
        audio.setEffectsMustBeUnloaded(false);
        engine::Clock::setSystem();
    }

    // What music began since the last call.
    std::string startedMusic() {
        // Reads on from where the last call ended and gives the bare file names, each followed by
        // a space: two starts give "a.ogg b.ogg ", none gives an empty string. Comparing the whole
        // string therefore also catches a track that was started twice.
        std::string started;
        const auto lines = log.all();
        for (; m_read < lines.size(); ++m_read) {
            const auto at = lines[m_read].find("play bgm ");
            if (at != std::string::npos) started += lines[m_read].substr(lines[m_read].rfind('/') + 1) + " ";
        }
        return started;
    }

    TemporaryFolder folder;
    LogLines log;
    engine::FileSystem& files = engine::FileSystem::getInstance();
    AudioEngine& audio = AudioEngine::getInstance();
    SceneMgr* scenes = SceneMgr::getInstance();
    GameSettingMgr* settings = GameSettingMgr::getInstance();
    SoundMgr* sounds = SoundMgr::getInstance();

  private:
    // Index of the first log line that startedMusic() has not looked at yet.
    size_t m_read = 0;
};

}  // namespace

TEST_F(SoundMgrTest, EverySoundOfTheGameCanBeHeard) {
    // If the header cannot be opened, the loop reads nothing and the count at the end fails, so a
    // wrong path does not pass unnoticed.
    std::ifstream header(getBuildFolder() + "../../Classes/modules/sound/SoundType.h");
    // Group 1 is the constant's name and group 2 its value, which must be equal. The raw string
    // needs its own delimiter because the pattern itself contains a parenthesis followed by a
    // quote.
    const std::regex constant(R"re(\* (\w+) = "(\w+)")re");
    int count = 0;
    for (std::string line; std::getline(header, line);) {
        std::smatch match;
        if (!std::regex_search(line, match, constant)) continue;
        ++count;
        EXPECT_EQ(match[1], match[2]);
        const int id = sounds->playSfx(match[2]);
        // A negative id means that nothing was played, which is right for SFX_NULL alone.
        EXPECT_EQ(id >= 0, match[2] != SoundConfig::SFX_NULL) << match[2];
        sounds->stopSfx(id);
    }
    // Must be raised with each constant added to the header. It also fails when the declarations
    // change their form and the pattern no longer finds them.
    EXPECT_EQ(count, 121);
}

TEST_F(SoundMgrTest, EachSceneHasItsMusic) {
    scenes->switchSceneTo(SceneMgr::SCENE_LOADING);
    EXPECT_EQ(startedMusic(), "loading.ogg ");
    scenes->switchSceneTo(SceneMgr::SCENE_LOBBY);
    EXPECT_EQ(startedMusic(), "lobby.ogg ");
    scenes->pushSubScene(SceneMgr::SCENE_MALL);
    scenes->popSubScene();
    EXPECT_EQ(startedMusic(), "") << "the shop lies over the lobby";

    // The repeated request must not start the track again, so one "summary.ogg " is expected and
    // not two.
    sounds->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY);
    sounds->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY);
    EXPECT_EQ(startedMusic(), "summary.ogg ");
    EXPECT_EQ(sounds->getBgmSoundType(), "BGM_WIN_SUMMARY");
    sounds->restoreBgm();
    EXPECT_EQ(startedMusic(), "lobby.ogg ");
    // SFX_NULL is the type reported while no special music is set.
    EXPECT_EQ(sounds->getBgmSoundType(), "SFX_NULL");

    // The log is not read between these two switches, so the empty string below covers both: the
    // mini game goes on with the lobby's track, and the next scene ends it without starting
    // another.
    scenes->switchSceneTo(SceneMgr::SCENE_MINI_GAME);
    EXPECT_TRUE(audio.isMusicPlaying());
    scenes->switchSceneTo(SceneMgr::SCENE_ZEUS);
    EXPECT_FALSE(audio.isMusicPlaying());
    EXPECT_EQ(startedMusic(), "");

    // Special music outlasts a sub scene that is opened and closed again, but not a change of the
    // main scene, even when that change is made from within a sub scene.
    sounds->playSpecialBgm(SoundConfig::BGM_INGAME_SPIN);
    scenes->pushSubScene(SceneMgr::SCENE_MALL);
    scenes->popSubScene();
    EXPECT_TRUE(audio.isMusicPlaying());
    scenes->pushSubScene(SceneMgr::SCENE_MALL);
    scenes->switchSceneTo(SceneMgr::SCENE_VIKING);
    EXPECT_FALSE(audio.isMusicPlaying());
}

TEST_F(SoundMgrTest, AnEffectInPlaceOfMusicLoops) {
    sounds->playSpecialBgm(SoundConfig::SFX_WHEEL_WIN);
    EXPECT_EQ(startedMusic(), "wheel_win.ogg ");
    // Names the same file by its path instead of its type. Nothing new may be logged, since that
    // track is already running as looping music.
    sounds->playBgmByFile("base_sound/wheel_win.ogg", true);
    EXPECT_EQ(startedMusic(), "") << "it plays already";
}

TEST_F(SoundMgrTest, TheNextGameInTheProcessHasItsMusicFromTheStart) {
    scenes->switchSceneTo(SceneMgr::SCENE_LOADING);
    EXPECT_EQ(startedMusic(), "loading.ogg ");
    // The scene stays the same while manager and engine are shut down. A manager that still took
    // loading.ogg for the running track would treat the later request as a repeat and start
    // nothing.
    sounds->terminate();
    audio.end();
    sounds->initialize();
    sounds->playDefaultBgm();
    EXPECT_EQ(startedMusic(), "loading.ogg ");
}

TEST_F(SoundMgrTest, TheMusicOfTheSceneReturnsAfterASilence) {
    scenes->switchSceneTo(SceneMgr::SCENE_LOBBY);
    // Silences the scene's own music too, although no special music was begun; restoreBgm() then
    // has to find the track of the current scene again.
    sounds->stopSpecialBgm();
    EXPECT_FALSE(audio.isMusicPlaying());
    sounds->restoreBgm();
    EXPECT_TRUE(audio.isMusicPlaying());
}

TEST_F(SoundMgrTest, ThePlayerSwitchesAllSoundsOffAndOn) {
    engine::Clock::setManual(1'000'000'000);
    scenes->switchSceneTo(SceneMgr::SCENE_LOBBY);
    // A sound that has not been asked for yet has a time of -1.
    EXPECT_EQ(sounds->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_SPIN_END), -1.0);
    const int drum = sounds->playSfx(SoundConfig::SFX_DSA_DRUM);
    EXPECT_TRUE(audio.isEffectPlaying(drum));
    settings->setBool(GameSettingMgrEvent::SETTING_MUSIC, false);
    EXPECT_FALSE(audio.isMusicPlaying() || audio.isEffectPlaying(drum));
    // Refused sounds return -1, yet the request is still noted: 2.5 seconds later the time since
    // SFX_SPIN_END is 2.5.
    EXPECT_EQ(sounds->playSfx(SoundConfig::SFX_SPIN_END), -1);
    EXPECT_EQ(sounds->playSfxByFile("base_sound/click.ogg", false), -1);
    engine::Clock::advance(2.5);
    EXPECT_EQ(sounds->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_SPIN_END), 2.5);

    // A change of scene forgets those times, so the same question gives -1 again.
    scenes->switchSceneTo(SceneMgr::SCENE_GAME);
    EXPECT_EQ(sounds->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_SPIN_END), -1.0);
    EXPECT_FALSE(audio.isMusicPlaying());
    // Throws away what was logged so far, so that the next call reports just the music begun by
    // switching the setting on.
    startedMusic();
    settings->setBool(GameSettingMgrEvent::SETTING_MUSIC, true);
    EXPECT_EQ(startedMusic(), "pearls.ogg ");  // of the theme that ships with the game
}

TEST_F(SoundMgrTest, RememberedEffectsStopByTheirType) {
    // The second argument has the effect remembered under its type. Stopping by type reaches these
    // two, while the third, played without it, goes on until stopAllSfx().
    const int first = sounds->playSfx(SoundConfig::SFX_DSA_DRUM, true);
    const int second = sounds->playSfx(SoundConfig::SFX_DSA_DRUM, true);
    const int other = sounds->playSfx(SoundConfig::SFX_DSA_DRUM);
    sounds->stopSfx(SoundConfig::SFX_DSA_DRUM);
    EXPECT_FALSE(audio.isEffectPlaying(first) || audio.isEffectPlaying(second));
    EXPECT_TRUE(audio.isEffectPlaying(other));
    sounds->stopAllSfx();
    EXPECT_FALSE(audio.isEffectPlaying(other));
}

TEST_F(SoundMgrTest, AThemeSoundsLikeTheBaseGameWhereItHasNoSoundOfItsOwn) {
    std::filesystem::create_directory(folder.path + "theme07_sound");
    // The first of two entries for one type counts, hence clang.ogg and not later.ogg. An empty
    // fileName is an entry too: it keeps the theme silent there instead of falling back to the
    // base sound.
    engine::FileSystem::replaceFile(folder.path + "theme07_sound/SoundConfig.xml",
                                    R"(<sounds><sound soundType="SFX_SPIN_END" fileName="clang.ogg" loop="1"/>
                                       <sound soundType="SFX_SPIN_END" fileName="later.ogg"/>
                                       <sound soundType="SFX_BIG_WIN" fileName=""/></sounds>)");
    files.addSearchRoot(folder.path);
    sounds->loadThemeResConfig(7);
    sounds->loadThemeResConfig(8);  // has none
    // Dereferences the result, so it may be asked for known types only; an unknown type gives
    // null, as the last expectation shows.
    const auto path = [this](const char* type, int resId) { return sounds->getSoundInfo(type, resId)->filePath; };
    EXPECT_EQ(path(SoundConfig::SFX_SPIN_END, 7), "theme07_sound/clang.ogg");
    EXPECT_TRUE(sounds->getSoundInfo(SoundConfig::SFX_SPIN_END, 7)->loop);
    EXPECT_EQ(path(SoundConfig::SFX_BIG_WIN, 7), "");
    EXPECT_EQ(path(SoundConfig::SFX_CLICK_BET, 7), "base_sound/click_bet.ogg");
    EXPECT_EQ(path(SoundConfig::SFX_SPIN_END, 8), "base_sound/reel_stop.ogg");
    EXPECT_EQ(sounds->getSoundInfo("SFX_UNKNOWN", 7), nullptr);
}

TEST_F(SoundMgrTest, ForgetsOldEffectsWhereMemoryIsShort) {
    engine::Clock::setManual(1'000'000'000);
    // Of these 32 effects the first 15 are played again 30 seconds later, which leaves 17 old
    // ones. Going down to 20 takes at least 12 of those 17.
    for (int i = 0; i < 32; ++i) sounds->playSfxByFile("effect" + std::to_string(i) + ".ogg", false);
    engine::Clock::advance(30);
    for (int i = 0; i < 15; ++i) sounds->playSfxByFile("effect" + std::to_string(i) + ".ogg", false);
    const auto countUnloaded = [this] {
        int count = 0;
        for (const auto& line : log.all()) count += line.find("recycle sfx res 2 ") != std::string::npos;
        return count;
    };
    TimerDispatcher::getInstance()->run(SoundMgr::SFX_RES_RECYCLE_INTERVAL);
    EXPECT_EQ(countUnloaded(), 0);
    audio.setEffectsMustBeUnloaded(true);
    TimerDispatcher::getInstance()->run(SoundMgr::SFX_RES_RECYCLE_INTERVAL);
    EXPECT_GE(countUnloaded(), 12);  // down to 20, with those of other tests
    for (int i = 0; i < 15; ++i) {
        // The extension is part of the searched text, so effect1.ogg is not mistaken for
        // effect10.ogg.
        EXPECT_FALSE(log.has("recycle sfx res 2 effect" + std::to_string(i) + ".ogg")) << "was just played";
    }
}

TEST_F(SoundMgrTest, AWindowSoundsWhenItIsUsed) {
    auto window = std::make_unique<Panel>();
    // Advances the clock before the click, so 0 means that the sound was played by this very
    // click, and 1 that the last one was a click earlier.
    const auto click = [&] {
        engine::Clock::advance(1);
        window->dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
        return sounds->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_CLICK_BET);
    };
    engine::Clock::setManual(1'000'000'000);
    EXPECT_TRUE(sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, window.get(), SoundConfig::SFX_CLICK_BET));
    // A second registration for the same event and window is refused and the first sound stays,
    // which the click below confirms.
    EXPECT_FALSE(sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, window.get(), SoundConfig::SFX_CLICK_LINE));
    EXPECT_EQ(click(), 0);
    EXPECT_TRUE(sounds->unRegisterUiSfxEvent(window.get()));
    EXPECT_FALSE(sounds->unRegisterUiSfxEvent(window.get()));
    EXPECT_EQ(click(), 1);
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, window.get(), SoundConfig::SFX_CLICK_BET);
    // Destroying the window takes its registration along, so asking with the old address finds
    // nothing.
    IWindow* gone = window.get();
    window.reset();
    EXPECT_FALSE(sounds->unRegisterUiSfxEvent(gone));
}
