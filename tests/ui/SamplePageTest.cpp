/*
 * Loads a layout under the fixture's screen, fills its three progress bars and has two drawings
 * checked: one at rest, one after a drag and with a button held down.
 */
#include "tests/support/UiFixture.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/UiParser.h"

class SamplePage : public UiFixture {};

// Every control in one picture: build/test/resources/ui/huds/1280x720/sample_controls.xml.
TEST_F(SamplePage, LooksAsItShould) {
    IWindow* page = UiParser::getInstance()->loadFromFile("ui/huds/1280x720/sample_controls.xml", screen.get());
    ASSERT_TRUE(page);
    struct {
        const char* id;
        int percent;
    } bars[] = {{"bar_level", 62}, {"bar_jackpot", 100}, {"bar_download", 4}};
    IWindow* inputs = page->findChildById("inputs");
    ASSERT_TRUE(inputs);
    for (auto& bar : bars) {
        auto* window = dynamic_cast<ProgressBarH*>(inputs->findChildById(bar.id));
        ASSERT_TRUE(window) << bar.id;
        // With 100 as the maximum the table's numbers are plain percents: 62 of 100, 100 of 100
        // and 4 of 100.
        window->setProgress(bar.percent, 100);
    }
    expectPicture("sample_controls", draw());

    // The list under the finger, and a button pressed.
    touchBegin({1150, 200});
    touchMove({920, 200});
    touchEnd({920, 200});
    step(1);
    touchBegin({100, 150});
    // Drawn before the touch ends, so the press is still in the picture.
    expectPicture("sample_controls_touched", draw());
    touchEnd({100, 150});
}
