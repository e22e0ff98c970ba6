/*
 * Tests the spin bar and the auto spin panel by tapping them, letting time pass and collecting the
 * events that they raise. Both are shared instances that outlive a test, so they are put on the
 * screen for it and taken off again at its end, with changed controls set back. The fixture
 * prepares the settings and the bar; the auto spin test initializes its panel itself.
 */
#include "engine/files/SettingsStore.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/sound/SoundMgr.h"
#include "tests/support/EffectFixture.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/controls/ToggleButton.h"

namespace {

struct SpinBar : EffectFixture {
    SpinBar() {
        // The store is opened before the manager and the bar are initialized, so the settings that
        // they use are kept in the test's own folder.
        engine::SettingsStore::getInstance().open(folder.path + "settings.txt");
        GameSettingMgr::getInstance()->initialize();
        EXPECT_TRUE(bar->initialize());
        screen->addChild(bar);
        bar->adjustPopupLayer(screen.get());
    }
    // The shared bar has to leave the screen before the screen is destroyed, as the next test adds
    // it again.
    ~SpinBar() override { screen->removeChild(bar, false); }

    TemporaryFolder folder;
    PanelSpinBar* bar = PanelSpinBar::getInstance();
};

struct Listener : IEventDispatcher {
    // The space after each id keeps repeated events apart, so a button that reported twice would
    // fail the comparison.
    void onEvent(IEvent& event) { raised += event.getId() + " "; }
    void onBet(PanelSpinBarEvent& event) { bet = event.bet; }
    std::string raised;
    int64_t bet = 0;
};

}  // namespace

TEST_F(SpinBar, TellsTheLoopWhatWasPressed) {
    struct {
        Button* button;
        std::string event;
    } cases[] = {
        {bar->getBtnSpinStart(), "REQUEST_SPIN"},
        {bar->getBtnSpinStop(), "REQUEST_STOP"},
        {bar->getBtnLine(), "REQUST_LINE_BTN_CLICK"},
        {bar->getBtnBet(), "BET_BTN_CLICK"},
        {bar->getBtnMaxLine(), "REQUEST_MAX_SPIN"},
        {bar->getBtnPvpMaxBet(), "REQUEST_PVP_SPIN"},
        {bar->getBtnDoubleSpecialA(), "REQUEST_DOUBLE_SPECIAL_A"},
    };
    for (auto& c : cases) {
        Listener listener;
        bar->registerEvent(c.event, &listener, &Listener::onEvent);
        // Shows just the button under test, so that no other one lying at the same place can take
        // the tap.
        for (auto& other : cases) other.button->setVisible(other.button == c.button);
        tap(c.button->getScreenPositionCenter());
        EXPECT_EQ(listener.raised, c.event + " ");
    }
    // The bar is shared, so the buttons hidden by the loop are shown again.
    for (auto& c : cases) c.button->setVisible(true);
    for (const char* sound : {SoundConfig::SFX_CLICK_SPIN, SoundConfig::SFX_BTN_STOP, SoundConfig::SFX_CLICK_BET}) {
        EXPECT_GE(SoundMgr::getInstance()->getTimeSinceLastTimePlaySfx(sound), 0) << sound;
    }
}

TEST_F(SpinBar, AnnouncesABetButNotWhatIsOnlyShown) {
    Listener listener;
    bar->registerEvent(PanelSpinBarEvent::UPDATE_BET, &listener, &Listener::onEvent);
    bar->registerEvent(PanelSpinBarEvent::UPDATE_BET, &listener, &Listener::onBet);
    // This call raises the event with the bet of 20000. The setInfo() after it changes the label
    // to 9 but raises nothing and leaves the 25 lines of the bet info alone.
    bar->setBetInfo({25, 1, 20000, 500000});
    bar->setInfo({9, 0, 100, 900});
    EXPECT_EQ(listener.raised, "UPDATE_BET ");
    EXPECT_EQ(listener.bet, 20000);
    EXPECT_EQ(bar->getBetInfo().lines, 25);
    EXPECT_EQ(bar->getLblLine()->getText(), "9");
}

TEST_F(SpinBar, HintsAtTheLinesTwiceEver) {
    auto* hint = bar->getPicLineDes();
    // The first two calls bring up the hint, which is opaque after 5.5 seconds and gone after
    // 12.5. The third call shows nothing.
    for (const bool shown : {true, true, false}) {
        bar->showLineDes();
        run(5.5f);
        EXPECT_EQ(hint->isVisible() && hint->getAlpha() > 0.99f, shown);
        run(7);
        EXPECT_FALSE(hint->isVisible());
    }
}

TEST_F(SpinBar, AutoSpinSlidesInAndOut) {
    auto* panel = PanelAutoSpinSetting::getInstance();
    ASSERT_TRUE(panel->initialize());
    screen->addChild(panel);
    auto* toggle = dynamic_cast<ToggleButton*>(panel->findByPath("m_TogBtnQuickSpin"));
    ASSERT_NE(toggle, nullptr);
    Listener listener;
    for (const auto& id :
         {PanelAutoSpinSetingEvent::BTN_QUICK_SPIN_CHECKED, PanelAutoSpinSetingEvent::MENU_AUTO_SPIN_SELECTED}) {
        panel->registerEvent(id, &listener, &Listener::onEvent);
    }
    // Kept to check later that the panel slides back to the same place.
    const Point closed = panel->getPosition();
    EXPECT_FALSE(panel->isPanelOpen());

    panel->togglePanel();
    panel->togglePanel();  // still closed: the same movement goes on
    run(0.6f);
    EXPECT_TRUE(panel->isPanelOpen());
    // Open means that the panel's right edge meets that of the 1280 wide screen.
    EXPECT_EQ(panel->getPosition().x + panel->getSize().width, 1280);

    tap(toggle->getScreenPositionCenter());
    run(0.6f);
    // Choosing quick spin also closes the panel, without a second toggle.
    EXPECT_TRUE(panel->isQuickSpin());
    EXPECT_EQ(panel->getPosition().x, closed.x);

    // Auto spin has to be unlocked.
    panel->openPanel();
    run(0.6f);
    tap(panel->findByPath("m_BtnLimitlessSpin")->getScreenPositionCenter());
    run(0.6f);
    EXPECT_FALSE(panel->isPanelOpen());
    // The tap on the limitless spin closed the panel but added no event; the one here is from
    // quick spin.
    EXPECT_EQ(listener.raised, "BTN_QUICK_SPIN_CHECKED ");
    // The panel is shared, so quick spin is switched off before it leaves the screen.
    toggle->setChecked(false, false);
    screen->removeChild(panel, false);
}
