/*
 * Turns sound types and file paths into calls to the audio engine, under the player's one music
 * setting. A type is looked up in the config of the current theme, which falls back to the base
 * game's, and the file it names is then located on disk. Scene changes choose the background
 * music, whose path and loop flag are remembered so that it can start again when the setting is
 * turned on. A timer unloads effects that have gone unused, and windows can be tied to a sound
 * that plays on one of their events. Configs must be loaded, the base first, before a sound can be
 * found by type.
 */
#include "modules/sound/SoundMgr.h"

#include "engine/audio/AudioEngine.h"
#include "engine/base/Clock.h"
#include "engine/base/Missing.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "platform/ISystemUtil.h"
#include "platform/IUiInterface.h"
#include "platform/LogUtil.h"
#include "ui/IWindow.h"
#include "utils/OnlyOne.h"

using engine::AudioEngine;

namespace {

// Where the audio engine finds a sound: below the search roots, or, when packages can't be one, in the external folder.
std::string locate(const std::string& path) {
    // These two folders keep their relative path on every platform. Without patch support,
    // theme07_sound/a would become the external folder's path followed by theme07_sound/a.
    const bool isShipped = path.starts_with("base_sound") || path.starts_with("theme34_sound");
    if (path.empty() || isShipped || ISystemUtil::getInstance()->isSoundPatchSupported()) return path;
    return ISystemUtil::getInstance()->getExternalFileDir() + path;
}

}  // namespace

SoundMgr* SoundMgr::getInstance() { return onlyOne<SoundMgr>(); }

SoundMgr::~SoundMgr() { AudioEngine::getInstance().end(); }

bool SoundMgr::initialize() {
    AudioEngine::getInstance().setMusicVolume(1.0f);
    AudioEngine::getInstance().setEffectsVolume(0.6f);
    m_configs.clear();  // the themes' lean on the base's
    if (!readConfigFromFile(0, nullptr)) return false;
    // Comes after the base config, which it takes as its parent. Its result isn't looked at: only
    // a missing base config makes initialize() fail.
    loadThemeResConfig(SHIPPED_RES_ID);
    m_musicOn = GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_MUSIC);
    // With no scene remembered, the next transition counts as a change and starts that scene's
    // music.
    m_sceneId = SceneMgr::SCENE_NONE;
    m_isPlayingBgm = m_isPlayingSpecialBgm = false;  // the game before this one ended with its music
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this, &SoundMgr::onSceneChanged);
    GameSettingMgr::getInstance()->registerEvent(GameSettingMgrEvent::GAME_SETTING_CHANGED, this,
                                                 &SoundMgr::onSettingChanged);
    m_recycleTimer =
        TimerDispatcher::getInstance()->scheduleTimerFunction(this, &SoundMgr::onRecycle, SFX_RES_RECYCLE_INTERVAL);
    return true;
}

// Ends only the recycling; the audio engine runs on until the destructor.
void SoundMgr::terminate() { TimerDispatcher::getInstance()->unScheduleTimerFunction(m_recycleTimer); }

bool SoundMgr::readConfigFromFile(int32_t resId, const SoundConfig* parent) {
    const std::string path = SoundConfig::getFolder(resId) + "SoundConfig.xml";
    const auto text = engine::FileSystem::getInstance().readText(path);
    if (!text) {
        LogUtil::getInstance()->debug("load sound config file failed");
        return false;
    }
    // Parsed into a local config first, so a file that can't be read or parsed leaves the known
    // one as it was.
    SoundConfig config(resId, parent);
    if (!config.fromXml(engine::XmlDocument(*text, path).getRoot())) return false;
    // A config that is already there is overwritten in place. The themes hold a bare pointer to
    // the base's config, which would dangle if a reload replaced the object.
    auto& known = m_configs[resId];
    if (!known) known = std::make_unique<SoundConfig>(resId, parent);
    *known = std::move(config);
    return true;
}

