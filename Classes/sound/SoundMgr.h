#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "events/IEventDispatcher.h"
#include "events/LivePtr.h"
#include "sound/SoundConfig.h"

class IWindow;

// Music and effects by what they are for: playSfx(SoundConfig::SFX_CLICK_SPIN). Each scene has its music, each theme
// its own sounds.
class SoundMgr : public IEventDispatcher {
  public:
    static constexpr float SFX_RES_RECYCLE_INTERVAL = 60;
    static constexpr float MAX_SFX_LIVE_TIME = 20;

    static SoundMgr* getInstance();
    ~SoundMgr() override;

    bool initialize();
    void terminate() {}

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
    int32_t getCurrThemeId() const;

    // The window sounds like this whenever it raises the event. One sound a window.
    bool registerUiSfxEvent(const std::string& eventId, IWindow* window, const std::string& type);
    bool unRegisterUiSfxEvent(IWindow* window);

  private:
    void onUiEvent(IEvent& event);
    void onWindowDestroyed(IEvent& event);

    std::string m_bgmSoundType = SoundConfig::SFX_NULL;
    struct UiSfx {
        std::string eventId;
        std::string type;
    };
    std::map<IWindow*, UiSfx> m_uiSfx;
};
