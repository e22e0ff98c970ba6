// The two games for the Viking theme's jackpots. One that was begun is taken up where the player left it.
#include <utility>

#include "messages/VikingMessages.h"
#include "server/SampleServer.h"
#include "server/viking/Viking.h"

namespace {

using ChestGame = VikingMachine::ChestGame;

constexpr int8_t REFUSED = 1;
constexpr int32_t UNLOCK_GEMS = 50;
constexpr int TOKENS_OF_A_LEVEL = 3;

// A level of 0: there is nothing to pay.
template <class Answer>
void payJackpot(Player& player, int level) {
    // Both games end here. Answer is the message of the game in question and needs a result, a
    // jackpotIndex and coins.
    Answer answer;
    if (level == 0) {
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    // Levels count from 1 and pools from 0. The reference leads to the server's own pool, which
    // all players share.
    int64_t& pool = player.server.part<VikingJackpots>().pools[level - 1];
    answer.jackpotIndex = static_cast<int8_t>(level);
    // Has to be read before the pool is set back. A pool of 1'234'567 pays 1'234'500, and the
    // other 67 lapse.
    answer.coins = pool / 100 * 100;  // what was on show
    pool = VikingMachine::FIRST_POOLS[level - 1];
    player.account.coins += answer.coins;
    // With the bonus gone, a second request to end the game comes in with level 0 and is refused.
    player.account.part<VikingGame>().bonus = VikingGame::NO_BONUS;
    player.send(std::move(answer));
    updateCoins(player);  // the new pool is told with the next spin: the board shows the one that was won
}

void enterTokenGame(Player& player, MsgEnterMlp& /*request*/) {
    auto& game = player.account.part<VikingGame>();
    if (game.bonus == VikingGame::BONUS_TO_CHOOSE) {
        game.bonus = VikingGame::TOKEN_GAME;
        // The whole game is drawn on entry and kept in the account, so coming back shows the same
        // tokens. endTokenGame pays the level of the last one.
        game.tokens = VikingMachine::drawTokens(player.account.luck.dice("Viking tokens"));
    }
    MsgEnterMlpRet answer;
    answer.result = game.bonus == VikingGame::TOKEN_GAME ? 0 : REFUSED;
    if (answer.result == 0) {
        for (int token = 0; token < VikingMachine::LEVELS * TOKENS_OF_A_LEVEL; ++token) {
            // Three tokens in a row belong to one level: index 4 becomes token 5 of level 2.
            answer.levels.push_back(
                {static_cast<int8_t>(token + 1), static_cast<uint8_t>(token / TOKENS_OF_A_LEVEL + 1)});
        }
        std::array<int, VikingMachine::LEVELS> shown{};
        for (const int level : game.tokens) {
            // Takes the next unused token of the drawn level: the levels 2, 1, 2 become the tokens
            // 4, 1 and 5. A level drawn more than three times would run into the tokens of the
            // next.
            answer.picks.push_back(static_cast<int8_t>((level - 1) * TOKENS_OF_A_LEVEL + ++shown[level - 1]));
        }
    }
    player.send(std::move(answer));
}

void endTokenGame(Player& player, MsgEndMlp& /*request*/) {
    const auto& game = player.account.part<VikingGame>();
    payJackpot<MsgEndMlpRet>(player, game.bonus == VikingGame::TOKEN_GAME ? game.tokens.back() : 0);
}

void unlockChestGame(Player& player, MsgUnlockForkKnox& /*request*/) {
    enum : int8_t { UNLOCKED = 0, WAS_OPEN = 1, TOO_FEW_GEMS = 2 };
    auto& game = player.account.part<VikingGame>();
    MsgUnlockForkKnoxRet answer;
    // The order counts: who has it open is told so even without gems, and does not pay again.
    // Exactly 50 gems are enough.
    answer.result = game.isChestGameUnlocked ? WAS_OPEN : player.account.gems < UNLOCK_GEMS ? TOO_FEW_GEMS : UNLOCKED;
    if (answer.result == UNLOCKED) {
        game.isChestGameUnlocked = true;
        player.account.gems -= UNLOCK_GEMS;
        updateCoins(player);
    }
    player.send(std::move(answer));
}

void enterChestGame(Player& player, MsgEnterForkKnox& /*request*/) {
    auto& game = player.account.part<VikingGame>();
    // Entering one game takes the bonus out of BONUS_TO_CHOOSE, so the other cannot be had for it
    // as well.
    if (game.bonus == VikingGame::BONUS_TO_CHOOSE && game.isChestGameUnlocked) {
        game.bonus = VikingGame::CHEST_GAME;
        // The account still holds the chests of an earlier game; without this he would begin with
        // its score.
        game.chests = {};
    }
    MsgEnterForkKnoxRet answer;
    answer.result = game.bonus == VikingGame::CHEST_GAME ? 0 : REFUSED;
    if (answer.result == 0) {
        answer.ended = game.chests.hasEnded;
        answer.totalScore = game.chests.total;
        answer.maxScore = ChestGame::MAX_SCORE;
        answer.nextGoal = game.chests.nextGoal;
        for (const int32_t value : ChestGame::CHESTS) {
            // The size is read before the entry is added, so the chests are numbered from 0.
            answer.chests.push_back({static_cast<int8_t>(answer.chests.size()), value});
        }
        answer.goals.assign(ChestGame::JACKPOT_GOALS.begin(), ChestGame::JACKPOT_GOALS.end());
    }
    player.send(std::move(answer));
}

void pickChests(Player& player, MsgSelForkKnox& /*request*/) {
    auto& game = player.account.part<VikingGame>();
    MsgSelForkKnoxRet answer;
    if (game.bonus != VikingGame::CHEST_GAME || game.chests.hasEnded) {
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    // In the fixed order of luck: the second jackpot at once, and then the end.
    const auto goesOn = [](const ChestGame& chests) { return chests.getLevel() == 2 && !chests.hasEnded; };
    const auto ends = [](const ChestGame& chests) { return chests.hasEnded; };
    // One request plays one round, and its outcome replaces the kept game. After the end the bonus
    // stays at CHEST_GAME until endChestGame pays, while further picks are refused above.
    game.chests = player.account.luck.draw<ChestGame>(
        "Viking chests", [&](std::mt19937& dice) { return game.chests.afterRound(dice); }, {goesOn, ends});
    answer.ended = game.chests.hasEnded;
    answer.firstPickValue = game.chests.picks[0];
    answer.secondPickValue = game.chests.picks[1];
    answer.totalScore = game.chests.total;
    answer.reachedLevel = game.chests.getLevel();
    answer.nextGoal = game.chests.nextGoal;
    player.send(std::move(answer));
}

// Who ends it early has the jackpot that he has reached, and the smallest at least.
void endChestGame(Player& player, MsgEndForkKnox& /*request*/) {
    const auto& game = player.account.part<VikingGame>();
    // Level 0 would make payJackpot refuse, so a game that has reached no jackpot yet is raised to
    // 1.
    payJackpot<MsgEndForkKnoxRet>(player,
                                  game.bonus == VikingGame::CHEST_GAME ? std::max(game.chests.getLevel(), 1) : 0);
}

void addVikingBonusGames(SampleServer& server) {
    server.answerPlayer<MsgEnterMlp>(enterTokenGame);
    server.answerPlayer<MsgEndMlp>(endTokenGame);
    server.answerPlayer<MsgUnlockForkKnox>(unlockChestGame);
    server.answerPlayer<MsgEnterForkKnox>(enterChestGame);
    server.answerPlayer<MsgSelForkKnox>(pickChests);
    server.answerPlayer<MsgEndForkKnox>(endChestGame);
}

const bool registered = SampleServer::addSubsystem("Viking bonus games", addVikingBonusGames);

}  // namespace

// Stands outside the unnamed namespace because the room calls it when it is described.
void tellChestGameLock(Player& player) {
    MsgSpeciThemeBounsInfo info;
    info.lockState = player.account.part<VikingGame>().isChestGameUnlocked ? MsgSpeciThemeBounsInfo::LS_OPEN
                                                                           : MsgSpeciThemeBounsInfo::LS_LOCKED;
    info.unlockGems = UNLOCK_GEMS;
    player.send(std::move(info));
}
