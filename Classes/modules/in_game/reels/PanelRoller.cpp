/*
 * Moves one column of icons downwards and brings it to rest on a given result. startRolling leads
 * from IDLE to ROLLING and stopRolling to STOP_SCHEDULED; from there onUpdate goes through
 * STOPPING and ROLLING_BACK, and rest returns to IDLE and sends ROLL_END. Slot 0 lies above the
 * visible rows, so row r is slot r + 1. An icon that leaves at the bottom comes back at the top
 * with a new id, from the rolling strip or, while stopping, from m_stopIcons. reset breaks off in
 * whatever state, without the event.
 */
#include "modules/in_game/reels/PanelRoller.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/sound/SoundMgr.h"
#include "ui/ActionMgr.h"
#include "ui/Actions.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

const bool registered = registerWindow<PanelRoller, PanelParser>("PanelRoller");

constexpr float ROLL_SPEED = 2000;  // units a second
constexpr float ROLL_BACK_SPEED = 625;
constexpr float OUTLINE_SPEED = 800;
// Used until initIcons brings the strips of a theme.
constexpr int DEFAULT_ICONS = 13;

}  // namespace

// --- Its icons

bool PanelRoller::postAttachedFromXml() {
    bind(m_PanelEffects, "m_PanelEffects");
    Picture* sample = nullptr;
    Picture::SCALE_MODE scaleMode = Picture::SCALE_MODE_NO_SCALE;
    if (bind(sample, "m_Picture1")) {
        m_iconSize = sample->getSize();
        // One icon above the first picture: with that at y 0 and height 100, the slots lie at
        // -100, 0, 100 and 200.
        m_basePosition = sample->getPosition() - Point{0, m_iconSize.height};
        scaleMode = sample->getScaleMode();
    }
    // The pictures serve as samples, so they are removed after their size, place and scale mode
    // have been read.
    for (const char* id : {"m_Picture1", "m_Picture2", "m_Picture3"}) removeChild(findChildById(id), true);

    m_rollingStrip.resize(DEFAULT_ICONS);
    std::iota(m_rollingStrip.begin(), m_rollingStrip.end(), 1);
    m_restStrip = m_rollingStrip;
    const auto createIcon = [&](int slot) {
        auto* icon = new RollIcon(this);
        icon->setSize(m_iconSize);
        icon->setScaleMode(scaleMode);
        icon->setPosition(getSlotPosition(slot));
        return icon;
    };
    for (int i = 0; i < SLOTS; ++i) {
        m_slots[i].shadow = createIcon(i);
        m_slots[i].shadow->setVisible(false);
    }
    for (int i = 0; i < SLOTS; ++i) {
        m_slots[i].icon = createIcon(i);
        showSlotIcon(m_slots[i], drawIcon(m_rollingStrip));
    }
    return true;
}

void PanelRoller::initIcons(int themeId, int count, const std::vector<int>* rollingStrip,
                            const std::vector<int>* restStrip) {
    // Theme 0 changes nothing, not even a roll under way.
    if (themeId == 0) return;
    m_themeId = themeId;
    m_specialIconFolder = formatText("theme%02d/special_icon/", HandlerLobby::getInstance()->getThemeResId(themeId));
    if (rollingStrip) {
        m_rollingStrip = *rollingStrip;
    } else {
        // Without a strip the icons are numbered 1 to count. A negative count gives an empty
        // strip, from which drawIcon takes icon 0.
        m_rollingStrip.resize(std::max(count, 0));
        std::iota(m_rollingStrip.begin(), m_rollingStrip.end(), 1);
    }
    m_restStrip = restStrip ? *restStrip : m_rollingStrip;
    // Shows icons of the new theme at once, and breaks off a roll.
    reset();
}

