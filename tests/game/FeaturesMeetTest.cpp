// Features that come together.
#include <gmock/gmock.h>

#include <set>

#include "messages/GiftMessages.h"
#include "messages/HostMessages.h"
#include "messages/ItemMessages.h"
#include "messages/NoticeMessages.h"
#include "messages/PromotionMessages.h"
#include "modules/boost/HandlerBuff.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/item/HandlerItem.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/meta_game/board/PanelMetaGame.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "modules/star/HandlerStar.h"
#include "player/Tour.h"
#include "server/economy/Bag.h"
#include "server/Levels.h"
#include "tests/game/Gambler.h"
#include "tests/support/RefuseWith.h"
#include "ui/controls/EditBox.h"

using testing::IsEmpty;

namespace {

// Plays the game through a Gambler and lets things that normally come one at a time happen
// together: purchases, presents, a level and the end of a contest during free spins, the shop over
// other games, switches of theme, and a second account. A test reaches the lobby, enters a room,
// plans luck with server().nextSpin() or changes the account through withPlayer(), then taps
// widgets by path. What the game made of it is read from the handler singletons and from the
// windows on show, and usually compared with the server's amounts. The singletons outlast a room,
// so tests leave one room before they enter the next.
constexpr const char* COIN_PACK = "rh_coins_2";
constexpr const char* RULES = "MsgBoxBonusGameStart";

HandlerRole& role() { return *HandlerRole::getInstance(); }
int getThemeId() { return HandlerTheme::getInstance()->getCurrThemeId(); }
bool isShown(const char* path) { return Finger::find(path) != nullptr; }
// Goes by the opening words of a general message box, so the amount that follows doesn't matter. A
// change to that wording would make each wait for a purchase fail.
bool isPurchaseTold() { return Finger::getText("MsgBoxCommon/m_LblMessage").starts_with("You received"); }

// Pays for the pack that the open shop suggests, and closes it.
void buyInShop(Gambler& game) {
    // A failed ASSERT only returns from this function, so callers wrap the call in
    // ASSERT_NO_FATAL_FAILURE to stop as well.
    ASSERT_TRUE(game.waitFor([] { return Finger::canPress("PanelMall/m_BtnBuy"); }, 20));
    game.pass(0.5F);
    game.tap("PanelMall/m_BtnBuy");
    // The purchase has to be told before the shop is closed. Whoever calls this can then count on
    // the goods having been announced.
    ASSERT_TRUE(game.carryOnUntil(isPurchaseTold, 20));
    ASSERT_TRUE(game.insist("PanelMall/m_BtnClose"));
    game.pass(1);
    EXPECT_FALSE(game.find("PanelMall"));
}

// Sets an exact balance instead of adding to it. The ShopOverAGame test relies on this: from 0
// gems, whatever is there later must have been bought.
void setGems(Gambler& game, int gems) {
    game.withPlayer([=](Player& player) {
        player.account.gems = gems;
        updateCoins(player);
    });
}

// --- During free spins

struct Room {
    const char* name;
    int place;
    NextSpin spin;  // that wins them, unless the fixed order of luck does
    // Tells whether the won free spins or bonus game are running. It is awaited twice, first to
    // turn true in beginFreeSpins() and later to turn false in play().
    bool (*isPlayed)();
    // The window that tells of the contest's end, which noteBoxes() looks for. Rooms that name
    // none here get the ordinary tournament box.
    const char* end = "MsgBoxTournamentEnd";
};

bool hasFreeSpins() { return HandlerTheme::getInstance()->getFreeCount() > 0; }
// Any sub-scene other than 0 counts as the bonus game, so this also covers the time before its
// first move and after its last.
bool isBonusPlayed() { return SceneMgr::getInstance()->getCurrentSubSceneId() != 0; }
bool hasVikingFreeSpins() { return HandlerViking::getInstance()->getFreeSpinInfo().left > 0; }
bool hasPvpFreeSpins() { return HandlerPvp::getInstance()->getFreeSpinCount() > 0; }
bool hasDailyFreeSpins() { return HandlerDailyPvp::getInstance()->getFreeSpinCount() > 0; }

// The middle one of the three arrays holds 12 four times. The daily tournament gets its free spins
// from this grid, where other rooms state a number of freeSpins.
constexpr SlotTheme::Grid SCATTERS = {{{1, 4, 1, 1, 1}, {12, 12, 12, 12, 2}, {3, 6, 3, 3, 3}}};
// The same icon in all fifteen places. Rooms with a contest of their own get it as the spin that
// scores before the end.
constexpr SlotTheme::Grid BEST_ICONS = {{{10, 10, 10, 10, 10}, {10, 10, 10, 10, 10}, {10, 10, 10, 10, 10}}};

// New Meowing and Zeus have their free spins in the bonus game.
const Room ROOMS[] = {
    {"Standard", 1, {.freeSpins = 5}, hasFreeSpins},
    {"AgeOfSteam", 44, {.freeSpins = 5}, hasFreeSpins},
    {"NewMeowing", 45, {.bonusGames = 1}, isBonusPlayed, "MsgBoxTournamentWinResult"},
    {"Zeus", 46, {.bonusGames = 1}, isBonusPlayed, "MsgBoxTournamentWinResult"},
    {"Viking", Gambler::VIKING, {}, hasVikingFreeSpins},
    {"PvpMatch", Gambler::PVP_MATCH, {.freeSpins = 5}, hasPvpFreeSpins, "MsgBoxPvpResult"},
    {"DailyTournament", Gambler::DAILY_TOURNAMENT, {.grid = SCATTERS}, hasDailyFreeSpins, "MsgBoxDailyPvpReward"},
};

class DuringFreeSpins : public testing::Test {
  protected:
    // Reduces three kinds of contest to one number of seconds, so that beginFreeSpins() can time
    // all rooms alike.
    int getSecondsOfContest() const {
        if (room.place == Gambler::PVP_MATCH) return HandlerPvp::getInstance()->getRemainSeconds();
        if (room.place == Gambler::DAILY_TOURNAMENT) return HandlerDailyPvp::getInstance()->getDailyPvpEndSeconds();
        const auto* tournaments = HandlerNewTournaments::getInstance();
        // The call wants somewhere to put a countdown. Only its return value is used here.
        int countdown = 0;
        return tournaments->getTournmentsTimeFromRound(tournaments->getCurRoundId(), countdown);
    }
    // Holds as long as themes are numbered below PVP_MATCH and rooms with their own contest from
    // there up. A new place must be numbered to fit.
    bool isInTheme() const { return room.place < Gambler::PVP_MATCH; }

