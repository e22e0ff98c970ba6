// The pick bonus of Age of Steam, and the free games of New Meowing and Zeus. What a player leaves unplayed is played
// for him, and paid.
#include <algorithm>
#include <deque>

#include "server/BonusGames.h"
#include "server/SampleServer.h"
#include "server/special_themes/SpecialRooms.h"
#include "server/Spins.h"

namespace {

enum GAME_TYPE : uint8_t { TYPE_AGE_OF_STEAM = 7, TYPE_NEW_MEOWING = 8, TYPE_ZEUS = 9 };
// Sent when the request names the wrong bonus or comes after the last pick or game.
constexpr int8_t NOTHING_LEFT = 4;

struct WonFreeGames {
    // noteFreeGames adds a count at the back and the constructor of FreeGamesBonus takes one from
    // the front, so bonus games won together begin with their counts in the order in which they
    // were won.
    std::map<int32_t, std::deque<int>> byTheme;  // for each bonus game that waits
};

// All prizes are drawn when the bonus begins, and a request merely uncovers the next of them. The
// balance isn't touched here: the win leaves through settle.
class PickBonus : public BonusGame {
  public:
    PickBonus(Player& player, const WonBonusGame& won)
        : m_bet(won.lines * won.bet), m_picks(shuffle(player.account.luck)) {}

    int64_t getBet() const override { return m_bet; }

    // A refused request changes no picks, but its answer still carries the picks left and the
    // total so far.
    void play(Player& player, const MsgMiniGameStageRequest& request) override {
        MsgMiniGameChoiceBetReturn answer;
        if (request.requestType == MsgMiniGameStageRequest::RT_AGE_OF_STEAM && m_picks.picked < SteamPicks::PICKS) {
            const auto prize = describePrize(m_picks.pick());
            answer.prizeKind = prize.optionValue;
            answer.prizeCoins = prize.optionCoins;
        } else {
            answer.result = NOTHING_LEFT;
        }
        answer.picksLeft = SteamPicks::PICKS - m_picks.picked;
        answer.totalCoins = m_picks.sum * m_bet;
        // The loop condition also tests picksLeft, so the prizes that weren't picked stay hidden
        // until the last pick is made.
        for (size_t rest = SteamPicks::PICKS; answer.picksLeft == 0 && rest < m_picks.prizes.size(); ++rest) {
            answer.options.push_back(describePrize(m_picks.prizes[rest]));
        }
        player.send(std::move(answer));
    }

    // Makes the picks still open first, so that the prize is that of a full round wherever the
    // player stopped.
    int64_t settle(Account& /*account*/) override {
        while (m_picks.picked < SteamPicks::PICKS) m_picks.pick();
        return m_picks.rate() * m_bet;
    }

  private:
    // Static, because it runs in the initializer list, before the object is complete. The wish
    // asks for coins, then the multiplier, then coins again, so that there are coins both before
    // and after it.
    static SteamPicks shuffle(Luck& luck) {
        const auto hasMultiplierInTheMiddle = [](const SteamPicks& picks) {
            return picks.prizes[0] > 0 && picks.prizes[1] == SteamPicks::MULTIPLIER && picks.prizes[2] > 0;
        };
        return luck.draw<SteamPicks>("targets of Age of Steam", [](std::mt19937& dice) { return SteamPicks(dice); },
                                     {hasMultiplierInTheMiddle});
    }

    // Coin prizes are multiples of the whole bet: a prize of 3 at a bet of 2000 shows 6000 coins.
    // The multiplier goes out as an option of its own kind with the number 1, not as coins.
    MsgMiniGameChoiceBetReturn::ChoiceBetOption describePrize(int prize) const {
        if (prize == SteamPicks::MULTIPLIER) return {MsgMiniGameChoiceBetReturn::PK_MULTIPLIER, 1};
        return {MsgMiniGameChoiceBetReturn::PK_COINS, prize * m_bet};
    }

    // The whole bet, lines times the bet of a line, unlike the field of the same name in
    // FreeGamesBonus.
    int64_t m_bet;
    SteamPicks m_picks;
};

// The game adds each spin's win to the coins by itself.
class FreeGamesBonus : public BonusGame {
  public:
    // Takes the oldest count noted for this theme. When none waits, the count comes from an empty
    // grid, and nothing is popped. The games keep a pointer to the theme, which therefore has to
    // outlive them.
    FreeGamesBonus(Player& player, const SpecialTheme& theme, const WonBonusGame& won) : m_bet(won.bet) {
        auto& waiting = player.account.part<WonFreeGames>().byTheme[won.themeId];
        m_games = {&theme, won.lines, waiting.empty() ? theme.countFreeGames({}) : waiting.front()};
        if (!waiting.empty()) waiting.pop_front();
    }

    int64_t getBet() const override { return m_bet * m_games.lines; }
    // Tells the number of games before the first spin; nothing is drawn yet.
    void begin(Player& player) override { tellState(player); }

    // The order counts: with the state before the reels, the client would miss the last note and show cats wild
    // before they turn.
    void play(Player& player, const MsgMiniGameStageRequest& request) override {
        // Both themes share this class, so the request type has to fit the theme being played.
        const auto wanted = isZeus() ? MsgMiniGameStageRequest::RT_ZEUS : MsgMiniGameStageRequest::RT_NEW_MEOWING;
        if (request.requestType == wanted && m_games.left > 0) {
            m_games = draw(player.account.luck);
            // Rates count in bets of a line: a rate of 25 at 100 a line pays 2500. Each spin is
            // paid here at once, so settle must pay for the games still left and no others.
            player.account.coins += m_games.spin.rate() * m_bet;
            tellSpin(player);
        } else {
            MsgMiniGameStartSpinReturn refusal;
            refusal.result = NOTHING_LEFT;
            player.send(std::move(refusal));
        }
        tellState(player);
        // Closes the series of winning lines that tellSpin has sent. It also follows a refusal,
        // where there are no lines.
        MsgMiniGameSpinRewardLineReturn end;
        end.isLast = true;
        player.send(std::move(end));
    }

