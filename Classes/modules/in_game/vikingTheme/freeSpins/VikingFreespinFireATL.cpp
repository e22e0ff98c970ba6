/*
 * Keeps a fire burning during the free spins, with a counter of the spins left and a bet multiple
 * beside it. News comes in through updateFreeSpinInfo(), which stores it in m_info and starts both
 * displays afresh from there. The update of the fire returns true throughout, so it burns until
 * something else stops or aborts it, and either way hides the multiple.
 */
#include "modules/in_game/vikingTheme/freeSpins/VikingFreespinFireATL.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/vikingTheme/VikingFreespinBetFireATL.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/sound/SoundMgr.h"

void FreeSpinTimeActATL::onStart() {
    auto* jump = new WatchedTween(m_info.label, "t=0,s=0.1,|t=0.25,s=0.4|t=0.35,s=0.5");
    jump->whenStarted = [this] {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_VIKING_FREESPIN_TIME_CHANGE);
        // The number changes while the label is at its smallest, so the new one seems to jump up.
        m_info.label->setInt(m_info.left);
        m_info.label->setScale(0.1f);
    };
    jump->setWhenOver([this] { m_info.label->setScale(0.5f); });
    addSubTimeLine(jump);
}

VikingFreespinFireATL* VikingFreespinFireATL::createATL(const INFO_tag& info, const std::string& name) {
    return new VikingFreespinFireATL(info, name);
}

void VikingFreespinFireATL::onStart() {
    // Made transparent before it is visible, so that an old number doesn't flash up.
    m_info.multipleLabel->setAlpha(0);
    m_info.multipleLabel->setVisible(true);
    addSubTimeLine(
        createClipATL("FreeSpinFireATL", {.file = "movie_clips/free_spin_02.xml",
                                          .window = m_info.fireWindow,
                                          .offset = {0, 23},
                                          .loops = VikingClip::ENDLESS,
                                          .flags = IWindow::NODE_LAYER_FLAG_BACK | IWindow::NODE_LAYER_UPDATE_POSITION |
                                                   IWindow::NODE_LAYER_LISTEN_UPDATE}));
    // A count of 0 isn't shown at the start, but updateFreeSpinInfo() has no such test: going from
    // 1 spin left to 0 still makes the counter jump.
    if (m_info.left > 0) showCounter();
    if (m_info.multiple > 0) showMultiple();
}

void VikingFreespinFireATL::updateFreeSpinInfo(int multiple, int spinsLeft, int spinsTotal, int schemeIndex,
                                               int multipleIndex) {
    // The multiple alone doesn't count as news: with 5 of 10 spins left before and after, a change
    // from 2 to 3 is passed over until the counts move.
    if (spinsLeft == m_info.left && spinsTotal == m_info.total) return;
    m_info.multiple = multiple;
    m_info.left = spinsLeft;
    m_info.total = spinsTotal;
    m_info.schemeIndex = schemeIndex;
    m_info.multipleIndex = multipleIndex;
    showCounter();
    showMultiple();
}

void VikingFreespinFireATL::showCounter() {
    // The old jump goes first, so that two of them don't pull at the scale of one label.
    removeSubTimeLine(m_counter.get());
    m_counter = addAfter(
        this, nullptr, new FreeSpinTimeActATL({m_info.left, m_info.total, m_info.counterLabel}, "FreeSpinTimeActATL"));
}

void VikingFreespinFireATL::showMultiple() {
    removeSubTimeLine(m_betFire.get());
    const VikingFreespinBetFireATL::INFO_tag info{m_info.betFireWindow, m_info.multipleLabel, m_info.multiple,
                                                  m_info.schemeIndex, m_info.multipleIndex};
    m_betFire = addAfter(this, nullptr, VikingFreespinBetFireATL::createATL(info, "VikingFreespinBetFireATL"));
}

void VikingFreespinFireATL::hideMultiple() {
    m_info.multipleLabel->setAlpha(0);
    m_info.multipleLabel->setVisible(false);
}
