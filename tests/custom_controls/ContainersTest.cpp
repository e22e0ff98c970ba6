/*
 * Checks windows that line up, scroll, clip or mask what is in them, and the panel that gives
 * buttons their click sound. Apart from the test of sounds, windows come from XML through load,
 * are changed by their setters and are then compared with positions, sizes or drawn pixels worked
 * out beforehand. Rows and lists are told to lay themselves out by updateHBox and updateContainer.
 */
#include "custom_controls/ClipPanel.h"
#include "custom_controls/DynamicallyScrollContainer.h"
#include "custom_controls/HBox.h"
#include "custom_controls/PanelMaskCircle.h"
#include "custom_controls/PanelMaskParticle.h"
#include "modules/sound/SoundMgr.h"
#include "modules/sound/SoundPanel.h"
#include "tests/support/UiFixture.h"
#include "ui/controls/TabButton.h"
#include "ui/controls/ToggleButton.h"
#include "ui/UiParser.h"

namespace {

class Containers : public UiFixture {
  protected:
    // Done before a test body runs, because load hands its XML to the same UiParser.
    Containers() { UiParser::getInstance()->addRegisteredParsers(); }
    // Gives null if the XML yields no window or one of another type, so the tests assert the
    // result before they use it.
    template <class Window>
    Window* load(const std::string& xml) {
        return dynamic_cast<Window*>(UiParser::getInstance()->loadFromXml(xml, screen.get()));
    }
    static Panel* box(float width, float height) {
        auto* panel = new Panel;
        panel->setSize(width, height);
        return panel;
    }
};

}  // namespace

TEST_F(Containers, ARowShowsItsVisibleChildrenSideBySide) {
    auto* row = load<HBox>(R"(<HBox width="300" height="50"><Panel width="100" y="5"/>
        <Panel width="70" x="9"><visible>false</visible></Panel><Panel width="100"/></HBox>)");
    ASSERT_TRUE(row);
    // The two visible panels and the gap take 100 + 20 + 100 = 220 of 300, which leaves 80.
    // Centred, half of that goes before the first panel; on the left nothing does, on the right
    // all of it. The other visible panel begins 100 + 20 = 120 further on.
    struct {
        int alignment;
        float first, second;
    } cases[] = {{HBox::ALIGNMENT_CENTER, 40, 160}, {HBox::ALIGNMENT_LEFT, 0, 120}, {HBox::ALIGNMENT_RIGHT, 80, 200}};
    for (auto& c : cases) {
        row->setHBoxParameters(20, 0, c.alignment);
        row->updateHBox();
        EXPECT_EQ(row->getChild(0)->getPosition(), (Point{c.first, 5}));
        // The hidden panel takes no room in the row and keeps the x of its layout.
        EXPECT_EQ(row->getChild(1)->getPosition().x, 9);
        EXPECT_EQ(row->getChild(2)->getPosition().x, c.second);
    }
}

TEST_F(Containers, AListStacksItsChildrenAndShowsWhereItStands) {
    auto* list = load<DynamicallyScrollContainer>(R"(<DynamicallyScrollContainer width="200" height="400"/>)");
    auto* vernier = load<PanelVernier>(R"(<PanelVernier x="210" width="10" height="200">
        <Panel id="m_PanelsliderBlock" width="10" height="10"/></PanelVernier>)");
    ASSERT_TRUE(list && vernier);
    list->setVernier(vernier);
    list->setBasePosition({0, 10}, DynamicallyScrollContainer::SHOWING_TYPE_VERTICAL);
    list->setGapSize({0, 5});
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(list->addChildToContainer(box(200, 50)));
    EXPECT_EQ(list->getChild(0)->getPosition().y, 10);
    EXPECT_EQ(list->getChild(1)->getPosition().y, 70);
    list->updateContainer();
    EXPECT_FALSE(vernier->isVisible()) << "there is nothing to scroll";

    list->addChildToContainer(box(200, 810));
    list->updateContainer();
    ASSERT_EQ(list->getContentSize().height, 1000);
    EXPECT_TRUE(vernier->isVisible());
    // The block is to the bar as the list is to its content: 200 × 400 / 1000 = 80 high, and
    // below, scrolled by 300, at 200 × 300 / 1000 = 60.
    EXPECT_EQ(vernier->getVernierBlock()->getSize().height, 80);
    list->setScrollPosition(0, 300);
    EXPECT_EQ(vernier->getVernierBlock()->getPosition().y, 60);

    EXPECT_TRUE(list->removeChildToContainer(list->getChild(0), true));
    // The vernier was handed to the list but is not one of its children, so nothing is removed.
    EXPECT_FALSE(list->removeChildToContainer(vernier, true));
    // The others move up by 55, the box of 50 and one gap of 5: the second from 70 to 15, the end
    // of the content from 1000 to 945.
    EXPECT_EQ(list->getChild(0)->getPosition().y, 15);
    EXPECT_EQ(list->getContentSize().height, 945);

    // The chosen child is brought to the middle as far as scrolling allows. Child 2 spans 135 to
    // 945, so its middle at 540 less half the list's height gives 540 − 200 = 340. Child 1 would
    // need a scroll below 0 and gets 0. An index of 99 ends where the last child does, −3 at the
    // top.
    struct {
        int index;
        float scroll;
    } cases[] = {{-3, 0}, {1, 0}, {2, 340}, {99, 340}};
    for (auto& c : cases) {
        list->showSelectedChild(c.index);
        EXPECT_EQ(list->getScrollPosition(), (Point{0, c.scroll})) << c.index;
    }
    list->removeAllChildToContainer(true);
    EXPECT_FALSE(vernier->isVisible());
    // The list was given this vernier, and updating must still work once it is deleted.
    delete vernier;
    list->updateContainer();
}

