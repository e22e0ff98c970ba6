#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "events/IEventDispatcher.h"
#include "events/LivePtr.h"
#include "modules/sound/SoundConfig.h"
#include "utils/TimerDispatcher.h"

class GameSettingMgrEvent;
class IWindow;
class SceneMgrEvent;

// Music and effects by what they are for: playSfx(SoundConfig::SFX_CLICK_SPIN). Each scene has its music, each theme
// its own sounds.
class SoundMgr : public IEventDispatcher {
  public:
    static constexpr float SFX_RES_RECYCLE_INTERVAL = 60;
    static constexpr float MAX_SFX_LIVE_TIME = 20;

    static SoundMgr* getInstance();
    ~SoundMgr() override;

    bool initialize();
    void terminate();

    // An id to stop it by, or -1. With `remember` it can be stopped by its type as well.
    int playSfx(const std::string& type, bool remember = false);
    int playSfxByFile(const std::string& path, bool loop);
    void stopSfx(int id);
    void stopSfx(const std::string& type);
    void stopAllSfx();

    void playBgmByFile(const std::string& path, bool loop);
    void playSpecialBgm(const std::string& type);  // over the scene's own
    void stopBgm();
    void stopSpecialBgm();
    void playDefaultBgm();  // the scene's own
    void restoreBgm() { playDefaultBgm(); }
    const std::string& getBgmSoundType() const { return m_bgmSoundType; }

    // In seconds; -1 when it was not asked for since the scene began.
    double getTimeSinceLastTimePlaySfx(const std::string& type) const;
    static const char* getHighrateSfx(int icon);
    const SoundConfig::SOUND_INFO_tag* getSoundInfo(const std::string& type) const;
    const SoundConfig::SOUND_INFO_tag* getSoundInfo(const std::string& type, int32_t resId) const;
    void loadThemeResConfig(int32_t resId);

    // The window sounds like this whenever it raises the event. One sound a window.
    bool registerUiSfxEvent(const std::string& eventId, IWindow* window, const std::string& type);
    bool unRegisterUiSfxEvent(IWindow* window);

  private:
    static constexpr int SHIPPED_RES_ID = 34;
    static constexpr size_t NUM_EFFECTS_TO_RECYCLE = 30;
    static constexpr size_t NUM_EFFECTS_TO_KEEP = 20;

    bool readConfigFromFile(int32_t resId, const SoundConfig* parent);
    int playEffect(const std::string& path, bool loop);
    void playBgm();
    void onSceneChanged(SceneMgrEvent& event);
    void onSettingChanged(GameSettingMgrEvent& event);
    void onRecycle(const TimerDispatcher::TIMER_INFO* info);
    void onUiEvent(IEvent& event);
    void onWindowDestroyed(IEvent& event);

    int m_recycleTimer = 0;
    std::map<int32_t, std::unique_ptr<SoundConfig>> m_configs;  // by resource id
    bool m_musicOn = true;                                      // the player's setting, for effects as well
    int m_sceneId = 0;                                          // the shop aside
    std::string m_bgmPath;
    bool m_bgmLoop = true;
    std::string m_bgmSoundType = SoundConfig::SFX_NULL;
    bool m_isPlayingBgm = false;
    bool m_isPlayingSpecialBgm = false;
    std::multimap<std::string, int> m_playingSfx;    // the remembered ones, by type
    std::map<std::string, int64_t> m_lastPlayTimes;  // of the types since the scene began, in microseconds
    std::map<std::string, int64_t> m_loadedEffects;  // when each file was last played
    struct UiSfx {
        std::string eventId;
        std::string type;
    };
    std::map<IWindow*, UiSfx> m_uiSfx;
};
