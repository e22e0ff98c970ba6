/*
 * Plays the bonus spins in which wilds grow over a whole column and stay there. ZeusMiniGameATL
 * prepares the particle pool, makes the reel and starts the spins; after a spin, the result line
 * gets the locked columns and those that took part in a win. It then shows either the new lock
 * followed by the attack, or the attack alone. The pool must be filled before the spins start and
 * emptied only after the reel has returned its clips.
 */
#include "modules/in_game/minigame/zeus/ZeusMiniGameATL.h"

#include "modules/in_game/minigame/zeus/ZeusGameMinigameRoom.h"
#include "modules/in_game/zeus/ZeusParticleMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundConfig.h"
#include "utils/Localization.h"

// --- A result

TimeLine* ZeusBonusRollResultATL::createReelChangesATL() {
    constexpr float THUNDER_DELAY = 0.2f;
    // With no new lock and no win through a locked column, there is nothing to show before the
    // win.
    if (!m_bonus.hasNewLock && m_bonus.winningColumns.empty()) return nullptr;
    auto* wilds = new SequenceATL("ZeusBonusRollResultATL::WildColumnsATL");
    // A new lock goes first and covers all locked columns, old ones included, so winningColumns
    // isn't looked at in this case.
    if (m_bonus.hasNewLock) {
        wilds->add(createSoundATL("PlayZeusIconOutLineSoundATL", SoundConfig::SFX_ZEUS_ICON_OUTLINE_LIGHTNING));
        TimeLine* lock = wilds->add(m_bonus.reel->createChangeBigIconATL(m_bonus.lockedColumns));
        // Attack and thunder both hang on the lock step, so they wait for the big icon to be
        // there; the thunder comes 0.2 seconds after it.
        wilds->add(m_bonus.reel->createZeusAttackATL(m_bonus.lockedColumns), lock);
        wilds->add(createSoundATL("PlayZeusAttackSoundATL", SoundConfig::SFX_ZEUS_ATTACK), lock, THUNDER_DELAY);
    } else {
        wilds->add(m_bonus.reel->createZeusAttackATL(m_bonus.winningColumns));
        // Null stands where the lock step would be, as there is none to wait for; the thunder
        // keeps its delay of 0.2 seconds.
        wilds->add(createSoundATL("WinLinePlayZeusAttackSoundATL", SoundConfig::SFX_ZEUS_ATTACK), nullptr,
                   THUNDER_DELAY);
    }
    return wilds;
}

// --- The spins

ZeusBonusGameATL* ZeusBonusGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return new ZeusBonusGameATL(info, name);
}

ZeusBonusGameATL::ZeusBonusGameATL(const INFO_tag& info, const std::string& name)
    : BonusSpinsATL(
          {ZeusGameMinigameRoom::getInstance(), SceneMgr::SCENE_ZEUS_MINI_GAME, "ZeusMiniGameBgAnimationParetn"},
          {.nextSpinNid = 20101,
           .howToPlay = {locateGetTranslation("Zeus's Wild Bonus Game"),
                         locateGetTranslation("Wild will expand to all reel and stick on the reel until the free "
                                              "game finished. More chance to win BIG!"),
                         "theme46/theme46_minigame_start_bg.jpg"}},
          info, name) {}

int ZeusBonusGameATL::getSpinsLeft() const { return HandlerZeus::getInstance()->getSpinsLeft(); }

bool ZeusBonusGameATL::sendSpin() { return HandlerMiniGame::getInstance()->requestMiniGameZeusSpin(); }

TimeLine* ZeusBonusGameATL::createLoadingATL() {
    // The base builds the loading line and the reel adds its own step to it. What the reel returns
    // is what gets played.
    return static_cast<ZeusReel*>(m_reel)->addBigWildIconStep(BonusSpinsATL::createLoadingATL());
}

// A locked column doesn't move, so none is heard to stop.
RollingATL* ZeusBonusGameATL::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    // Copied because the caller's info is const; apart from the stop sounds, the spin rolls as in
    // the base.
    RollingATL::PRE_SPIN_INFO_tag silent = info;
    silent.stopSounds = 0;
    return BonusSpinsATL::createRollingATL(silent);
}

RollResultATL* ZeusBonusGameATL::createRollResultATL(const RollResultATL::INFO_tag& info) {
    const auto* theme = HandlerZeus::getInstance();
    // winningColumns is left out here and starts empty; the next call fills it.
    ZeusBonusRollResultATL::BONUS_ROLL_RESULT_INFO_tag bonus{.reel = static_cast<ZeusReel*>(m_reel),
                                                             .wonBefore = getWonBefore(),
                                                             .lockedColumns = theme->getLockedRollers(),
                                                             .hasNewLock = theme->hasNewLock()};
    // Has to run before the result line is made, since that line takes a copy of the struct.
    theme->judgeWildIconInWinLine(HandlerMiniGame::getInstance()->getWinInfoList(), bonus.winningColumns);
    return new ZeusBonusRollResultATL(info, bonus, "ZeusBonusRollResultATL");
}

// --- The way there

ZeusMiniGameATL* ZeusMiniGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return new ZeusMiniGameATL(info, name);
}

ZeusMiniGameATL::ZeusMiniGameATL(const INFO_tag& info, const std::string& name)
    : ReelBonusATL(info, HandlerMiniGame::GAME_TYPE_ZEUS, SceneMgr::SCENE_ZEUS_MINI_GAME, name) {}

void ZeusMiniGameATL::play() {
    // Comes before the base starts to play, so the effects are ready when the first spin asks for
    // them.
    ZeusParticleMgr::getInstance()->preCreate();
    ReelBonusATL::play();
}

// The big icons give their clips back before the pool lets go of them.
void ZeusMiniGameATL::onEnd() {
    // There may be no reel yet if the line ends early; the pool is cleared all the same.
    if (m_reel) static_cast<ZeusReel&>(*m_reel).removeBigIconAct();
    ZeusParticleMgr::getInstance()->clear();
}

std::unique_ptr<SpecialReel> ZeusMiniGameATL::createReel() {
    // The casts to ZeusReel in this file rely on this being the type made here.
    return std::make_unique<ZeusReel>(ZeusGameMinigameRoom::getInstance()->getRollers(), GameDefine::ROWS);
}

BonusSpinsATL* ZeusMiniGameATL::createSpinsATL() { return ZeusBonusGameATL::createATL(m_info, "ZeusBonusGameATL"); }
