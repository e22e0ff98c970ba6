/*
 * Pins the byte layout of network messages against layouts written out by hand. bytes() turns a
 * readable layout into the raw string, read() parses such a string into a message, and written()
 * serializes a message back into bytes. Many tests chain the three: parse a body, compare the
 * fields, then write the message and expect the same body, which holds reading and writing to one
 * layout. Numbers stand with their lowest byte first, so 2002 (0x07D2) appears as D2 07.
 * Neighbouring fields mostly carry different values, so that two swapped fields show up as a
 * failure.
 */
#include <gtest/gtest.h>

#include "messages/DailyPvpMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MallMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/TournamentMessages.h"
#include "messages/VikingMessages.h"

namespace {

// "01 02 'text' 0*24": bytes in hexadecimal, quoted text, and a byte that is repeated.
std::string bytes(const std::string& layout) {
    std::string result;
    for (size_t at = 0; at < layout.size();) {
        // Spaces only separate the parts for the eye and add no byte. Inside quotes they are kept,
        // because quoted text is copied whole by the next branch.
        if (layout[at] == ' ') {
            ++at;
        } else if (layout[at] == '\'') {
            // There is no escape, so quoted text can't contain a quote itself, and the closing
            // quote has to be there.
            const size_t end = layout.find('\'', at + 1);
            result += layout.substr(at + 1, end - at - 1);
            at = end + 1;
        } else if (layout.compare(at, 2, "0*") == 0) {
            // The count after the star is decimal, unlike the bytes. stoul reports how many
            // characters it used, so "0*19" appends 19 zero bytes and moves on by 2 + 2
            // characters.
            size_t digits = 0;
            result.append(std::stoul(layout.substr(at + 2), &digits), '\0');
            at += 2 + digits;
        } else {
            // Cutting out exactly two characters keeps stoul from running on into a following
            // pair, so a byte has to be written with both digits.
            result += static_cast<char>(std::stoul(layout.substr(at, 2), nullptr, 16));
            at += 2;
        }
    }
    return result;
}

// The size is passed along with the buffer because the messages are full of zero bytes, at which a
// plain C string would end. The result is a copy, so it outlives the writer.
std::string written(IMsg& message) {
    StreamWriter writer;
    EXPECT_TRUE(message.toStream(&writer));
    return {reinterpret_cast<const char*>(writer.getBuffer()), static_cast<size_t>(writer.getBufferSize())};
}

// Succeeding isn't enough here: the reader must also have nothing left. A message that skips a
// trailing field would otherwise pass with all its checked values right. A failed expectation is
// reported, but the message is returned all the same.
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

// Text goes into fields of fixed width: "check" is padded with 19 zeros to 24 bytes, and the field
// that the test leaves unset becomes 32 zeros. The role name is cut after 32 bytes and then has no
// terminating zero, so the platform byte follows the text directly.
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

TEST(Layout, FromTheLoginServerToTheFirstSpin) {
    MsgClientLoginToL login;
    login.orvId = 0x0102;
    login.orvKey = "key";
    EXPECT_EQ(written(login), bytes("02 01 0*6  'key' 0*29  0*128"));

    // The widths are 16 bytes for the address, 4 for the port (0x1B58 is 7000), 24 for the text, 8
    // for the user and 8 that the test doesn't look at, 60 in all.
    const auto way = read<MsgLoginServerValidate>(bytes("'10.0.0.7' 0*8  58 1B 00 00  'check' 0*19  D2 07 0*6  0*8"));
    EXPECT_EQ(std::tie(way.serverIp, way.serverPort, way.checkoutText, way.userId),
              std::tuple("10.0.0.7", 7000, "check", 2002));
    // This fills all 24 bytes without a terminator and ends in the first half of a two-byte UTF-8
    // letter. It must come back unchanged, whereas a name in the rankings loses such a half
    // letter.
    const std::string ticket = std::string(23, 'a') + '\xC3';
    EXPECT_EQ(read<MsgLoginServerValidate>(std::string(20, '\0') + ticket + std::string(16, '\0')).checkoutText, ticket)
        << "the game server wants it back as it is";

    const auto role =
        read<MsgInitPlayerInfo>(bytes("01 0*7  02 0*7  03 0*7  04 0*3  05 0*7  06 0*7  07 0*7  08 0*3  09 0*3"));
    EXPECT_EQ(std::tie(role.userId, role.orvId, role.coins, role.gems, role.exp, role.maxExp, role.preMaxExp,
                       role.level, role.flags),
              std::tuple(1, 2, 3, 4, 5, 6, 7, 8, 9));

    // The second number is the count of themes; the record of six numbers starts after it. The
    // state bits 00 02 00 00 are 512.
    const auto list = read<MsgThemeList>(bytes("07 0*3  01 0*3  01 0*3  00 02 00 00  03 0*3  04 0*3  05 0*3  06 0*3"));
    ASSERT_EQ(list.themes.size(), 1u);
    const auto& theme = list.themes[0];
    EXPECT_EQ(std::tie(list.lastEnterThemeId, theme.themeId, theme.stateBits, theme.lockType, theme.miniGameId,
                       theme.resId, theme.levelLimit),
              std::tuple(7, 1, 512, 3, 4, 5, 6));

    MsgStartSpin spin;
    spin.themeId = 2;
    spin.lines = 25;
    spin.bet = 500;
    // The number of lines takes two bytes and the bet eight, so 25 is 19 00 and 500 is F4 01 with
    // six zeros.
    EXPECT_EQ(written(spin), bytes("02 00 00 00  19 00  F4 01 0*6"));
}

TEST(Layout, EnterTheme) {
    // Both counts stand together before the first list, so the bets are found only after every
    // icon was read. Each icon carries a count of its own for its pays, which may be zero as for
    // icon 12, and FF FF is a pay of -1.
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
    // Two of the four records are dropped, for different reasons. The one of type 9 comes first
    // and still doesn't take the place of theme 43, so the type 4 after it is kept; type 5 is then
    // too late.
    auto badges =
        read<MsgThemeAppendInfo>(bytes("04 00 00 00 "
                                       "2B 00 00 00  09 00 02 00 00 00 "  // no such badge
                                       "2B 00 00 00  04 01 02 00 00 00 "
                                       "2B 00 00 00  05 00 03 00 00 00 "  // the theme has one already
                                       "01 00 00 00  00 00 00 00 00 00"));
    ASSERT_EQ(badges.appends.size(), 2u);
    EXPECT_EQ(badges.appends[43].appendType, 4);
    EXPECT_EQ(badges.appends[43].showIntroduction, 1);
    EXPECT_EQ(badges.appends[43].gamePlay, 2);
    // The count is that of the badges kept, and they leave in order of theme id, so theme 1 is now
    // ahead of theme 43 (2B) although it arrived last.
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

    // Two cells fill the grid of 1 by 2. With the rows changed and the cells left alone, writing
    // has to fail rather than send a grid that a reader would misjudge.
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
    // These eleven bytes are a line without cells: the last of them is the count of cells.
    EXPECT_TRUE(read<MsgSpinRewardLineReturn>(bytes("01 0*10")).isLast);
}

TEST(Layout, Rankings) {
    const std::string head = bytes(
        "02 08  64 00 00 00  00 00  01 00"
        "07 00  E9 03 00 00 00 00 00 00  01 02 00 00 00 00 00 00  03 04 00 00 00 00 00 00"
        "0C 00 00 00  05 00 00 00");
    const std::string name = "A name that fills its 32 bytes..";
    auto ranking = read<MsgRankListInfoReturn>(head + name);
    ASSERT_EQ(ranking.ranks.size(), 1u);
    EXPECT_EQ(ranking.rankSize, 100);
    EXPECT_EQ(ranking.ranks[0].exp, 0x403);
    EXPECT_EQ(ranking.ranks[0].level, 12);
    // The field holds 32 bytes, but reading keeps 31 at most and writing ends the field with a
    // zero. A name that fills it therefore doesn't survive the round trip whole.
    EXPECT_EQ(ranking.ranks[0].name, name.substr(0, 31));
    EXPECT_EQ(written(ranking), head + name.substr(0, 31) + '\0');

    // Its end may have cut a letter in two.
    const std::string letters = "ééééééééééééééé";  // 30 bytes
    // Both ends make 32 bytes, of which 31 are kept. The first leaves half an "é" as byte 31,
    // which is dropped too; in the second the "a" is byte 31 and stays, as only the stray half
    // after it was cut.
    for (const char* end : {"é", "a\xC3"}) {
        EXPECT_EQ(read<MsgRankListInfoReturn>(head + letters + end).ranks[0].name, letters + (*end == 'a' ? "a" : ""));
    }
}

TEST(Layout, Respin) {
    // The three results of four bytes are followed directly by three icons of one byte, with no
    // further count between them. FF FF is the position -1.
    const std::string body = bytes("00  FF FF  01 03  0A 00  01 00 00 00 02 00 00 00 03 00 00 00  0B 0C 0D");
    auto respin = read<MsgMiniGameRespinSpinResult>(body);
    EXPECT_EQ(respin.wildPos, -1);
    EXPECT_EQ(respin.totalRate, 10);
    EXPECT_EQ(respin.respinResults[2], 3);
    EXPECT_EQ(respin.icons, (std::vector<uint8_t>{11, 12, 13}));
    EXPECT_EQ(written(respin), body);
}

TEST(Layout, ScriptedMiniGame) {
    auto game = read<MsgMiniGameResult>(bytes("09 09  E8 03 00 00 00 00 00 00  03 00  00 FF 01"));
    EXPECT_EQ(game.winCoins, 1000);
    EXPECT_EQ(game.resultData, (std::vector<uint8_t>{0, 255, 1}));
    // The two leading bytes that came in as 09 09 go out as zeros, so their values aren't kept in
    // the message.
    EXPECT_EQ(written(game), bytes("00 00  E8 03 00 00 00 00 00 00  03 00  00 FF 01"));
}

TEST(Layout, PvpRooms) {
    const std::string body = bytes(
        "01 00 00 00"
        "05 00 00 00  2B 00 00 00  10 27 00 00 00 00 00 00  A0 86 01 00 00 00 00 00"
        "0A 00 00 00  03 00 00 00  02 00 00 00  14 00 00 00"
        "64 00 00 00  32 00 00 00  19 00 00 00  0*144  07 00 00 00");
    // Four bytes of count and one record of 200. The prizes are 40 numbers: 100, 50 and 25, then
    // 144 / 4 = 36 zeros, then the 7 at index 39.
    ASSERT_EQ(body.size(), 204u);
    auto list = read<MsgPvpRoomList>(body);
    ASSERT_EQ(list.rooms.size(), 1u);
    EXPECT_EQ(list.rooms[0].prizePool, 100000);
    EXPECT_EQ(list.rooms[0].requiredLevel, 20);
    EXPECT_EQ(list.rooms[0].prizes[2], 25);
    EXPECT_EQ(list.rooms[0].prizes[39], 7);
    EXPECT_EQ(written(list), body);
}

TEST(Layout, TournamentGifts) {
    // Nothing checks the four 09 at the end by value, but they belong to the record: read() would
    // complain about them if they were left over.
    auto info = read<MsgTournamentGiftInfoRet>(
        bytes("0C 00 00 00  01  02 00  01  05 00 00 00  E8 03 00 00 00 00 00 00  09 09 09 09"));
    EXPECT_EQ(info.roundsPlayed, 12);
    ASSERT_EQ(info.gifts.size(), 1u);
    EXPECT_EQ(info.gifts[0].claimState, 1);
    EXPECT_EQ(info.gifts[0].roundsToWin, 5);
    EXPECT_EQ(info.gifts[0].rewardCoins, 1000);
}

TEST(Layout, Market) {
    const std::string body = bytes(
        "00  01 00 00 00"
        "01 00 00 00  02 00 00 00  03 00 00 00  01"
        "E8 03 00 00 00 00 00 00  F4 01 00 00 00 00 00 00  04 00 00 00"
        "06  05 00 00 00  FF FF FF FF  07 00 00 00");
    auto market = read<MsgMarketInfoRet>(body);
    EXPECT_EQ(market.isLast, 0);
    ASSERT_EQ(market.products.size(), 1u);
    EXPECT_EQ(market.products[0].promotionPrice, 500);
    EXPECT_EQ(market.products[0].hotType, 6);
    // Promotion times are signed, so FF FF FF FF arrives as -1.
    EXPECT_EQ(market.products[0].promotionStartSeconds, -1);
    EXPECT_EQ(market.products[0].promotionEndSeconds, 7);
    EXPECT_EQ(written(market), body);
}

// Two records of 58 bytes, with the name in different places.
TEST(Layout, DailyTournamentRankings) {
    // Both records hold 2 + 8 + 8 + 8 + 32 bytes. Here the name is last; in the next message the
    // final number follows it. Since the sizes agree, mixing the two up would shift no later
    // record, only give wrong values.
    auto cast = read<MsgCastRankInfo>(bytes("01 00 00 00  03 00  01 0*7  02 0*7  04 0*7  'Ann' 0*29"));
    ASSERT_EQ(cast.ranks.size(), 1u);
    EXPECT_EQ(cast.ranks[0].points, 2);
    EXPECT_EQ(cast.ranks[0].prizeCoins, 4);
    EXPECT_EQ(cast.ranks[0].name, "Ann");

    const std::string body = bytes(
        "01  40 0*7  05 00 00 00  3C 00 00 00  01"
        "03 00  01 0*7  02 0*7  'Ann' 0*29  04 0*7");
    auto shown = read<MsgShowDailyPvpRankRet>(body);
    EXPECT_EQ(shown.statValue, 5);
    EXPECT_EQ(shown.endSeconds, 60);
    ASSERT_EQ(shown.ranks.size(), 1u);
    EXPECT_EQ(shown.ranks[0].accountId, 1);
    EXPECT_EQ(shown.ranks[0].name, "Ann");
    EXPECT_EQ(shown.ranks[0].prizeShare, 4);
    EXPECT_EQ(written(shown), body);
}

TEST(Layout, VikingSpin) {
    const std::string body = bytes(
        "00 00 00 00  01  DC 05 0*6  02 00 00 00  00 01  0A 00 00 00  09 00 00 00"
        "01 00 00 00 02 00 00 00 03 00 00 00 04 00 00 00 05 00 00 00  05 00  'WDM1' 0A");
    // The layout is bytes behind a two-byte length, not a padded text: the 0A at its end is one of
    // its five bytes and comes back as a line break.
    auto spin = read<MsgSpeciThemeSpinRet>(body);
    EXPECT_TRUE(spin.bigWin);
    EXPECT_FALSE(spin.bonusWon);
    EXPECT_TRUE(spin.freeSpinWon);
    EXPECT_EQ(spin.freeSpinsLeft, 9);
    EXPECT_EQ(spin.reelStops[4], 5);
    EXPECT_EQ(std::string(spin.layout.begin(), spin.layout.end()), "WDM1\n");
    EXPECT_EQ(written(spin), body);

    // A negative number of bytes means none.
    EXPECT_TRUE(read<MsgSpeciThemeSpinRet>(body.substr(0, 47) + bytes("FF FF")).layout.empty());
}

TEST(Layout, VikingPayTable) {
    // WD occurs twice, and the first one counts: its pay for 5 icons stays and the pay for 4 is
    // dropped. The repeated record must still be read to its end. Written again, the count is 2
    // and BN comes before WD.
    auto table = read<MsgPayTableInfo>(bytes("64 0*7  03  'WD' 01  05 00  F4 01 0*6  'BN' 00  'WD' 01  04 00  01 0*7"));
    EXPECT_EQ(table.baseBet, 100);
    ASSERT_EQ(table.icons.size(), 2u);
    ASSERT_EQ(table.icons["WD"].pays.size(), 1u);
    EXPECT_EQ(table.icons["WD"].pays[0].iconCount, 5);
    EXPECT_EQ(table.icons["WD"].pays[0].pay, 500);
    EXPECT_EQ(written(table), bytes("64 0*7  02  'BN' 00  'WD' 01  05 00  F4 01 0*6"));
}

TEST(Layout, TournamentRanking) {
    const std::string body = bytes("09 0*7  00 0*7  0C 00 00 00  01  E9 03 0*6  'Ann' 0*29  02 00 00 00  F4 01 0*6");
    auto ranking = read<MsgTournamentsUpdateRoundRank>(body);
    // The number of players is independent of the records: 12 take part while a single one is
    // listed.
    EXPECT_EQ(ranking.playerCount, 12);
    ASSERT_EQ(ranking.ranks.size(), 1u);
    EXPECT_EQ(ranking.ranks[0].name, "Ann");
    EXPECT_EQ(ranking.ranks[0].rank, 2);
    EXPECT_EQ(ranking.ranks[0].score, 500);
    EXPECT_EQ(written(ranking), body);
}

TEST(Layout, NotesOfACatCountTwice) {
    // The first and third record share the key 1, so there are two entries, yet the total is 3 + 4
    // + 2 = 9.
    auto spin = read<MsgRollingIconMinigameSpinReturn>(bytes("00 05  03  01 03 0*3  02 04 0*3  01 02 0*3"));
    EXPECT_EQ(spin.spinsLeft, 5);
    EXPECT_EQ(spin.collects.size(), 2u);
    EXPECT_EQ(spin.collectTotal, 9);
}

TEST(Layout, RoleForTheHost) {
    MsgRoleInfo role;
    role.kind = 7;
    role.accountId = 1001;
    role.userId = -2;
    role.paymentKey = "key";
    // Ids are sent as decimal text behind a length of four bytes. The minus sign counts, so -2 has
    // length 2.
    EXPECT_EQ(written(role), bytes("07 00 00 00  04 00 00 00 '1001'  01  02 00 00 00 '-2'  03 00 00 00 'key'"));
}

// What follows depends on a field in front.
TEST(Layout, ConditionalBodies) {
    MsgMiniGameStageRequest stage;
    // Only the request type differs between the two sizes: finding a pair adds four bytes to the
    // six.
    stage.requestType = MsgMiniGameStageRequest::RT_FIND_PAIR;
    EXPECT_EQ(written(stage).size(), 10u);
    stage.requestType = MsgMiniGameStageRequest::RT_ZEUS;
    EXPECT_EQ(written(stage).size(), 6u);

    MsgMiniGameStageResponse refused;
    // After a result of 1 nothing else is written, so the message is that single byte.
    refused.result = 1;
    EXPECT_EQ(written(refused).size(), 1u);

    MsgPlayerInfoResponse unknown;
    EXPECT_EQ(written(unknown).size(), 13u);

    const std::string none = bytes("00 00 00 00  03 00 00 00");
    // With 0 in front no reward follows, although the second number is 3. Both numbers are kept,
    // so the message is written back as it came.
    auto rewards = read<MsgGiveReward>(none);
    EXPECT_TRUE(rewards.rewards.empty());
    EXPECT_EQ(written(rewards), none);
    EXPECT_EQ(read<MsgGiveReward>(bytes("01 00 00 00  01 00 00 00  08 00 00 00 0*12")).rewards.size(), 1u);
}