// Does nothing until the base config is loaded. The base itself, id 0, gets no parent, which is
// what ends the fallback in SoundConfig::getSoundInfo.
void SoundMgr::loadThemeResConfig(int32_t resId) {
    const auto base = m_configs.find(0);
    if (base != m_configs.end()) readConfigFromFile(resId, resId == 0 ? nullptr : base->second.get());
}

const SoundConfig::SOUND_INFO_tag* SoundMgr::getSoundInfo(const std::string& type) const {
    const auto* info =
        getSoundInfo(type, HandlerLobby::getInstance()->getThemeResId(Whereabouts::getInstance()->getThemeId()));
    // SFX_NULL means no sound on purpose, so only other types are logged as missing.
    if (!info && type != SoundConfig::SFX_NULL) engine::logMissing("sound", type);
    return info;
}

// Falls back twice: a resource id without a config uses the base's, and a type that a theme's
// config lacks is sought in its parent.
const SoundConfig::SOUND_INFO_tag* SoundMgr::getSoundInfo(const std::string& type, int32_t resId) const {
    auto found = m_configs.find(resId);
    if (found == m_configs.end()) found = m_configs.find(0);
    return found == m_configs.end() ? nullptr : found->second->getSoundInfo(type);
}

int SoundMgr::playSfx(const std::string& type, bool remember) {
    // Noted before the setting is checked, so getTimeSinceLastTimePlaySfx() counts from the last
    // request, heard or not.
    m_lastPlayTimes[type] = engine::Clock::nowMicroseconds();
    if (!m_musicOn) return -1;
    const auto* info = getSoundInfo(type);
    if (!info) return -1;
    LogUtil::getInstance()->debug("sound %s %s loop %d", type.c_str(), info->filePath.c_str(), info->loop);
    const int id = playEffect(info->filePath, info->loop);
    // A type can be remembered several times over, once for each effect started; stopSfx(type)
    // then stops them all.
    if (remember && id >= 0) m_playingSfx.emplace(type, id);
    return id;
}

int SoundMgr::playSfxByFile(const std::string& path, bool loop) { return m_musicOn ? playEffect(path, loop) : -1; }

int SoundMgr::playEffect(const std::string& path, bool loop) {
    if (path.empty()) return -1;
    LogUtil::getInstance()->debug("sound %s", path.c_str());
    const int id = AudioEngine::getInstance().playEffect(locate(path), loop);
    // Kept under the path as given, not as located; onRecycle() locates it again to unload the
    // same file.
    m_loadedEffects[path] = engine::Clock::nowMicroseconds();
    return id;
}

void SoundMgr::stopSfx(int id) { AudioEngine::getInstance().stopEffect(id); }

void SoundMgr::stopSfx(const std::string& type) {
    const auto [begin, end] = m_playingSfx.equal_range(type);
    for (auto playing = begin; playing != end; ++playing) {
        LogUtil::getInstance()->debug("SoundMgr::stopSfx sound eSoundType =%s", type.c_str());
        stopSfx(playing->second);
    }
    m_playingSfx.erase(begin, end);
}

void SoundMgr::stopAllSfx() {
    m_playingSfx.clear();
    m_lastPlayTimes.clear();
    AudioEngine::getInstance().stopAllEffects();
}

void SoundMgr::playBgmByFile(const std::string& path, bool loop) {
    m_bgmSoundType = SoundConfig::SFX_NULL;
    // The same file with the same loop flag plays on instead of starting over, for instance when
    // two scenes share their music.
    if (m_isPlayingBgm && path == m_bgmPath && loop == m_bgmLoop) return;
    stopBgm();
    m_bgmPath = path;
    m_bgmLoop = loop;
    playBgm();
}

