/*
 * Ties a show to the panel whose mask it controls: begin() ends the former show before it takes
 * the new panel, and clips are rewound before they are added again.
 */
#include "modules/in_game/effects/MaskedWinShow.h"

#include "custom_controls/PanelMaskParticle.h"

void MaskedWinShow::begin(PanelMaskParticle& panel, int maskStyle) {
    end();
    m_panel = &panel;
    panel.setMaskStyle(maskStyle);
    startSystems();
}

void MaskedWinShow::showMask(bool visible) {
    if (m_panel) m_panel->setMaskVisible(visible);
}

void MaskedWinShow::addClip(const engine::RefPtr<MovieClipParticle>& clip, const Point& position) {
    clip->reset();
    clip->setPosition(position);
    clip->scheduleUpdate();
    addChild(clip);
}

void MaskedWinShow::addTitle(const engine::RefPtr<MovieClipParticle>& title) {
    addClip(title, getDesignCenter() + Point{0, 30});
}