TEST_F(Containers, AClipPanelCutsOffWhatStandsOut) {
    auto* panel = load<ClipPanel>(R"(<ClipPanel x="100" y="100" width="100" height="100">
        <Panel x="-50" y="-50" width="300" height="300" style="ngs_panel_dark"/></ClipPanel>)");
    ASSERT_TRUE(panel);
    const auto isDrawn = [](const engine::Image& image, const Point& point) {
        const uint8_t* pixel = image.at(static_cast<int>(point.x), static_cast<int>(point.y));
        // Whatever is not black counts as drawn, so this relies on a black screen behind the
        // panel.
        return pixel[0] + pixel[1] + pixel[2] > 0;
    };
    engine::Image picture = draw();
    EXPECT_TRUE(isDrawn(picture, {150, 150}));
    // The inner panel covers 50 to 350 on the screen both ways, the clip panel 100 to 200. This
    // point and the next lie on the inner one but outside the clip.
    EXPECT_FALSE(isDrawn(picture, {90, 150}));
    EXPECT_FALSE(isDrawn(picture, {150, 205}));
    // The rectangle counts from the panel's own corner: it ends at 150 on the screen and cuts off
    // 160. Passing true brings back the whole panel.
    panel->setClipRect(false, {0, 0, 50, 50});
    EXPECT_FALSE(isDrawn(draw(), {160, 160}));
    panel->setClipRect(true);
    EXPECT_TRUE(isDrawn(draw(), {160, 160}));
}

TEST_F(Containers, ARoundHoleOpensInAMask) {
    auto* mask = load<PanelMaskCircle>(R"(<PanelMaskCircle width="1280" height="720"/>)");
    ASSERT_TRUE(mask);
    mask->setPieceInfo("btn_coral");
    const auto coloredShare = [] {
        const engine::Image image = draw();
        size_t colored = 0;
        for (size_t i = 0; i < image.pixels.size(); i += 4) colored += image.pixels[i] > 100;
        return static_cast<double>(colored) / (image.width * image.height);
    };
    mask->setRadius(0);
    const double closed = coloredShare();
    EXPECT_GT(closed, 0.6);
    EXPECT_TRUE(mask->zoom(0, 300, 0.5f));
    step(0.25f);
    // The radius grows evenly: half of 0.5 s gives half of 300. The next step goes past the end,
    // to 0.55 s, and the radius stops at 300.
    EXPECT_EQ(mask->getRadius(), 150);
    step(0.3f);
    EXPECT_EQ(mask->getRadius(), 300);
    // The hole takes about 282,700 of 921,600 pixels, a share of 0.307.
    EXPECT_NEAR(closed - coloredShare(), 3.1416 * 300 * 300 / (1280 * 720), 0.02);
}

TEST_F(Containers, AMaskTakesTouchesWhileItShows) {
    auto* panel = load<PanelMaskParticle>(
        R"(<PanelMaskParticle width="100" height="100"><Panel id="m_PanelMask" width="100" height="100"/></PanelMaskParticle>)");
    ASSERT_TRUE(panel);
    panel->setMaskVisible(false);
    EXPECT_FALSE(panel->isOnMe({50, 50}));
    panel->setMaskVisible(true);
    EXPECT_TRUE(panel->isOnMe({50, 50}));
    panel->setMaskStyle(0);
    EXPECT_EQ(panel->getPanelMask()->getBgStyle()->getId(), "ngs_slots_border_mask4");
}

TEST_F(Containers, OnlyPlainButtonsClickWithTheInterfacesSound) {
    struct OwnButton : Button {
        using Button::Button;
    };
    SoundPanel panel;
    auto* inner = new Panel(&panel);
    auto* silent = new Panel(&panel);
    silent->setId("silent");
    // The tab and toggle buttons sit one level deeper, so the search has to go down the tree. A
    // class derived from Button outside the known ones gets no sound, nor does a button inside the
    // excluded panel.
    struct {
        IWindow* window;
        bool sounds;
    } cases[] = {{new Button(&panel), true},     {new TabButton(inner), true}, {new ToggleButton(inner), true},
                 {new OwnButton(&panel), false}, {new Label(&panel), false},   {new Button(silent), false}};
    // Has to come before postAttachedFromXml, which gives out the sounds.
    panel.addExcludeSubWndId("silent");
    EXPECT_TRUE(panel.postAttachedFromXml());
    // Taking the sound away tells whether there was one.
    for (auto& c : cases) EXPECT_EQ(SoundMgr::getInstance()->unRegisterUiSfxEvent(c.window), c.sounds);
}
