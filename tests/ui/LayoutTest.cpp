/*
 * Reads windows from XML and checks what is built, bound, refused or survived. A panel class
 * registered at start-up joins the shared UiParser through the fixture, so layouts can name it.
 * Loading creates a new window on the screen, while attaching fills one that exists; in both cases
 * the panel binds its button once its children are there. Input ranges from well-formed layouts to
 * broken, hugely nested and absurd ones.
 */
#include "tests/support/UiFixture.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"

namespace {

struct PanelHarbor : Panel {
    using Panel::Panel;
    // Keeps the layout's text so that a test can fill a second panel from it.
    void fetchXmlData(const std::string& text) override { layout = text; }
    bool postAttachedFromXml() override {
        // The click handler is set even if binding failed. That relies on bind() leaving a blank
        // button in place of a missing one, so the pointer is not null. The result is passed on
        // and decides what attachFromXml() returns.
        const bool isBound = bind(button, "m_Btn");
        onClick(button, &PanelHarbor::onButton);
        return isBound;
    }
    void onButton() { ++clicks; }
    std::string layout;
    Button* button = nullptr;
    int clicks = 0;
};

// Runs before main(), so the class is already on the list when the first fixture asks for the
// registered parsers.
const bool registered = registerWindow<PanelHarbor, PanelParser>("PanelHarbor");

class Layouts : public UiFixture {
  protected:
    Layouts() { parser->addRegisteredParsers(); }
    template <class Window = IWindow>
    Window* load(const std::string& xml, float scale = 1) {
        // A refused layout gives null, which is passed on without a failure here, so tests can
        // expect it. A window of the wrong class does fail, and also comes back as null.
        auto* window = parser->loadFromXml(xml, screen.get(), scale);
        EXPECT_TRUE(!window || dynamic_cast<Window*>(window)) << xml;
        return dynamic_cast<Window*>(window);
    }
    UiParser* parser = UiParser::getInstance();
};

}  // namespace

// Loaded at scale 2, so positions and sizes double. Two children remain: the panel of an unknown
// class is left out together with the label inside it, and the setting and the misspelt tag make
// no window.
TEST_F(Layouts, BuildTheNamedClassesAndSkipTheUnknown) {
    auto* root = load(R"(<Panel id="root" x="10" y="20" width="100" height="50" style="ngs_panel">
        <Panel implement_class="PanelHarbor" id="game"><Button id="m_Btn"/></Panel>
        <Panel implement_class="PanelElsewhere"><Label/></Panel>
        <Visible/>
        <visible>1</visible>
        <Label id="label"/>
    </Panel>)",
                      2);
    ASSERT_TRUE(root);
    EXPECT_EQ(root->getParent(), screen.get());
    EXPECT_EQ(root->getPosition(), (Point{20, 40}));
    EXPECT_EQ(root->getSize(), (Size{200, 100}));
    EXPECT_FALSE(root->isVisible()) << "only the word true is true";
    ASSERT_EQ(root->getNumChildren(), 2);
    auto* panel = dynamic_cast<PanelHarbor*>(root->getChild(0));
    // The button is bound while the layout is being loaded, in a nested panel as well as in a
    // root.
    ASSERT_TRUE(panel && panel->button);
    // No font size is given in the layout, and the default is not doubled by the scale.
    EXPECT_EQ(static_cast<Label*>(root->getChild(1))->getFontSize(), 12);
}

TEST_F(Layouts, FillWindowsThatStandAlready) {
    const std::string xml =
        R"(<PanelHarbor width="50" height="50"><Button id="m_Btn" width="50" height="50"/></PanelHarbor>)";
    auto* panel = new PanelHarbor(screen.get());
    // Asks for the layout's text, and must be set before attaching, as that is when fetchXmlData()
    // is called.
    panel->setWindowState(IWindow::WINDOW_STATE_FETCH_XML, true);
    EXPECT_TRUE(parser->attachFromXml(xml, panel));
    tap({25, 25});
    EXPECT_EQ(panel->clicks, 1);

    PanelHarbor copy;
    // The kept text must be a complete layout of its own, good enough to fill a panel that has no
    // parent.
    EXPECT_TRUE(parser->attachFromXml(panel->layout, &copy)) << panel->layout;
    EXPECT_TRUE(copy.button);
}

// Three ways to miss the button: no child at all, the right id on another class, and the right
// button one level too deep, since only direct children count.
TEST_F(Layouts, TellWhenAPanelMissesItsChildAndPutABlankInItsPlace) {
    for (const char* child : {"", R"(<Label id="m_Btn"/>)", R"(<Panel><Button id="m_Btn"/></Panel>)"}) {
        PanelHarbor panel;
        EXPECT_FALSE(parser->attachFromXml("<PanelHarbor>" + std::string(child) + "</PanelHarbor>", &panel));
        ASSERT_TRUE(panel.button);
        EXPECT_FALSE(panel.button->isVisible());
    }
}

// A carriage return written as &#13; becomes a line break in the text, and the height confirms
// that it is drawn as one.
TEST_F(Layouts, GiveLabelsTheirTextAndLook) {
    auto* label = load<Label>(R"(<Label width="300" height="100"><text>Line1&#13;Line2</text><font_size>20</font_size>
        <text_align>right</text_align><word_bold>true</word_bold><text_color_style>cs_gold</text_color_style></Label>)");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getText(), "Line1\nLine2");
    EXPECT_TRUE(label->checkLabelState(Label::LABEL_STATE_RIGHT | Label::LABEL_STATE_BOLD));
    EXPECT_EQ(label->getColorStyle()->getId(), "cs_gold");
    const float twoLines = label->getTextSize().height;
    label->setText("Line1");
    EXPECT_GT(twoLines, label->getTextSize().height * 1.5f);
}