void PanelRoller::reset() {
    if (m_clearsBackground) resetRollerBgStyle();
    m_elapsed = m_stopTime = 0;
    m_stoppingDistance = m_stoppedDistance = m_rollBackDistance = 0;
    m_speedFactor = 1;
    m_nextStopIcon = 0;
    m_hasBonus = m_hasScatter = m_scatterSound = m_bonusSound = false;
    m_state = IDLE;
    // Without this a column reset in the middle of a roll would go on getting updates.
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelRoller::onUpdate);

    stopShining();
    removeLowWinIconAction();
    removeHighWinIconAction();
    removeWildAction();
    removeWildIconMc();
    removeRollerOutLine();
    if (m_stopSfx >= 0) SoundMgr::getInstance()->stopSfx(m_stopSfx);
    m_stopSfx = -1;
    for (int i = 0; i < SLOTS; ++i) {
        showSlotIcon(m_slots[i], drawIcon(m_restStrip));
        if (m_slots[i].icon) m_slots[i].icon->setVisible(true);
        if (m_slots[i].icon) m_slots[i].icon->setPosition(getSlotPosition(i));
        // Puts valid icons in the result, which stopRolling replaces.
        m_stopIcons[i] = drawIcon(m_rollingStrip);
    }
}

// The last icon of a strip never rolls past.
int PanelRoller::drawIcon(const std::vector<int>& strip) const {
    if (strip.empty()) return 0;
    // lrand48 stays below 2147483648, so the fraction stays below 1. Thirteen entries give the
    // indices 0 to 11; a strip of one still gives its single entry.
    return strip[static_cast<size_t>(lrand48() / 2147483648.0 * static_cast<double>(strip.size() - 1))];
}

void PanelRoller::showSlotIcon(SLOT_tag& slot, int iconId) {
    // The id is kept even without an icon.
    slot.iconId = iconId;
    if (slot.icon) slot.icon->setIcon(m_themeId, iconId);
}

Point PanelRoller::getSlotPosition(int slot) const { return m_basePosition + Point{0, slot * m_iconSize.height}; }

PanelRoller::SLOT_tag* PanelRoller::getSlot(int row) {
    // Takes visible rows alone, while getRollIconFromRowIndex also allows -1 for the slot above
    // them.
    return row >= 0 && row < SLOTS - 1 && m_slots[row + 1].icon ? &m_slots[row + 1] : nullptr;
}

bool PanelRoller::setSpecialIcon(int row, int iconId) {
    if (row < -1 || row >= SLOTS - 1) return false;
    showSlotIcon(m_slots[row + 1], iconId);
    return true;
}

RollIcon* PanelRoller::getRollIconFromRowIndex(int row) const {
    return row >= -1 && row < SLOTS - 1 ? m_slots[row + 1].icon : nullptr;
}

void PanelRoller::showIcon(int row, bool visible) {
    if (RollIcon* icon = getRollIconFromRowIndex(row)) icon->setVisible(visible);
}

void PanelRoller::showAllIcon(bool visible) {
    for (int row = -1; row < SLOTS - 1; ++row) showIcon(row, visible);
}

// The place where the row comes to rest, not where its icon is during a roll.
Point PanelRoller::getIconScreenPosition(int row) const { return getScreenPosition() + getSlotPosition(row + 1); }

Point PanelRoller::getIconScreenCenterPosition(int row) const {
    return getIconScreenPosition(row) + Point{m_iconSize.width / 2, m_iconSize.height / 2};
}

// --- Rolling

bool PanelRoller::startRolling() {
    if (m_state != IDLE) return false;
    // Has to come before the state and the registration, because reset sets IDLE and unregisters
    // the update.
    reset();
    m_state = ROLLING;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelRoller::onUpdate);
    return true;
}

bool PanelRoller::stopRolling(int row0Id, int row1Id, int row2Id, float stopTime) {
    // Set before the state is checked, so that a second call can bring a scheduled stop forward
    // while the icons stay as they were.
    m_stopTime = stopTime;
    if (m_state != ROLLING) return false;
    m_state = STOP_SCHEDULED;
    // The bottom row comes first, because the first icon to enter at the top ends up lowest. The
    // last one goes to the slot above the visible rows and is drawn at random.
    const int icons[SLOTS] = {row2Id, row1Id, row0Id, drawIcon(m_rollingStrip)};
    std::copy(icons, icons + SLOTS, m_stopIcons);
    m_nextStopIcon = 0;
    // Leaves out the random icon at the end, which must not set off a feature sound.
    const auto has = [&](int iconId) { return std::find(icons, icons + SLOTS - 1, iconId) != icons + SLOTS - 1; };
    m_hasBonus = has(GameDefine::ICON_BONUS);
    m_hasScatter = has(GameDefine::ICON_SCATTER);
    return true;
}

