/*
 * Shows a bonus game's jackpot in a modal window and holds a timeline until the player closes it.
 * The timeline fills and shows the window once the room is uncovered, and adds the fade as its
 * child. From then on m_isShow is the only link between them: close() clears it, and the timeline
 * ends.
 */
#include "modules/in_game/vikingTheme/bonus/PanelVikingMiniGameAward.h"

#include <algorithm>

#include "custom_controls/LabelBMFont.h"
#include "modules/scene/roomCovered.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/TweenTimeLine.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

bool PanelVikingMiniGameAward::initialize() { return attachVikingLayout("PanelVikingMiniGameAward.xml", this); }

bool PanelVikingMiniGameAward::postAttachedFromXml() {
    bind(m_PanelMask, "m_PanelMask");
    bind(m_PanelControl, "m_PanelControl");
    m_PanelControl->bind(m_LbCoins, "m_LbCoins");
    bindRow(m_PanelControl, m_PicJackpot, "m_PicJackpot#0");
    m_LbCoins->setFontName(AWARD_COINS_FONT);
    if (Button* ok = nullptr; bind(ok, "m_PanelControl/m_BtnOk")) onClick(ok, &PanelVikingMiniGameAward::close);
    return true;
}

void PanelVikingMiniGameAward::reset() {
    m_PanelMask->setAlpha(0);
    m_PanelControl->setAlpha(0);
}

void PanelVikingMiniGameAward::show(int64_t coins, int level) {
    m_isShow = true;
    m_LbCoins->setText(formatTranslated("$%s", formatVikingCoins(coins)));
    // Level 1 shows picture 0 and level 4 picture 3. A level below 1 counts as 1; one above 4
    // shows no picture.
    for (int i = 0; i < std::ssize(m_PicJackpot); ++i) m_PicJackpot[i]->setVisible(i == std::max(level, 1) - 1);
    UiSystem::getInstance()->showModalWindow(this);
}

TimeLine* PanelVikingMiniGameAward::createShowPanelATL() {
    auto* show = new TimeLine("ShowPanelATL");
    show->addSubTimeLine(new TweenTimeLine(m_PanelMask, "t=0,a=0.3|t=0.3,a=1"));
    show->addSubTimeLine(new TweenTimeLine(m_PanelControl, "t=0,s=0.3,a=0.3|t=0.3,s=1,a=1"));
    return show;
}

void PanelVikingMiniGameAward::close() {
    UiSystem::getInstance()->closeModalWindow(this);
    m_isShow = false;
}

bool ShowBonusGameAwardATL::onInternalUpdate(float /*dt*/) {
    auto* panel = PanelVikingMiniGameAward::getInstance();
    // Once the window is open, each update only asks whether it still is; false ends the timeline.
    if (m_isOpened) return panel->isShow();
    m_isOpened = !isRoomCovered();
    if (!m_isOpened) return true;
    // Clears both alphas before the window is shown, so that it doesn't appear at full strength
    // ahead of the fade.
    panel->reset();
    panel->show(m_coins, m_level);
    addSubTimeLine(panel->createShowPanelATL());
    return true;
}
