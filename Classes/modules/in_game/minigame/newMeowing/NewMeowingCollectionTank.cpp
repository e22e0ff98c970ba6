/*
 * Shows the notes that the cats have collected and animates a new note or a cat that turns wild.
 * The tank only finds the icon for a cat and passes the request on; the icon keeps track of its
 * filled slots and builds the time lines. An icon needs its cat before its pictures can be set, so
 * the tank gives out the cats first and then empties all icons. The animations end in the same
 * picture that initNoteUI sets directly for a full cat.
 */
#include "modules/in_game/minigame/newMeowing/NewMeowingCollectionTank.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/special/SequenceATL.h"
#include "modules/sound/SoundConfig.h"
#include "particles/EffectTimeLines.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/TweenTimeLine.h"

// Runs before main, so the layout files can name both classes by the time they are read. The
// variable is there only to make the calls happen.
static const bool registered = registerWindow<NewMeowingCollectIcon, PanelParser>("NewMeowingCollectIcon") &&
                               registerWindow<NewMeowingCollectionTank, PanelParser>("NewMeowingCollectionTank");

bool NewMeowingCollectIcon::postAttachedFromXml() {
    bind(m_PicIcon, "m_PicIcon");
    bind(m_PicIconNoFont, "m_PicIconNoFont");
    bind(m_LbAddTime, "m_LbAddTime");
    // A slot has two pictures with nearly the same name: m_PicNote0 is the note itself, m_PicNode0
    // the place where the strike clip plays.
    for (int slot = 0; slot < std::ssize(m_slots); ++slot) {
        bind(m_slots[slot].note, formatText("m_PicNote%d", slot));
        bind(m_slots[slot].anchor, formatText("m_PicNode%d", slot));
    }
    return true;
}

void NewMeowingCollectIcon::initNoteUI(int notes) {
    for (int slot = 0; slot < std::ssize(m_slots); ++slot) {
        // With 2 notes, slots 0 and 1 count as shown and slot 2 is free. createNoteShowATL relies
        // on these flags, so they are set even where a picture is missing.
        m_slots[slot].isShown = slot < notes;
        showIfPresent(m_slots[slot].note, slot < notes);
    }
    if (m_PicIcon) m_PicIcon->setPieceInfo(NewMeowingDefine::wildPieceOf(m_cat));
    if (m_PicIconNoFont) {
        // Undoes what a change to wild may have left behind: the turning piece, and a width caught
        // between 1 and 0.
        m_PicIconNoFont->setPieceInfo(NewMeowingDefine::pieceOf(m_cat));
        m_PicIconNoFont->setScale(1);
    }
    if (m_LbAddTime) m_LbAddTime->setAlpha(0);
    showWild(notes >= NewMeowingDefine::NOTES_A_CAT);
}

// Shows one of the two pictures and hides the other, so they don't overlap.
void NewMeowingCollectIcon::showWild(bool wild) {
    showIfPresent(m_PicIcon, wild);
    showIfPresent(m_PicIconNoFont, !wild);
}

TimeLine* NewMeowingCollectIcon::createNoteShowATL(int slot) {
    // The range is checked before the slot is touched. The exchange marks the slot as shown while
    // the line is being built, so asking again gives null even if the first line hasn't played
    // yet.
    if (slot < 0 || slot >= std::ssize(m_slots) || std::exchange(m_slots[slot].isShown, true)) return nullptr;
    auto* show = new SequenceATL("NoteShowATL");
    show->add(createSoundATL("PlayStrikeSoundATL", SoundConfig::SFX_NOTE_STRIKE));
    show->add(new MovieClipATL({.clipName = "theme45_minigame/movie_clips/cat_01.xml",
                                .window = m_slots[slot].anchor,
                                .flags = EFFECT_CENTERED,
                                .scale = 0.55f,
                                .additive = true},
                               "StrikeNoteATL"));
    show->then(createStepATL("ShowNotePicATL", this, [this, slot] { showIfPresent(m_slots[slot].note, true); }));
    return show;
}

