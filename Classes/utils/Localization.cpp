/*
 * Loads a gettext .mo catalogue into a map from English text to translation, and looks texts up
 * there. parseMsgCatalog walks two parallel tables, where entry i of one is the source and entry i
 * of the other its translation. The map has no lock, so loading must be finished before other
 * threads translate.
 */
#include "utils/Localization.h"

#include <algorithm>
#include <cstring>
#include <optional>

#include "engine/files/FileSystem.h"

namespace {

// Compared in the machine's own byte order, so a catalogue written in the other order is refused.
constexpr uint32_t CATALOG_MAGIC = 0x950412de;
constexpr size_t ENTRY_SIZE = 8;  // length and offset of a text

// A catalogue in memory. What would lie outside of it is not there.
struct Catalog {
    // Only a reference: the bytes must outlive the Catalog and the views that text() returns.
    const std::vector<uint8_t>& bytes;

    std::optional<uint32_t> number(size_t offset) const {
        // The size is tested first, as with fewer than 4 bytes the subtraction would wrap around
        // to a huge number.
        if (bytes.size() < 4 || offset > bytes.size() - 4) return {};
        uint32_t value = 0;
        std::memcpy(&value, bytes.data() + offset, 4);
        return value;
    }
    std::optional<std::string_view> text(size_t table, size_t index) const {
        // Skips the length and reads the offset: entry 2 of a table at 28 has it at 28 + 16 + 4 =
        // 48. The text then ends at its NUL.
        const auto offset = number(table + index * ENTRY_SIZE + 4);
        if (!offset || *offset >= bytes.size()) return {};
        const auto* begin = bytes.data() + *offset;
        const auto* end = std::find(begin, bytes.data() + bytes.size(), 0);
        if (end == bytes.data() + bytes.size()) return {};
        return std::string_view(reinterpret_cast<const char*>(begin), static_cast<size_t>(end - begin));
    }
};

}  // namespace

Localization* Localization::getInstance() {
    static auto* instance = new Localization;  // threads may read it until the process has ended
    return instance;
}

bool Localization::initialize(const std::string& path) {
    const auto bytes = engine::FileSystem::getInstance().read(path);
    return !bytes || parseMsgCatalog(*bytes);
}

bool Localization::parseMsgCatalog(const std::vector<uint8_t>& bytes) {
    const Catalog catalog{bytes};
    if (catalog.number(0) != CATALOG_MAGIC) return false;
    // Limits the loop by what the file could hold: 80 bytes have room for 10 entries at most,
    // whatever the header says.
    const size_t count = std::min<size_t>(catalog.number(8).value_or(0), bytes.size() / ENTRY_SIZE);
    const size_t sources = catalog.number(12).value_or(0);
    const size_t translations = catalog.number(16).value_or(0);
    size_t copied = 0;
    for (size_t i = 0; i < count; ++i) {
        const auto source = catalog.text(sources, i);
        const auto translation = catalog.text(translations, i);
        // In a .mo file the empty source belongs to the catalogue's own header, which is no text
        // to show.
        if (!source || !translation || source->empty()) continue;
        // Entries may share their bytes, but not so that a small file fills the memory.
        copied += source->size() + translation->size();
        if (copied > 4 * bytes.size()) break;
        // emplace keeps the first translation when a source comes twice.
        m_texts.emplace(*source, *translation);
    }
    return true;
}

std::string Localization::translate(std::string_view text) const {
    const auto found = m_texts.find(text);
    return found == m_texts.end() ? std::string(text) : found->second;
}

std::string locateGetTranslation(std::string_view text) { return Localization::getInstance()->translate(text); }