    bool isInBonusGame() const { return room.spin.bonusGames > 0; }

    // He has a score in a contest that has only seconds left when they begin.
    void beginFreeSpins() {
        constexpr int LAST_SECONDS = 14;
        // Zero is left out so that a contest already over isn't taken for one about to end: 14 and
        // 1 pass, 15 and 0 don't.
        const auto isEnding = [this] { return getSecondsOfContest() > 0 && getSecondsOfContest() <= LAST_SECONDS; };
        if (room.place == Gambler::VIKING) {
            // Viking is given no planned spin, so he spins until the choice of free spins turns
            // up. The choice is left standing until the round is in its last seconds, and only
            // then carried on.
            ASSERT_TRUE(game.spinUntil([] { return isShown("PanelVikingFreeSpinChoice"); }));
            ASSERT_TRUE(game.waitFor(isEnding, 200));
        } else {
            // More than 42 seconds must be left, three times the final 14, so that the scoring
            // spin fits in before the end comes near. With less, he carries on into a later round.
            ASSERT_TRUE(game.carryOnUntil([this] { return getSecondsOfContest() > 3 * LAST_SECONDS; }));
            // In rooms with a bonus game he learns of the end by a prize, so the score has to be
            // high enough to earn one: 100 times the bet there, 2 times elsewhere.
            game.server().nextSpin({.grid = isInTheme() ? std::nullopt : std::optional(BEST_ICONS),
                                    .winTimesBet = isInBonusGame() ? 100 : 2});
            // The second reachSpinButton() lets the scoring spin come to its end, so the score is
            // in before the contest closes.
            ASSERT_TRUE(game.reachSpinButton() && game.trySpin() && game.reachSpinButton());
            ASSERT_TRUE(game.carryOnUntil(isEnding));
            // Planned only now, because carrying on until the end is near must not use up the spin
            // that wins the free spins.
            game.server().nextSpin(room.spin);
            ASSERT_TRUE(game.trySpin());
        }
        ASSERT_TRUE(game.carryOnUntil(room.isPlayed));
    }

    // Boxes are noted while they are up, since carrying on may close them before anyone could look
    // again. It returns true so that it can stand first in a condition and run at each check. The
    // set counts a box once, however many checks see it.
    bool noteBoxes() {
        if (isShown("MsgBoxLevelUp")) seen.insert("level");
        if (isShown(room.end)) seen.insert("end");
        // A present belongs in the lobby. One shown in a room gets a name of its own, which the
        // exact comparison at the end of play() doesn't accept.
        if (isShown("MsgBoxPushAward")) seen.insert(Tour::isInLobby() ? "present" : "present in the room");
        if (isPurchaseTold()) seen.insert("purchase");
        return true;
    }

    void play();

