/*
 * Turns the cats of a column wild. A visible cat flips over through a sequence of timed steps,
 * while the picture names kept for the strip, the result and the replaced icons are changed
 * separately. Icon ids stay the same, so cats can still be found by id after they have turned. A
 * column set up for the bonus game takes the cats that are already wild from HandlerNewMeowing's
 * note total, and a strip for a full collection gets all three at once.
 */
#include "modules/in_game/newMeowing/NewMeowingRoller.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/newMeowing/NewMeowingDefine.h"
#include "modules/sound/SoundConfig.h"
#include "particles/EffectTimeLines.h"
#include "ui/registerWindow.h"
#include "ui/TweenTimeLine.h"

static const bool registered = registerWindow<NewMeowingRoller, PanelParser>("NewMeowingRoller");

NewMeowingRollerFlipIconATL* NewMeowingRollerFlipIconATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.icon ? new NewMeowingRollerFlipIconATL(info, name) : nullptr;
}

NewMeowingRollerFlipIconATL::NewMeowingRollerFlipIconATL(const INFO_tag& info, const std::string& name)
    : SequenceATL(name), m_icon(info.icon), m_cat(info.cat) {}

void NewMeowingRollerFlipIconATL::onStart() {
    constexpr float TIME_TO_LOOK = 1;
    IRollerIcon* icon = m_icon.get();
    // Without an icon at the start, no steps are added and onInternalUpdate returns false at the
    // first update, which ends the timeline.
    m_isRunning = icon != nullptr;
    if (!icon) return;
    const float scale = GameDefine::getScale();
    add(new TweenTimeLine(icon, "t=0,sx=1|t=0.2,sx=0"));
    // The picture is swapped while the horizontal scale is 0, so the change itself is not seen.
    then(createStepATL("NewMeowingRollerFlipIconATL::SetNewIconPieceATL", icon,
                       [icon, cat = m_cat] { icon->setIcon(NewMeowingDefine::turningPieceOf(cat)); }));
    then(new TweenTimeLine(icon, "t=0,sx=0|t=0.2,sx=1"));
    then(new MovieClipATL({.clipName = NewMeowingDefine::WILD_WORD_CLIP,
                           .window = icon,
                           .position = {0, -55 * scale},
                           .scale = 0.84f * scale},
                          "FontJitterATL"));
    then(createStepATL("NewMeowingRollerFlipIconATL::ShowNewIconATL", icon,
                       [icon, cat = m_cat] { icon->setIcon(NewMeowingDefine::wildPieceOf(cat)); }));
    // onInternalUpdate returns m_isRunning, so this last step is what ends the timeline.
    then(createStepATL("NewMeowingRollerFlipIconATL::FlipEndATL", this, [this] { m_isRunning = false; }), TIME_TO_LOOK);
}

void NewMeowingRollerFlipIconATL::onAbort() {
    // An abort in the middle of a flip would otherwise leave the icon narrowed, or invisible at
    // scale 0.
    if (m_icon) m_icon->setScale(1);
}

// --- The column

bool NewMeowingRoller::postAttachedFromXml() {
    SpecialRoller::postAttachedFromXml();
    centerIcons();
    return true;
}

void NewMeowingRoller::initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host,
                                 bool mainGame) {
    SpecialRoller::initIcons(themeId, windows, strip, column, host, mainGame);
    createOverlayIcons();
    if (mainGame) return;
    initMiniGameSpecialIcon();
    // Has to follow the renaming: it shows the strip again from the top, now with the wild names.
    setIconsOffset(0);
}

// The base update brings in the new strip first, since renaming before it would touch the old
// icons. The offset is then set again to show the new names.
void NewMeowingRoller::updateIcons(const Strip& strip, bool allNotesCollected) {
    SpecialRoller::updateIcons(strip);
    if (!allNotesCollected) return;
    updateMiniGmaeNoteCompletedIcon();
    setIconsOffset(0);
}

TimeLine* NewMeowingRoller::createChangeIcon(int cat) {
    auto* change = new TimeLine("RollerChangeIconATL");
    change->addSubTimeLine(createSoundATL("RollerChangeIconATL::PlaySoundATL", SoundConfig::SFX_CHANGE_WILD_ICON));
    for (int row = 0; row < static_cast<int>(m_result.size()); ++row) {
        // Goes by the result, not the strip: with ids 10, 8, 10 from the top and cat 10, rows 0
        // and 2 flip. Without a match the timeline holds just the sound.
        if (m_result[row].iconId != cat) continue;
        change->addSubTimeLine(
            NewMeowingRollerFlipIconATL::createATL({getWindow(row), cat}, "NewMeowingRollerFlipIconATL"));
    }
    return change;
}

void NewMeowingRoller::updateIconPieceName(int cat) {
    // Cats 10 and 9 are renamed here. Cat 8 is left out because it completes the collection, and
    // updateIcons renames all three cats for that strip.
    if (cat != NewMeowingDefine::LAST_CAT) turnWild(cat);
}

void NewMeowingRoller::updateMiniGmaeNoteCompletedIcon() {
    for (int cat = NewMeowingDefine::LAST_CAT; cat <= NewMeowingDefine::FIRST_CAT; ++cat) turnWild(cat);
}

void NewMeowingRoller::initMiniGameSpecialIcon() {
    for (int cat = NewMeowingDefine::LAST_CAT; cat <= NewMeowingDefine::FIRST_CAT; ++cat) {
        // With 7 notes the limit is 10 - 7 / 3 = 8, so cats 9 and 10 are renamed and cat 8 keeps
        // its name.
        if (NewMeowingDefine::isWildCat(cat, HandlerNewMeowing::getInstance()->getNotesCollected())) turnWild(cat);
    }
}

// The three containers must change together, or a cat would show its old picture again when its
// name is taken from the one left out.
void NewMeowingRoller::turnWild(int cat) {
    const std::string name = NewMeowingDefine::wildNameOf(cat);
    for (auto& icon : m_strip) {
        if (icon.iconId == cat) icon.picName = name;
    }
    for (auto& cell : m_result) {
        if (cell.iconId == cat) cell.picName = name;
    }
    for (auto& [index, icon] : m_replacedIcons) {
        if (icon.iconId == cat) icon.name = name;
    }
}
