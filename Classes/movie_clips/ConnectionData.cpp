/*
 * Reads clip descriptions from XML into tables of textures, armatures and animations.
 * parseAnimationFile() decodes them in that order, because armature bones point to textures and
 * animation keys take their pictures from the armature's bones. Armatures and animations are filed
 * under folder plus name, textures under their bare name. The tables own their objects through
 * unique_ptr, so the plain pointers handed out stay valid until removeAll().
 */
#include "movie_clips/ConnectionData.h"

#include <algorithm>
#include <limits>
#include <numbers>

#include "platform/LogUtil.h"
#include "utils/FileUtil.h"

using engine::XmlElement;

namespace {

float toRadians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

// Percentages, 100 when absent.
template <class Target>
void readColor(const XmlElement& element, Target& target) {
    target.red = element.getFloat("red", 100) / 100;
    target.green = element.getFloat("green", 100) / 100;
    target.blue = element.getFloat("blue", 100) / 100;
    target.alpha = element.getFloat("alpha", 100) / 100;
}

// Turns one bone's keys into frames with absolute start times. Durations of 5, 10 and 3 give
// starts of 0, 5 and 15.
AnimationData::BONE_DATA_tag readBone(const XmlElement& element, const ArmatureData* armature) {
    AnimationData::BONE_DATA_tag bone;
    bone.name = element.getAttribute("name");
    bone.sc = element.getFloat("sc", 1);
    bone.dl = element.getFloat("dl");
    const auto* info = armature ? armature->findBoneInfo(bone.name) : nullptr;
    int start = 0;
    for (const XmlElement& key : element.getChildren("f")) {
        AnimationData::FRAME_DATA_tag frame;
        frame.x = key.getFloat("x");
        // The file's y points down and the scene's up. Mirroring that axis also reverses the sense
        // of kY, hence its sign below.
        frame.y = -key.getFloat("y");
        frame.z = key.getInt("z");
        frame.cX = key.getFloat("cX", 1);
        frame.cY = key.getFloat("cY", 1);
        frame.kX = toRadians(key.getFloat("kX"));
        frame.kY = -toRadians(key.getFloat("kY"));
        readColor(key, frame);
        frame.twE = key.getFloat("twE");
        frame.start = start;
        frame.duration = std::max(key.getInt("dr"), 0);
        // Added in 64 bits and capped, so that the starts never decrease; the search for the
        // current key depends on that.
        start = static_cast<int>(std::min<int64_t>(int64_t{start} + frame.duration, std::numeric_limits<int>::max()));
        const int display = key.getInt("dI");
        // An index outside the bone's pictures, such as -1, or a bone the armature doesn't know
        // leaves the display null, and the bone is hidden for this key.
        if (info && display >= 0 && display < static_cast<int>(info->displays.size())) {
            frame.display = info->displays[display];
        }
        bone.frames.push_back(frame);
    }
    return bone;
}

}  // namespace

ConnectionData* ConnectionData::getInstance() {
    static ConnectionData instance;
    return &instance;
}

bool ConnectionData::parseAnimationFile(const std::string& path) {
    // A file that failed is not recorded, so a later call tries it again.
    if (m_files.contains(path)) return true;
    std::string text;
    if (!FileUtil::readFileIntoString(text, path)) {
        LogUtil::getInstance()->error("load xml file failed %s", path.c_str());
        return false;
    }
    const engine::XmlDocument document(text, path);
    const XmlElement root = document.getRoot();
    if (!root) return false;
    // Each refers to the one before.
    decodeTextures(root.getChild("TextureAtlas"));
    // "movie_clips/lamp.xml" gives "movie_clips/". Without a slash, npos + 1 wraps to 0 and the
    // folder is empty.
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    decodeArmatures(root.getChild("armatures"), folder);
    decodeAnimations(root.getChild("animations"), folder);
    m_files.insert(path);
    return true;
}

void ConnectionData::decodeTextures(const XmlElement& atlas) {
    for (const XmlElement& element : atlas.getChildren("SubTexture")) {
        auto texture = std::make_unique<TextureData>();
        texture->name = element.getAttribute("name");
        if (texture->name.empty()) {
            LogUtil::getInstance()->error("ConnectionData::decodeTextures failed");
            continue;
        }
        texture->width = element.getFloat("width");
        texture->height = element.getFloat("height");
        // Pixels from the top left become fractions from the bottom left: pY 10 of height 50 gives
        // 0.8. A size of zero keeps the default pivot instead of dividing by it.
        if (texture->width > 0) texture->pivot.x = element.getFloat("pX") / texture->width;
        if (texture->height > 0) texture->pivot.y = 1 - element.getFloat("pY") / texture->height;
        // Another clip may have used the name, and goes on with its own picture.
        m_texturesByName[texture->name] = texture.get();
        // The vector owns every texture, also one whose name has since been taken over, because
        // bones of earlier clips still point to it. Its growth moves the unique_ptrs, not the
        // textures.
        m_textures.push_back(std::move(texture));
    }
}

