// The host's dialogs, as the player meets them.
#include <chrono>
#include <thread>

#include "engine/input/DialogLayer.h"
#include "player/Tour.h"

using engine::DialogLayer;
using engine::Input;

bool Tour::isDialogOpen() { return DialogLayer::getInstance().getShown() != nullptr; }

// Without a shown dialog the text is empty, so callers can ask for its size at any time.
std::string Tour::getDialogText() { return isDialogOpen() ? DialogLayer::getInstance().getShown()->text : ""; }

// An empty title accepts whichever dialog is shown, while another title has to match exactly. The
// condition keeps its own copy of the title, as it is asked again after this call.
Tour::Wait Tour::untilDialog(const std::string& title) {
    const auto isThere = [title] {
        const auto* dialog = DialogLayer::getInstance().getShown();
        if (dialog && (title.empty() || dialog->title == title)) return true;
        // The host's threads don't run on the game's clock.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        return false;
    };
    return until(isThere, 15, "the dialog " + title);
}

// The touch begins and ends at the same point. Without such a button nothing is touched and the
// answer is false.
bool Tour::clickInDialog(const std::string& button) {
    const auto point = DialogLayer::getInstance().findButton(button);
    if (!point) return false;
    Input::getInstance().touchBegan(0, *point);
    Input::getInstance().touchEnded(0, *point);
    return true;
}

// The name is taken by value because the coroutine still needs it after it has been suspended.
Story Tour::pressInDialog(std::string button) {
    co_await untilDialog();
    check(clickInDialog(button), "the dialog has a button " + button);
    co_await pause(0.1F);
}

Story Tour::typeInDialog(std::string text) {
    co_await untilDialog();
    // The length is read once before the first deletion, so the loop doesn't depend on how soon
    // the dialog's text changes: "abc" is deleted with three strokes.
    for (size_t left = getDialogText().size(); left > 0; --left) Input::getInstance().deletedBackward();
    Input::getInstance().textInserted(text);
}

Story Tour::typeInto(std::string editBox, std::string text) {
    co_await tap(editBox);
    co_await typeInDialog(text);
    co_await pressInDialog("OK");
}

// Puts the dialog's own text into the failure, and does nothing when another dialog or none is
// shown.
void Tour::failAtAssertBox() {
    const auto* dialog = DialogLayer::getInstance().getShown();
    if (dialog && dialog->title == "Assert error") fail(dialog->title + ": " + dialog->text);
}