void SoundMgr::playSpecialBgm(const std::string& type) {
    m_bgmSoundType = type;
    const auto* info = getSoundInfo(type);
    // An unknown type gives an empty path, which playBgm() refuses to start.
    const std::string path = info ? info->filePath : "";
    // An effect that stands in for music lasts as long as what it goes with.
    const bool loop = !info || info->loop || !info->isBgm;
    if (m_isPlayingSpecialBgm && path == m_bgmPath && loop == m_bgmLoop) return;
    m_bgmPath = path;
    m_bgmLoop = loop;
    playBgm();
    m_isPlayingSpecialBgm = true;
}

// Starts what m_bgmPath and m_bgmLoop hold. The callers set these even while the setting is off,
// so that onSettingChanged() needs only this call to bring the music back.
void SoundMgr::playBgm() {
    if (!m_musicOn || m_bgmPath.empty()) return;
    LogUtil::getInstance()->debug("play bgm %s", m_bgmPath.c_str());
    AudioEngine::getInstance().playMusic(locate(m_bgmPath), m_bgmLoop);
    m_isPlayingBgm = true;
}

// Leaves the path and loop flag in place for a later playBgm(). Clearing the flag lets
// playBgmByFile() start the same file again.
void SoundMgr::stopBgm() {
    AudioEngine::getInstance().stopMusic();
    m_isPlayingBgm = false;
}

void SoundMgr::stopSpecialBgm() {
    stopBgm();
    m_isPlayingSpecialBgm = false;
}

void SoundMgr::playDefaultBgm() {
    // Cleared so that a later playSpecialBgm() isn't taken for one that is still playing.
    m_isPlayingSpecialBgm = false;
    const auto play = [this](const char* type) {
        const auto* info = getSoundInfo(type);
        playBgmByFile(info ? info->filePath : "", !info || info->loop);
    };
    switch (SceneMgr::getInstance()->getCurrSceneId()) {
        case SceneMgr::SCENE_LOADING:
            return play(SoundConfig::BGM_LOADING);
        case SceneMgr::SCENE_LOBBY:
            return play(SoundConfig::BGM_LOBBY);
        case SceneMgr::SCENE_GAME:
            return play(SoundConfig::BGM_INGAME_IDDLE);
        case SceneMgr::SCENE_MINI_GAME:  // its script chooses
            // Only the type is reset here; the music itself isn't touched.
            m_bgmSoundType = SoundConfig::SFX_NULL;
            return;
        default:
            return playBgmByFile("", true);
    }
}

double SoundMgr::getTimeSinceLastTimePlaySfx(const std::string& type) const {
    const auto found = m_lastPlayTimes.find(type);
    if (found == m_lastPlayTimes.end()) return -1.0;
    // Microseconds to seconds: a difference of 2500000 gives 2.5.
    return static_cast<double>(engine::Clock::nowMicroseconds() - found->second) / 1e6;
}

// Icons 6 to 10 map to the five sounds in order, so 7 gives SFX_WIN_HIGH_CARD_2. The rest give
// SFX_NULL, which plays nothing unless a config names a file for it.
const char* SoundMgr::getHighrateSfx(int icon) {
    switch (icon) {
        case 6:
            return SoundConfig::SFX_WIN_HIGH_CARD_1;
        case 7:
            return SoundConfig::SFX_WIN_HIGH_CARD_2;
        case 8:
            return SoundConfig::SFX_WIN_HIGH_CARD_3;
        case 9:
            return SoundConfig::SFX_WIN_HIGH_CARD_4;
        case 10:
            return SoundConfig::SFX_WIN_HIGH_CARD_5;
        default:
            return SoundConfig::SFX_NULL;
    }
}

void SoundMgr::onSceneChanged(SceneMgrEvent& event) {
    LogUtil::getInstance()->debug("SoundMgr::SCENE_TRANSITION_END");
    // Cleared at every transition, the one into the shop included.
    m_lastPlayTimes.clear();
    // The shop opens anywhere, and what plays there plays on.
    if (event.sceneId == SceneMgr::SCENE_MALL || event.sceneId == m_sceneId) return;
    // The shop is never stored here, so coming back from it to the same scene is no change and
    // doesn't restart the music.
    m_sceneId = event.sceneId;
    playDefaultBgm();
}

