/*
 * Poses a clip's sprites from keyframes. initialize() loads the sheet, the picture and the parsed
 * description; play() and gotoAndStop() choose a movement through internalPlay(), and
 * internalUpdate() turns a time into one pose for each bone and applies it to sprites from
 * getPicture(). Sprites are made when first needed and kept in m_pictures under the address of
 * their bone, so the map is valid only for the current movement and is cleared together with the
 * children.
 */
#include "movie_clips/Armature.h"

#include <algorithm>
#include <cmath>

#include "engine/base/ColorByte.h"
#include "engine/base/Missing.h"
#include "movie_clips/ConnectionData.h"
#include "utils/StringUtil.h"

using engine::Sprite;

namespace {

constexpr float FRAMES_PER_SECOND = 60;
constexpr float FRAME_DURATION = 0.016666668f;
constexpr int CAPACITY = 29;

using Frame = AnimationData::FRAME_DATA_tag;

// The pose of a bone. Pictures change without anything in between.
Frame getPose(const std::vector<Frame>& keys, float seconds) {
    // A little more, or the time of most frames falls into the frame before.
    const int frame = static_cast<int>(seconds * FRAMES_PER_SECOND + 0.001f);
    // Takes the last key that has begun. There must be at least one, which ConnectionData ensures
    // by dropping bones without keys. With keys at 0 and 10, 0.1 seconds is frame 6: key 0, with
    // progress 0.6 towards key 10.
    size_t current = 0;
    while (current + 1 < keys.size() && keys[current + 1].start <= frame) ++current;
    Frame pose = keys[current];
    if (current + 1 == keys.size()) return pose;

    const Frame& next = keys[current + 1];
    // A change of picture, also to or from hidden, holds the old pose until the next key begins.
    if (next.start <= pose.start || next.display != pose.display) return pose;
    const float progress =
        (seconds * FRAMES_PER_SECOND - static_cast<float>(pose.start)) / static_cast<float>(next.start - pose.start);
    for (float Frame::*value : {&Frame::x, &Frame::y, &Frame::cX, &Frame::cY, &Frame::kX, &Frame::kY, &Frame::red,
                                &Frame::green, &Frame::blue, &Frame::alpha}) {
        pose.*value += (next.*value - pose.*value) * progress;
    }
    return pose;
}

}  // namespace

bool Armature::initialize(const std::string& path) {
    const std::string base = StringUtil::removeFileExt(path);
    if (!m_sheet.load(base) || !initWithFile(base + ".png", CAPACITY)) return false;
    if (!ConnectionData::getInstance()->parseAnimationFile(base + ".xml")) return false;
    // Found only if the clip inside the file has the file's own name, since the tables use folder
    // plus clip name.
    m_armatureData = ConnectionData::getInstance()->findArmatureData(base);
    m_animationData = ConnectionData::getInstance()->findAnimationData(base);
    if (m_armatureData && m_animationData) return true;
    engine::logMissing("clip", base);
    return false;
}

bool Armature::internalPlay(const std::string& name, int loops) {
    if (!m_animationData) return false;
    // A movement that is already running goes on undisturbed, and the new loop count is ignored.
    if (m_movement && m_movement->name == name && m_playing) return true;

    const auto* movement = m_animationData->findMovementData(name);
    // The pictures belong to the bones of the old movement, so another one can't use them again.
    if (movement != m_movement) {
        removeAllChildren();
        m_pictures.clear();
    }
    m_elapsed = 0;
    m_loopsLeft = 1;
    m_movement = movement;
    if (!movement) {
        m_playing = false;
        return false;
    }
    m_loopsLeft = loops;
    m_duration = static_cast<float>(movement->duration) * FRAME_DURATION;
    return true;
}

bool Armature::play(const std::string& movement, int loops) {
    if (!internalPlay(movement, loops)) {
        engine::logMissing("movement", movement);
    } else if (!m_playing) {
        // Set before the event, so that a listener finds the clip running. Switching from one
        // running movement to another sends no start.
        m_playing = true;
        send(EVENT_START);
    }
    return true;
}

