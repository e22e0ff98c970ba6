/*
 * Tests the pay table as its 1280x720 layout builds it: turning between its three pages, the texts
 * of what symbols pay, and the pictures of the lines. The fixture loads the table into the screen
 * and keeps pointers to two of its pages. The tests call the touch handlers or the setters of a
 * page directly, let frames pass where something moves, and then read positions, texts and sizes
 * from the child windows.
 */
#include "modules/in_game/windows/PanelPayTable.h"

#include "modules/in_game/windows/PanelAwardInfo.h"
#include "modules/in_game/windows/PanelLineInfo.h"
#include "tests/support/UiFixture.h"
#include "ui/controls/Label.h"
#include "ui/UiParser.h"

namespace {

struct PayTableTest : UiFixture {
    PayTableTest() : UiFixture(1280, 720) {
        table = dynamic_cast<PanelPayTable*>(
            UiParser::getInstance()->loadFromFile("ui/huds/1280x720/pay_table.xml", screen.get()));
        symbols = dynamic_cast<PanelAwardInfo*>(table->findChildById("m_PanelAwardInfo"));
        lines = dynamic_cast<PanelLineInfo*>(table->findChildById("m_PanelLineInfo"));
    }

    // The page in the middle.
    std::string getPage() const {
        for (const char* id : {"m_PanelJackpot", "m_PanelAwardInfo", "m_PanelLineInfo"}) {
            const IWindow* page = table->findChildById(id);
            // A page counts as the middle one when its centre is within half a pixel of 640, half
            // the screen's width. A page 1000 wide would have to be at x 140.
            if (std::abs(page->getPosition().x + page->getSize().width / 2 - 640) < 0.5f) return id;
        }
        // Matches no id, so a page that has not come to rest fails the comparison.
        return "between";
    }
    // Moves in ten equal parts, then gives the table 100 frames to settle. A distance of 0 is a
    // plain tap.
    void drag(float distance) {
        table->onPostTouchBegin({600, 600}, table);
        for (int i = 1; i <= 10; ++i) table->onPostTouchMove({600 + distance / 10 * static_cast<float>(i), 600}, table);
        table->onPostTouchEnd({600 + distance, 600}, table);
        for (int i = 0; i < 100; ++i) step();
    }

    PanelPayTable* table;
    PanelAwardInfo* symbols;
    PanelLineInfo* lines;
};

TEST_F(PayTableTest, TurnsFromPageToPage) {
    // The order is jackpot, symbols, lines. A tap at x 600 turns one page on and 150 to the right
    // turns one back, while 50 is too short and the page returns. At either end a tap or a far
    // drag leaves the last page where it is.
    const struct {
        float dragged;
        const char* page;
    } steps[] = {{0, "m_PanelLineInfo"},    {0, "m_PanelLineInfo"},  {-2000, "m_PanelLineInfo"},
                 {150, "m_PanelAwardInfo"}, {150, "m_PanelJackpot"}, {3000, "m_PanelJackpot"},
                 {0, "m_PanelAwardInfo"},   {50, "m_PanelAwardInfo"}};
    EXPECT_EQ(getPage(), "m_PanelAwardInfo");
    for (auto& step : steps) {
        drag(step.dragged);
        EXPECT_EQ(getPage(), step.page) << "after " << step.dragged;
    }
    // Shown again it begins at the symbols, whatever it was turning to.
    table->onPostTouchBegin({600, 600}, table);
    // The table is closed with no frame in between, so the turn that this tap starts is still
    // unfinished.
    table->onPostTouchEnd({600, 600}, table);
    table->close();
    table->show();
    for (int i = 0; i < 100; ++i) step();
    EXPECT_EQ(getPage(), "m_PanelAwardInfo");
    EXPECT_TRUE(table->onKeyPressed(UiSystem::KEY_CODE_BACK));
    EXPECT_EQ(table->getParent(), nullptr);
    // The back key has detached the table, so it goes back under the screen before the fixture is
    // torn down.
    screen->addChild(table);
}

TEST_F(PayTableTest, ListsWhatASymbolPays) {
    // The place in the list is the number of symbols less one, so 5 at index 2 reads "3 - 5". The
    // highest number comes first and zeros get no line.
    EXPECT_EQ(PanelAwardInfo::createRuleStr({0, 0, 5, 20, 100}), "5 - 100\n4 - 20\n3 - 5");
    // The 7 would be the pay for a single symbol, and that is not listed.
    EXPECT_EQ(PanelAwardInfo::createRuleStr({7, 0, 0}), "");
    EXPECT_EQ(PanelAwardInfo::createRuleStr({}), "");

    PanelAwardInfo::AWARD_RULE_INFO_tag info{1, 4, 3, {{11, {}}, {12, {}}, {13, {0, 0}}}};
    // These seven pay their own id for three symbols, so the text for id 6 is "3 - 6". The three
    // icons above pay nothing.
    for (int id = 1; id <= 7; ++id) info.icons.push_back({id, {0, 0, static_cast<int16_t>(id)}});
    symbols->setAwardRule(info);
    std::string shown;
    for (int i = 1; i <= 10; ++i) {
        const IWindow* rule = symbols->findChildById("m_PanelRule" + std::to_string(i));
        const auto* text = dynamic_cast<Label*>(rule->findChildById("m_LbDes"));
        // Cutting four characters removes "3 - " and leaves the id; a hidden rule adds a dot. The
        // expected text thus says that rules 1, 2 and 6 are hidden and the others show ids 1 to 7
        // in order.
        shown += rule->isVisible() ? text->getText().substr(4) : ".";
    }
    EXPECT_EQ(shown, "..123.4567");
    const auto* bonus = dynamic_cast<Label*>(symbols->findChildById("m_Panel0")->findChildById("m_LbBonusDes"));
    EXPECT_EQ(bonus->getText(), "4 or more on any active payline starts the Bonus Game.");
}

TEST_F(PayTableTest, FitsAnyNumberOfLines) {
    const IWindow* container = lines->findChildById("m_PanelCont");
    // The cases lie on both sides of the size changes, between 25 and 26 and between 63 and 64.
    // Starting with 99 means that the smaller counts after it must also get rid of surplus
    // pictures.
    const struct {
        int lines;
        Size picture;
    } cases[] = {{99, {38, 22}}, {25, {106, 62}}, {26, {62, 36}}, {63, {62, 36}}, {64, {38, 22}}, {-5, {}}};
    for (auto& c : cases) {
        lines->updateLinesInfo(c.lines);
        int shown = 0;
        for (uint32_t i = 0; i < container->getNumChildren(); ++i) {
            const IWindow* child = container->getChild(i);
            // A surplus picture may be hidden or removed; neither is counted. Children of other
            // types are skipped.
            if (!child->isVisible() || !dynamic_cast<const PictureShowLine*>(child)) continue;
            ++shown;
            EXPECT_EQ(child->getSize(), c.picture);
            const Point end = child->getPosition() + Point{c.picture.width, c.picture.height};
            EXPECT_TRUE(end.x <= container->getSize().width && end.y <= container->getSize().height) << c.lines;
        }
        EXPECT_EQ(shown, std::max(c.lines, 0));
    }
}

}  // namespace
