/*
 * Delivers the broke notices 0, 1 and 2 and checks the stored type, whether the box opens, its
 * text, and that the close button hides it.
 */
#include <gtest/gtest.h>

#include "messages/SpinMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"

TEST(OutOfCoins, IsToldInABox) {
    GameRun game;
    const struct {
        int8_t noticeType;
        std::string label;
        std::string text;
    } cases[] = {
        {0, "", ""},
        {1, "m_PanelBankrupcyprotect/m_Panel1/m_LbBankrupcyprotectDes",
         "Oh no, you're all out of Coins!\n\nHere's $1,250 Free Coins on us. Keep spinning and good luck!"},
        {2, "m_PanelRecharge/m_Panel1/m_Lbl_RechargeMsg",
         "You don't have enough Coins to complete this spin.\n\tBuy more Coins to keep playing!"},
    };
    const auto* box = MsgBoxOutOfCoins::getInstance();
    for (const auto& c : cases) {
        deliver<MsgBrokeProtect>([&](auto& notice) {
            notice.noticeType = c.noticeType;
            // Amounts arrive in hundredths of what is displayed, so 125000 reads as $1,250 in the
            // box.
            notice.grantedCoins = 125'000;
        });
        EXPECT_EQ(HandlerGame::getInstance()->getBrokeProtectNoticeType(), c.noticeType);
        // An empty text in the table stands for a notice that opens no box. The check is fatal
        // because the lines below look up a label and press a button in the open box.
        ASSERT_EQ(box->isShown(), !c.text.empty());
        if (c.text.empty()) continue;
        EXPECT_EQ(dynamic_cast<Label*>(box->findByPath("m_PanelCont/" + c.label))->getText(), c.text);
        game.tap("m_BtnClose");  // no store has answered
        EXPECT_FALSE(box->isShown());
    }
}