    Room room;
    // One game goes through all the rooms, so level and coins carry over from room to room. That
    // is why play() clears seen and compares the level with the one it began with.
    Gambler game{EXTRA_LEVEL_REWARDS | EXTRA_TOURNAMENTS | EXTRA_RANK_REWARDS};
    std::set<std::string> seen;
};

void DuringFreeSpins::play() {
    const int level = role().getLevel();
    seen.clear();
    ASSERT_TRUE(game.enter(room.place));
    ASSERT_NO_FATAL_FAILURE(beginFreeSpins());
    game.withPlayer([=](Player& player) {
        // Adds just what is missing for the next level. If that level takes 1000 and he has 300,
        // he gets 700.
        addExp(player, getExpOfLevel(level + 1) - player.account.exp);
        // The hook is given the level he came from, which was noted before the experience was
        // added.
        player.server.hooks.levelReached(player, level);
        MsgNotifyPushRewardInfo present;
        present.rewardCoins = 500;
        player.send(std::move(present));
    });
    // Bought while the free spins run and the contest is in its last seconds, so that four pieces
    // of news are waiting for their turn at the same time.
    game.buyPack(COIN_PACK);

    // Only a room tells of a round's end; who was in a bonus game learns it by his prize.
    if (!isInBonusGame()) {
        EXPECT_TRUE(game.carryOnUntil([&] { return noteBoxes() && seen.contains("end"); }));
    }
    if (room.place == Gambler::DAILY_TOURNAMENT) {
        // The room is at rest when the free spins are over and he can spin again. The daily
        // tournament is then left by the back key, a theme by its lobby button. A match gets
        // neither, since its end takes him out.
        ASSERT_TRUE(game.carryOnUntil([&] { return noteBoxes() && !room.isPlayed() && Gambler::canSpin(); }));
        game.pressBack();
    } else if (isInTheme()) {
        ASSERT_TRUE(game.carryOnUntil([&] { return noteBoxes() && !room.isPlayed() && Gambler::canSpin(); }));
        // The tap is part of the condition, so it is tried again for as long as boxes cover the
        // button, and each of those boxes is noted.
        ASSERT_TRUE(game.carryOnUntil([&] { return noteBoxes() && game.tryTap("m_BtnLobby"); }));
    }
    // "present" is noted only in the lobby, so this also waits for the way out. For rooms with a
    // bonus game it is the first wait for the end as well.
    EXPECT_TRUE(game.carryOnUntil([&] { return noteBoxes() && seen.contains("present") && seen.contains("end"); }));
    ASSERT_TRUE(game.reachLobby());
    EXPECT_TRUE(game.showsTheServersAmounts());
    if (!seen.contains("level")) {
        EXPECT_EQ(room.place, Gambler::PVP_MATCH) << "only a match ends before its room is at rest";
        // A bare request instead of game.enter(), so that boxes are noted from the first moment
        // on. The result of the wait isn't checked here, because the comparison of seen below
        // fails if the level was never told.
        PanelLobby::getInstance()->requestEnterTheme(1);
        game.carryOnUntil([&] { return noteBoxes() && seen.contains("level"); }, 30);
        ASSERT_TRUE(game.leaveRoom());
    }
    // Exactly these four: one that is missing fails, and so does a present shown in the room.
    EXPECT_THAT(seen, testing::UnorderedElementsAre("level", "end", "present", "purchase"));
    EXPECT_EQ(role().getLevel(), level + 1);
}

TEST_F(DuringFreeSpins, ALevelAPurchaseAPresentAndTheEndOfAContestAreAllTold) {
    ASSERT_TRUE(game.reachLobby());
    for (const Room& next : ROOMS) {
        SCOPED_TRACE(next.name);
        room = next;
        ASSERT_NO_FATAL_FAILURE(play());
    }
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// --- Coins from elsewhere

TEST(CoinsFromElsewhere, AreShownAtOnceAndGiveNoWinAway) {
    Gambler game(0);
    ASSERT_TRUE(game.reachLobby());
    const auto insure = [](Player& player) {
        MsgCoinAutoRecoverNotify step;
        step.notifyType = 2;
        // The assignment on the right comes first, so the message and the account get the same
        // 700.
        player.account.coins += step.autoRecoverCoins = 700;
        player.send(std::move(step));
    };
    const auto payForInstalledGame = [](Player& player) {
        MsgGiveQvaPushRewardRet reward;
        player.account.coins += reward.coins = 1'000'000;
        // The new balance goes out ahead of the message that tells of the reward, so the game
        // hears of the same million twice and must count it once.
        updateCoins(player);
        player.send(std::move(reward));
    };
    for (const int theme : {1, 44, Gambler::VIKING}) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enter(theme));
        game.buyPack(COIN_PACK);
        // Leaves the purchase under way for a while before the spin, so that its coins arrive
        // while the win below is still being held back.
        game.pass(1.6F);
        if (theme != Gambler::VIKING) game.server().nextSpin({.winTimesBet = 20});
        ASSERT_TRUE(game.trySpin());
        ASSERT_TRUE(game.waitFor([] { return role().getAddCoinsForDisplay() > 0; }, 1));
        // The win is known but not yet part of the shown coins. Both are noted here, because coins
        // from elsewhere may raise the second but must leave the first alone.
        const int64_t win = role().getAddCoinsForDisplay(), shown = role().getCoinsForDisplay();
        game.withPlayer(insure);
        game.pass(0.3F);
        EXPECT_EQ(role().getAddCoinsForDisplay(), win);
        ASSERT_TRUE(game.waitFor(isPurchaseTold, 5));
        // Strictly more than the 700, since the pack must be in it too. With 10,000 shown before,
        // 10,700 would mean that the purchase is missing.
        EXPECT_GT(role().getCoinsForDisplay(), shown + 700);
        EXPECT_EQ(role().getAddCoinsForDisplay(), win);
        ASSERT_TRUE(game.reachSpinButton());
        EXPECT_TRUE(game.showsTheServersAmounts());

        if (theme != Gambler::VIKING) {
            game.server().nextSpin({.freeSpins = 3});
            ASSERT_TRUE(game.trySpin());
            // Of the three free spins one is taken when the count is 2, so the coins below arrive
            // in the middle of them.
            ASSERT_TRUE(game.carryOnUntil([] { return HandlerTheme::getInstance()->getFreeCount() == 2; }));
            game.buyPack(COIN_PACK);
            game.withPlayer(insure);
            game.withPlayer(payForInstalledGame);
            ASSERT_TRUE(game.carryOnUntil([] { return !hasFreeSpins(); }) && game.reachSpinButton());
            EXPECT_TRUE(game.showsTheServersAmounts()) << "after free spins";
        }
        ASSERT_TRUE(game.leaveRoom());
    }
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// --- The shop over other games

TEST(ShopOverAGame, SellsTheGemsThatTheCardTableAndTheBoardAskFor) {
    constexpr const char* BUY_BACK = "PanelDsaLose/m_Button2";
    Gambler game(EXTRA_GAMBLE | EXTRA_META_GAME);
    // With no gems the button must lead to the shop, and with the bought gems the same button must
    // do its work. That the gems become fewer shows that the second press was accepted.
    const auto goShopping = [&](const char* button) {
        setGems(game, 0);
        game.pass(0.5F);
        game.tap(button);
        // The button may open the shop directly or ask first in a box, so either ends the wait.
        ASSERT_TRUE(game.waitFor([&] { return isShown("PanelMall") || Finger::isBoxOpen(); }, 5));
        game.pass(0.5F);
        // The chain stops at the first button that can be tapped, so whichever kind of box it is,
        // only one answer is given.
        if (!isShown("PanelMall")) game.tryTap("m_BtnYes") || game.tryTap("m_BtnOk") || game.tryTap("m_BtnBuy");
        ASSERT_NO_FATAL_FAILURE(buyInShop(game));
        const uint32_t bought = role().getCash();
        ASSERT_GT(bought, 0u);
        game.tap(button);
        EXPECT_TRUE(game.waitFor([=] { return role().getCash() < bought; }, 5));
    };
    ASSERT_TRUE(game.reachLobby() && game.enter(1));
    game.server().nextSpin({.winTimesBet = 3});
    ASSERT_TRUE(game.trySpin() && game.reachSpinButton() && game.insist("m_BtnDoubleSpecialA"));
    // The comma throws away the result of the tap. He keeps pressing the same button until he has
    // lost and the buy-back can be pressed.
    ASSERT_TRUE(game.carryOnUntil([&] { return game.tryTap("m_Panel2/m_Button1"), Finger::canPress(BUY_BACK); }, 60));
    ASSERT_NO_FATAL_FAILURE(goShopping(BUY_BACK));
    game.pass(2);
    ASSERT_TRUE(game.insist("PanelDsa/m_Button1"));
    ASSERT_TRUE(game.carryOnUntil([&] { return game.tryTap("PanelDsaWon5/m_Button1"), Gambler::canSpin(); }, 20));
    EXPECT_TRUE(game.showsTheServersAmounts());

    ASSERT_TRUE(game.leaveRoom() && game.enter(2));
    ASSERT_TRUE(
        game.spinUntil([] { return isShown("PanelMetaGame") && PanelMetaGame::getInstance()->isStopAllowed(); }));
    const auto* board = PanelMetaGame::getInstance();
    // Presses the board whenever it may be stopped, until his last move can be taken back. That is
    // what costs gems here.
    ASSERT_TRUE(
        game.waitFor([&] { return board->isStopAllowed() && game.tryTap("m_PicPress"), board->isResetAllowed(); }, 90));
    ASSERT_NO_FATAL_FAILURE(goShopping("m_PicResetLastSpin"));
    ASSERT_TRUE(game.reachSpinButton());
    EXPECT_TRUE(game.showsTheServersAmounts());
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// Where there is no button for it, a link into the game leads there.
void openShop(Gambler& game) {
    if (!game.tryTap("m_BtnRecharge")) {
        MsgInGameNavigate link;
        link.code = 100;
        ToldHost::tell(link);
    }
    ASSERT_TRUE(game.waitFor([] { return isShown("PanelMall"); }, 2));
}

TEST(ShopOverAGame, LeavesABonusGameAsItWas) {
    Gambler game(0);
    ASSERT_TRUE(game.reachLobby());
    for (const int theme : {1, 44, 46, Gambler::VIKING}) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enter(theme));
        if (theme != Gambler::VIKING) game.server().nextSpin({.bonusGames = 1});
        // Either the box with the rules or the bonus panel shows that the bonus game has been
        // reached.
        ASSERT_TRUE(game.spinUntil([] { return isShown(RULES) || isShown("PanelMlpBonus"); }));
        // The box has to be gone first, so that the shop lies over the game itself and not over
        // its rules.
        ASSERT_TRUE(game.carryOnUntil([] { return !Finger::isBoxOpen(); }));
        game.pass(1);
        ASSERT_NO_FATAL_FAILURE(openShop(game));
        ASSERT_NO_FATAL_FAILURE(buyInShop(game));
        ASSERT_TRUE(game.reachSpinButton());
        EXPECT_EQ(getThemeId(), theme);
        EXPECT_TRUE(game.showsTheServersAmounts());
        ASSERT_TRUE(game.leaveRoom());
    }
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

TEST(ShopOverAGame, ALateAnswerTakesNobodyOutOfIt) {
    Gambler game(0);
    // Expects the caller to have answers held back. They are let go while the shop is open, and
    // the shop must then stay for the whole wait: EXPECT_FALSE means that it never vanished within
    // it.
    const auto shopUntilTheAnswerIsThere = [&] {
        game.pass(0.3F);
        ASSERT_NO_FATAL_FAILURE(openShop(game));
        game.server().holdAnswers(false);
        EXPECT_FALSE(game.waitFor([] { return !isShown("PanelMall"); }, 5));
        game.pressBack();
    };
    ASSERT_TRUE(game.reachLobby());
    for (const int theme : {1, 44, 46}) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enter(theme));
        game.server().nextSpin({.bonusGames = 1});
        ASSERT_TRUE(game.trySpin());
        // Answers may be held only after the spin's own answer has brought the bonus game, or
        // there would be none to enter.
        ASSERT_TRUE(game.waitFor([] { return HandlerTheme::getInstance()->getBonusGameCount() > 0; }, 5));
        game.server().holdAnswers(true);
        ASSERT_TRUE(game.waitFor([] { return HandlerMiniGame::getInstance()->isInMiniGame(); }, 30));
        ASSERT_NO_FATAL_FAILURE(shopUntilTheAnswerIsThere());

