/*
 * Checks that settings come back after a restart, a damaged file, a move or a kill, and that
 * secrets are stored in sealed form. Each test opens the shared store on a path in a fresh
 * temporary folder, and opening it again plays the part of the next run. Secrets live among the
 * ordinary strings, so getString shows their stored form and setString can plant a forged one. The
 * key they need lies in a second file beside the settings, with .key added to the name.
 */
#include "engine/files/SettingsStore.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/files/FileSystem.h"
#include "tests/support/TemporaryFolder.h"

using engine::FileSystem;
using engine::SettingsStore;
using testing::HasSubstr;
using testing::Not;

namespace {

class Settings : public testing::Test {
  protected:
    // Runs after the members below are set up in their order: the folder first, then the path
    // inside it, then the store.
    Settings() { settings.open(path); }
    std::string readFile() const { return FileSystem::getInstance().readText(path).value_or(""); }

    TemporaryFolder folder;
    std::string path = folder.path + "settings";
    SettingsStore& settings = SettingsStore::getInstance();
};

}  // namespace

TEST_F(Settings, KeepsValuesOfEveryKindForTheNextRun) {
    // The length is given because the text contains a zero byte, at which a plain literal would
    // end; é counts as two of the 16 bytes.
    const std::string awkward("a=b\\n\n\r\0 \"<é>\xff\\", 16);
    settings.setBool("music", false);
    settings.setInt("version", -2147483648);
    settings.setString("na=me\n", awkward);
    settings.setString("end", "");
    settings.setString("gone", "x");
    settings.remove("gone");
    settings.open(path);
    EXPECT_FALSE(settings.getBool("music", true));
    EXPECT_EQ(settings.getInt("version", 1), -2147483648);
    EXPECT_EQ(settings.getString("na=me\n", ""), awkward);
    EXPECT_EQ(settings.getString("end", "none"), "");
    EXPECT_EQ(settings.getString("gone", "none"), "none");
    EXPECT_EQ(settings.getInt("end", 5), 5) << "no number";
}

TEST_F(Settings, ADamagedFileCountsAsEmpty) {
    settings.setString("name", "Ann");
    settings.setString("zone", "1");
    const std::string whole = readFile();
    // Loses the end, loses the beginning, or is no settings file at all. A partly readable file
    // gives no values either, so name is missing even where its line is still whole.
    for (const std::string& damaged : {whole.substr(0, whole.size() - 5), whole.substr(3), std::string("\0\0\0", 3)}) {
        FileSystem::replaceFile(path, damaged);
        settings.open(path);
        EXPECT_EQ(settings.getString("name", "none"), "none") << damaged;
    }
    // A damaged file doesn't block the store: the next value is written and found again.
    settings.setString("name", "Bea");
    settings.open(path);
    EXPECT_EQ(settings.getString("name", ""), "Bea");
}

TEST_F(Settings, MoveWithTheirSecretsFromWhereAnEarlierVersionKeptThem) {
    settings.setString("name", "Ann");
    settings.setSecret("token", "EAAB-secret");
    const TemporaryFolder own;
    // The folder in between doesn't exist, so nothing can be written there and the old place has
    // to stay in use.
    const std::string missing = own.path + "missing/settings";
    settings.open(missing, path);
    EXPECT_EQ(settings.getSecret("token", ""), "EAAB-secret") << "stays where it can't move";

    const std::string moved = own.path + "settings";
    // The first round moves the files; the second finds nothing at the old place and has to live
    // on what was moved.
    for (const char* run : {"the first", "the next"}) {
        settings.open(moved, path);
        EXPECT_EQ(settings.getString("name", ""), "Ann") << run;
        EXPECT_EQ(settings.getSecret("token", ""), "EAAB-secret") << run;
        // Empty means that the key file has left the old folder along with the settings.
        EXPECT_TRUE(std::filesystem::is_empty(folder.path)) << run;
    }
    // The new place already has settings, so this file is deleted unread and Ann stays.
    FileSystem::replaceFile(path, "settings 1\nname=Eve\nend\n");
    settings.open(moved, path);
    EXPECT_EQ(settings.getString("name", ""), "Ann") << "what somebody puts there later isn't believed";
    EXPECT_TRUE(std::filesystem::is_empty(folder.path));
}

TEST_F(Settings, SurviveAKillInTheMiddleOfWriting) {
    settings.setString("login", "Ann");
    for (int i = 0; i < 20; ++i) {
        const pid_t writer = fork();
        if (writer == 0) {
            // Endless in the child, which ends by the kill; the changing letter makes each write a
            // different one.
            for (int n = 0;; ++n) settings.setString("filler", std::string(200000, static_cast<char>('a' + n % 26)));
        }
        usleep(static_cast<useconds_t>(1000 + 500 * i));
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        settings.open(path);
        ASSERT_EQ(settings.getString("login", ""), "Ann");
    }
}

TEST_F(Settings, ASecretIsNotReadableInTheFile) {
    // A value stored in plain text is still handed out as a secret, so values from before the
    // sealing aren't lost.
    settings.setString("token", "from an earlier run");
    EXPECT_EQ(settings.getSecret("token", ""), "from an earlier run");
    EXPECT_EQ(settings.getSecret("other", "none"), "none");

    settings.setSecret("token", "EAAB-secret");
    const std::string first = settings.getString("token", "");
    settings.setSecret("token", "EAAB-secret");
    EXPECT_NE(settings.getString("token", ""), first) << "the same text looks different each time";
    EXPECT_THAT(readFile(), Not(HasSubstr("EAAB-secret")));
    struct stat status {};
    ASSERT_EQ(stat((path + ".key").c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    settings.open(path);
    EXPECT_EQ(settings.getSecret("token", ""), "EAAB-secret");

    std::string changed = first;
    // Swaps the last character for one that surely differs, since a fixed replacement could by
    // chance be the same.
    changed.back() = changed.back() == '0' ? '1' : '0';
    for (const std::string& text : {changed, first.substr(0, 20), std::string("sealed:"), std::string("sealed:xy")}) {
        settings.setString("token", text);
        EXPECT_EQ(settings.getSecret("token", "none"), "none") << text;
    }
    // The sealed text is intact but was made for token; under another name it doesn't open, so
    // values can't be swapped between names.
    settings.setString("elsewhere", first);
    EXPECT_EQ(settings.getSecret("elsewhere", "none"), "none");

    unlink((path + ".key").c_str());
    // This text was sealed with the key just deleted, so it counts as missing from here on.
    settings.setString("token", first);
    EXPECT_EQ(settings.getSecret("token", "none"), "none");
    settings.setSecret("token", "");
    EXPECT_EQ(settings.getSecret("token", "none"), "");
}
