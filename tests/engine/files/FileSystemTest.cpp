/*
 * Checks how file names are looked up in folders, zip packages and the shipped resources, and how
 * a file is replaced as a whole. The tests write real files into a temporary folder, register
 * parts of it as search roots and read back by relative name; the text that comes back tells which
 * root answered. The file system is one shared instance, so roots registered by a test stay until
 * they are removed. The last two tests bring in threads and killed processes to show that a reader
 * doesn't meet a half-made state.
 */
#include "engine/files/FileSystem.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "tests/support/TemporaryFolder.h"
#include "tests/support/Zip.h"

using engine::FileSystem;
using testing::Optional;

namespace {

class Files : public testing::Test {
  protected:
    // The instance outlives the fixture, so roots and the resource folder are reset here;
    // otherwise the next test would search in folders of this one.
    ~Files() override {
        files.removeAllSearchRoots();
        files.setResourceFolder("/nowhere");
    }

    std::string put(const std::string& name, const std::string& text) const {
        // Creates the folders in between first, as an ofstream doesn't make them and would write
        // nothing.
        std::filesystem::create_directories(std::filesystem::path(folder.path + name).parent_path());
        std::ofstream(folder.path + name, std::ios::binary) << text;
        return folder.path + name;
    }
    std::string putPackage(const std::string& name, const ZipContent& content) const {
        return put(name, makeZip(content));
    }

    FileSystem& files = FileSystem::getInstance();
    TemporaryFolder folder;
};

}  // namespace

TEST_F(Files, TheNewestRootComesFirstAndTheShippedResourcesLast) {
    put("shipped/ui/a.xml", "shipped a");
    put("shipped/ui/b.xml", "shipped b");
    put("shipped/ui/c.xml", "shipped c");
    put("folder/ui/b.xml", "folder b");
    put("folder/ui/c.xml", "folder c");
    // Added with a slash at the end and removed below without one: both spellings mean the same
    // root.
    EXPECT_TRUE(files.addSearchRoot(folder.path + "folder/"));
    EXPECT_TRUE(files.addSearchRoot(putPackage("ui.zip", {{"ui/c.xml", "package c"}})));
    files.setResourceFolder(folder.path + "shipped");
    EXPECT_THAT(files.readText("ui/a.xml"), Optional(std::string("shipped a")));
    EXPECT_THAT(files.readText("ui/b.xml"), Optional(std::string("folder b")));
    EXPECT_THAT(files.readText("ui/c.xml"), Optional(std::string("package c")));

    // Adding a root again moves it to the front, so c.xml now comes from the folder and no longer
    // from the package.
    files.addSearchRoot(folder.path + "folder");
    EXPECT_THAT(files.readText("ui/c.xml"), Optional(std::string("folder c")));
    files.removeSearchRoot(folder.path + "folder");
    EXPECT_THAT(files.readText("ui/b.xml"), Optional(std::string("shipped b")));
    files.removeAllSearchRoots();
    EXPECT_THAT(files.readText("ui/c.xml"), Optional(std::string("shipped c")));
    EXPECT_FALSE(files.exists("ui/d.xml"));
    // A folder exists under this name, but it has no text to read.
    EXPECT_FALSE(files.readText("ui"));
}

TEST_F(Files, APackageKeepsItsContentUntilItIsAddedAgain) {
    const std::string path = putPackage("theme01.zip", {{"name", "old"}, {"gone", "yes"}});
    ASSERT_TRUE(files.addSearchRoot(path));
    const std::string update = makeZip({{"name", std::string(100000, 'n')}});
    // Puts a new file in place of the old one without telling the search roots, so the next read
    // still answers from the package as it was added.
    ASSERT_TRUE(FileSystem::replaceFile(path, update));
    EXPECT_THAT(files.readText("name"), Optional(std::string("old")));
    ASSERT_TRUE(files.addSearchRoot(path));
    EXPECT_THAT(files.readText("name"), Optional(std::string(100000, 'n')));
    EXPECT_FALSE(files.exists("gone"));

    // Half a zip is refused, and the package added before under the same path goes on answering,
    // even after its file is gone.
    ASSERT_TRUE(FileSystem::replaceFile(path, update.substr(0, update.size() / 2)));
    EXPECT_FALSE(files.addSearchRoot(path)) << "damaged";
    EXPECT_THAT(files.readText("name"), Optional(std::string(100000, 'n')));
    std::filesystem::remove(path);
    EXPECT_FALSE(files.addSearchRoot(path)) << "removed";
    EXPECT_THAT(files.readText("name"), Optional(std::string(100000, 'n')));
}

