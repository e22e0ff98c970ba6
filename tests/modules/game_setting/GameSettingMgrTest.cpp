/*
 * Takes settings through a store file and back, as if the process had been restarted, and watches
 * which changes are announced. The manager and the store are singletons that outlive a test, while
 * the folder with the file belongs to one test. Restarting therefore means opening the store on
 * that file again and letting the manager read it.
 */
#include "modules/game_setting/GameSettingMgr.h"

#include <gmock/gmock.h>

#include "engine/files/FileSystem.h"
#include "engine/files/SettingsStore.h"
#include "tests/support/TemporaryFolder.h"

using testing::HasSubstr;
using testing::Not;
using Setting = GameSettingMgrEvent;

namespace {

struct SettingListener : IEventDispatcher {
    void onChanged(GameSettingMgrEvent& event) { changed.push_back(event.setting); }
    std::vector<int> changed;
};

}  // namespace

class GameSettings : public testing::Test {
  protected:
    // As after a start of the process; what an earlier one left in memory is overwritten by the store.
    void start() {
        // The store must be open first, because initialize() takes its values from it.
        store.open(folder.path + "settings.txt");
        settings->initialize();
    }
    std::string fileText() const {
        // A missing file reads as empty text, which would satisfy a check that something is
        // absent; the tests therefore also look for a text that must be present.
        return engine::FileSystem::getInstance().readText(folder.path + "settings.txt").value_or("");
    }

    TemporaryFolder folder;
    engine::SettingsStore& store = engine::SettingsStore::getInstance();
    GameSettingMgr* settings = GameSettingMgr::getInstance();
};

TEST_F(GameSettings, AreAnnouncedOnceAndOutliveTheProcess) {
    start();
    // The folder is new and holds no file yet, so these are the defaults.
    EXPECT_EQ(settings->getInt(Setting::SETTING_LAST_LOGIN_PLATFORM), 7);
    EXPECT_TRUE(settings->getBool(Setting::SETTING_MUSIC));

    SettingListener listener;
    settings->registerEvent(GameSettingMgrEvent::GAME_SETTING_CHANGED, &listener, &SettingListener::onChanged);
    settings->setBool(Setting::SETTING_MUSIC, false);
    // Setting the value it already has must not be announced, hence a single SETTING_MUSIC in the
    // list below.
    settings->setBool(Setting::SETTING_MUSIC, false);
    settings->setInt64(Setting::SETTING_LAST_LOGIN_TIME, 1234567890123);
    settings->setString(Setting::SETTING_LAST_ACCESS_TOKEN, "a-secret-token");
    EXPECT_EQ(listener.changed, (std::vector<int>{Setting::SETTING_MUSIC, Setting::SETTING_LAST_LOGIN_TIME,
                                                  Setting::SETTING_LAST_ACCESS_TOKEN}));
    EXPECT_THAT(fileText(), HasSubstr("last_login_time=1234567890123"));
    // The token reaches the file in a form that does not show its text, yet it reads back
    // unchanged after the restart.
    EXPECT_THAT(fileText(), Not(HasSubstr("a-secret-token")));

    start();
    EXPECT_FALSE(settings->getBool(Setting::SETTING_MUSIC));
    EXPECT_EQ(settings->getInt64(Setting::SETTING_LAST_LOGIN_TIME), 1234567890123);
    EXPECT_EQ(settings->getString(Setting::SETTING_LAST_ACCESS_TOKEN), "a-secret-token");
    // Puts the default back, since the manager is shared with tests that run later.
    settings->setBool(Setting::SETTING_MUSIC, true);
}

TEST_F(GameSettings, ReadWhatEarlierVersionsStored) {
    // Opened without start(), so that the old values are in the store before initialize() reads
    // them.
    store.open(folder.path + "settings.txt");
    store.setString("last_login_time", "abc");
    store.setString("last_login_orv_id", "");
    store.setString("last_access_token", "in the clear");
    settings->initialize();
    // Text that is no number and empty text both read as 0.
    EXPECT_EQ(settings->getInt64(Setting::SETTING_LAST_LOGIN_TIME), 0);
    EXPECT_EQ(settings->getInt64(Setting::SETTING_LAST_LOGIN_ORV_ID), 0);
    EXPECT_EQ(settings->getString(Setting::SETTING_LAST_ACCESS_TOKEN), "in the clear");
    // The entry is still there but its plain text is gone: an old token is accepted once as it is
    // and then stored in the new form.
    EXPECT_THAT(fileText(), HasSubstr("last_access_token="));
    EXPECT_THAT(fileText(), Not(HasSubstr("in the clear")));
}
