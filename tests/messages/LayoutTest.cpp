#include <gtest/gtest.h>

#include "messages/LoginMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"

namespace {

// "01 02 'text' 0*24": bytes in hexadecimal, quoted text, and a byte that is repeated.
std::string bytes(const std::string& layout) {
    std::string result;
    for (size_t at = 0; at < layout.size();) {
        if (layout[at] == ' ') {
            ++at;
        } else if (layout[at] == '\'') {
            const size_t end = layout.find('\'', at + 1);
            result += layout.substr(at + 1, end - at - 1);
            at = end + 1;
        } else if (layout.compare(at, 2, "0*") == 0) {
            size_t digits = 0;
            result.append(std::stoul(layout.substr(at + 2), &digits), '\0');
            at += 2 + digits;
        } else {
            result += static_cast<char>(std::stoul(layout.substr(at, 2), nullptr, 16));
            at += 2;
        }
    }
    return result;
}

std::string written(IMsg& message) {
    StreamWriter writer;
    EXPECT_TRUE(message.toStream(&writer));
    return {reinterpret_cast<const char*>(writer.getBuffer()), static_cast<size_t>(writer.getBufferSize())};
}

template <class Message>
Message read(const std::string& body) {
    StreamReader reader(body.data(), static_cast<int>(body.size()));
    Message message;
    EXPECT_TRUE(message.fromStream(&reader));
    EXPECT_FALSE(reader.hasFailed());
    EXPECT_EQ(reader.getSize(), 0);
    return message;
}

}  // namespace

TEST(Layout, GameServerLogin) {
    MsgClientLoginToG login;
    login.gameId = 7;
    login.userId = 2002;
    login.checkoutText = "check";
    login.roleName = "A player whose name is longer than the field";
    login.devicePlatform = 2;
    login.clientVersion = 1230;
    EXPECT_EQ(written(login), bytes("07 00 00 00  D2 07 00 00 00 00 00 00  'check' 0*19  0*32"
                                    "'A player whose name is longer th'  02  CE 04 00 00"));
}

TEST(Layout, EnterTheme) {
    const std::string body = bytes(
        "01 00 00 00  00  05 00 00 00  14 00 00 00  0*8  0A 00  F4 01 00 00 00 00 00 00 "
        "03 00 00 00  02 01"                           // two icons, one bet
        "0B 00 00 00 02 0A 00 FF FF   0C 00 00 00 00"  // their pays
        "F4 01 00 00 00 00 00 00"                      // the bet
        "01  88 13 00 00 00 00 00 00  06 00 00 00");
    auto theme = read<MsgEnterThemeReturn>(body);
    EXPECT_EQ(theme.maxLines, 20);
    ASSERT_EQ(theme.icons.size(), 2u);
    EXPECT_EQ(theme.icons[0].pays, (std::vector<int16_t>{10, -1}));
    EXPECT_EQ(theme.icons[1].iconId, 12);
    EXPECT_EQ(theme.bets, (std::vector<int64_t>{500}));
    EXPECT_EQ(theme.specialWildBaseBet, 5000);
    EXPECT_EQ(theme.nextFreeSpinBetMultiple, 6);
    EXPECT_EQ(written(theme), body);
}

TEST(Layout, ThemeBadges) {
    auto badges =
        read<MsgThemeAppendInfo>(bytes("04 00 00 00 "
                                       "2B 00 00 00  09 00 02 00 00 00 "  // no such badge
                                       "2B 00 00 00  04 01 02 00 00 00 "
                                       "2B 00 00 00  05 00 03 00 00 00 "  // the theme has one already
                                       "01 00 00 00  00 00 00 00 00 00"));
    ASSERT_EQ(badges.appends.size(), 2u);
    EXPECT_EQ(badges.appends[43].badge, 4);
    EXPECT_EQ(badges.appends[43].showIntroduction, 1);
    EXPECT_EQ(badges.appends[43].gamePlay, 2);
    EXPECT_EQ(written(badges), bytes("02 00 00 00  01 00 00 00 0*6  2B 00 00 00 04 01 02 00 00 00"));
}

TEST(Layout, Spin) {
    const std::string spin = bytes("00  DC 05 00 00 00 00 00 00  01 02  07 0B  00 0C  02 03");
    auto result = read<MsgStartSpinReturn>(spin);
    ASSERT_EQ(result.icons.size(), 2u);
    EXPECT_EQ(result.icons[0].extra, 7);
    EXPECT_EQ(result.icons[0].iconId, 11);
    EXPECT_EQ(result.nextFreeSpinBetMultiple, 3);
    EXPECT_EQ(written(result), spin);

    result.rows = 3;  // the grid no longer fits its cells
    StreamWriter writer;
    EXPECT_FALSE(result.toStream(&writer));
}

TEST(Layout, RewardLine) {
    auto line = read<MsgSpinRewardLineReturn>(bytes("02  01  DC 05 00 00 00 00 00 00  02  01 00  01 04"));
    EXPECT_FALSE(line.isLast);
    ASSERT_EQ(line.cells.size(), 2u);
    EXPECT_EQ(line.cells[1].row, 1);
    EXPECT_EQ(line.cells[1].column, 4);
    EXPECT_TRUE(read<MsgSpinRewardLineReturn>(bytes("01 0*10")).isLast);
}
