/*
 * Holds one patch list as a map from file id to entry, and turns it from and into XML. The
 * server's text and the local file both go through parsePatchFile, which replaces whatever was
 * held. saveToFile writes the same form but leaves out redir, so a list read back from disk has
 * none.
 */
#include "loader/PatchFilesInfo.h"

#include <cstdlib>

#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "platform/Config.h"
#include "platform/LogUtil.h"

bool PatchFilesInfo::parsePatchFile(const std::string& text) {
    // The old entries go even if the new text turns out to be unusable.
    m_files.clear();
    const engine::XmlDocument document(text, "patch list");
    // A page that a hotspot shows in its place may be well-formed.
    if (!document.getRoot().getChild("PatchList")) return false;
    for (const auto& list : document.getRoot().getChildren("PatchList")) {
        const std::string redir = list.getAttribute("redir");
        for (const auto& patch : list.getChildren("Patch")) {
            // One bad entry ends the parse, but those added before it stay in the map;
            // PatchFileMgr makes use of that.
            if (!patch.hasAttribute("md5") || !patch.hasAttribute("file_id")) {
                LogUtil::getInstance()->debug("parse patch file failed");
                return false;
            }
            // Text without digits gives 0, which isWhole takes as an unknown size.
            const auto size = static_cast<uint32_t>(strtoul(patch.getAttribute("size").c_str(), nullptr, 10));
            const std::string unzipped = patch.getAttribute("unzipped");
            addFileInfo(patch.getAttribute("file_id"), patch.getAttribute("md5"), size, redir,
                        unzipped == "true" || unzipped == "yes" || unzipped == "1");
        }
    }
    return true;
}

bool PatchFilesInfo::loadFromXmlFile(const std::string& path) {
    const auto text = engine::FileSystem::getInstance().readText(path);
    return text && parsePatchFile(*text);
}

bool PatchFilesInfo::saveToFile(const std::string& path) const {
    std::string text = "<?xml version=\"1.0\" encoding=\"utf-8\" standalone=\"yes\" ?>\n<Root>\n    <PatchList>\n";
    for (const auto& [fileId, file] : m_files) {
        // Ids and digests are escaped because a quote or an ampersand in them would break the
        // attribute for the next load.
        text += "        <Patch md5=\"" + engine::escapeXml(file.md5) + "\" file_id=\"" + engine::escapeXml(fileId) +
                "\" size=\"" + std::to_string(file.size) + "\" unzipped=\"" + (file.unzipped ? "1" : "0") + "\" />\n";
    }
    text += "    </PatchList>\n</Root>\n";
    return engine::FileSystem::replaceFile(path, text);
}

void PatchFilesInfo::addFileInfo(const std::string& fileId, const std::string& md5, uint32_t size,
                                 const std::string& redir, bool unzipped) {
    // An id that appears twice keeps its last entry in full.
    m_files[fileId] = {fileId, md5, redir, size, unzipped};
}

const PatchFilesInfo::FILE_INFO_tag& PatchFilesInfo::getFileInfo(const std::string& fileId) const {
    // An unknown id gets this shared empty entry, so the returned reference is valid in either
    // case.
    static const FILE_INFO_tag none;
    const auto file = m_files.find(fileId);
    return file == m_files.end() ? none : file->second;
}

void PatchFilesInfo::setFileUnzipped(const std::string& fileId, bool unzipped) {
    const auto file = m_files.find(fileId);
    // An unknown id is ignored and gains no entry.
    if (file != m_files.end()) file->second.unzipped = unzipped;
}

bool PatchFilesInfo::getFileUrl(std::string& url, const std::string& fileId) const {
    if (!isFileExist(fileId)) return false;
    // With the redir "a", "theme05.zip" becomes the server's address followed by "a/theme05.zip".
    // For an unknown id the caller's url is left untouched.
    url = Config::get().RESOURCE_SERVER + getFileInfo(fileId).redir + "/" + fileId;
    return true;
}
