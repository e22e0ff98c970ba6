/*
 * Plays the bonus spins in which collected notes turn cats wild. MiniNewMeowingATL supplies the
 * reel and the time line of the spins; that line remembers the note count before a spin is
 * requested and later gives the result line the old count, the new count and the cells where notes
 * landed. The result line lets the cells shine, strikes the new notes one after another and, when
 * a cat is full, changes it in the tank and then on the reels. The counts live in the shared
 * HandlerNewMeowing, so the old one has to be read before the request.
 */
#include "modules/in_game/minigame/newMeowing/MiniNewMeowingATL.h"

#include "modules/in_game/minigame/MiniGameSpinBar.h"
#include "modules/in_game/minigame/newMeowing/NewMeowingMiniGameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingReel.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundConfig.h"
#include "ui/CoordinateUtil.h"

// --- A result

// Notes beyond the last cat's are passed over.
TimeLine* NewMeowingBonusRollResultATL::createReelChangesATL() {
    // Without new notes there is nothing to play. The tank is used without a further check below,
    // so a missing one ends it here too.
    if (m_bonus.noteCells.empty() || !m_bonus.tank) return nullptr;
    auto* notes = new SequenceATL("CollectNotesATL");
    notes->add(createSchemeShineATL());
    // Runs from the old count up to, but not including, the new one. With three notes to a cat,
    // going from 2 to 5 plays notes 2, 3 and 4: slot 2 fills one cat, then slots 0 and 1 follow.
    // The lower bound of 0 keeps the slot from turning negative.
    for (int note = std::max(m_bonus.notesBefore, 0); note < std::min(m_bonus.notes, NewMeowingDefine::ALL_NOTES);
         ++note) {
        const int cat = NewMeowingDefine::catOfNote(note);
        const int slot = note % NewMeowingDefine::NOTES_A_CAT;
        // The tank answers null for a slot that is already shown or a cat it has no icon for, so
        // this step can be null.
        notes->then(m_bonus.tank->createNoteShowATL(slot, cat));
        if (slot == NewMeowingDefine::NOTES_A_CAT - 1) addCatChange(*notes, cat);
    }
    return notes;
}

TimeLine* NewMeowingBonusRollResultATL::createSchemeShineATL() {
    auto* shine = new TimeLine("NewMeowingBonusRollResultATL::SchemeShineATL");
    shine->addSubTimeLine(createSoundATL("PlayWinNoteSoundATL", SoundConfig::SFX_WIN_NOTE));
    for (const auto& cell : m_bonus.noteCells) {
        Point position;
        // A cell without a place on the screen, or a missing layer, costs only its own shine; the
        // sound is already added.
        if (!m_bonus.effectLayer || !m_bonus.reel->getIconScreenPos(cell.row, cell.column, position)) continue;
        auto* picture = new Picture(m_bonus.effectLayer);
        picture->setSize(m_bonus.reel->getIconSize());
        CoordinateUtil::setScreenPosition(picture, position);
        // Kept so that removeShinePictures can delete the picture once the shine is over.
        m_shinePictures.emplace_back(picture);
        shine->addSubTimeLine(new MovieClipATL({.clipName = "theme45_minigame/movie_clips/cat_03.xml",
                                                .window = picture,
                                                .flags = EFFECT_CENTERED,
                                                .scale = GameDefine::getScale()},
                                               "IconShineATL"));
    }
    // Both events are needed: the pictures must go when the shine runs to its end and also when it
    // is skipped.
    for (const std::string& over : {TimeLineEvent::TIME_LINE_END, TimeLineEvent::TIME_LINE_SKIP_BEGIN}) {
        shine->registerEvent(over, this, &NewMeowingBonusRollResultATL::removeShinePictures);
    }
    return shine;
}

void NewMeowingBonusRollResultATL::removeShinePictures() {
    // The member is emptied before anything is deleted, so a second call, such as an end that
    // follows a skip, finds an empty list and deletes nothing twice.
    for (const auto& picture : std::exchange(m_shinePictures, {})) delete picture.get();
}

