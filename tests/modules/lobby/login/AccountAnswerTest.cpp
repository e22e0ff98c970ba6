/*
 * Hands raw replies to AccountAnswer and checks how it sorts them: an errCode of zero is good as a
 * number or as text, another number is a refusal, and a reply without a usable number is
 * unreadable.
 */
#include <gtest/gtest.h>

#include "modules/lobby/login/AccountRequest.h"

TEST(AccountAnswer, IsGoodOnlyWhenItSaysSo) {
    const std::pair<const char*, AccountAnswer::STATE> cases[] = {
        {R"({"errCode":0})", AccountAnswer::GOOD},
        {R"({"errCode":"0"})", AccountAnswer::GOOD},
        {R"({"errCode":"7"})", AccountAnswer::REFUSED},
        {R"({"errCode":"broken"})", AccountAnswer::UNREADABLE},
        {R"({"errCode":[1]})", AccountAnswer::UNREADABLE},
        {"{}", AccountAnswer::UNREADABLE},
        {"<html>", AccountAnswer::UNREADABLE},
    };
    for (const auto& [text, state] : cases) {
        EXPECT_EQ(AccountAnswer(LoadDataEvent(LoadDataEvent::LOAD_DATA_COMPLETE, "", "", text, 0, 0, 0)).state, state)
            << text;
    }
}
