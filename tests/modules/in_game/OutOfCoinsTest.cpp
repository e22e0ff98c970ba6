#include <gtest/gtest.h>

#include "messages/SpinMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "net/IMsgMgr.h"
#include "tests/support/GameRun.h"

TEST(OutOfCoins, IsToldInABox) {
    GameRun game;
    const struct {
        int8_t noticeType;
        std::string text;
    } cases[] = {
        {0, ""},
        {1, "Oh no, you're all out of Coins!\n\nHere's $1,250 Free Coins on us. Keep spinning and good luck!"},
        {2, "You don't have enough Coins to complete this spin.\n\tBuy more Coins to keep playing!"},
    };
    for (const auto& c : cases) {
        auto* message = new MsgBrokeProtect;
        message->noticeType = c.noticeType;
        message->grantedCoins = 125'000;
        IMsgMgr::getInstance()->addDispatchMessage(message);
        game.run(0.1f);
        EXPECT_EQ(HandlerGame::getInstance()->getBrokeProtectNoticeType(), c.noticeType);
        EXPECT_EQ(game.getText("m_LblMessage"), c.text);
        if (c.text.empty()) continue;
        game.tap("m_BtnOk");
        game.run(0.5f);
        EXPECT_FALSE(game.find("m_LblMessage"));
    }
}
