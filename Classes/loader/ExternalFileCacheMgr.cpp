/*
 * Keeps a list of downloaded files in memory and mirrors it in an XML index in the external file
 * directory. initialize fills the list from the index, and saveCachesToFile writes it back;
 * neither adding nor dropping a record touches the disk by itself. The list hands out pointers to
 * its own records, which stay good until that record is dropped or the list is read anew. The
 * validating getters look a record up and then test its file, at most once with success in a run.
 */
#include "loader/ExternalFileCacheMgr.h"

#include <algorithm>

#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "engine/graphics/Image.h"
#include "platform/ISystemUtil.h"

ExternalFileCacheMgr* ExternalFileCacheMgr::getInstance() {
    static auto* instance = new ExternalFileCacheMgr;
    return instance;
}

ExternalFileCacheMgr::ExternalFileCacheMgr() = default;
ExternalFileCacheMgr::~ExternalFileCacheMgr() = default;

bool ExternalFileCacheMgr::initialize() {
    m_indexFile = ISystemUtil::getInstance()->getExternalFileDir() + INDEX_FILE;
    m_records.clear();
    const auto text = engine::FileSystem::getInstance().readText(m_indexFile);
    // No index yet, as on a first start, is no failure: the list just stays empty.
    if (!text) return true;
    const engine::XmlDocument document(*text, m_indexFile);
    for (const auto& cache : document.getRoot().getChild("Caches").getChildren("Cache")) {
        // The last field is false, so each record read has to prove its file again in this run.
        m_records.push_back({cache.getAttribute("file_id"), cache.getAttribute("local_file"),
                             cache.getAttribute("remote_file"), cache.getInt("file_size"), false});
    }
    return true;
}

void ExternalFileCacheMgr::saveCachesToFile() const {
    std::string text = "<?xml version=\"1.0\" encoding=\"utf-8\" standalone=\"yes\" ?>\n<Root>\n    <Caches>\n";
    for (const CACHE_RECORD_tag& record : m_records) {
        // A raw & in a URL or a quote in a name would break the index for the next initialize.
        text += "        <Cache local_file=\"" + engine::escapeXml(record.localFile) + "\" file_id=\"" +
                engine::escapeXml(record.fileId) + "\" remote_file=\"" + engine::escapeXml(record.remoteFile) +
                "\" file_size=\"" + std::to_string(record.fileSize) + "\" />\n";
    }
    text += "    </Caches>\n</Root>\n";
    engine::FileSystem::replaceFile(m_indexFile, text);
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::addCacheRecord(const CACHE_RECORD_tag& record) {
    // File ids stay unique this way. The caller gets the old record, whose URL and path may differ
    // from those passed in.
    if (auto* known = getCacheRecordByFileId(record.fileId)) return known;
    return &m_records.emplace_back(record);
}

// The member pointer picks the field to compare, so one linear search serves all three keys. The
// first match wins.
ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::find(std::string CACHE_RECORD_tag::*field,
                                                                   const std::string& value) {
    const auto record = std::find_if(m_records.begin(), m_records.end(),
                                     [&](const CACHE_RECORD_tag& each) { return each.*field == value; });
    return record == m_records.end() ? nullptr : &*record;
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getCacheRecordByFileId(const std::string& fileId) {
    return find(&CACHE_RECORD_tag::fileId, fileId);
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getCacheRecordByRemoteFile(const std::string& url) {
    return find(&CACHE_RECORD_tag::remoteFile, url);
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getCacheRecordByLocalFile(const std::string& path) {
    return find(&CACHE_RECORD_tag::localFile, path);
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getValidatedCacheRecordByFileId(
    const std::string& fileId) {
    return validateCacheRecord(getCacheRecordByFileId(fileId));
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getValidatedCacheRecordByRemoteFile(
    const std::string& url) {
    return validateCacheRecord(getCacheRecordByRemoteFile(url));
}

ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::getValidatedCacheRecordByLocalFile(
    const std::string& path) {
    return validateCacheRecord(getCacheRecordByLocalFile(path));
}

// The record must be null or one from m_records. After a null result for a real record, the
// pointer passed in dangles.
ExternalFileCacheMgr::CACHE_RECORD_tag* ExternalFileCacheMgr::validateCacheRecord(CACHE_RECORD_tag* record) {
    if (!record || record->validated) return record;
    if (isPicture(record->localFile)) {
        record->validated = true;
        return record;
    }
    // Compares addresses, not contents, so that exactly this record goes.
    m_records.remove_if([record](const CACHE_RECORD_tag& each) { return &each == record; });
    return nullptr;
}

bool ExternalFileCacheMgr::isPicture(const std::string& path) {
    return ISystemUtil::getInstance()->checkFileExist(path) && engine::Image::load(path);
}
