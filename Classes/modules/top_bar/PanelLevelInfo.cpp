/*
 * Fills a small panel with the limits and rewards of the player's level, and slides it out and
 * back. Role events refill the labels through setRoleLevelInfo, whether or not the panel shows.
 * slideOut moves it between two positions derived from the layout and sets a timer to slide it
 * back after three seconds; close hides it at once.
 */
#include "modules/top_bar/PanelLevelInfo.h"

#include "modules/role/HandlerRole.h"
#include "ui/Actions.h"
#include "ui/controls/Label.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Saturated.h"

static const bool registered = registerWindow<PanelLevelInfo, PanelParser>("PanelLevelInfo");

const uint32_t PanelLevelInfo::PANEL_SHOWING_ACT_ID = ActionMgr::getInstance()->genId();

bool PanelLevelInfo::postAttachedFromXml() {
    bind(m_LbMaxBet, "m_Panel3/m_LbMaxBet");
    bind(m_LbSpecialBonus, "m_Panel3/m_LbSpecialBonus;");
    bind(m_LbMegaBonusUpto, "m_Panel3/m_LbMegaBonusUpto");
    bind(m_LbLevelupReward, "m_Panel3/m_LbLevelupReward");
    bind(m_LbRequiredExperience, "m_Panel3/m_LbRequiredExperience");
    m_shownPosition = getPosition();
    // isShowing tests y > 0: from y 70 and with a height of 200, the panel goes to -235.
    m_hiddenPosition = m_shownPosition - Point{0, getSize().height + 105};
    auto* role = HandlerRole::getInstance();
    role->registerEvent(HandlerRoleEvent::UPDATE_ROLE_LEVEL_INFO, this, &PanelLevelInfo::setRoleLevelInfo);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_EXP_UPDATE, this, &PanelLevelInfo::setRoleLevelInfo);
    setRoleLevelInfo();
    close();
    return true;
}

void PanelLevelInfo::setRoleLevelInfo() {
    const auto* role = HandlerRole::getInstance();
    const auto& info = role->getRoleLevelInfo();
    // The last value is the experience that this level alone takes: 5000 less 3000 gives 2000.
    const std::pair<Label*, int64_t> values[] = {
        {m_LbMaxBet, info.maxBet},
        {m_LbSpecialBonus, info.specialBonus},
        {m_LbMegaBonusUpto, info.megaBonusUpto},
        {m_LbLevelupReward, info.levelupReward},
        {m_LbRequiredExperience, saturatedDifference(role->getMaxExp(), role->getPreMaxExp())},
    };
    for (const auto& [label, value] : values) {
        if (label) label->setText(CoinsUtil::formatMoney(value, 2, 2, 0, true, false, 2));
    }
}

void PanelLevelInfo::slideOut(bool show) {
    auto* actions = ActionMgr::getInstance();
    // Dropping calls during a slide lets each slide start from a fixed end.
    if (show == isShowing() || actions->isActionRunning(PANEL_SHOWING_ACT_ID)) return;
    auto* slide = new ActionMoveTo(this, show ? m_hiddenPosition : m_shownPosition,
                                   show ? m_shownPosition : m_hiddenPosition, 0.5f, PANEL_SHOWING_ACT_ID);
    slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, show ? TweenUtil::EASE_OUT : TweenUtil::EASE_IN);
    actions->runAction(slide, true);
    auto* system = UiSystem::getInstance();
    // A new slide replaces the old timer, so a panel closed by hand and reopened gets its full
    // time.
    system->unscheduleUpdate(this, &PanelLevelInfo::onTimeOver);
    if (show) system->scheduleUpdateOnce(3, this, &PanelLevelInfo::onTimeOver);
}

void PanelLevelInfo::close() {
    // Else a running slide would carry the panel on. The timer may stay: it finds the panel hidden
    // and does nothing.
    ActionMgr::getInstance()->removeActionById(PANEL_SHOWING_ACT_ID);
    setPosition(m_hiddenPosition);
}