TEST_F(Files, SkipsWhatIsNoPackage) {
    const std::string whole = makeZip({{"ui/a.xml", std::string(3000, 'a')}, {"ui/b.xml", "b"}});
    EXPECT_FALSE(files.addSearchRoot(folder.path + "missing.zip"));
    EXPECT_FALSE(files.addSearchRoot(put("empty.zip", "")));
    EXPECT_FALSE(files.addSearchRoot(put("text.zip", "<html>Not found</html>")));
    // Broken at any place it is refused, or its files are read or missed; nothing worse.
    for (size_t at = 0; at < whole.size(); ++at) {
        std::string broken = whole;
        // Flips all eight bits, so the byte is sure to differ from the original.
        broken[at] = static_cast<char>(~broken[at]);
        files.addSearchRoot(put("broken.zip", broken));
        files.read("ui/a.xml");
        files.removeAllSearchRoots();
        // A zip is found through the record at its very end, so each shorter beginning of it has
        // to be refused.
        EXPECT_FALSE(files.addSearchRoot(put("cut.zip", whole.substr(0, at))));
    }
}

TEST_F(Files, NoPathLeavesItsRoot) {
    put("secret", "outside");
    put("root/ui/a.xml", "a");
    files.addSearchRoot(folder.path + "root");
    // The longer paths first go down and then up by more steps: ui/x/../../.. is already one
    // folder above the root, and naming root again doesn't make it valid.
    for (const char* path : {"../secret", "ui/../../secret", "./../secret", "ui/x/../../../root/../secret", "..", ""}) {
        EXPECT_FALSE(files.read(path)) << path;
        EXPECT_FALSE(files.exists(path)) << path;
    }
    // There is no folder ui/x, so the system itself would fail on this path; the dots are worked
    // out on the name, which leaves ui/a.xml.
    EXPECT_THAT(files.readText("ui/x/.././a.xml"), Optional(std::string("a")));
    // An absolute path goes past the search roots.
    EXPECT_THAT(files.readText(folder.path + "secret"), Optional(std::string("outside")));
    EXPECT_TRUE(files.exists(folder.path + "secret"));
    EXPECT_FALSE(files.read(folder.path));
}

TEST_F(Files, ThreadsReadWhilePackagesChange) {
    const std::string text(20000, 'x');
    const std::string path = putPackage("theme.zip", {{"a", text}, {"b", text}});
    files.addSearchRoot(path);
    std::atomic<bool> stop = false;
    std::atomic<int> wrong = 0;
    std::vector<std::thread> readers;
    for (int i = 0; i < 3; ++i) {
        // Each thread keeps its own name but shares the counters. A read that finds nothing counts
        // as wrong too, so a moment without the package would show up.
        readers.emplace_back([&, name = i % 2 ? "a" : "b"] {
            while (!stop) wrong += files.readText(name) != text;
        });
    }
    for (int i = 0; i < 100; ++i) EXPECT_TRUE(files.addSearchRoot(path));
    // Has to come before the joins, as the readers loop until they see it.
    stop = true;
    for (auto& reader : readers) reader.join();
    EXPECT_EQ(wrong, 0);
}

TEST_F(Files, AReplacedFileIsTheOldOrTheNewOneWhateverHappens) {
    const std::string path = folder.path + "list.xml";
    ASSERT_TRUE(FileSystem::replaceFile(path, std::string(1000000, 'a')));
    struct stat status {};
    ASSERT_EQ(stat(path.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0660u);
    for (int i = 0; i < 20; ++i) {
        const auto startWriter = [&] {
            const pid_t writer = fork();
            // The child stays in this loop until it is killed and never returns into the test; in
            // the parent the condition is false at once and the process id is returned.
            for (char c = 'b'; writer == 0; c = c == 'z' ? 'b' : static_cast<char>(c + 1)) {
                FileSystem::replaceFile(path, std::string(1000000, c));
            }
            return writer;
        };
        const pid_t writers[] = {startWriter(), startWriter()};
        // The wait grows from 1 ms to 14.3 ms over the rounds, so the kills hit different stages
        // of writing.
        usleep(static_cast<useconds_t>(1000 + 700 * i));
        for (const pid_t writer : writers) {
            kill(writer, SIGKILL);
            // Waits until the writer is really gone, so that nothing is written during the check
            // below.
            waitpid(writer, nullptr, 0);
        }
        const auto text = files.readText(path);
        ASSERT_TRUE(text);
        // Each writer fills the file with one letter, so a mixture of two versions or a shorter
        // file differs from a million times the first letter.
        ASSERT_EQ(*text, std::string(1000000, text->front()));
    }
    const auto countFiles = [&] { return std::distance(std::filesystem::directory_iterator(folder.path), {}); };
    EXPECT_GT(countFiles(), 1) << "the writers were killed in the middle of it";
    FileSystem::removeUnfinished(folder.path);
    // What is left is list.xml; the remains of the killed writers are gone.
    EXPECT_EQ(countFiles(), 1);
    EXPECT_TRUE(files.exists(path));
    EXPECT_FALSE(FileSystem::replaceFile(folder.path + "missing/list.xml", "x"));
}
