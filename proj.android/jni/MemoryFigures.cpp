/*
 * Parses the text of the kernel's memory files from streams, so that it needs no real /proc.
 */
#include "MemoryFigures.h"

#include <cstdio>
#include <cstdlib>

int sumOfMeminfo(std::istream& meminfo, std::initializer_list<std::string_view> keys) {
    // One byte stays zero, which ends the text for the view and for strtol.
    char text[256] = {};
    meminfo.read(text, sizeof text - 1);
    // Stays -1 until a key is found: 300 and 200 give 500, and a missing key adds nothing.
    int sum = -1;
    for (const std::string_view key : keys) {
        // At the start of a line, so that "Cached:" isn't found in "SwapCached:".
        const std::string_view all(text);
        size_t found = all.find(key);
        while (found != std::string_view::npos && found > 0 && all[found - 1] != '\n') found = all.find(key, found + 1);
        if (found == std::string_view::npos) continue;
        sum = (sum < 0 ? 0 : sum) + static_cast<int>(std::strtol(text + found + key.size(), nullptr, 10));
    }
    return sum;
}

int sumOfSmaps(std::istream& smaps) {
    int64_t sum = 0;
    bool counts = false;
    for (std::string line; std::getline(smaps, line);) {
        unsigned long begin = 0;
        unsigned long end = 0;
        char mode[5] = {};
        int kilobytes = 0;
        if (std::sscanf(line.c_str(), "%lx-%lx %4s", &begin, &end, mode) == 3) {
            // A mapping's header line decides whether the Pss lines up to the next header count.
            counts = line.find("/tmp/sqlite-heap") == std::string::npos && mode[0] != '-';
        } else if (counts && std::sscanf(line.c_str(), "Pss: %d kB", &kilobytes) == 1) {
            sum += kilobytes;
        }
    }
    return static_cast<int>(sum);
}

uint32_t highWaterMark(std::istream& status) {
    uint32_t kilobytes = 0;
    // Lines that don't match leave the number alone, so it is 0 without such a line.
    for (std::string line; std::getline(status, line);) std::sscanf(line.c_str(), "VmHWM: %u", &kilobytes);
    return kilobytes;
}
