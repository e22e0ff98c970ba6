/*
 * Puts the card game and the marking of a bonus icon on the timeline. The game sequence asks the
 * server for entry, has DailyPvpBonusMgr change the scene on success, and keeps running until the
 * entry fails or the manager reports the end.
 */
#include "modules/daily_pvp/DailyPvpBonusATL.h"

#include "modules/daily_pvp/DailyPvpBonusMgr.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/sound/SoundMgr.h"

DailyPvpBonusGameATL* DailyPvpBonusGameATL::createATL(const INFO_tag&, const std::string& name) {
    return new DailyPvpBonusGameATL(name);
}

void DailyPvpBonusGameATL::onStart() {
    auto* daily = HandlerDailyPvp::getInstance();
    // The listeners are registered before the request goes out, so that no answer can come before
    // them.
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_ENTER_MINI_GAME_SUCC, this,
                         &DailyPvpBonusGameATL::onEnterDailyPvpMiniGameRet);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_ENTER_MINI_GAME_FAIL, this,
                         &DailyPvpBonusGameATL::onLeaveDailyPvpMiniGameRet);
    DailyPvpBonusMgr::getInstance()->registerEvent(DailyPvpBonusEvent::DAILYPVP_BONUS_END, this,
                                                   &DailyPvpBonusGameATL::onLeaveDailyPvpMiniGameRet);
    daily->requestEnterDailyPvpMiniGame();
}

void DailyPvpBonusGameATL::onEnterDailyPvpMiniGameRet() {
    HandlerDailyPvp::getInstance()->subtractBonusGameCount();
    DailyPvpBonusMgr::getInstance()->enterDailyPvpBonusGame();
}

void DailyPvpBonusGameATL::onEnd() {
    // Without this, the handlers could still call a sequence that is released once it has ended.
    HandlerDailyPvp::getInstance()->unregisterEvent(this);
    DailyPvpBonusMgr::getInstance()->unregisterEvent(this);
}

DailyPvpBonusIconFlickerATL* DailyPvpBonusIconFlickerATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.icon ? new DailyPvpBonusIconFlickerATL(info, name) : nullptr;
}

DailyPvpBonusIconFlickerATL::DailyPvpBonusIconFlickerATL(const INFO_tag& info, const std::string& name)
    : LastingATL(name, 2), m_icon(info.icon), m_playSound(info.playSound) {}

void DailyPvpBonusIconFlickerATL::show() {
    if (m_playSound) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_OUTLINE_SCAN);
    m_burst = BonusIconParticle::create(m_icon.get(), 0, EFFECT_CENTERED);
}

void DailyPvpBonusIconFlickerATL::finish() {
    // The burst is told to end before the reference is dropped; it may be null if creation failed.
    if (m_burst) m_burst->end();
    m_burst = nullptr;
}
