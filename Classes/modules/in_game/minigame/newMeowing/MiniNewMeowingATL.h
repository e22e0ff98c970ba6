/*
 * Declares the three time lines of the bonus, from the outside in: the way to the bonus scene, the
 * spins there, and the result of one spin. Each is built on a shared base and overrides only the
 * steps where this theme differs, with the spins line handing the result line all it needs in one
 * struct.
 */
#pragma once

#include "modules/in_game/minigame/ReelBonusATL.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"

class NewMeowingCollectionTank;
class NewMeowingReel;

// Before the win is shown, the notes of the spin go to the tank, and every third one turns a cat wild.
class NewMeowingBonusRollResultATL : public BonusRollResultATL {
  public:
    // The reel must be set, as it is used unchecked. Without a tank no changes are played, and
    // without an effect layer the cells don't shine.
    struct BONUS_ROLL_RESULT_INFO_tag {
        NewMeowingReel* reel = nullptr;
        HandlerNewMeowing::NoteCells noteCells;
        NewMeowingCollectionTank* tank = nullptr;
        IWindow* effectLayer = nullptr;
        int notesBefore = 0;
        int notes = 0;
        int64_t wonBefore = 0;
        int spinsLeft = 0;
    };

    // The bundle is copied, so the caller's own may go once the line is built.
    NewMeowingBonusRollResultATL(const INFO_tag& info, const BONUS_ROLL_RESULT_INFO_tag& bonus, const std::string& name)
        : BonusRollResultATL(info, bonus.wonBefore, name), m_bonus(bonus) {}

  protected:
    TimeLine* createReelChangesATL() override;

  private:
    TimeLine* createSchemeShineATL();
    void addCatChange(SequenceATL& notes, int cat);
    void removeShinePictures();

    BONUS_ROLL_RESULT_INFO_tag m_bonus;
    // Filled while the shine is built and emptied when it ends or is skipped.
    std::vector<LivePtr<IWindow>> m_shinePictures;
};

class NewMeowingBonusGameATL : public BonusSpinsATL {
  public:
    static NewMeowingBonusGameATL* createATL(const INFO_tag& info, const std::string& name);
    NewMeowingBonusGameATL(const INFO_tag& info, const std::string& name);

  protected:
    int getSpinsLeft() const override;
    bool sendSpin() override;
    void initInGameUi() override;
    RollResultATL* createRollResultATL(const RollResultATL::INFO_tag& info) override;

  private:
    // Written by sendSpin and read when the result line of that spin is made.
    int m_notesBeforeSpin = 0;
};

class MiniNewMeowingATL : public ReelBonusATL {
  public:
    static MiniNewMeowingATL* createATL(const INFO_tag& info, const std::string& name);
    MiniNewMeowingATL(const INFO_tag& info, const std::string& name);

  protected:
    std::unique_ptr<SpecialReel> createReel() override;
    BonusSpinsATL* createSpinsATL() override;
};