        // Theme 46 shows its prize in a box of its own.
        const char* award = theme == 46 ? "MsgBoxBonusGameAward2/m_BtnOk" : "MsgBoxBonusGameAward/m_BtnOk";
        ASSERT_TRUE(game.carryOnUntil([=] { return isShown(award); }));
        game.pass(1);
        // Held before the tap, so that the answer to this very tap is the one that comes late.
        game.server().holdAnswers(true);
        game.tap(award);
        ASSERT_NO_FATAL_FAILURE(shopUntilTheAnswerIsThere());
        ASSERT_TRUE(game.reachSpinButton());
        EXPECT_TRUE(game.showsTheServersAmounts());
        ASSERT_TRUE(game.leaveRoom());
    }
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// He may be quicker than the curtain.
TEST(ShopOverAGame, ACurtainThatIsFallingTakesNobodyOutOfItEither) {
    Gambler game(EXTRA_GAMBLE);
    const auto shopBehindTheCurtain = [&] {
        // The curtain is known by its sound: the wait ends when a time of 0 or more is reported
        // since it was played.
        ASSERT_TRUE(game.waitFor(
            [] { return SoundMgr::getInstance()->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_CUT_SCENE) >= 0; }, 30));
        ASSERT_NO_FATAL_FAILURE(openShop(game));
        EXPECT_FALSE(game.waitFor([] { return !isShown("PanelMall"); }, 3));
        game.pressBack();
        // If the back key closes the shop, it was still the window in front.
        EXPECT_FALSE(isShown("PanelMall"));
    };
    ASSERT_TRUE(game.reachLobby());
    // The first pair is written out so that the type of the list can be deduced. The second then
    // needs only braces.
    for (const auto& [theme, award] :
         {std::pair{1, "MsgBoxBonusGameAward/m_BtnOk"}, {46, "MsgBoxBonusGameAward2/m_BtnOk"}}) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enter(theme));
        game.server().nextSpin({.bonusGames = 1});
        ASSERT_TRUE(game.trySpin());
        ASSERT_NO_FATAL_FAILURE(shopBehindTheCurtain());
        // The whole bonus game is played before the prize can be pressed, hence the long limit.
        ASSERT_TRUE(game.insist(award, 240));
        ASSERT_NO_FATAL_FAILURE(shopBehindTheCurtain());
        ASSERT_TRUE(game.reachSpinButton());
        EXPECT_TRUE(game.showsTheServersAmounts());
        ASSERT_TRUE(game.leaveRoom());
    }

    ASSERT_TRUE(game.enter(1));
    game.server().nextSpin({.winTimesBet = 3});
    ASSERT_TRUE(game.trySpin() && game.reachSpinButton() && game.insist("m_BtnDoubleSpecialA"));
    ASSERT_NO_FATAL_FAILURE(shopBehindTheCurtain());
    EXPECT_TRUE(game.carryOnUntil([&] { return game.tryTap("PanelDsa/m_Button1"), Gambler::canSpin(); }, 60));
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// A round may end at any moment, and closes the menu that leads there.
bool openTournaments(Gambler& game) {
    // Taps the first of the three that is there, so one check brings him one step nearer, from the
    // lobby, a room's menu or the ranking.
    const auto goNearer = [&] {
        return game.tryTap("m_BtnTournamentsLobby") || game.tryTap("m_BtnMore") ||
               game.tryTap("m_PanelRanking/m_BtnOpen");
    };
    return game.carryOnUntil([&] {
        // Waits only after a tap, to let the menu or list open. If the round's end closes it
        // again, the next check starts over.
        if (!isShown("PanelTournmentsList") && goNearer()) game.pass(1);
        return isShown("PanelTournmentsList");
    });
}

