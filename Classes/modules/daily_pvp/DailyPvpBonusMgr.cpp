/*
 * Moves between the room and the card game behind a cut-scene curtain. Entering pushes the
 * sub-scene; the leave event from HandlerDailyPvp starts the way back, which pops it and announces
 * the end. Both ways share m_change, so at most one change is pending.
 */
#include "modules/daily_pvp/DailyPvpBonusMgr.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/scene/SceneMgr.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

DailyPvpBonusMgr* DailyPvpBonusMgr::getInstance() { return onlyOne<DailyPvpBonusMgr>(); }

bool DailyPvpBonusMgr::initialize() {
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_LEAVE_MINIGAME, this,
                                                  &DailyPvpBonusMgr::leaveDailyPvpBonusGame);
    return true;
}

// The board must not come up over the next login.
void DailyPvpBonusMgr::reset() { RootTimeLine::getInstance()->removeSubTimeLine(m_change.get()); }

void DailyPvpBonusMgr::enterDailyPvpBonusGame() {
    changeScene(true, CutSceneParticle::DURATION, &DailyPvpBonusMgr::onEnterMetaGameScene);
}

void DailyPvpBonusMgr::leaveDailyPvpBonusGame() {
    constexpr float SECONDS = 0.7f;
    changeScene(false, SECONDS, &DailyPvpBonusMgr::onLeaveMiniGameScene);
}

void DailyPvpBonusMgr::changeScene(bool entering, float seconds, ProxyTimeLine::Step change) {
    // Removes a change still under way, so its scene step cannot run after the new one has begun.
    reset();
    m_change = new TimeLine("DailyPvpBonusMgr:ChangeScene");
    auto* curtain = new CutSceneATL(UiSystem::getInstance()->getParticleLayer(), entering, "CutSceneATL");
    curtain->setTimeLimit(true, seconds);
    m_change->addSubTimeLine(curtain);
    m_change->addSubTimeLine(new ProxyTimeLine("DailyPvpBonusMgr:Change", this, std::move(change)), curtain);
    // m_change keeps hold of the running sequence so that reset() can take it out again.
    RootTimeLine::getInstance()->addSubTimeLine(m_change.get());
}

void DailyPvpBonusMgr::onEnterMetaGameScene(TimeLineEvent&) {
    SceneMgr::getInstance()->pushSubScene(SceneMgr::SCENE_DAILY_PVP_BONUS);
}

void DailyPvpBonusMgr::onLeaveMiniGameScene(TimeLineEvent&) {
    SceneMgr::getInstance()->popSubScene(SceneMgr::SCENE_DAILY_PVP_BONUS);
    // Sent after the scene is popped, because DailyPvpBonusGameATL ends on this event and lets the
    // room's loop go on.
    dispatchEvent(DailyPvpBonusEvent(DailyPvpBonusEvent::DAILYPVP_BONUS_END));
}