void PanelRoller::onUpdate(SystemEvent& event) {
    m_elapsed += event.value;
    // Changes the state before the move, so this same update already counts towards the stopping
    // distance.
    if (m_state == STOP_SCHEDULED && getElapsedTime() >= m_stopTime) startStopping();
    const float distance = event.value * ROLL_SPEED * m_speedFactor;
    if (m_state == ROLLING || m_state == STOP_SCHEDULED) {
        roll(distance, false);
    } else if (m_state == STOPPING) {
        const float left = m_stoppingDistance - m_stoppedDistance;
        // Cut to what is left, so a long update can't carry the column past its turning point.
        // With 30 left and 33 due, it moves 30 and then starts to roll back.
        roll(std::min(distance, left), true);
        m_stoppedDistance += distance;
        if (distance < left) return;
        playStopSound();
        m_state = ROLLING_BACK;
    } else if (m_state == ROLLING_BACK) {
        // Cut in the same way: for icons of height 100 the way back is 50, and it ends at exactly
        // 0.
        const float back = std::min(event.value * ROLL_BACK_SPEED * m_speedFactor, m_rollBackDistance);
        for (SLOT_tag& slot : m_slots) {
            if (slot.icon) slot.icon->setPosition(slot.icon->getPosition() - Point{0, back});
        }
        m_rollBackDistance -= back;
        if (m_rollBackDistance <= 0) rest();
    }
}

void PanelRoller::startStopping() {
    // Each icon leaves once more at the bottom and comes back at the top with the result; they overshoot by half an
    // icon.
    const float height = m_iconSize.height;
    // Starts at the full length and takes the smallest offset, that of the icon with the longest
    // way to the bottom.
    float highest = SLOTS * height;
    for (const SLOT_tag& slot : m_slots) {
        if (slot.icon) highest = std::min(highest, slot.icon->getPosition().y - m_basePosition.y);
    }
    m_state = STOPPING;
    m_stoppedDistance = 0;
    m_rollBackDistance = height / 2;
    // With height 100, four slots and the highest icon at 30, this is 400 - 30 + 50 = 420. That
    // icon wraps after 370, goes on to 50 and rolls back to 0, the place of slot 0.
    m_stoppingDistance = SLOTS * height - highest + m_rollBackDistance;
}

void PanelRoller::roll(float distance, bool stopping) {
    const float height = m_iconSize.height;
    const float length = SLOTS * height;
    // Guards the division by length below.
    if (height <= 0) return;
    SLOT_tag* order[SLOTS];
    for (int i = 0; i < SLOTS; ++i) {
        SLOT_tag& slot = m_slots[i];
        if (!slot.icon) return;
        slot.icon->setPosition(slot.icon->getPosition() + Point{0, distance});
        order[i] = &slot;
    }
    // The lowest goes first, and takes the first icon of the result.
    std::ranges::sort(order, [](const SLOT_tag* first, const SLOT_tag* second) {
        return first->icon->getPosition().y > second->icon->getPosition().y;
    });
    for (SLOT_tag* lowest : order) {
        SLOT_tag& slot = *lowest;
        const Point position = slot.icon->getPosition();
        // The rest of the order lies higher still, so none of them has left either.
        if (position.y - m_basePosition.y < length) break;
        // A long update can carry an icon round more than once. With height 100 and length 400,
        // offset 450 is one turn and gives 50, while 720 is two and gives -80.
        const int turns = static_cast<int>((position.y - m_basePosition.y + height) / length);
        slot.icon->setPosition(position - Point{0, static_cast<float>(turns) * length});
        showSlotIcon(slot, stopping ? takeStopIcon() : drawIcon(m_rollingStrip));
    }
}

// Once the result is used up, further wraps get icon 1; rest puts the right icons back.
int PanelRoller::takeStopIcon() { return m_nextStopIcon < SLOTS ? m_stopIcons[m_nextStopIcon++] : 1; }

