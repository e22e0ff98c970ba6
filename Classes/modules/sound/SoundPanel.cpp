/*
 * Once a panel is attached from XML, walks its window tree, the panel itself included, and
 * registers a click sound with SoundMgr for the plain buttons in it. Exclusions count only during
 * that walk, so they must be added before it.
 */
#include "modules/sound/SoundPanel.h"

#include <typeinfo>

#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/controls/TabButton.h"
#include "ui/controls/ToggleButton.h"

bool SoundPanel::postAttachedFromXml() {
    visit(this);
    return true;
}

void SoundPanel::visit(IWindow* window) {
    registerSoundEvent(window);
    for (uint32_t i = 0; i < window->getNumChildren(); ++i) {
        IWindow* child = window->getChild(i);
        if (!m_excluded.count(child->getId())) visit(child);
    }
}

// What is derived from a button brings its own sound.
void SoundPanel::registerSoundEvent(IWindow* window) {
    // typeid gives the exact type; a dynamic_cast would let derived buttons through as well.
    const std::type_info& type = typeid(*window);
    if (type == typeid(Button) || type == typeid(TabButton)) {
        SoundMgr::getInstance()->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, window,
                                                    SoundConfig::SFX_SECOND_CLS_UI_BTN);
    } else if (type == typeid(ToggleButton)) {
        SoundMgr::getInstance()->registerUiSfxEvent(ButtonEvent::BUTTON_CHECKED, window,
                                                    SoundConfig::SFX_SECOND_CLS_UI_BTN);
    }
}