    int64_t settle(Account& account) override { return m_games.playOut(account.luck.dice("free games left")) * m_bet; }

  private:
    static constexpr int64_t BIG_WIN = 10;  // times the whole bet

    bool isZeus() const { return m_games.theme->main.id == SpecialTheme::ZEUS; }

    // In the fixed order a cat turns wild with every spin, and a reel with every other one.
    FreeGames draw(Luck& luck) const {
        // Rolls on a copy, so every try starts from the same state and a rejected one leaves no
        // trace in m_games.
        const auto roll = [this](std::mt19937& dice) {
            FreeGames games = m_games;
            games.next(dice);
            return games;
        };
        // The same limit as in tellSpin: with 20 lines a rate below 200 is modest, so a wished New
        // Meowing spin never brings the big win message.
        const auto isModest = [](const FreeGames& games) { return games.spin.rate() < BIG_WIN * games.lines; };
        // Wants exactly one cat's worth of new notes, or as many as are missing to the full
        // number. Without the cap the wish could not be met near the end.
        const auto turnsCat = [&](const FreeGames& games) {
            const int all = FreeGames::CATS * FreeGames::NOTES_A_CAT;
            return isModest(games) && games.notes == std::min(m_games.notes + FreeGames::NOTES_A_CAT, all);
        };
        // The returned test outlives this call, hence the copy of `more`. Once all feature reels
        // are locked, the cap makes locks(1) ask for the same as locks(0).
        const auto locks = [this](int more) {
            return [this, more](const FreeGames& games) {
                const int wanted = std::min(m_games.countLockedReels() + more, SpecialTheme::FEATURE_REELS);
                return games.countLockedReels() == wanted && games.spin.rate() > 0;
            };
        };
        if (isZeus()) return luck.draw<FreeGames>("free games of Zeus", roll, {locks(1), locks(0)});
        return luck.draw<FreeGames>("free games of New Meowing", roll, {turnsCat});
    }

    // Reads the spin from m_games, so play has to store the new state first. The reels go out
    // before the big win and the lines.
    void tellSpin(Player& player) const {
        const int64_t win = m_games.spin.rate() * m_bet;
        MsgMiniGameStartSpinReturn result;
        result.winCoins = win;
        result.rows = SlotTheme::ROWS;
        result.columns = SlotTheme::COLUMNS;
        result.cells = describe(m_games.spin.grid);
        player.send(std::move(result));
        if (win >= BIG_WIN * getBet()) {
            MsgMiniGameBigWin bigWin;
            bigWin.bigWinValue = m_games.theme->main.id;
            bigWin.bigWinCoins = win;
            player.send(std::move(bigWin));
        }
        for (const SlotTheme::LineWin& won : m_games.spin.wins) {
            MsgMiniGameSpinRewardLineReturn line;
            line.setLine(describe(won, m_bet));
            player.send(std::move(line));
        }
    }

    void tellState(Player& player) const {
        if (isZeus()) {
            MsgNewZeusMinigameSpinReturn state;
            state.spinsLeft = static_cast<int8_t>(m_games.left);
            return player.send(std::move(state));
        }
        MsgRollingIconMinigameSpinReturn state;
        state.spinsLeft = static_cast<int8_t>(m_games.left);
        // Notes fill the cats one after another, and the symbols count down from FIRST_CAT. If a
        // cat took 3 notes, 4 notes would give 3 to the first, 1 to the second and 0 to the rest.
        for (int place = 0; place < FreeGames::CATS; ++place) {
            const auto cat = static_cast<int8_t>(FreeGames::FIRST_CAT - place);
            const int notes = std::clamp(m_games.notes - place * FreeGames::NOTES_A_CAT, 0, FreeGames::NOTES_A_CAT);
            state.collects[cat] = {cat, static_cast<int8_t>(notes), {}};
        }
        player.send(std::move(state));
    }

    int64_t m_bet;  // of a line
    FreeGames m_games;
};

void addSpecialBonusGames(SampleServer& server) {
    addBonusGame(server, SpecialTheme::AGE_OF_STEAM, {TYPE_AGE_OF_STEAM, [](Player& player, const WonBonusGame& won) {
                                                          return std::make_unique<PickBonus>(player, won);
                                                      }});
    // Serves two themes and finds the right one by the id in the won bonus game.
    const auto createFreeGames = [](Player& player, const WonBonusGame& won) {
        return std::make_unique<FreeGamesBonus>(player, SpecialTheme::get(SpecialTheme::ID(won.themeId)), won);
    };
    addBonusGame(server, SpecialTheme::NEW_MEOWING, {TYPE_NEW_MEOWING, createFreeGames});
    addBonusGame(server, SpecialTheme::ZEUS, {TYPE_ZEUS, createFreeGames});
}

// Its initialization registers the subsystem while the program starts; nothing reads the value.
const bool registered = SampleServer::addSubsystem("special bonus games", addSpecialBonusGames);

}  // namespace

// To be called once for each bonus game won and before that game is created, or the constructor
// falls back on the count for an empty grid.
void noteFreeGames(Account& account, const SpecialTheme& theme, int games) {
    account.part<WonFreeGames>().byTheme[theme.main.id].push_back(games);
}
