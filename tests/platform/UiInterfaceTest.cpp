/*
 * Checks that a failed assertion becomes a dialog text with file, function and line, and that the
 * call returns. The presenter refers to a local string, so it is taken away before the test ends.
 */
#include <gtest/gtest.h>

#include "engine/input/Dialogs.h"
#include "platform/IUiInterface.h"

TEST(UiInterface, AssertErrorShowsItsPlaceAndGoesOn) {
    std::string shown;
    engine::Dialogs::getInstance().setPresenter(
        {.showMessage = [&](const std::string& title, const std::string& text) { shown = title + ": " + text; },
         .showTextInput = {}});
    showAssertError("Panel.cpp", "open", 12);
    EXPECT_EQ(shown, "Assert error: Panel.cpp function:open line:12");
    engine::Dialogs::getInstance().setPresenter({});
}
