/*
 * Reads sprite sheets from XML and finds their frames by name. Each frame is held twice, in
 * m_sheets under its sheet and in m_frames under its bare name, where a sheet added later replaces
 * an earlier one's entry. removeSheet has to keep both in step. A frame stores only the path of
 * its texture and asks the texture cache for it at each use.
 */
#include "engine/scene/SpriteFrame.h"

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "engine/graphics/TextureCache.h"

namespace engine {
namespace {

// "ui/buttons.plist" gives "ui/buttons.png"; a name without a dot just gets the ending.
std::string getDefaultTextureName(const std::string& plist) { return plist.substr(0, plist.rfind('.')) + ".png"; }

std::string putBeside(const std::string& path, const std::string& name) {
    const size_t slash = path.rfind('/');
    // "ui/buttons.plist" and "b.png" give "ui/b.png".
    return slash == std::string::npos ? name : path.substr(0, slash + 1) + name;
}

// Null, with a line in the log, when the picture has no such part.
RefPtr<SpriteFrame> readFrame(const XmlElement& element, const std::string& plist, const Texture& texture) {
    const std::string name = element.getAttribute("name");
    const Rect rect{element.getFloat("x"), element.getFloat("y"), element.getFloat("width"),
                    element.getFloat("height")};
    const bool rotated = element.getAttribute("rotated") == "true";
    // Width and height are those of the upright picture, so they change places when it lies
    // turned: x 10, width 60 and height 40 reach to 50 instead of 70.
    const float right = rect.x + (rotated ? rect.height : rect.width);
    const float bottom = rect.y + (rotated ? rect.width : rect.height);
    const bool fits = rect.x >= 0 && rect.y >= 0 && rect.width > 0 && rect.height > 0 &&
                      right <= texture.getSize().width && bottom <= texture.getSize().height;
    if (name.empty() || !fits) {
        logError("%s: no place for the frame \"%s\"", plist.c_str(), name.c_str());
        return nullptr;
    }
    const Size original{element.getFloat("originalWidth", rect.width), element.getFloat("originalHeight", rect.height)};
    return make<SpriteFrame>(texture.getPath(), rect, rotated,
                             Point{element.getFloat("offsetX"), element.getFloat("offsetY")}, original);
}

}  // namespace

Texture* SpriteFrame::getTexture() const { return TextureCache::getInstance().add(m_texturePath); }

SpriteFrameCache& SpriteFrameCache::getInstance() {
    static auto* instance = new SpriteFrameCache;  // nodes in other statics may outlive any other kind
    return *instance;
}

bool SpriteFrameCache::addSheet(const std::string& plist, const std::string& texturePath) {
    // A loaded sheet isn't read again, not even for another texture path; it has to be removed
    // first.
    if (m_sheets.contains(plist)) return true;
    const auto text = FileSystem::getInstance().readText(plist);
    if (!text) {
        logError("%s is missing", plist.c_str());
        return false;
    }
    const XmlDocument document(*text, plist);
    const XmlElement root = document.getRoot();
    if (root.getName() != "sheet") {
        logError("%s is no sprite sheet", plist.c_str());
        return false;
    }
    std::string path = texturePath;
    if (path.empty()) {
        path = root.hasAttribute("texture") ? putBeside(plist, root.getAttribute("texture"))
                                            : getDefaultTextureName(plist);
    }
    const Texture* texture = TextureCache::getInstance().add(path);
    if (!texture) {
        logError("%s: its picture %s is missing or broken", plist.c_str(), path.c_str());
        return false;
    }
    // The entry is made only after all the checks, so a sheet that failed can be tried again.
    // Frames that readFrame refuses are left out, and the sheet still counts as loaded.
    Frames& sheet = m_sheets[plist];
    for (const XmlElement& element : root.getChildren("frame")) {
        const RefPtr<SpriteFrame> frame = readFrame(element, plist, *texture);
        if (frame) m_frames[element.getAttribute("name")] = sheet[element.getAttribute("name")] = frame;
    }
    return true;
}

void SpriteFrameCache::removeSheet(const std::string& plist) {
    const auto sheet = m_sheets.find(plist);
    if (sheet == m_sheets.end()) return;
    // Moved out before the erase, so that the frames stay alive for the comparison below.
    const Frames removed = std::move(sheet->second);
    m_sheets.erase(sheet);
    for (const auto& [name, frame] : removed) {
        if (find(name) != frame.get()) continue;  // a later sheet has taken the name over
        m_frames.erase(name);
        for (const auto& [path, frames] : m_sheets) {
            // Gives the name back to a remaining sheet that has it too. Of several, the last in
            // the map's order, by path, stays.
            if (const auto other = frames.find(name); other != frames.end()) m_frames[name] = other->second;
        }
    }
}

void SpriteFrameCache::removeAll() {
    m_frames.clear();
    m_sheets.clear();
}

// The pointer is borrowed: whoever needs the frame beyond removeSheet or removeAll must hold a
// RefPtr.
SpriteFrame* SpriteFrameCache::find(const std::string& name) const {
    const auto found = m_frames.find(name);
    return found == m_frames.end() ? nullptr : found->second.get();
}

SpriteFrame* SpriteFrameCache::find(const std::string& name, const std::string& plist) const {
    const auto sheet = m_sheets.find(plist);
    if (sheet == m_sheets.end()) return nullptr;
    // Finds the sheet's own frame even when another sheet has taken over the name in m_frames.
    const auto found = sheet->second.find(name);
    return found == sheet->second.end() ? nullptr : found->second.get();
}

}  // namespace engine
