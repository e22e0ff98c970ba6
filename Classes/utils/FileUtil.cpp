/*
 * Reads whole files through the engine's FileSystem, either as a StreamReader over a separate
 * block or as a string.
 */
#include "utils/FileUtil.h"

#include <algorithm>

#include "engine/files/FileSystem.h"

std::unique_ptr<StreamReader> FileUtil::getFileData(const std::string& path) {
    const auto bytes = engine::FileSystem::getInstance().read(path);
    if (!bytes) return nullptr;
    auto* block = new uint8_t[bytes->size()];
    std::copy(bytes->begin(), bytes->end(), block);
    return std::make_unique<StreamReader>(block, static_cast<int>(bytes->size()), true);
}

bool FileUtil::readFileIntoString(std::string& out, const std::string& path) {
    auto text = engine::FileSystem::getInstance().readText(path);
    // On failure out keeps its old content.
    if (!text) return false;
    out = std::move(*text);
    return true;
}