struct Cover {
    // Becomes part of the test's name, so it must be unique and hold only letters and digits, as
    // GoogleTest demands.
    const char* name;
    int theme;
    // A plain function pointer, which is why the lambdas in COVERS capture nothing. Their failures
    // reach the test through ASSERT_NO_FATAL_FAILURE.
    void (*open)(Gambler&);
    uint32_t extras = 0;  // no more than it takes: a round that ends would come between
};

const Cover COVERS[] = {
    {"Shop", 1, openShop},
    {"ShopOverViking", Gambler::VIKING, openShop},
    {"Settings", 1, [](Gambler& game) { game.tap("m_BtnSetting"); }},
    {"Tournaments", 1, [](Gambler& game) { ASSERT_TRUE(openTournaments(game)); }, EXTRA_TOURNAMENTS}};

struct BehindWhatCoversTheRoom : testing::TestWithParam<Cover> {};

// Auto spin is left running when something covers the room. The coins must then stand still, and
// move again once the cover is gone.
TEST_P(BehindWhatCoversTheRoom, NothingIsStaked) {
    const Cover& cover = GetParam();
    const bool isInViking = cover.theme == Gambler::VIKING;
    Gambler game(cover.extras);
    ASSERT_TRUE(game.reachLobby() && game.enter(cover.theme));
    game.tap(isInViking ? "m_BtnAutoSpin" : "m_BtnAutoSpins");
    game.pass(1);
    // An auto spin that ran out by itself would also leave the coins still, and the test would
    // prove nothing.
    if (!isInViking) game.tap("m_BtnLimitlessSpin");
    ASSERT_NO_FATAL_FAILURE(cover.open(game));
    game.pass(15);  // the spin that was under way comes to its end
    const int64_t coins = role().getCoins();
    EXPECT_FALSE(game.waitFor([=] { return role().getCoins() != coins; }, 20));
    game.pressBack();
    // Shows that auto spin was only held up and not ended, so the stillness before was due to the
    // cover.
    EXPECT_TRUE(game.waitFor([=] { return role().getCoins() != coins; }, 20));
    ASSERT_TRUE(game.insist(isInViking ? "m_BtnAutoSpin" : "m_BtnSpinStop") && game.reachSpinButton());
    ASSERT_TRUE(game.leaveRoom());
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Under, BehindWhatCoversTheRoom, testing::ValuesIn(COVERS),
                         [](auto& test) { return test.param.name; });