// The second cat and the third bring more spins.
void NewMeowingBonusRollResultATL::addCatChange(SequenceATL& notes, int cat) {
    constexpr float MORE_SPINS_DELAY = 1.2f;
    // An empty step that marks the moment the last note is in place. The spin count and the tank
    // both hang on it, so neither waits for the other.
    TimeLine* thirdNote = notes.then(new TimeLine("CollectNotesATL::CatIsFull"));
    // The first cat brings no spins, and its icon in the tank leaves out the label for added time
    // as well.
    if (cat != NewMeowingDefine::FIRST_CAT) {
        notes.add(MiniGameSpinBar::getInstance()->createSpinNumATL(m_bonus.spinsLeft), thirdNote, MORE_SPINS_DELAY);
    }
    TimeLine* tankIsDone = notes.add(m_bonus.tank->createChangeIconATL(cat), thirdNote);
    // The reels wait for the tank, so the cat is seen to turn there first.
    notes.add(m_bonus.reel->createChangeIcon(cat), tankIsDone);
    // The new piece name is set when this step plays, not when the sequence is built, so the reels
    // keep the old picture until the change has been shown. The step carries the cat as its id.
    notes.then(createStepATL("UpdateRollerIconATL", this, [this, cat] { m_bonus.reel->updateIconPieceName(cat); }))
        ->setNid(cat);
}

// --- The spins

NewMeowingBonusGameATL* NewMeowingBonusGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return new NewMeowingBonusGameATL(info, name);
}

NewMeowingBonusGameATL::NewMeowingBonusGameATL(const INFO_tag& info, const std::string& name)
    : BonusSpinsATL(
          {NewMeowingMiniGameRoom::getInstance(), SceneMgr::SCENE_NEW_MEOWING_MINI_GAME,
           "NewMeowingMiniGameBgAnimationParetn"},
          {.nextSpinNid = 19101,
           .howToPlay = {locateGetTranslation("Feline Lucky Bonus Game!"),
                         locateGetTranslation(
                             "Collect 3 Notes to turn one of the Cat symbols into a Wild, which will appear on "
                             "reels 2,3,4 and 5 until the Free Games feature ends."),
                         "theme45/theme45_minigame_start_bg.jpg"}},
          info, name) {}

int NewMeowingBonusGameATL::getSpinsLeft() const { return HandlerNewMeowing::getInstance()->getSpinsLeft(); }

bool NewMeowingBonusGameATL::sendSpin() {
    // Has to come before the request, since the answer can raise the count in the handler. Read
    // afterwards, old and new would be equal and no note would strike.
    m_notesBeforeSpin = HandlerNewMeowing::getInstance()->getNotesCollected();
    return HandlerMiniGame::getInstance()->requestMiniGameNewMeowingSpin();
}

void NewMeowingBonusGameATL::initInGameUi() {
    BonusSpinsATL::initInGameUi();
    auto* tank = NewMeowingMiniGameRoom::getInstance()->getCollectionTank();
    if (!tank) return;
    // Emptied first, so a cat that isn't in the collection shows no notes; the loop then fills in
    // what was collected earlier.
    tank->initCollectionTank();
    for (const auto& [cat, collected] : HandlerNewMeowing::getInstance()->getCollection()) {
        tank->initCollectIcon(cat, collected.collectCount);
    }
}

RollResultATL* NewMeowingBonusGameATL::createRollResultATL(const RollResultATL::INFO_tag& info) {
    const auto* theme = HandlerNewMeowing::getInstance();
    // By now the handler holds the answer, so its count is the upper end of the notes to play and
    // m_notesBeforeSpin the lower. The cast relies on MiniNewMeowingATL::createReel, which makes a
    // NewMeowingReel.
    return new NewMeowingBonusRollResultATL(info,
                                            {.reel = static_cast<NewMeowingReel*>(m_reel),
                                             .noteCells = theme->getNoteCells(),
                                             .tank = NewMeowingMiniGameRoom::getInstance()->getCollectionTank(),
                                             .effectLayer = m_room.subFloatLayer,
                                             .notesBefore = m_notesBeforeSpin,
                                             .notes = theme->getNotesCollected(),
                                             .wonBefore = getWonBefore(),
                                             .spinsLeft = getSpinsLeft()},
                                            "NewMeowingBonusRollResultATL");
}

// --- The way there

MiniNewMeowingATL* MiniNewMeowingATL::createATL(const INFO_tag& info, const std::string& name) {
    return new MiniNewMeowingATL(info, name);
}

MiniNewMeowingATL::MiniNewMeowingATL(const INFO_tag& info, const std::string& name)
    : ReelBonusATL(info, HandlerMiniGame::GAME_TYPE_NEW_MEOWING, SceneMgr::SCENE_NEW_MEOWING_MINI_GAME, name) {}

std::unique_ptr<SpecialReel> MiniNewMeowingATL::createReel() {
    // The reel works on the room's rollers, so the room has to have bound them by now.
    return std::make_unique<NewMeowingReel>(NewMeowingMiniGameRoom::getInstance()->getRollers(), GameDefine::ROWS);
}

BonusSpinsATL* MiniNewMeowingATL::createSpinsATL() {
    return NewMeowingBonusGameATL::createATL(m_info, "NewMeowingBonusGameATL");
}
