/*
 * Drives the settings panel by taps at screen positions and checks three outcomes: the stored
 * settings, the texts and pictures on the panel, and the messages sent to the host. Panel and
 * settings are singletons, so the fixture sets the values the tests rely on, shows the panel, and
 * closes it at the end. Settings and switches are linked both ways, which is why the tests change
 * them from either side.
 */
#include "modules/game_setting/PanelGameSetting.h"

#include <gmock/gmock.h>

#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/DeviceFixture.h"
#include "ui/controls/Label.h"
#include "ui/controls/ToggleButton.h"

namespace {

using Setting = GameSettingMgrEvent;

class PanelGameSettingTest : public DeviceFixture {
  protected:
    PanelGameSettingTest() {
        // Set before the panel is shown, since an earlier test may have left other values in the
        // shared settings.
        settings->setInt(Setting::SETTING_LAST_LOGIN_PLATFORM, LOGIN_PLATFORM_GUEST);
        settings->setBool(Setting::SETTING_MUSIC, true);
        settings->setBool(Setting::SETTING_NOTIFICATION, true);
        panel = PanelGameSetting::getInstance();
        HandlerRole::getInstance()->initRoleInfo("Captain Nemo", "");
        panel->show();
    }
    // One test has closed the panel by the time this runs, so close() must also work on a closed
    // panel.
    ~PanelGameSettingTest() override { panel->close(); }

    template <class Window = IWindow>
    Window* find(const std::string& path) {
        // Paths start below m_Panel2. A path that leads nowhere is reported by name, but the
        // caller still gets null; so does one that asks for the wrong type.
        IWindow* window = panel->findByPath("m_Panel2/" + path);
        EXPECT_NE(window, nullptr) << path;
        return dynamic_cast<Window*>(window);
    }
    void press(const std::string& path) { tap(find(path)->getScreenPositionCenter()); }
    // The tabs are 270 units apart: index 0 is tapped at x = 260, index 1 at 530 and index 2 at
    // 800.
    void openTab(int index) { tap({260 + 270.0f * static_cast<float>(index), 180}); }

    GameSettingMgr* settings = GameSettingMgr::getInstance();
    PanelGameSetting* panel;
    const std::string game = "m_PanelSetting/m_PanelGameSet/";
};

}  // namespace

TEST_F(PanelGameSettingTest, SwitchesAreTheSettings) {
    auto* music = find<ToggleButton>(game + "m_TgbMusic");
    EXPECT_EQ(music->getText(), "ON");
    press(game + "m_TgbMusic");
    EXPECT_FALSE(settings->getBool(Setting::SETTING_MUSIC));
    EXPECT_EQ(music->getText(), "OFF");
    // Changed behind the panel's back; the switch must follow without a tap.
    settings->setBool(Setting::SETTING_MUSIC, true);
    EXPECT_TRUE(music->isChecked()) << "follows a change from elsewhere";

    press(game + "m_TgbNotify");
    EXPECT_FALSE(settings->getBool(Setting::SETTING_NOTIFICATION));
    // The music switch stays within the game, but notifications concern the host too, so it is
    // told the new state.
    const auto told = host.take<MsgRoleInfo>();
    ASSERT_TRUE(told);
    EXPECT_EQ(told->kind, 2);
    EXPECT_EQ(told->notificationsOn, 0);
}

TEST_F(PanelGameSettingTest, ShowsWhereTheAccountIsFrom) {
    EXPECT_EQ(find<Label>(game + "m_LblName")->getText(), "Captain Nemo");
    EXPECT_EQ(find<Label>(game + "m_BtnLogin")->getText(), "Login");
    // Joins the ids of the visible logos, so comparing with one id also proves that the other five
    // are hidden.
    const auto logos = [&] {
        std::string shown;
        for (const char* id : {"m_PicFb", "m_PicGoogle", "m_PicYahoo", "m_PicMsn", "m_PicTwitter", "m_PicOrv"}) {
            if (find(game + id)->isVisible()) shown += id;
        }
        return shown;
    };
    EXPECT_EQ(logos(), "");
    settings->setInt(Setting::SETTING_LAST_LOGIN_PLATFORM, LOGIN_PLATFORM_FACEBOOK);
    // Sent after the platform is stored, so that a panel refreshing on this event finds the new
    // value.
    HandlerBind::getInstance()->dispatchEvent(HandlerBindEvent());
    EXPECT_EQ(logos(), "m_PicFb");
    EXPECT_EQ(find<Label>(game + "m_BtnLogin")->getText(), "Switch Account");
}

TEST_F(PanelGameSettingTest, OpensPagesAndWritesMails) {
    openTab(2);
    press("m_PanelAbout/m_PanelContent/m_BtnPrivacyPolicy");
    EXPECT_EQ(host.take<MsgShowView>()->url, Config::get().PRIVACY_POLICY_URL);
    openTab(1);
    press("m_PanelHelp/m_PanelContent/m_BtnGameFAQ");
    // The text stops at signed_key= because the key itself is not compared.
    EXPECT_THAT(host.take<MsgShowView>()->url, testing::HasSubstr("/faqs.php?login&gid=1704&signed_key="));
    press("m_PanelHelp/m_PanelContent/m_BtnEmail");
    // Sending the mail also closes the mail page, so it has to be opened again before the test can
    // show that changing tabs hides it.
    press("m_PanelSendMail/m_PanelContent/m_BtnFeedback");
    const auto mail = host.take<MsgSendEmail>();
    ASSERT_TRUE(mail);
    EXPECT_EQ(mail->address, "mailto:" + Config::get().supportEmail);
    EXPECT_EQ(mail->subject, "Feedback");
    EXPECT_FALSE(find("m_PanelSendMail")->isVisible());
    press("m_PanelHelp/m_PanelContent/m_BtnEmail");
    EXPECT_TRUE(find("m_PanelSendMail")->isVisible());
    openTab(0);
    EXPECT_FALSE(find("m_PanelSendMail")->isVisible());
}

TEST_F(PanelGameSettingTest, ClosesWithTheBackKey) {
    // The result tells whether the key was used: the menu key is passed on and leaves the panel
    // open, the back key is consumed and closes it.
    EXPECT_FALSE(UiSystem::getInstance()->systemKeyPressed(UiSystem::KEY_CODE_MENU));
    EXPECT_NE(panel->getParent(), nullptr);
    EXPECT_TRUE(UiSystem::getInstance()->systemKeyPressed(UiSystem::KEY_CODE_BACK));
    EXPECT_EQ(panel->getParent(), nullptr);
}

TEST_F(PanelGameSettingTest, LooksAsItShould) {
    // Chosen explicitly, so the picture does not depend on a tab that an earlier test left open in
    // the shared panel.
    openTab(0);
    step();
    // This picture is dropped; the comparison uses the one from the second draw.
    draw();
    expectPicture("settings", draw());
}