bool Armature::play(int index, int loops) {
    return m_animationData && play(m_animationData->getMovementName(index), loops);
}

void Armature::stop() {
    if (!m_playing) return;
    // Cleared first: a listener may then call stop() again without a second event, or start the
    // next movement.
    m_playing = false;
    send(EVENT_STOPPED);
}

// Shows one moment and sends no events, even if the clip was running.
void Armature::gotoAndStop(float seconds, const std::string& movement) {
    if (internalPlay(movement, 1)) internalUpdate(seconds);
    m_playing = false;
}

void Armature::gotoFrame(int frame) {
    if (!m_animationData) return;
    const std::string movement = m_movement ? m_movement->name : m_animationData->getMovementName(0);
    gotoAndStop(static_cast<float>(frame) / FRAMES_PER_SECOND, movement);
}

void Armature::reset() {
    removeAllChildren();
    m_pictures.clear();
    m_movement = nullptr;
    m_elapsed = 0;
    m_playing = false;
}

void Armature::setColor(const Color4F& color) {
    m_colorFactor = color;
    // Not m_elapsed, which is already back at 0 after a loop while the last pose is still on
    // screen.
    if (m_movement) internalUpdate(m_shownTime);
}

void Armature::update(float dt) {
    if (!m_movement || !m_playing) return;
    const engine::RefPtr<Armature> keepAlive(this);  // whoever hears an event may let go of it
    m_elapsed += dt;
    const bool completed = m_elapsed > m_duration;
    if (completed) {
        // The overshoot is dropped, so every loop ends on its last pose. With 0.5 seconds and two
        // loops, 0.51 shows 0.5, leaves one loop and starts again from 0.
        m_elapsed = m_duration;
        --m_loopsLeft;
    }
    internalUpdate(m_elapsed);
    if (m_loopsLeft <= 0) {
        stop();
    } else if (completed) {
        m_elapsed = 0;
        send(EVENT_LOOP_COMPLETE);
    }
}

void Armature::internalUpdate(float seconds) {
    m_shownTime = seconds;
    // Hide all, then show those the pose needs; a bone that changes its picture would otherwise
    // leave the old one visible.
    for (auto& [key, picture] : m_pictures) picture->setVisible(false);
    for (const auto& [name, bone] : m_movement->bones) {
        const Frame pose = getPose(bone.frames, seconds);
        Sprite* picture = pose.display ? getPicture(bone, pose) : nullptr;
        if (!picture) continue;
        // The skews turn the two axes separately. kX = 30° with kY = -30° at scale 1 is a plain
        // rotation.
        picture->setAdditionalTransform({pose.cX * std::cos(pose.kY), pose.cX * std::sin(pose.kY),
                                         pose.cY * std::sin(pose.kX), pose.cY * std::cos(pose.kX), pose.x, pose.y});
        picture->setZOrder(pose.z);
        picture->setOpacity(engine::toByte(pose.alpha * m_colorFactor.a));
        picture->setColor({engine::toByte(pose.red * m_colorFactor.r), engine::toByte(pose.green * m_colorFactor.g),
                           engine::toByte(pose.blue * m_colorFactor.b)});
        picture->setVisible(true);
    }
}

// Made once for each bone and picture, then shown and hidden.
Sprite* Armature::getPicture(const AnimationData::BONE_DATA_tag& bone, const Frame& pose) {
    const auto key = std::make_pair(&bone, pose.display);
    const auto found = m_pictures.find(key);
    if (found != m_pictures.end()) return found->second;
    engine::SpriteFrame* frame = m_sheet.find(pose.display->name + ".png");
    if (!frame) engine::logMissing("frame", pose.display->name + ".png");
    const auto picture = frame ? Sprite::createWithFrame(frame) : nullptr;
    if (!picture) return nullptr;
    picture->setAnchorPoint(pose.display->pivot);
    addChild(picture, pose.z);
    // The map keeps a bare pointer and relies on the batch to own the sprite. One that was not
    // taken in would be gone after this method.
    if (picture->getParent() != this) return nullptr;
    return m_pictures[key] = picture.get();
}

void Armature::send(const std::string& event) {
    if (m_callback) m_callback(event);
}
