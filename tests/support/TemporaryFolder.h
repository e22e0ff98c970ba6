#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

// A folder that goes when the test ends. Its path ends in "/".
struct TemporaryFolder {
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "reelharbor-XXXXXX";
        path = std::string(mkdtemp(name.data())) + "/";
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }

    std::string path;
};
