// A win may be staked on a card, at fair odds, up to five times. It leaves the player's coins with his first guess, and
// what has become of it comes back when he claims it or goes.
#include "messages/CardGambleMessages.h"
#include "server/SampleServer.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int MOST_GUESSES = 5;
constexpr int32_t GEMS_A_GUESS = 5;  // to go on after a wrong one

// A player has at most one gamble. The stake is multiplied by each right guess and left alone by a
// wrong one, so that a retry can take it up again.
struct Gamble {
    int32_t id = 0;  // 0: none is offered
    int64_t stake = 0;
    int guesses = 0;
    bool isLost = false;

    // The price rises with the guesses made: 5 gems after the first, 20 after the fourth.
    int32_t getRetryGems() const { return GEMS_A_GUESS * std::max(guesses, 1); }
};

struct GambleCounter {
    int32_t lastId = 0;
};

// What he gets back.
int64_t closeGamble(Account& account) {
    // The gamble is emptied as it is read, so closing it again finds a stake of 0 and pays
    // nothing.
    const Gamble gamble = std::exchange(account.part<Gamble>(), {});
    const int64_t win = gamble.isLost ? 0 : gamble.stake;
    // Before the first guess the stake is still among his coins, and adding it would pay the win
    // twice. The return value names the stake even then.
    if (gamble.guesses > 0) account.coins += win;
    return win;
}

void withdrawOffer(Player& player, PlayedSpin& /*spin*/) {
    // A new spin ends the earlier gamble. If guesses were made, what they have left is paid out;
    // the default message then takes the offer away.
    if (player.account.part<Gamble>().id == 0) return;
    closeGamble(player.account);
    player.send(MsgDoubleSpecailA());
}

bool hasCardTable(int32_t themeId) {
    constexpr int32_t NEW_MEOWING = 45;
    constexpr int32_t ZEUS = 46;
    return themeId != NEW_MEOWING && themeId != ZEUS;
}

void makeOffer(Player& player, const PlayedSpin& spin) {
    constexpr uint32_t WINS_AN_OFFER = 2;
    // Luck is asked last, so spins that don't qualify for an offer use up none of it.
    if (spin.isFree || spin.win < spin.totalBet || !hasCardTable(spin.themeId) ||
        !player.account.luck.strikes("offer of a gamble", WINS_AN_OFFER, 1)) {
        return;
    }
    // The counter is shared by all players and raised before use, so the first id is 1 and 0 stays
    // free to mean that there is no gamble.
    const Gamble& gamble = player.account.part<Gamble>() = {++player.server.part<GambleCounter>().lastId, spin.win};
    MsgDoubleSpecailA offer;
    offer.available = 1;
    offer.gameId = gamble.id;
    offer.baseCoins = gamble.stake;
    offer.retryGems = gamble.getRetryGems();
    player.send(std::move(offer));
}

Gamble* findGamble(Player& player, int32_t id) {
    Gamble& gamble = player.account.part<Gamble>();
    // The test against 0 matters: an empty gamble has id 0 and would otherwise match a request for
    // 0.
    return id != 0 && gamble.id == id ? &gamble : nullptr;
}

void guess(Player& player, MsgStartDoubleSpecialA& request) {
    Account& account = player.account;
    Gamble* gamble = findGamble(player, request.gameId);
    MsgStartDoubleSpecialARet answer;
    // Coins are checked before the first guess only, as later ones play with a stake that has
    // already been taken.
    if (!gamble || gamble->isLost || gamble->guesses == MOST_GUESSES ||
        (gamble->guesses == 0 && account.coins < gamble->stake)) {
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    // The count goes up on every guess, but the stake is taken when it was 0 before.
    if (gamble->guesses++ == 0) account.coins -= gamble->stake;
    const uint32_t odds = request.selectType == MsgStartDoubleSpecialA::ST_QUADRUPLE ? 4 : 2;
    const auto wins = [](bool won) { return won; };
    const auto loses = [](bool won) { return !won; };
    // The chance is one in odds and a win multiplies by odds, which makes it fair: a stake of 1000
    // becomes 4000 one time in four. Five right quadruples would make 1024 times the stake.
    gamble->isLost = !account.luck.draw<bool>("gamble", [odds](std::mt19937& dice) { return dice() % odds == 0; },
                                              {wins, loses, wins, wins});
    if (!gamble->isLost) answer.winCoins = gamble->stake *= odds;
    answer.retryGems = gamble->getRetryGems();
    updateCoins(player);
    player.send(std::move(answer));
}

void retry(Player& player, MsgRetryDoubleSpecialA& request) {
    constexpr int8_t TOO_FEW_GEMS = 2;
    Gamble* gamble = findGamble(player, request.gameId);
    MsgRetryDoubleSpecialARet answer;
    // A wrong fifth guess is final, because a retry would leave no guess to use.
    if (!gamble || !gamble->isLost || gamble->guesses == MOST_GUESSES) {
        answer.result = REFUSED;
    } else if (player.account.gems < gamble->getRetryGems()) {
        answer.result = TOO_FEW_GEMS;
    } else {
        player.account.gems -= gamble->getRetryGems();
        // The guess stays counted, so the next retry costs more. The stake is what it was before
        // the wrong card.
        gamble->isLost = false;
        answer.coins = gamble->stake;
        updateCoins(player);
    }
    player.send(std::move(answer));
}

void claim(Player& player, MsgClaimDoubleSpecialA& request) {
    MsgClaimDoubleSpecialARet answer;
    answer.result = findGamble(player, request.gameId) ? 0 : REFUSED;
    // A lost gamble may be claimed too: it pays 0 and is closed.
    if (answer.result == 0) answer.coins = closeGamble(player.account);
    updateCoins(player);
    player.send(std::move(answer));
}

void addCardGamble(SampleServer& server) {
    server.answerPlayer<MsgStartDoubleSpecialA>(guess);
    server.answerPlayer<MsgRetryDoubleSpecialA>(retry);
    server.answerPlayer<MsgClaimDoubleSpecialA>(claim);
    // The answers are set up in any case. Without the extra no offer is made, so findGamble finds
    // nothing and each request is refused.
    if (!server.has(EXTRA_GAMBLE)) return;
    server.hooks.loggingIn.add(closeGamble);
    server.hooks.left.add([](Player& player, int32_t) { closeGamble(player.account); });
    server.hooks.spinDrawn.add(withdrawOffer);
    server.hooks.spinShown.add(makeOffer);
}

const bool registered = SampleServer::addSubsystem("card gamble", addCardGamble);

}  // namespace