void SoundMgr::onSettingChanged(GameSettingMgrEvent& event) {
    if (event.setting != GameSettingMgrEvent::SETTING_MUSIC) return;
    const bool musicOn = GameSettingMgr::getInstance()->getBool(event.setting);
    // Without a real change nothing may happen, or music that is playing would be started again.
    if (musicOn == m_musicOn) return;
    m_musicOn = musicOn;
    if (musicOn) {
        playBgm();
    } else {
        stopBgm();
        m_playingSfx.clear();
        // Called directly rather than through stopAllSfx(), which would also forget the times of
        // the last requests.
        AudioEngine::getInstance().stopAllEffects();
    }
}

void SoundMgr::onRecycle(const TimerDispatcher::TIMER_INFO* /*info*/) {
    if (!AudioEngine::getInstance().mustEffectsBeUnloaded()) return;
    auto* log = LogUtil::getInstance();
    log->debug("recycle sfx res %d", 1);
    // Recycling begins at 30 loaded files and goes down to 20 at the lowest. With 35 files at most
    // 15 are unloaded, in the order of their paths, and those played within the last 20 seconds
    // stay.
    if (m_loadedEffects.size() < NUM_EFFECTS_TO_RECYCLE) return;
    const int64_t now = engine::Clock::nowMicroseconds();
    for (auto effect = m_loadedEffects.begin();
         effect != m_loadedEffects.end() && m_loadedEffects.size() > NUM_EFFECTS_TO_KEEP;) {
        if (now - effect->second > static_cast<int64_t>(MAX_SFX_LIVE_TIME * 1e6)) {
            log->debug("recycle sfx res %d %s", 2, effect->first.c_str());
            AudioEngine::getInstance().unloadEffect(locate(effect->first));
            // erase returns the next entry, so only the other branch advances the iterator.
            effect = m_loadedEffects.erase(effect);
        } else {
            log->debug("recycle sfx res %d", 3);
            ++effect;
        }
    }
    log->debug("recycle sfx res %d", 4);
}

bool SoundMgr::registerUiSfxEvent(const std::string& eventId, IWindow* window, const std::string& type) {
    // The window is the key, so a second registration for it fails and leaves the first sound in
    // place.
    if (!window || !m_uiSfx.emplace(window, UiSfx{eventId, type}).second) return false;
    window->registerEvent(eventId, this, &SoundMgr::onUiEvent);
    // Drops the entry with the window; otherwise the map would keep a dangling pointer, and a new
    // window at the same address couldn't register.
    window->registerEvent(WindowEvent::WINDOW_DESTROYED, this, &SoundMgr::onWindowDestroyed);
    return true;
}

bool SoundMgr::unRegisterUiSfxEvent(IWindow* window) {
    const auto found = m_uiSfx.find(window);
    if (found == m_uiSfx.end()) return false;
    // The event to leave is the one stored at registration, so the caller needn't name it; the
    // entry must outlive this call.
    window->unregisterEvent(found->second.eventId, this, &SoundMgr::onUiEvent);
    window->unregisterEvent(WindowEvent::WINDOW_DESTROYED, this, &SoundMgr::onWindowDestroyed);
    m_uiSfx.erase(found);
    return true;
}

void SoundMgr::onUiEvent(IEvent& event) {
    auto* window = dynamic_cast<IWindow*>(event.getEventDispatcher());
    if (!window) return ASSERT_ERROR();
    const auto found = m_uiSfx.find(window);
    if (found != m_uiSfx.end()) playSfx(std::string(found->second.type));
}

// The window is on its way out, and nothing but its address is needed, as the key to erase.
void SoundMgr::onWindowDestroyed(IEvent& event) { m_uiSfx.erase(static_cast<IWindow*>(event.getEventDispatcher())); }