// --- From theme to theme

bool askForSwitch(Gambler& game, int themeId) {
    // Returns true once the theme has been tapped, with the switch itself still to come. The list
    // must be stretched first, and the short wait lets it settle before an entry is tapped.
    if (!openTournaments(game) || !game.insist("m_BtnStretch", 10)) return false;
    game.pass(0.6F);
    return game.insist("PanelTournmentsList/theme" + std::to_string(themeId), 10);
}

bool switchTo(Gambler& game, int themeId) {
    // The theme's number may change before the room is ready, so both are required.
    return askForSwitch(game, themeId) &&
           game.carryOnUntil([=] { return getThemeId() == themeId && Gambler::canSpin(); });
}

TEST(TournamentThemes, LeadFromVikingAndBackAlsoAmidFreeSpins) {
    Gambler game(EXTRA_TOURNAMENTS);
    ASSERT_TRUE(game.reachLobby() && game.carryOnUntil([] { return Tour::isThemeReady(1); }));
    ASSERT_TRUE(game.enter(Gambler::VIKING) && game.trySpin() && game.reachSpinButton());
    // Taken after one finished spin. The switch may add to the score of the round but must not
    // lose any of it.
    const int64_t score = HandlerNewTournaments::getInstance()->getMyCurRoundScore(role().getOrvId());
    ASSERT_TRUE(switchTo(game, 1));
    EXPECT_TRUE(game.showsTheServersAmounts());
    EXPECT_GE(HandlerNewTournaments::getInstance()->getMyCurRoundScore(role().getOrvId()), score);

    // Planned spins are used in order: the first wins nine free spins, the second makes the first
    // free spin a win. At a count of 7 two of the nine are taken, so he leaves with a win behind
    // him and spins still to come.
    game.server().nextSpin({.freeSpins = 9});
    game.server().nextSpin({.winTimesBet = 3});
    ASSERT_TRUE(game.trySpin());
    ASSERT_TRUE(game.carryOnUntil([] { return HandlerTheme::getInstance()->getFreeCount() == 7; }));
    ASSERT_TRUE(switchTo(game, Gambler::VIKING));
    EXPECT_TRUE(game.showsTheServersAmounts());
    ASSERT_TRUE(game.reachSpinButton() && game.trySpin() && game.reachSpinButton());
    EXPECT_TRUE(game.showsTheServersAmounts());

    ASSERT_TRUE(switchTo(game, 1));
    ASSERT_TRUE(game.carryOnUntil([] { return !hasFreeSpins(); }) && game.reachSpinButton());
    EXPECT_TRUE(game.showsTheServersAmounts());
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

// The game goes to the lobby all the same, and the server has him in the theme until he enters the next.
TEST(TournamentThemes, ARefusedSwitchLosesNothing) {
    Gambler game(EXTRA_TOURNAMENTS);
    ASSERT_TRUE(game.reachLobby() && game.enter(1));
    int leftTheme = 0;
    // Notes on the server's side which theme he has left, with 0 for none so far.
    game.withPlayer([&](Player& player) { player.server.hooks.left.add([&](Player&, int id) { leftTheme = id; }); });
    // Only one request to leave is refused, so later ones go through as usual.
    game.server().answerOnce<MsgLeaveTheme>(refuseWith<MsgLeaveThemeReturn>());
    game.server().nextSpin({.freeSpins = 9});
    game.server().nextSpin({.winTimesBet = 3});
    ASSERT_TRUE(game.trySpin());
    ASSERT_TRUE(game.carryOnUntil([] { return HandlerTheme::getInstance()->getFreeCount() == 7; }));
    ASSERT_TRUE(askForSwitch(game, 2));
    ASSERT_TRUE(game.reachLobby());
    EXPECT_TRUE(game.showsTheServersAmounts());
    ASSERT_TRUE(game.enter(2));
    // Entering theme 2 is what made the server take him out of theme 1, as the refused request had
    // not.
    game.withPlayer([&](Player&) { EXPECT_EQ(leftTheme, 1); });
    EXPECT_TRUE(game.showsTheServersAmounts());
}

// --- Pop-ups

TEST(LobbyPopUps, WaitForABoxThatThePlayerHasOpen) {
    Gambler game(0);
    ASSERT_TRUE(game.reachLobby() && game.insist("m_BtnLoginWithFacebook"));
    game.server().send(MsgNotifyPushRewardInfo());
    game.pass(2);
    // The present must wait behind the login box that he opened himself, and appear soon after
    // that is closed.
    EXPECT_FALSE(game.find("MsgBoxPushAward"));
    game.pressBack();
    EXPECT_TRUE(game.waitForWindow("MsgBoxPushAward", 2));
}

// --- Another account

// What is a player's own, as the game knows it.
std::map<std::string, int64_t> listBelongings() {
    const auto* items = HandlerItem::getInstance();
    const auto* tournaments = HandlerNewTournaments::getInstance();
    const auto* pvp = HandlerPvp::getInstance();
    // Each entry is arranged so that 0 means he has none of it. The star rank is counted from the
    // first, so rank 1 gives 0, and a match history marked invalid counts as empty. The names must
    // match those that AnotherAccount expects.
    return {{"held coins", role().getAddCoinsForDisplay()},
            {"has paid", role().isRechargePlayer()},
            {"doubles", items->getItemNum(ITEM_DOUBLE)},
            {"boost in use", items->getSpinAssItemInUse()},
            {"buff", HandlerBuff::getInstance()->isBuffEnable()},
            {"star rank above the first", HandlerStar::getInstance()->getStarRank() - 1},
            {"star points", HandlerStar::getInstance()->getStarExp()},
            {"first gift", HandlerMise::getInstance()->getFirstRechargeGiftReceiveState()},
            {"auto spin", HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_AUTO_SPIN)},
            {"jackpot", HandlerJackpot::getInstance()->getJackpotRewardCoins()},
            {"token", HandlerMetaGame::getInstance()->getMetagameBetFromCoinIndex(0)},
            {"free spins", HandlerTheme::getInstance()->getFreeCount()},
            {"tournament score", tournaments->getMyCurRoundScore(role().getOrvId())},
            {"tournament history", tournaments->getHistoryList().size()},
            {"match score", pvp->getScores()},
            {"match to return to", pvp->getUnusualLoginRoomId()},
            {"match history", pvp->isHistoryInvalidate() ? 0 : pvp->getHistory().size()},
            {"pop-up of a room", NotificationMgr::getInstance()->hasInGamePendingNotification()}};
}