void ConnectionData::decodeArmatures(const XmlElement& armatures, const std::string& folder) {
    for (const XmlElement& element : armatures.getChildren("armature")) {
        auto armature = std::make_unique<ArmatureData>();
        armature->name = element.getAttribute("name");
        // A clip that is already known is skipped, not replaced: pointers to the first one may be
        // in use.
        if (armature->name.empty() || m_armatures.contains(folder + armature->name)) {
            LogUtil::getInstance()->error("ConnectionData::decodeArmatures failed");
            continue;
        }
        for (const XmlElement& child : element.getChildren("b")) {
            ArmatureData::BONE_INFO_tag bone;
            bone.name = child.getAttribute("name");
            bone.x = child.getFloat("x");
            bone.y = -child.getFloat("y");
            bone.z = child.getInt("z");
            // These stay in degrees as read, while the skews of readBone() are in radians.
            bone.kX = child.getFloat("kX");
            bone.kY = child.getFloat("kY");
            bone.cX = child.getFloat("cX", 1);
            bone.cY = child.getFloat("cY", 1);
            readColor(child, bone);
            for (const XmlElement& display : child.getChildren("d")) {
                // A missing picture is stored as null and not left out, or the indexes that the
                // keys use would shift.
                bone.displays.push_back(findTextureData(display.getAttribute("name")));
            }
            // The name is still whole when it serves as the key, since std::move is only a cast
            // and the assignment comes last. A repeated bone name replaces the earlier bone.
            armature->bones[bone.name] = std::move(bone);
        }
        const std::string name = folder + armature->name;
        m_armatures[name] = std::move(armature);
    }
}

void ConnectionData::decodeAnimations(const XmlElement& animations, const std::string& folder) {
    for (const XmlElement& element : animations.getChildren("animation")) {
        auto animation = std::make_unique<AnimationData>();
        animation->name = element.getAttribute("name");
        if (animation->name.empty() || m_animations.contains(folder + animation->name)) {
            LogUtil::getInstance()->error("ConnectionData::decodeAnimations failed");
            continue;
        }
        // Null if the file has no armature of this name. The movements are still read, but all
        // their bones stay hidden.
        const ArmatureData* armature = findArmatureData(folder + animation->name);
        for (const XmlElement& child : element.getChildren("mov")) {
            AnimationData::MOVEMENT_DATA_tag movement;
            movement.name = child.getAttribute("name");
            movement.duration = child.getInt("dr");
            movement.loop = child.getInt("lp") != 0;
            for (const XmlElement& bone : child.getChildren("b")) {
                auto data = readBone(bone, armature);
                // Bones without keys are left out, because posing a bone reads its first key
                // unchecked.
                if (!data.frames.empty()) movement.bones[data.name] = std::move(data);
            }
            // Must come before the insertion below. A repeated movement name replaces the data but
            // keeps its one place in the list, so indexes follow the first appearance.
            if (!animation->movements.contains(movement.name)) animation->names.push_back(movement.name);
            animation->movements[movement.name] = std::move(movement);
        }
        const std::string name = folder + animation->name;
        m_animations[name] = std::move(animation);
    }
}

template <class Data>
static const Data* find(const std::map<std::string, std::unique_ptr<Data>>& map, const std::string& name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : found->second.get();
}

const ArmatureData* ConnectionData::findArmatureData(const std::string& name) const { return find(m_armatures, name); }
const AnimationData* ConnectionData::findAnimationData(const std::string& name) const {
    return find(m_animations, name);
}
// The bare name is shared by all folders, and the texture read last wins. Armatures therefore look
// up their pictures right after their own atlas was decoded.
const TextureData* ConnectionData::findTextureData(const std::string& name) const {
    const auto found = m_texturesByName.find(name);
    return found == m_texturesByName.end() ? nullptr : found->second;
}

// Every pointer from the find methods dangles afterwards, also those an Armature holds. Forgetting
// the files lets them be parsed again.
void ConnectionData::removeAll() {
    m_files.clear();
    m_animations.clear();
    m_armatures.clear();
    m_texturesByName.clear();
    m_textures.clear();
}
