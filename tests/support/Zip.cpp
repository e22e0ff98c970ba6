/*
 * Builds a zip archive in memory from pairs of name and text. One pass over the pairs grows two
 * strings: the local headers with their packed data, and the central directory, whose records
 * point back into the first. Both are then joined and closed by the end record, so an empty list
 * still gives an archive of 22 bytes.
 */
#include "tests/support/Zip.h"

#include <zlib.h>

#include <cstdint>

namespace {

// Lowest byte first, as zip stores its numbers; what lies above the given count of bytes is
// dropped. 20 in two bytes becomes 14 00 in hex.
void put(std::string& out, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

// Without zlib's header and check sum, as zip wants it.
std::string compressRaw(const std::string& text) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    // deflateBound gives the worst case, so a single call with Z_FINISH is enough and no loop is
    // needed.
    std::string out(deflateBound(&stream, text.size()), 0);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(out.data());
    stream.avail_out = static_cast<uInt>(out.size());
    deflate(&stream, Z_FINISH);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    return out;
}

}  // namespace

std::string makeZip(const ZipContent& content) {
    std::string files;
    std::string directory;
    for (const auto& [name, text] : content) {
        const std::string packed = compressRaw(text);
        // These 26 bytes are the same in the local header and in the directory record.
        std::string description;
        put(description, 20, 2);          // version that can read it
        put(description, 0, 2);           // flags
        put(description, 8, 2);           // deflate
        put(description, 0x58210000, 4);  // time and date
        put(description, crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size())), 4);
        put(description, static_cast<uint32_t>(packed.size()), 4);
        put(description, static_cast<uint32_t>(text.size()), 4);
        put(description, static_cast<uint32_t>(name.size()), 2);
        put(description, 0, 2);  // extra field

        directory += "PK\1\2";
        put(directory, 20, 2);
        directory += description;
        directory.append(2 + 2 + 2 + 4, 0);  // comment, disk, attributes
        // Where the local header of this entry will start, hence taken before files grows below; 0
        // for the first entry.
        put(directory, static_cast<uint32_t>(files.size()), 4);
        directory += name;

        files += "PK\3\4" + description + name + packed;
    }
    std::string end = "PK\5\6";
    put(end, 0, 4);
    put(end, static_cast<uint32_t>(content.size()), 2);
    put(end, static_cast<uint32_t>(content.size()), 2);
    put(end, static_cast<uint32_t>(directory.size()), 4);
    put(end, static_cast<uint32_t>(files.size()), 4);
    put(end, 0, 2);
    return files + directory + end;
}
