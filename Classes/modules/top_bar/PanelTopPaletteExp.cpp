// The top bar's experience, and the buff that brings more of it.
#include "modules/boost/HandlerBuff.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "modules/top_bar/ProgressBarExp.h"
#include "modules/top_bar/TopPaletteParts.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

using namespace top_palette;

const uint32_t PanelTopPalette::EXP_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelTopPalette::EXP_BUFF_BORDER_ACT = ActionMgr::getInstance()->genId();

// The level is written on every call, while updateExpInfo decides for itself whether there is
// anything new in the experience.
void PanelTopPalette::updateLevelInfo(bool force) {
    if (m_LblLevel) m_LblLevel->setInt(HandlerRole::getInstance()->getLevel());
    updateExpInfo(force);
}

void PanelTopPalette::updateExpInfo(bool force) {
    const auto& info = HandlerRole::getInstance()->getExpInfo();
    // The count of updates is compared, not the experience itself, so an update that brings the
    // same sum still counts as news. m_shownExpUpdate starts at -1.
    const bool isNews = info.updateCount != m_shownExpUpdate;
    if (!force && !isNews) return;
    auto* actions = ActionMgr::getInstance();
    // A flash that is still running belongs to the update before. It has to go before m_expInfo
    // changes, as this call either shows the full sum at once or starts a flash of its own.
    actions->removeActionById(EXP_ACT_ID);
    m_expInfo = info;
    m_shownExpUpdate = info.updateCount;
    onlyShowExp(true);
    // onBuffTick reads this clock and keeps the experience text in view for five seconds after an
    // update, before the texts take turns again.
    m_sinceExpUpdate.reset();

    // What the buff has added follows with a flash.
    const bool flashes = isNews && info.buffAddExp > 0 && HandlerBuff::getInstance()->isBuffEnable();
    // With 1,200 experience of which the buff added 200, a flash starts from 1,000, and onFlashEnd
    // then shows the full 1,200.
    showExp(!flashes);
    if (!flashes) return;
    auto* flash = new ActionSequeue(EXP_ACT_ID);
    flash->addAction(new ActionAlphaTo(m_Panel_ExpCover, 0, 1, 0.5f));
    flash->addAction(new ActionAlphaTo(m_Panel_ExpCover, 1, 0, 0.5f));
    flash->addAction(new ActionCallback(this, &PanelTopPalette::onFlashEnd));
    actions->runAction(flash, true);
}

void PanelTopPalette::onFlashEnd(ActionEvent& /*event*/) {
    showExp(true);
    if (m_Panel_ExpCover) m_Panel_ExpCover->setAlpha(0);
}

void PanelTopPalette::showExp(bool withBuffPart) {
    const int64_t exp = withBuffPart ? m_expInfo.exp : saturatedDifference(m_expInfo.exp, m_expInfo.buffAddExp);
    for (ProgressBarExp* bar : {m_ExpProgressBar, m_ProgressBarHExpWhenBuff}) {
        if (!bar) continue;
        // The bars count from the start of the level and in hundreds: 1,500 experience in a level
        // from 1,000 to 3,000 becomes 5 of 20. Both bars are fed, whichever is visible, so
        // enableExpBuffState can swap them without setting them again.
        bar->setProgress(saturatedDifference(exp, m_expInfo.preMaxExp) / 100,
                         saturatedDifference(m_expInfo.maxExp, m_expInfo.preMaxExp) / 100);
    }
    std::string shown, maximum;
    StringUtil::formatExp(shown, exp);
    StringUtil::formatExp(maximum, m_expInfo.maxExp);
    setText(m_LblExp, formatTranslated("%s / %s", shown, maximum));
}

void PanelTopPalette::onRoleReset() {
    for (ProgressBarExp* bar : {m_ExpProgressBar, m_ProgressBarHExpWhenBuff}) {
        if (bar) bar->reset();
    }
}

void PanelTopPalette::onlyShowExp(bool showsExp) {
    LogUtil::getInstance()->debug("only show exp %s", showsExp ? "true" : "false");
    show(m_LblExp, showsExp);
    show(m_LblBuff, !showsExp);
    show(m_LblExpWhenBuff, !showsExp);
}

void PanelTopPalette::onBuffUpdate() { enableExpBuffState(HandlerBuff::getInstance()->isBuffEnable()); }

