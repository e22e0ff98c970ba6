/*
 * Uses the spin bar from outside: taps its buttons, sets bets and asks for its hint, then checks
 * the events it raises and what it shows. The bar is one shared instance that outlives each test,
 * so what a test changes on it stays. That is why the fixture takes it off its screen again.
 */
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "tests/support/EffectFixture.h"
#include "ui/controls/Button.h"

namespace {

struct SpinBar : EffectFixture {
    SpinBar() {
        EXPECT_TRUE(bar->initialize());
        screen->addChild(bar);
        bar->adjustPopupLayer(screen.get());
    }
    ~SpinBar() override { screen->removeChild(bar, false); }

    PanelSpinBar* bar = PanelSpinBar::getInstance();
};

struct Listener : IEventDispatcher {
    void onEvent(PanelSpinBarEvent& event) {
        // Names are strung together, so an event raised twice would read UPDATE_BETUPDATE_BET and
        // fail the comparison.
        raised += event.getId();
        bet = event.bet;
    }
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
        // Only the button being tried is visible, so no other one can take its tap.
        for (auto& other : cases) other.button->setVisible(other.button == c.button);
        tap(c.button->getScreenPositionCenter());
        EXPECT_EQ(listener.raised, c.event);
    }
    // No button may stay hidden for the next test.
    for (auto& c : cases) c.button->setVisible(true);
}

TEST_F(SpinBar, AnnouncesABetButNotWhatIsOnlyShown) {
    Listener listener;
    bar->registerEvent(PanelSpinBarEvent::UPDATE_BET, &listener, &Listener::onEvent);
    bar->setBetInfo({25, 1, 20000, 500000});
    bar->setInfo({9, 0, 100, 900});
    EXPECT_EQ(listener.raised, "UPDATE_BET");
    EXPECT_EQ(listener.bet, 20000);
    // The bet still has 25 lines while the label already reads 9: setInfo changes only what is
    // shown.
    EXPECT_EQ(bar->getBetInfo().lines, 25);
    EXPECT_EQ(bar->getLblLine()->getText(), "9");
}

TEST_F(SpinBar, HintsAtTheLinesTwiceEver) {
    // Earlier showings would count too, so the setting starts from 0.
    GameSettingMgr::getInstance()->setInt(GameSettingMgrEvent::SETTING_SHOW_99_LINE_DES, 0);
    auto* hint = bar->getPicLineDes();
    // A hint is fully visible after 5.5 seconds and gone by 12.5; the third call shows none.
    for (const bool shown : {true, true, false}) {
        bar->showLineDes();
        run(5.5f);
        EXPECT_EQ(hint->isVisible() && hint->getAlpha() > 0.99f, shown);
        run(7);
        EXPECT_FALSE(hint->isVisible());
    }
}
