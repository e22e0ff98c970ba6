/*
 * Checks what the input singleton passes to its listener for touches, the keyboard and typed text,
 * and how a dialog's answer finds its way back. The listener writes each call into a list of
 * strings, so a single comparison covers order, values and unwanted extras. The dialog test
 * replaces the presenter with one that stores the answer callback, then calls or drops it between
 * scheduler updates.
 */
#include "engine/input/Input.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/input/Dialogs.h"
#include "engine/scene/Director.h"

using engine::Dialogs;
using engine::Input;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Listener : engine::InputListener {
    // The comma expression records the call first and then returns claims, which decides whether
    // the rest of the touch is delivered.
    bool touchBegan(const Point& point) override { return note("began", point.x), claims; }
    void touchMoved(const Point& point) override { note("moved", point.x); }
    void touchEnded(const Point& point) override { note("ended", point.x); }
    void touchCancelled(const Point& point) override { note("cancelled", point.x); }
    void keyPressed(engine::Key key) override { note("key", static_cast<float>(key)); }
    void textInserted(const std::string& text) override { heard.push_back(text); }
    void deletedBackward() override { heard.push_back("deleted"); }
    void keyboardWillShow(float height) override { note("shown", height); }
    void keyboardWillHide() override { heard.push_back("hidden"); }
    // The value is cut to an integer to keep the expected strings short, so fractions would go
    // unnoticed.
    void note(const std::string& what, float value) { heard.push_back(what + " " + std::to_string(int(value))); }

    bool claims = true;
    std::vector<std::string> heard;
};

class Inputs : public testing::Test {
  protected:
    Inputs() { input.setListener(&listener); }
    ~Inputs() override {
        input.setListener(nullptr);
        // The presenter refers to locals of the test that set it, so it must not stay behind for
        // the next one.
        Dialogs::getInstance().setPresenter({});
    }

    Input& input = Input::getInstance();
    Listener listener;
};

}  // namespace

// Touch 7 holds the input, so everything from touch 8 is dropped until 7 is cancelled. The late
// end of 7 is dropped too, and then 8 can begin afresh.
TEST_F(Inputs, OneTouchAtATimeGetsThrough) {
    input.touchBegan(7, {1, 0});
    input.touchBegan(8, {2, 0});
    input.touchMoved(8, {3, 0});
    input.touchMoved(7, {4, 0});
    input.touchEnded(8, {5, 0});
    input.touchCancelled(7, {6, 0});
    input.touchEnded(7, {7, 0});
    input.touchBegan(8, {8, 0});
    input.touchEnded(8, {9, 0});
    EXPECT_THAT(listener.heard, ElementsAre("began 1", "moved 4", "cancelled 6", "began 8", "ended 9"));

    listener.heard.clear();
    listener.claims = false;
    input.touchBegan(7, {1, 0});
    input.touchMoved(7, {2, 0});
    input.touchEnded(7, {3, 0});
    EXPECT_THAT(listener.heard, ElementsAre("began 1")) << "nobody wants the rest";
}

TEST_F(Inputs, TheKeyboardIsShownAndHiddenOnce) {
    input.setKeyboardHeight(300);
    // Closing a keyboard that is not open tells the listener nothing, just like the second open
    // and the second close below.
    input.closeKeyboard();
    input.openKeyboard();
    input.openKeyboard();
    input.textInserted("é\n");
    input.deletedBackward();
    input.closeKeyboard();
    input.closeKeyboard();
    EXPECT_THAT(listener.heard, ElementsAre("shown 300", "é\n", "deleted", "hidden"));
}

TEST_F(Inputs, ADialogAnswersInALaterFrameOnTheMainThread) {
    std::vector<std::string> answers;
    const auto main = std::this_thread::get_id();
    const auto listen = [&](const std::string& text) {
        EXPECT_EQ(std::this_thread::get_id(), main);
        answers.push_back(text);
    };
    auto& scheduler = engine::Director::getInstance().getScheduler();
    Dialogs::Answer pending;
    Dialogs::getInstance().setPresenter({nullptr, [&](const engine::TextInputRequest& request, Dialogs::Answer answer) {
                                             EXPECT_EQ(request.title, "Name");
                                             pending = std::move(answer);
                                         }});
    Dialogs::getInstance().showTextInput({"Name", "", 6, false, 10}, listen);
    // The presenter has to run by the end of this update, because the thread below calls the
    // pending answer it stores.
    scheduler.update(0);
    // The exchange empties pending before the call, so the callback is used once and its last copy
    // here dies on the worker thread. Nothing may reach answers until the main thread updates the
    // scheduler.
    std::thread([&] { std::exchange(pending, nullptr)("Ann"); }).join();
    EXPECT_THAT(answers, IsEmpty());
    scheduler.update(0);
    // A further update must not deliver the same answer again.
    scheduler.update(0);
    EXPECT_THAT(answers, ElementsAre("Ann"));

    // Cancelled: whoever waited is let go.
    const auto waiting = std::make_shared<int>();
    Dialogs::getInstance().showTextInput({"Name", "", 6, false, 10}, [waiting](const std::string&) {});
    scheduler.update(0);
    // The extra reference is the lambda's capture, which shows that the request is still held
    // while its answer is pending.
    EXPECT_GT(waiting.use_count(), 1);
    // Dropping the callback uncalled is what cancels the dialog. The listener's captures are
    // released by the end of the next update.
    pending = nullptr;
    scheduler.update(0);
    EXPECT_EQ(waiting.use_count(), 1);
}
