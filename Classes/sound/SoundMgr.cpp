/*
 * Ties a sound to an event of a window. Registering stores the event id and sound type under the
 * window in m_uiSfx, and listens for that event and for the window's destruction. When the event
 * comes, the window is looked up and its sound played by type. Unregistering or destruction
 * removes the entry, so the map keeps no pointer to a destroyed window.
 */
#include "sound/SoundMgr.h"

#include "platform/IUiInterface.h"
#include "ui/IWindow.h"
#include "utils/OnlyOne.h"

SoundMgr* SoundMgr::getInstance() { return onlyOne<SoundMgr>(); }

SoundMgr::~SoundMgr() = default;

int SoundMgr::playSfx(const std::string& type, bool /*remember*/) {
    const auto* info = getSoundInfo(type);
    return info ? playSfxByFile(info->filePath, info->loop) : -1;
}

// Nothing is known by type before a configuration is read.
const SoundConfig::SOUND_INFO_tag* SoundMgr::getSoundInfo(const std::string& /*type*/) const { return nullptr; }

bool SoundMgr::registerUiSfxEvent(const std::string& eventId, IWindow* window, const std::string& type) {
    // emplace leaves an existing entry alone, so a second registration returns false and the first
    // sound stays.
    if (!window || !m_uiSfx.emplace(window, UiSfx{eventId, type}).second) return false;
    window->registerEvent(eventId, this, &SoundMgr::onUiEvent);
    window->registerEvent(WindowEvent::WINDOW_DESTROYED, this, &SoundMgr::onWindowDestroyed);
    return true;
}

bool SoundMgr::unRegisterUiSfxEvent(IWindow* window) {
    const auto found = m_uiSfx.find(window);
    if (found == m_uiSfx.end()) return false;
    // The entry still has the event id that is needed here, so it is erased only after both calls.
    window->unregisterEvent(found->second.eventId, this, &SoundMgr::onUiEvent);
    window->unregisterEvent(WindowEvent::WINDOW_DESTROYED, this, &SoundMgr::onWindowDestroyed);
    m_uiSfx.erase(found);
    return true;
}

void SoundMgr::onUiEvent(IEvent& event) {
    auto* window = dynamic_cast<IWindow*>(event.getEventDispatcher());
    if (!window) return ASSERT_ERROR();
    const auto found = m_uiSfx.find(window);
    // Plays from a copy of the type, which stays valid even if the entry is erased meanwhile.
    if (found != m_uiSfx.end()) playSfx(std::string(found->second.type));
}

// The pointer serves only as a key; nothing is asked of a window that is being destroyed.
void SoundMgr::onWindowDestroyed(IEvent& event) { m_uiSfx.erase(static_cast<IWindow*>(event.getEventDispatcher())); }
