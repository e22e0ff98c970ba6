/*
 * Plays touches, keys and text into the input singleton while dialogs are open, then checks the
 * answers, the events that still reach the game and the pixels drawn. The fixture sets a recording
 * listener beneath the dialog layer, so whatever a dialog lets through shows up in that list.
 * Dialogs open and answer during a director step, which is why steps stand between the inputs.
 */
#include "engine/input/DialogLayer.h"

#include <gmock/gmock.h>

#include "engine/graphics/Draw.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "tests/support/GraphicsFixture.h"

using engine::DialogLayer;

namespace {

// Claims its touches by returning true, so a touch begun before a dialog opens still belongs to
// the game and has to be cancelled.
struct GameBelow : engine::InputListener {
    std::vector<std::string> heard;

    bool touchBegan(const Point&) override { return heard.emplace_back("began"), true; }
    void touchMoved(const Point&) override { heard.emplace_back("moved"); }
    void touchEnded(const Point&) override { heard.emplace_back("ended"); }
    void touchCancelled(const Point&) override { heard.emplace_back("cancelled"); }
    void keyPressed(engine::Key) override { heard.emplace_back("key"); }
    void textInserted(const std::string& text) override { heard.push_back(text); }
    void deletedBackward() override { heard.emplace_back("delete"); }
    void keyboardWillShow(float) override {}
    void keyboardWillHide() override {}
};

struct DialogLayerTest : GraphicsFixture {
    DialogLayerTest() : GraphicsFixture(1280, 720) {
        input.setListener(&game);
        layer.start();
    }
    // The input and the layer outlive the fixture but game does not, so the listener must be unset
    // before game is destroyed.
    ~DialogLayerTest() override {
        layer.stop();
        input.setListener(nullptr);
    }

    static void step() { engine::Director::getInstance().step(0.01F); }
    void click(const std::string& button) {
        // The value() call needs a dialog on show that has this button, so step first after
        // requesting one.
        const Point point = layer.findButton(button).value();
        input.touchBegan(0, point);
        input.touchEnded(0, point);
    }

    GameBelow game;
    engine::Input& input = engine::Input::getInstance();
    DialogLayer& layer = DialogLayer::getInstance();
};

}  // namespace

TEST_F(DialogLayerTest, TakesOnlyWhatItsModeAndLengthAllow) {
    // One character is deleted before typing. "Кап" becomes "Ка", and "и тан" then fills it up to
    // "Каи та": six characters, not bytes, so the last letter is dropped. Deleting from the empty
    // "Age" does no harm. A length of 0 sets no limit, so all 51 password characters stay.
    const struct {
        engine::TextInputRequest request;
        const char* typed;
        const char* answer;
    } cases[] = {{{"Name", "Кап", 6, false, 6}, "и тан", "Каи та"},
                 {{"Age", "", 2, false, 0}, "4x 2", "42"},
                 {{"Address", "a!", 1, false, 0}, " @b", "a@b"},
                 {{"A password longer than its field", "", 6, true, 0},
                  "0123456789012345678901234567890123456789 0123456789",
                  "0123456789012345678901234567890123456789 0123456789"}};
    for (const auto& c : cases) {
        std::string answer;
        engine::Dialogs::getInstance().showTextInput(c.request, [&](const std::string& text) { answer = text; });
        step();
        input.deletedBackward();
        input.textInserted(c.typed);
        step();
        readPixels().savePng(getBuildFolder() + "text_dialog.png");
        input.textInserted("\n");
        step();
        EXPECT_EQ(answer, c.answer);
    }
    EXPECT_THAT(game.heard, testing::IsEmpty());
}

TEST_F(DialogLayerTest, ShowsChoicesOneAfterTheOtherAndKeepsTheGameOut) {
    std::vector<int> answers;
    for (int i = 0; i < 3; ++i) {
        layer.showChoice("Store", "Buy?", {"Buy", "Fail", "No"}, [&](int choice) { answers.push_back(choice); });
    }
    // No step has run yet, so the game hears this touch begin. The first dialog then opens and
    // cancels it, and the end is kept from the game.
    input.touchBegan(0, {5, 5});
    step();
    input.touchEnded(0, {5, 5});
    // Pressed on a button but released elsewhere, this chooses nothing.
    input.touchBegan(0, layer.findButton("Buy").value());
    input.touchEnded(0, {5, 5});
    click("Fail");
    step();
    // One move back from where the mark starts lands on the last button, index 2, and the newline
    // confirms it.
    layer.moveMark(-1);
    input.textInserted("\n");
    step();
    input.keyPressed(engine::Key::Back);
    step();
    input.textInserted("on");
    EXPECT_THAT(answers, testing::ElementsAre(1, 2, DialogLayer::CANCELLED));
    EXPECT_THAT(game.heard, testing::ElementsAre("began", "cancelled", "on"));
}

TEST_F(DialogLayerTest, AWideSurfaceGetsBarsAtItsSides) {
    auto& view = engine::View::getInstance();
    // A height of 540 limits the width to 960, which leaves (1280 - 960) / 2 = 160 pixels of bar
    // on each side. Both rectangles reach past the view, so drawing has to be cut at 160 and 1120.
    view.setFrameSize(1280, 540);
    EXPECT_EQ(view.getSize(), (Size{960, 540}));
    step();
    engine::draw::filledRect({-500, 0, 2000, 100}, {1, 0, 0, 1});
    engine::GLState::enableScissor({0, 100, 10, 100});
    engine::draw::filledRect({-500, 100, 2000, 100}, {0, 1, 0, 1});
    const engine::Image image = readPixels();
    for (const int x : {159, 1120}) expectColor(image, x, 50, {0, 0, 0});
    for (const int x : {160, 1119}) expectColor(image, x, 50, {255, 0, 0});
    // The scissor's x range 0 to 10 is in view coordinates and covers surface pixels 160 to 169.
    expectColor(image, 165, 150, {0, 255, 0});
    // The view is shared with other tests, so the fixture's size is put back.
    view.setFrameSize(1280, 720);
}