TimeLine* NewMeowingCollectIcon::createChangeIconATL() {
    const float scale = GameDefine::getScale();
    auto* change = new SequenceATL("NewMeowingCollectIcon::ChangeIconATL");
    change->add(createSoundATL("NewMeowingCollectIcon::PlaySoundATL", SoundConfig::SFX_CHANGE_WILD_ICON));
    // The picture narrows to nothing in 0.2 seconds, changes its piece while it can't be seen, and
    // widens again in another 0.2, which looks like a card being turned.
    change->add(new TweenTimeLine(m_PicIconNoFont, "t=0,sx=1|t=0.2,sx=0"));
    change->then(createStepATL("SetNewIconPieceATL", m_PicIconNoFont,
                               [this] { m_PicIconNoFont->setPieceInfo(NewMeowingDefine::turningPieceOf(m_cat)); }));
    change->then(new TweenTimeLine(m_PicIconNoFont, "t=0,sx=0|t=0.2,sx=1"));
    // Offset and size both follow the screen scale: at 0.5 the clip sits at -19.5 with a scale of
    // 0.31.
    change->then(new MovieClipATL({.clipName = NewMeowingDefine::WILD_WORD_CLIP,
                                   .window = m_PicIconNoFont,
                                   .position = {0, -39 * scale},
                                   .scale = 0.62f * scale},
                                  "FontJitterATL"));
    // The wild picture takes over only after the word clip, which plays on the other one.
    change->then(createStepATL("ShowNewIconATL", this, [this] { showWild(true); }));
    // The first cat adds no spins, so its change ends here without the label.
    if (m_cat == NewMeowingDefine::FIRST_CAT) return change;
    // The label pops up within 0.4 seconds, stays until 1.7 and is gone at 2.0, with the alpha of
    // 0 that initNoteUI gives it.
    change->then(
        new TweenTimeLine(m_LbAddTime, "t=0,s=0.2,a=0|t=0.3,s=1.1,a=1|t=0.4,s=1,a=1|t=1.7,s=1,a=1|t=2.0,s=0,a=0"));
    return change;
}

// --- The tank

bool NewMeowingCollectionTank::postAttachedFromXml() {
    for (int place = 0; place < NewMeowingDefine::CATS; ++place) {
        NewMeowingCollectIcon* icon = nullptr;
        if (!bind(icon, formatText("m_PanelCollectIcon%d", place))) continue;
        // Cats are numbered downwards from FIRST_CAT: place 0 gets FIRST_CAT, place 1 the number
        // below it. This must come before initCollectionTank, which picks the pictures by cat.
        icon->setIconId(NewMeowingDefine::FIRST_CAT - place);
        m_icons[NewMeowingDefine::FIRST_CAT - place] = icon;
    }
    initCollectionTank();
    return true;
}

NewMeowingCollectIcon* NewMeowingCollectionTank::findIcon(int iconId) const {
    // A lookup with [] would add a null icon for an unknown cat, and initCollectionTank would then
    // call through it.
    const auto found = m_icons.find(iconId);
    return found == m_icons.end() ? nullptr : found->second;
}

void NewMeowingCollectionTank::initCollectionTank() {
    for (const auto& [cat, icon] : m_icons) icon->initNoteUI(0);
}

void NewMeowingCollectionTank::initCollectIcon(int iconId, int notes) {
    if (auto* icon = findIcon(iconId)) icon->initNoteUI(notes);
}

TimeLine* NewMeowingCollectionTank::createNoteShowATL(int noteIndex, int iconId) {
    auto* icon = findIcon(iconId);
    return icon ? icon->createNoteShowATL(noteIndex) : nullptr;
}

TimeLine* NewMeowingCollectionTank::createChangeIconATL(int iconId) {
    auto* icon = findIcon(iconId);
    return icon ? icon->createChangeIconATL() : nullptr;
}