// The layout names no tab to begin with, and the bar opens the second. Three tabs share 600 units,
// so each is 200 wide, the last starts at 400 and a tap at 500 hits it.
TEST_F(Layouts, StartATabBarOnItsSecondTab) {
    auto* root = load(R"(<Panel width="600" height="400">
        <Panel id="a"/><Panel id="b"/><Panel id="c"/>
        <TabBar id="bar" width="600" height="50"><page_num>3</page_num><text>One,Two,Three</text>
            <bind_panel>a,b,c</bind_panel><left_check_style>ngs_btn_coral</left_check_style></TabBar>
    </Panel>)");
    const auto visible = [&] {
        std::string ids;
        // Joins the ids of the visible panels, so "b" means that this one is shown and the other
        // two are hidden.
        for (const char* id : {"a", "b", "c"}) ids += root->findChildById(id)->isVisible() ? id : "";
        return ids;
    };
    auto* bar = dynamic_cast<TabBar*>(root->findChildById("bar"));
    ASSERT_TRUE(bar);
    ASSERT_EQ(bar->getNumChildren(), 3);
    EXPECT_EQ(visible(), "b");
    tap({500, 25});
    EXPECT_EQ(visible(), "c");
    EXPECT_EQ(bar->getSelectedIndex(), 2);
    const auto* first = static_cast<TabButton*>(bar->getChild(0));
    const auto* last = static_cast<TabButton*>(bar->getChild(2));
    // The left style goes to the first tab only; the last one keeps the default.
    EXPECT_EQ(first->getCheckedStyle()->getId(), "ngs_btn_coral");
    EXPECT_EQ(last->getCheckedStyle()->getId(), "bs_btn_default");
    EXPECT_EQ(last->getPosition(), (Point{400, 0}));
    EXPECT_EQ(last->getText(), "Three");
}

// A name that is taken is refused, and the parser found under it stays the same.
TEST_F(Layouts, KeepTheFirstParserOfAName) {
    IWindowParser* first = parser->findParser("Panel");
    EXPECT_FALSE(parser->addParser(new LabelParser("Panel")));
    EXPECT_EQ(parser->findParser("Panel"), first);
}

TEST_F(Layouts, SurviveWhateverTheyAreGiven) {
    // Nested far too deeply, in plain sight and behind what looks like an end.
    const auto nested = [](const std::string& before, const std::string& tag) {
        std::string xml = before;
        for (int i = 0; i < 50000; ++i) xml += tag;
        return xml;
    };
    std::string crowded = "<Panel";  // the parser would compare each with all others
    // A thousand attributes with different names would mean about 500,000 comparisons.
    for (int i = 0; i < 1000; ++i) crowded += " x" + std::to_string(i) + "=''";
    // Several entries hide their depth from a simple count of tags. A closing tag inside a comment
    // or an attribute closes nothing, and 50,000 closing tags in front would bring such a count
    // back to zero although the nesting is just as deep.
    const std::string refused[] = {
        "",
        "no xml",
        "<Panel",
        "<Panel></Label>",
        "<Unheard/>",
        "<panel/>",
        nested("", "<Panel>"),
        nested("", "<Panel><!--></x>-->"),
        nested("", "<Panel><?xml version='></x>'?>"),
        nested("", "<Panel>&#x</x>x41;"),
        nested("<?xml a='x version='?><!-- ' ?>", "<Panel>"),
        nested("", "<Panel id='/>'>"),
        nested(nested("", "</Panel>"), "<Panel>"),
        nested("<Panel><1 '>", "<Panel>"),
        nested("<Panel id='\xE0'x'>", "<Panel>"),
        crowded + "/>",
    };
    // The message is cut to 50 characters because some of these texts are hundreds of thousands
    // long.
    for (const std::string& xml : refused) EXPECT_FALSE(load(xml)) << xml.substr(0, 50);
    EXPECT_FALSE(parser->loadFromFile("ui/none.xml", screen.get()));

    // Well-formed layouts with senseless values still have to give a window: numbers that are not
    // finite or exceed a float, two billion tabs, sizes below zero, names that do not exist. The
    // text with percent signs must be taken literally and not as a format.
    const std::string strange[] = {
        R"(<Panel x="nan" y="inf" width="1e99" height="-5"><Panel/></Panel>)",
        R"(<TabBar><page_num>2000000000</page_num><checked_index>-7</checked_index><bind_panel>,,x,</bind_panel></TabBar>)",
        R"(<Label width="10" height="10"><font_size>nan</font_size><text>%s%n%s</text></Label>)",
        R"(<Label width="10" height="10"><font_size>1e9</font_size><text>large</text></Label>)",
        R"(<Label width="10" height="10"><font_size>-4</font_size><text>small</text></Label>)",
        R"(<Picture><piece_id>../../etc/passwd</piece_id><scale_mode/></Picture>)",
        R"(<ProgressBarH width="-10"><inner_style>none</inner_style></ProgressBarH>)",
        R"(<ScrollContainer><Panel x="-1e30" width="1e38"/></ScrollContainer>)",
    };
    for (const std::string& xml : strange) EXPECT_TRUE(load(xml)) << xml;
    // The strange windows are still on the screen, so their sizes and counts also have to get
    // through an update and a draw.
    step();
    draw();

    // A layout of another class than the window it is read into.
    Panel panel;
    EXPECT_FALSE(parser->attachFromXml("<Label/>", &panel));
    EXPECT_FALSE(parser->attachFromXml("<Panel/>", nullptr));
}
