/*
 * Checks the message boxes inside a running game: what their owner hears, how boxes wait for one
 * another, and how the pool of common boxes takes them back. An owner passes its handler to show
 * and receives the button's code when the box is closed. The common box queues requests itself
 * while an owner is waiting, whereas MsgBoxMgr orders different boxes by kind. Resetting the game
 * drops both what is open and what waits.
 */
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "messages/HostMessages.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/MsgBoxMgr.h"
#include "tests/support/GameRun.h"

namespace {

struct Owner : IEventDispatcher {
    void onBox(MsgBoxEvent& event) {
        codes.push_back(event.getButtonType());
        box = static_cast<MsgBoxBase*>(event.getEventDispatcher());
        // Noted during the callback, as it tells whether the box closes before or after its owner
        // hears of it.
        wasShown = box->isShown();
        // The function is taken out before it runs. If it shows the box again and a button
        // follows, it does not run a second time.
        if (next) std::exchange(next, nullptr)();
    }
    std::vector<uint32_t> codes;
    MsgBoxBase* box = nullptr;
    bool wasShown = false;
    std::function<void()> next;
};

class MsgBox : public testing::Test {
  protected:
    GameRun game;
    Owner owner;
    MsgBoxCommon* common = MsgBoxCommon::getInstance();
};

TEST_F(MsgBox, TellsWhichButtonClosedIt) {
    // Each button has its own code: close 1, yes 2, no 3, ok 4. The back key counts as close.
    // Parts the flags do not ask for must be hidden, even if the row before showed them.
    const struct {
        uint32_t flags;
        std::vector<std::string> shown;
        std::vector<std::string> hidden;
        std::vector<std::pair<std::string, uint32_t>> codes;
    } cases[] = {
        {MsgBoxCommon::FLAG_OK_CLOSE,
         {"m_BtnOk", "m_BtnClose"},
         {"m_BtnYes", "m_BtnNo", "m_TgbCheckBox", "m_LblCheckBoxMsg"},
         {{"m_BtnOk", 4}, {"m_BtnClose", 1}, {"back", 1}}},
        {MsgBoxCommon::FLAG_YES_NO_CLOSE,
         {"m_BtnYes", "m_BtnNo", "m_BtnClose"},
         {"m_BtnOk"},
         {{"m_BtnYes", 2}, {"m_BtnNo", 3}}},
        {MsgBoxCommon::FLAG_OK | MsgBoxCommon::FLAG_CHECK_BOX,
         {"m_BtnOk", "m_TgbCheckBox", "m_LblCheckBoxMsg"},
         {"m_BtnClose"},
         {{"m_BtnOk", 4}}},
    };
    for (const auto& c : cases) {
        for (const auto& [button, code] : c.codes) {
            // Set up afresh for every button, since each of them closes the box.
            common->setupUi("Message", "Title", c.flags);
            common->show(&owner, &Owner::onBox);
            for (const auto& id : c.shown) EXPECT_TRUE(game.find("MsgBoxCommon/" + id)) << id;
            for (const auto& id : c.hidden) EXPECT_FALSE(game.find("MsgBoxCommon/" + id)) << id;
            owner.codes.clear();
            button == "back" ? game.pressBack() : game.tap("MsgBoxCommon/" + button);
            // Exactly one code: a tap must not be reported twice, for instance as ok and then as
            // close.
            EXPECT_EQ(owner.codes, std::vector<uint32_t>{code}) << button;
            EXPECT_EQ(owner.box, common);
            EXPECT_FALSE(common->isShown());
        }
    }
}

TEST_F(MsgBox, RemembersTheCheckBox) {
    common->setupUi("Message", "Title", MsgBoxCommon::FLAG_OK | MsgBoxCommon::FLAG_CHECK_BOX);
    common->show();
    EXPECT_FALSE(common->isChecked());
    game.tap("m_TgbCheckBox");
    EXPECT_TRUE(common->isChecked());
    // The check box is no closing button; ticking it leaves the box open.
    EXPECT_TRUE(common->isShown());
}

// The common box closes after it has told its owner, the error box before.
TEST_F(MsgBox, ShownAgainByItsOwner) {
    common->setupUi("First", "Title");
    common->show(&owner, &Owner::onBox);
    // Called while the common box is still open, so the close that follows takes effect on this
    // show as well.
    owner.next = [&] { common->show(&owner, &Owner::onBox); };
    game.tap("m_BtnOk");
    EXPECT_TRUE(owner.wasShown);
    EXPECT_FALSE(common->isShown());

    auto* error = MsgBoxError::getInstance();
    error->setupUi("Sorry", "", "It broke.");
    error->show(&owner, &Owner::onBox);
    owner.next = [&] { error->show(&owner, &Owner::onBox); };
    game.tap("m_BtnOk");
    EXPECT_FALSE(owner.wasShown);
    // This box was already closed when its owner showed it again, so nothing closes it afterwards.
    EXPECT_TRUE(error->isShown());
}

TEST_F(MsgBox, OutlivesItsOwner) {
    {
        // Goes out of scope while the box still shows. The tap must then close the box without
        // calling the dead owner.
        Owner gone;
        common->setupUi("Message", "Title");
        common->show(&gone, &Owner::onBox);
    }
    game.tap("m_BtnOk");
    EXPECT_FALSE(common->isShown());
    // With no listener left, the event is reported as not delivered.
    EXPECT_FALSE(common->notifyEvent(MsgBoxEvent::BUTTON_OK));
}

TEST_F(MsgBox, OpensTheSupportPageAndStays) {
    auto* error = MsgBoxError::getInstance();
    error->setupUi("Sorry", "", "It broke.");
    error->show();
    EXPECT_FALSE(game.find("m_LbErrorId"));
    game.tap("m_BtnLiveSupport");
    EXPECT_TRUE(error->isShown());
    const auto page = game.host.take<MsgStartActivity>();
    ASSERT_TRUE(page);
    EXPECT_THAT(page->url, testing::EndsWith("?gid=1704"));
}

TEST_F(MsgBox, ComesFromAPoolOfTen) {
    std::vector<MsgBoxCommon*> boxes;
    // One more than the pool holds. Returning them fills it with ten, and the eleventh is refused,
    // as is null.
    for (int i = 0; i < 11; ++i) boxes.push_back(MsgBoxCommon::checkOutMsgBox());
    for (int i = 0; i < 10; ++i) EXPECT_TRUE(MsgBoxCommon::checkInMsgBox(boxes[i]));
    EXPECT_FALSE(MsgBoxCommon::checkInMsgBox(boxes[10]));
    EXPECT_FALSE(MsgBoxCommon::checkInMsgBox(nullptr));
    // The box returned last is handed out first.
    EXPECT_EQ(MsgBoxCommon::checkOutMsgBox(), boxes[9]);
    // Goes back, so that the pool is full again for later tests.
    MsgBoxCommon::checkInMsgBox(boxes[9]);
}

TEST_F(MsgBox, MayGoIntoAFullPoolWhileItTellsItsOwner) {
    std::vector<MsgBoxCommon*> boxes;
    for (int i = 0; i < 11; ++i) boxes.push_back(MsgBoxCommon::checkOutMsgBox());
    // Becomes empty when the box is destroyed, which a plain pointer could not show.
    const LivePtr<MsgBoxCommon> last = boxes.back();
    last->setupUi("Message", "Title");
    last->show(&owner, &Owner::onBox);
    // Runs inside the box's own button event. The first ten fill the pool, so the eleventh, the
    // very box that is speaking, finds no room and is destroyed. The event must finish without
    // touching it again.
    owner.next = [&] { std::ranges::for_each(boxes, MsgBoxCommon::checkInMsgBox); };
    game.tap("m_BtnOk");
    EXPECT_FALSE(last);
}

TEST_F(MsgBox, IsAsHighAsItsTextAsks) {
    std::vector<float> heights;
    // One line, seven lines and a hundred. The height grows with the text but stops below 660,
    // however long the text is. No owner waits for these notices, so each replaces the one before
    // at once.
    for (const std::string& text :
         {std::string("One"), std::string(6, '\n') + "Seven", std::string(99, '\n') + "All"}) {
        common->showNotice(text);
        heights.push_back(common->getSize().height);
    }
    EXPECT_THAT(heights, testing::ElementsAre(testing::Lt(300), testing::Gt(400), testing::Lt(660)));
    game.tap("m_BtnOk");
}

// --- Boxes that wait

TEST_F(MsgBox, IsNotWrittenOverWhileItsOwnerWaits) {
    Owner second;
    common->setupUi("Maintenance", "Title");
    common->show(&owner, &Owner::onBox);
    // The first box has an owner who still expects an answer, so this notice and the question
    // after it wait instead of replacing the text.
    common->showNotice("A download has failed");
    common->setupUi("A question", "Title", MsgBoxCommon::FLAG_YES_NO_CLOSE);
    common->show(&second, &Owner::onBox);
    const std::pair<std::string, std::string> turns[] = {
        {"Maintenance", "m_BtnOk"}, {"A download has failed", "m_BtnOk"}, {"A question", "m_BtnYes"}};
    for (const auto& [text, button] : turns) {
        // The next box in the queue needs a moment to appear after the last one has closed.
        game.run(0.1F);
        EXPECT_EQ(game.getText("m_LblMessage"), text);
        game.tap(button);
    }
    // Each owner hears only of its own box, though all three turns used the same one.
    EXPECT_EQ(owner.codes, std::vector<uint32_t>{MsgBoxEvent::BUTTON_OK});
    EXPECT_EQ(second.codes, std::vector<uint32_t>{MsgBoxEvent::BUTTON_YES});

    // Fills the queue once more, with one box open and a notice behind it, so that the reset has
    // both to clear.
    common->show(&owner, &Owner::onBox);
    common->showNotice("Of the old game");
    ReelHarbor::resetGame();
    game.run(0.1F);
    EXPECT_FALSE(common->isShown());
}

// A bare box that counts how often it is shown, which tells a box that never came from one that
// came and went.
struct WaitingBox : MsgBoxBase {
    explicit WaitingBox(uint32_t type) : MsgBoxBase("", type) {}
    void onShow() override { ++timesShown; }
    // As its owner does it: closed, then the next one may come.
    void finish() {
        close();
        MsgBoxMgr::getInstance()->removeShowMsgBox(this);
    }
    int timesShown = 0;
};

TEST_F(MsgBox, FinishesOneKindBeforeTheNext) {
    auto* mgr = MsgBoxMgr::getInstance();
    struct : IEventDispatcher {
        void on(MsgBoxMgrEvent&) { ++count; }
        int count = 0;
    } levelUpsDone;
    mgr->registerEvent(MsgBoxMgrEvent::NOT_ABOUT_LEVEL_MSGBOX, &levelUpsDone, &decltype(levelUpsDone)::on);
    // Added as level 1, ads, level 2, but shown as level 1, level 2, ads: the second level-up
    // passes the promotion because its kind is already on.
    WaitingBox level1(MsgBoxBase::TYPE_LEVEL_UP), ads(MsgBoxBase::TYPE_PROMOTION), level2(MsgBoxBase::TYPE_LEVEL_UP);
    for (WaitingBox* box : {&level1, &ads, &level2}) mgr->addShowMsgBox(box, {});
    EXPECT_TRUE(level1.isShown());
    EXPECT_EQ(ads.timesShown + level2.timesShown, 0);
    level1.finish();
    EXPECT_TRUE(level2.isShown());
    EXPECT_FALSE(mgr->isNotAboutLevelUpMsgbox());
    level2.finish();
    EXPECT_TRUE(ads.isShown());
    // The event comes once, after the last level-up, not after each of them.
    EXPECT_EQ(levelUpsDone.count, 1);
    ads.finish();
    EXPECT_EQ(level1.timesShown + ads.timesShown + level2.timesShown, 3);
}

TEST_F(MsgBox, ForgetsWhoWaitedWhenTheGameStartsOver) {
    WaitingBox first(MsgBoxBase::TYPE_PROMOTION), second(MsgBoxBase::TYPE_PROMOTION), third(MsgBoxBase::TYPE_PROMOTION);
    MsgBoxMgr::getInstance()->addShowMsgBox(&first, {});
    MsgBoxMgr::getInstance()->addShowMsgBox(&second, {});
    ReelHarbor::resetGame();
    EXPECT_FALSE(first.isShown());
    // Shown at once, so the manager no longer believes that the first box is open. Finishing it
    // does not bring up the second, whose place in the queue went with the reset.
    MsgBoxMgr::getInstance()->addShowMsgBox(&third, {});
    EXPECT_TRUE(third.isShown());
    third.finish();
    EXPECT_FALSE(second.isShown());
}

}  // namespace
