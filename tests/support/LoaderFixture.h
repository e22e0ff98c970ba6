#pragma once

#include <gtest/gtest.h>

#include <fstream>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "loader/LoaderEvents.h"
#include "platform/Config.h"
#include "server/WebServer.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WaitUntil.h"

// An empty device, and the server that offers its packages.
class LoaderFixture : public testing::Test {
  public:
    LoaderFixture();
    ~LoaderFixture() override;

    // What the server offers, and the game knows of.
    void offerPackage(const std::string& fileId, const std::string& content);
    void installPackage(const std::string& fileId, const std::string& content);
    static void fetchPatchList();

    std::string localPath(const std::string& fileId) const { return device.path + fileId; }
    static std::string contentOf(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    const Config before = Config::get();
    TemporaryFolder& device;  // the game asks for its folder once, so it is the same for all tests
    TemporaryFolder offered;
    std::unique_ptr<WebServer> server;
};

// Remembers what it hears.
struct Listener : IEventDispatcher {
    void onFile(LoadFileEvent& event) {
        if (event.getId() == LoadFileEvent::LOAD_FILE_COMPLETE) files.push_back(event);
    }
    void onData(LoadDataEvent& event) { answers.push_back(event); }

    std::vector<LoadFileEvent> files;
    std::vector<LoadDataEvent> answers;
};
