#pragma once

#include <memory>
#include <string>

#include "utils/StreamReader.h"

// Whole files by relative path, from the resources and packages.
class FileUtil {
  public:
    static std::unique_ptr<StreamReader> getFileData(const std::string& path);  // null when missing or empty
    static bool readFileIntoString(std::string& out, const std::string& path);  // false when missing or empty
    // Always null: a package is a search root, and its files are read like all others.
    static std::unique_ptr<StreamReader> getFileDataFromZip(const std::string&, const std::string&) { return nullptr; }
};
