#include "modules/in_game/windows/PanelPayTable.h"

#include <algorithm>
#include <cmath>

#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelAwardInfo.h"
#include "modules/in_game/windows/PanelLineInfo.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPayTable, PanelParser>("PanelPayTable");

bool PanelPayTable::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bind(m_PanelJackpot, "m_PanelJackpot");
    bind(m_LbDes, "m_PanelJackpot/m_PanelContent/m_LbDes");
    if (bind(m_PanelAwardInfo, "m_PanelAwardInfo")) {
        m_pageSize = m_PanelAwardInfo->getSize();
        m_wheelCenter = {getSize().width / 2, m_PanelAwardInfo->getPosition().y + m_pageSize.height / 2};
    }
    bind(m_PanelLineInfo, "m_PanelLineInfo");
    if (bind(m_BtnClose, "m_BtnClose")) CoordinateUtil::adjustPosition(m_BtnClose, -1, 0);
    onClick(m_BtnClose, &PanelPayTable::close);
    m_pages[0] = m_PanelJackpot;
    m_pages[1] = m_PanelAwardInfo;
    m_pages[2] = m_PanelLineInfo;

    fillPages();
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this,
                                               &PanelPayTable::changedGameTheme);
    HandlerAgeOfSteam::getInstance()->registerEvent(HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME, this,
                                                    &PanelPayTable::changedGameTheme);
    return true;
}

void PanelPayTable::show() {
    stopTurning();
    m_touching = false;
    turnTo(PAGE_STEP * FIRST_PAGE);
    UiSystem::getInstance()->showModalWindow(this);
}

void PanelPayTable::close() {
    stopTurning();
    UiSystem::getInstance()->closeModalWindow(this);
}

bool PanelPayTable::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

// --- What it says

void PanelPayTable::changedGameTheme(IEvent& /*event*/) { fillPages(); }

void PanelPayTable::fillPages() {
    stopTurning();
    turnTo(PAGE_STEP * FIRST_PAGE);
    updateJackPotInfo();
    updateAwardRuleInfo();
    if (m_PanelLineInfo) m_PanelLineInfo->updateLinesInfo(HandlerTheme::getInstance()->getMaxLines());
}

void PanelPayTable::updateJackPotInfo() {
    const auto& config = HandlerTheme::getInstance()->getSpecialIconConfig();
    if (m_PanelJackpot) m_PanelJackpot->setVisible(config.jackpotIconCount >= 1);
    if (!m_LbDes) return;
    std::string text;
    if (!HandlerJackpot::getInstance()->isOpenJackpotNewRule()) {
        text = formatTranslated("Roll %d JACKPOTS on any payline and  you'll win %d%% of the JACKPOT pool!",
                                config.jackpotIconCount, config.jackpotSharePermille / 10);
    } else if (HandlerTheme::getInstance()->getCurrThemeId() == GameDefine::THEME_AGE_OF_STEAM) {
        text = locateGetTranslation(
            "Win the entire Jackpot prize pool when you land 5 Jackpot Symbols on an active payline!");
    } else {
        text = formatTranslated(
            "Win %s times what you bet when you get %d Jackpot symbols on one payline! If your payout exceeds the "
            "jackpot, you'll get the entire jackpot!",
            CoinsUtil::formatMoney(config.jackpotBetMultiple * 100, 2, 2, 0, true, false, 2), config.jackpotIconCount);
    }
    m_LbDes->setText(text);
}

void PanelPayTable::updateAwardRuleInfo() {
    if (!m_PanelAwardInfo) return;
    const auto* theme = HandlerTheme::getInstance();
    PanelAwardInfo::AWARD_RULE_INFO_tag info;
    info.themeId = theme->getCurrThemeId();
    info.minBonusIcons = theme->getMinBonusIconCount();
    info.minScatterIcons = theme->getMinScatterIconCount();
    for (const auto& icon : theme->getIconInfo()) info.icons.push_back({icon.iconId, icon.pays});
    m_PanelAwardInfo->setAwardRule(info);
}

// --- The wheel

void PanelPayTable::turnTo(float angle) {
    m_angle = angle;
    for (int i = 0; i < NUM_PAGES; ++i) {
        const float turned = static_cast<float>(i) * PAGE_STEP - angle;
        if (!m_pages[i]) continue;
        m_pages[i]->setPosition(RADIUS * std::sin(turned) + m_wheelCenter.x - m_pageSize.width / 2,
                                RADIUS * (1 - std::cos(turned)) + m_wheelCenter.y - m_pageSize.height / 2);
    }
}

void PanelPayTable::stopTurning() {
    m_speed = 0;
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelPayTable::onUpdate);
}

void PanelPayTable::onPostTouchBegin(const Point& point, IWindow* /*touched*/) {
    stopTurning();
    m_touching = true;
    m_touchPoint = point;
    m_touchAngle = m_angle;
}

void PanelPayTable::onPostTouchMove(const Point& point, IWindow* /*touched*/) {
    if (!m_touching) return;
    constexpr float BEYOND = 0.4f * PAGE_STEP;
    const float moved = std::clamp((point.x - m_touchPoint.x) / RADIUS, -1.0f, 1.0f);
    m_touchPoint = point;
    turnTo(std::clamp(m_angle - std::asin(moved), -BEYOND, PAGE_STEP * (NUM_PAGES - 1) + BEYOND));
}

// Released, it goes on to the next page, or back to the one before when it was dragged that way.
void PanelPayTable::onPostTouchEnd(const Point& /*point*/, IWindow* /*touched*/) {
    if (!m_touching) return;
    m_touching = false;
    const float last = PAGE_STEP * (NUM_PAGES - 1);
    const float page = std::floor(m_angle / PAGE_STEP + 0.001f);  // the lower one of the two that it is between
    m_speed = 2 * PAGE_STEP;
    if (m_angle < 0) {
        m_targetAngle = 0;
    } else if (m_angle >= last) {
        m_targetAngle = last;
        m_speed = -m_speed;
    } else if (m_angle - m_touchAngle < -0.1f * PAGE_STEP) {
        m_targetAngle = page * PAGE_STEP;
        m_speed = -m_speed;
    } else {
        m_targetAngle = (page + 1) * PAGE_STEP;
    }
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelPayTable::onUpdate);
}

void PanelPayTable::onUpdate(SystemEvent& event) {
    const float angle = m_angle + m_speed * event.value;
    if (m_speed < 0 ? angle > m_targetAngle : angle < m_targetAngle) return turnTo(angle);
    stopTurning();
    turnTo(m_targetAngle);
}
