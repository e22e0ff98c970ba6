/*
 * Declares the time lines of the Zeus bonus: the way to its scene, the spins, and the result of
 * one spin. The spins line collects the locked and winning columns from the theme's handler and
 * passes them to the result line in one struct, which that line copies.
 */
#pragma once

#include "modules/in_game/minigame/ReelBonusATL.h"
#include "modules/in_game/zeus/ZeusReel.h"

// Before the win is shown, new wilds lock their columns; Zeus attacks then, and whenever a line runs through him.
class ZeusBonusRollResultATL : public BonusRollResultATL {
  public:
    struct BONUS_ROLL_RESULT_INFO_tag {
        ZeusReel* reel = nullptr;
        int64_t wonBefore = 0;
        HandlerZeus::LockedRollers lockedColumns;
        bool hasNewLock = false;
        // The result line asks only whether this map is empty before it picks the columns to
        // attack, so an entry counts there even if its flag is false.
        std::map<int, bool> winningColumns = {};  // of the locked ones
    };

    ZeusBonusRollResultATL(const INFO_tag& info, const BONUS_ROLL_RESULT_INFO_tag& bonus, const std::string& name)
        : BonusRollResultATL(info, bonus.wonBefore, name), m_bonus(bonus) {}

  protected:
    TimeLine* createReelChangesATL() override;

  private:
    BONUS_ROLL_RESULT_INFO_tag m_bonus;
};

class ZeusBonusGameATL : public BonusSpinsATL {
  public:
    static ZeusBonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    ZeusBonusGameATL(const INFO_tag& info, const std::string& name);

  protected:
    int getSpinsLeft() const override;
    bool sendSpin() override;
    TimeLine* createLoadingATL() override;
    // Overridden only to silence the stops; the rolling itself is left to the base.
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
    RollResultATL* createRollResultATL(const RollResultATL::INFO_tag& info) override;
};

class ZeusMiniGameATL : public ReelBonusATL {
  public:
    static ZeusMiniGameATL* createATL(const INFO_tag& info, const std::string& name);
    ZeusMiniGameATL(const INFO_tag& info, const std::string& name);

  protected:
    std::unique_ptr<SpecialReel> createReel() override;
    BonusSpinsATL* createSpinsATL() override;
    // Belongs together with onEnd: this fills the particle pool, and that one empties it.
    void play() override;
    void onEnd() override;
};