void PanelRoller::rest() {
    for (int i = 0; i < SLOTS; ++i) {
        // Reads the result backwards: slot 3 gets entry 0, the bottom row, and slot 0 the random
        // entry. Setting ids and places again makes the outcome independent of how the updates
        // fell.
        showSlotIcon(m_slots[i], m_stopIcons[SLOTS - 1 - i]);
        if (m_slots[i].icon) m_slots[i].icon->setPosition(getSlotPosition(i));
    }
    for (SLOT_tag& slot : m_slots) {
        const float light = slot.iconId == GameDefine::ICON_BONUS     ? 5.0f
                            : slot.iconId == GameDefine::ICON_SCATTER ? 2.0f
                            : slot.iconId == GameDefine::ICON_WILD    ? 1.5f
                                                                      : 0;
        // Ordinary icons have light 0 and don't shine.
        if (light == 0 || !slot.icon) continue;
        liftIcon(slot);
        auto* shine = new ActionSequeue(ACTION_ICON_SHINE_ID);
        const Color4F bright{light, light, light, light};
        shine->addAction(new ActionTintTo(slot.icon, {}, bright, 0.6f));
        shine->addAction(new ActionTintTo(slot.icon, bright, {}, 0.6f));
        run(m_shining, shine);
    }
    // IDLE has to be set before ROLL_END goes out, or a listener that starts the next roll at once
    // would be refused.
    m_state = IDLE;
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelRoller::onUpdate);
    removeRollerOutLine();
    dispatchEvent(PanelRollerEvent(PanelRollerEvent::ROLL_END));
}

// --- Sound and surroundings

void PanelRoller::playStopSound() {
    auto* sound = SoundMgr::getInstance();
    // The column has one stop sound at a time; -1 means none.
    if (m_stopSfx >= 0) sound->stopSfx(m_stopSfx);
    const std::string type = getStopSound();
    m_stopSfx = type.empty() ? -1 : sound->playSfx(type);
}

std::string PanelRoller::getStopSound() const {
    static const std::string scatterSounds[] = {
        SoundConfig::SFX_SPIN_ROLLER_0_SCATTER_ICON, SoundConfig::SFX_SPIN_ROLLER_1_SCATTER_ICON,
        SoundConfig::SFX_SPIN_ROLLER_2_SCATTER_ICON, SoundConfig::SFX_SPIN_ROLLER_3_SCATTER_ICON,
        SoundConfig::SFX_SPIN_ROLLER_4_SCATTER_ICON};
    static const std::string bonusSounds[] = {
        SoundConfig::SFX_SPIN_ROLLER_0_BONUS_ICON, SoundConfig::SFX_SPIN_ROLLER_1_BONUS_ICON,
        SoundConfig::SFX_SPIN_ROLLER_2_BONUS_ICON, SoundConfig::SFX_SPIN_ROLLER_3_BONUS_ICON,
        SoundConfig::SFX_SPIN_ROLLER_4_BONUS_ICON};
    // The index picks from tables of five sounds; one out of range gets the ordinary end sound.
    const bool known = m_index >= 0 && m_index < GameDefine::COLUMNS;
    // From the third column on, one that can't complete the feature any more keeps silent.
    const auto choose = [&](const std::string* sounds, bool allowed) {
        // The first two columns sound in any case, since the feature is still open there. The
        // empty name means silence, not the ordinary end sound.
        return m_index > 1 && !allowed ? std::string() : sounds[m_index];
    };
    // Bonus goes before scatter: with both icons in the third column and the bonus sound not
    // allowed, it stays silent even if the scatter sound is allowed.
    if (m_hasBonus && known) return choose(bonusSounds, m_bonusSound);
    if (m_hasScatter && known) return choose(scatterSounds, m_scatterSound);
    return SoundConfig::SFX_SPIN_END;
}

void PanelRoller::endSoundControl(bool scatterSound, bool bonusSound) {
    // reset clears both flags, so they have to be set after the roll has started and before the
    // stop sound is chosen.
    m_scatterSound = scatterSound;
    m_bonusSound = bonusSound;
}

void PanelRoller::setRollerBgStyle(const std::string& name) { setBgStyle(name); }
void PanelRoller::resetRollerBgStyle() { setBgStyle("null"); }

void PanelRoller::addRollerOutLine(const std::string& particleFile) {
    removeRollerOutLine();
    // Without the effects panel in the layout there is no outline.
    if (m_PanelEffects) m_outline = OutlineParticle::create(m_PanelEffects, particleFile, OUTLINE_SPEED);
}

void PanelRoller::removeRollerOutLine() {
    if (m_outline) m_outline->end();
    // Cleared so that a second call, from rest or reset, doesn't end the same outline again.
    m_outline = nullptr;
}