TEST(AnotherAccount, FindsNothingOfTheFirst) {
    Gambler game(EXTRA_LEVEL_REWARDS | EXTRA_TOURNAMENTS | EXTRA_META_GAME | EXTRA_JACKPOTS | EXTRA_COIN_RECOVERY);
    std::set<std::string> had;
    // Collects whatever was there at any time, since held coins and the like come and go. It
    // returns true so that it can be part of a condition.
    const auto note = [&] {
        for (const auto& [name, amount] : listBelongings()) {
            if (amount != 0) had.insert(name);
        }
        return true;
    };
    const auto playOn = [&] { return game.carryOnUntil([&] { return note() && Gambler::canSpin(); }); };
    // Fills in the form but doesn't send it, so that the caller can let something happen before OK
    // is pressed.
    const auto fillInSignUp = [&](const char* email) {
        for (const char* button : {"m_BtnLoginWithFacebook", "m_BtnGotoOtherLogin", "m_BtnOrvSignUp"}) {
            ASSERT_TRUE(game.insist(button, 5)) << button;
            game.pass(0.6F);
        }
        game.find<EditBox>("m_EdtAccount")->setText(email);
        game.find<EditBox>("m_EdtPassword")->setText("anchor7");
    };
    // As a guest he would only give the account he has an address.
    ASSERT_TRUE(game.reachLobby());
    ASSERT_NO_FATAL_FAILURE(fillInSignUp("captain@harbor.example"));
    game.tap("MsgBoxAccountInputBox/m_BtnOk");
    ASSERT_TRUE(game.waitFor([] { return role().getLastLoginPlatform() == LOGIN_PLATFORM_ORV; }, 30));

    ASSERT_TRUE(game.reachLobby() && game.insist("m_BtnRecharge"));
    ASSERT_TRUE(game.insist(std::string(COIN_PACK) + "/m_BtnCheck"));
    ASSERT_NO_FATAL_FAILURE(buyInShop(game));
    game.withPlayer([](Player& player) { giveItem(player, ITEM_DOUBLE, 50); });

    ASSERT_TRUE(game.reachLobby() && game.enter(Gambler::PVP_MATCH) && game.trySpin() && playOn());
    ASSERT_TRUE(game.carryOnUntil([] { return isShown("MsgBoxPvpResult"); }) && game.reachLobby());
    ASSERT_TRUE(game.insist("m_Panel_Main/m_TabBar/tab1"));
    game.pass(1);
    ASSERT_TRUE(game.insist("m_BtnBack"));
    game.pass(1);
    // The boost is chosen here and used by the spins that follow, which gives the first account
    // its one request to use an item.
    ASSERT_TRUE(game.enter(2) && game.insist("m_BtnBoostArrow"));
    game.pass(1);
    ASSERT_TRUE(game.insist("m_TgbBoostItem0"));
    game.pass(1);
    ASSERT_TRUE(game.insist("m_BtnSpinStart"));  // it brings a token
    // The jackpot comes first and the free spins last, because he is to leave with some of those
    // unplayed.
    for (const NextSpin& spin : {NextSpin{.isJackpot = true}, {.winTimesBet = 2, .freeSpins = 9}}) {
        ASSERT_TRUE(playOn() && game.reachSpinButton());
        game.server().nextSpin(spin);
        ASSERT_TRUE(game.trySpin());
        game.pass(1);
    }
    ASSERT_TRUE(game.carryOnUntil([&] { return note() && HandlerTheme::getInstance()->getFreeCount() == 7; }));
    ASSERT_TRUE(game.insist("m_BtnLobby") && game.reachLobby());

    // The last of it comes while he signs up.
    ASSERT_NO_FATAL_FAILURE(fillInSignUp("skipper@harbor.example"));
    game.withPlayer([](Player& player) {
        player.server.hooks.levelReached(player, Gambler::LEVEL - 1);
        player.send(MsgNotifyPushRewardInfo());
    });
    game.pass(0.5F);
    note();
    // Proves that the first account really had these things. Without that, finding none of them
    // later would say nothing. The others in the list, such as the first gift, need not have
    // turned up.
    EXPECT_THAT(had, testing::IsSupersetOf({"held coins", "has paid", "doubles", "boost in use", "buff", "star points",
                                            "auto spin", "jackpot", "token", "free spins", "match score",
                                            "match history", "pop-up of a room"}));
    // Noted before OK, as a different number is the sign that the second account is in.
    const int64_t first = role().getOrvId();
    game.tap("MsgBoxAccountInputBox/m_BtnOk");
    ASSERT_TRUE(game.waitFor([&] { return role().getOrvId() != first && Tour::isInLobby(); }, 60));
    // Gives the first account's present time to pop up, if the game had kept it.
    game.pass(5);
    EXPECT_FALSE(game.find("MsgBoxPushAward"));

    had.clear();
    // Looks twice, in the lobby and again in a theme, since some belongings only show once a room
    // is open.
    ASSERT_TRUE(note() && game.reachLobby() && game.enter(2) && note());
    EXPECT_THAT(had, IsEmpty());
    EXPECT_EQ(role().getLevel(), 1);
    // A default Account is the measure for what a new player starts with.
    EXPECT_EQ(role().getCoinsForDisplay(), Account().coins);
    EXPECT_EQ(int64_t{role().getCash()}, Account().gems);
    ASSERT_TRUE(game.trySpin() && game.reachSpinButton());
    // The single request is the first account's. A second one would mean that the new player's
    // spin used a boost he doesn't own.
    EXPECT_THAT(game.server().received<MsgItemUseReq>(), testing::SizeIs(1));
    EXPECT_TRUE(game.showsTheServersAmounts());
    EXPECT_THAT(game.assertBoxes, IsEmpty());
}

}  // namespace