void PanelTopPalette::enableExpBuffState(bool on) {
    auto* timers = TimerDispatcher::getInstance();
    auto* actions = ActionMgr::getInstance();
    // Whether the buff starts, changes or ends, the old timer goes first, so repeated updates
    // never leave two of them ticking.
    timers->unScheduleTimerFunction(m_buffTimer);
    if (on) {
        m_buffTimer = timers->scheduleTimerFunction(this, &PanelTopPalette::onBuffTick, 0.5f);
        // The pulse loops without end under its own id. A buff update that finds it running leaves
        // it alone, so the border doesn't jump back to half alpha.
        if (!actions->isActionRunning(EXP_BUFF_BORDER_ACT)) {
            auto* pulse = new ActionSequeue;
            pulse->addAction(new ActionAlphaTo(m_PanelBuffBorder, 0.5f, 1, 0.5f));
            pulse->addAction(new ActionAlphaTo(m_PanelBuffBorder, 1, 0.5f, 0.5f));
            actions->runAction(new ActionLoop(pulse, -1, EXP_BUFF_BORDER_ACT), true);
        }
        constexpr const char* SPARKS[] = {"particles/double_ex_01.plist", "particles/double_ex_02.plist"};
        for (size_t i = 0; i < m_buffSparks.size(); ++i) {
            // Sparks that are still alive are kept, and only a missing or finished one is created
            // again.
            if (m_buffSparks[i] && m_buffSparks[i]->isAlive()) continue;
            m_buffSparks[i] =
                GeneralParticle::create(m_PanelEffectLayer, SPARKS[i], engine::ParticleSystem::ENDLESS, EFFECT_UPDATED);
            if (m_buffSparks[i]) m_buffSparks[i]->getSystem()->setPosition({15, -15});
        }
    } else {
        actions->removeActionById(EXP_BUFF_BORDER_ACT);
        // The flash would have shown the rest.
        if (actions->removeActionById(EXP_ACT_ID)) showExp(true);
        if (m_PanelEffectLayer) m_PanelEffectLayer->removeAllNodes();
    }
    show(m_Panel_ExpCover, on);
    show(m_ProgressBarHExpWhenBuff, on);
    show(m_PanelBuffProgress, on);
    show(m_ExpProgressBar, !on);
    // The cover is visible for as long as the buff lasts but fully transparent; only the flash in
    // updateExpInfo fades it in and out.
    if (m_Panel_ExpCover) m_Panel_ExpCover->setAlpha(0);
    updateBuffTexts();
    onlyShowExp(!on);
}

void PanelTopPalette::updateBuffTexts() {
    const auto* buff = HandlerBuff::getInstance();
    // The rate is what the buff adds, so the normal 100 percent comes on top. An extra 100 gives
    // "2x", 50 gives "1.5x" and 25 gives "1.25x"; the branches leave out trailing zeros.
    const int rate = buff->getBuffExpAddRatePercent() + 100;
    if (rate % 100 == 0) {
        setText(m_LblBuff, formatTranslated("%dx XP buff", rate / 100));
    } else if (rate % 10 == 0) {
        setText(m_LblBuff, formatTranslated("%d.%dx XP buff", rate / 100, rate % 100 / 10));
    } else {
        setText(m_LblBuff, formatTranslated("%d.%d%dx XP buff", rate / 100, rate % 100 / 10, rate % 10));
    }
    int hours, minutes, seconds;
    TimeUtil::getTimeInfo(hours, minutes, seconds, buff->getBuffRemainSecs());
    setText(m_LblExpWhenBuff, formatTranslated("%02d:%02d:%02d Left", hours, minutes, seconds));
}

void PanelTopPalette::onBuffTick(const TimerDispatcher::TIMER_INFO* info) {
    constexpr int TICKS_OF_A_TEXT = 10;
    constexpr double SECONDS_OF_NEWS = 5;
    // The tick also notices when the buff has run out. It must return here, since the lines below
    // would bring the buff texts back.
    if (!HandlerBuff::getInstance()->isBuffEnable()) {
        enableExpBuffState(false);
        return;
    }
    // Ticks come every half second, so each text stays for ten of them, or five seconds: counts
    // below 10 show the buff, 10 to 19 the experience, and so on. Recent news overrides the turn.
    onlyShowExp(info->firedCount / TICKS_OF_A_TEXT % 2 == 1 || m_sinceExpUpdate.getPassedSeconds() < SECONDS_OF_NEWS);
    updateBuffTexts();
}
