// The bonus games of the standard themes. What the values of their answers mean is agreed with their scripts.
#include <algorithm>
#include <numeric>

#include "engine/base/Clock.h"
#include "server/BonusGames.h"
#include "server/machines/SideGames.h"
#include "server/SampleServer.h"

namespace {

constexpr int8_t WRONG_STEP = 1;

// Each stage opens a crate. All is drawn at the start, so that who leaves early gets what he would have got.
class CrateGame : public BonusGame {
  public:
    static constexpr uint8_t TYPE = 1;

    CrateGame(Player& player, const WonBonusGame& won)
        : m_bet(won.lines * won.bet), m_rates(rollCrates(player.account.luck.dice("crates"))) {}

    int64_t getBet() const override { return m_bet; }

    void play(Player& player, const MsgMiniGameStageRequest& request) override {
        MsgMiniGameStageResponse answer;
        // Stages must come in order, one at a time: after two crates only stage 3 is accepted, so
        // a repeated request opens nothing.
        if (request.requestType != MsgMiniGameStageRequest::RT_STAGE || isOver() ||
            request.stageOrIndex != m_opened + 1) {
            answer.result = WRONG_STEP;
            return player.send(std::move(answer));
        }
        // The count goes up within this line, so the new crate is included. With rates 2, 3 and 5
        // the second stage answers 2 and 3, a total of 5.
        answer.rates.assign(m_rates.begin(), m_rates.begin() + ++m_opened);
        answer.totalRate = static_cast<int16_t>(std::accumulate(answer.rates.begin(), answer.rates.end(), 0));
        // 0 tells the game that no stage is left.
        answer.stage = isOver() ? 0 : m_opened + 1;
        player.send(std::move(answer));
        // Paid once, with the last crate. From then on settle gives 0, which keeps the win from
        // counting twice.
        if (isOver()) payBonusWin(player, getWin());
    }

    int64_t settle(Account& /*account*/) override { return isOver() ? 0 : getWin(); }

  private:
    bool isOver() const { return m_opened == std::ssize(m_rates); }
    // Adds up all crates, opened or not, so leaving after the first gives the same as opening them
    // all.
    int64_t getWin() const { return m_bet * std::accumulate(m_rates.begin(), m_rates.end(), 0); }

    const int64_t m_bet;
    const std::vector<int> m_rates;
    int m_opened = 0;
};

// Cards are turned two by two, against the clock, which starts with the first. The pairs are paid when he leaves.
class PairGame : public BonusGame {
  public:
    static constexpr uint8_t TYPE = 5;

    PairGame(Player& player, const WonBonusGame& won) : m_bet(won.lines * won.bet) {
        // Cards 0 and 1 get picture 0, cards 2 and 3 picture 1, and so on; then they are shuffled.
        for (int card = 0; card < CARDS; ++card) m_pictures[card] = card / 2;
        std::ranges::shuffle(m_pictures, player.account.luck.dice("pairs"));
    }

    int64_t getBet() const override { return m_bet; }

    void play(Player& player, const MsgMiniGameStageRequest& request) override {
        constexpr uint8_t TIME_IS_UP = 2;
        const int64_t now = engine::Clock::nowSeconds();
        // Any first request starts the clock, even one that is then refused.
        if (!m_end) m_end = now + SECONDS;
        const int card = request.stageOrIndex;
        MsgFindPairMiniGameAck answer;
        // The clamp keeps a time that has run out from wrapping round in the unsigned field.
        answer.remainSec = static_cast<uint16_t>(std::clamp<int64_t>(*m_end - now, 0, SECONDS));
        // A card turned in the very second of the end still counts, though 0 seconds are shown.
        if (now > *m_end) {
            answer.result = TIME_IS_UP;
        } else if (request.requestType != MsgMiniGameStageRequest::RT_FIND_PAIR || card < 0 || card >= CARDS ||
                   m_found.contains(m_pictures[card]) || card == m_firstCard) {
            answer.result = WRONG_STEP;
        } else {
            // Pictures go out counted from 1.
            answer.index = static_cast<uint8_t>(m_pictures[card] + 1);
            answer.pairValue = turn(card);
        }
        // Worked out after the turn, so a pair just found is in it.
        answer.percent = static_cast<uint16_t>(100 * m_found.size() / RATES_OF_PAIRS.size());
        player.send(std::move(answer));
    }

    // Play adds up the pairs without paying them, so this is where the whole win comes out.
    int64_t settle(Account& /*account*/) override { return m_win; }

  private:
    static constexpr int CARDS = 2 * RATES_OF_PAIRS.size();
    static constexpr int64_t SECONDS = 40;

    // What it wins.
    int64_t turn(int card) {
        // Emptied on every turn and set again only by the first card of two, so after a miss the
        // next card starts a new pair.
        const std::optional<int> first = std::exchange(m_firstCard, std::nullopt);
        if (!first) m_firstCard = card;
        if (!first || m_pictures[*first] != m_pictures[card]) return 0;
        m_found.insert(m_pictures[card]);
        // The picture's number picks the rate, so some pairs may be worth more than others.
        const int64_t win = m_bet * RATES_OF_PAIRS[m_pictures[card]];
        m_win += win;
        return win;
    }

    const int64_t m_bet;
    std::array<int, CARDS> m_pictures{};
    std::set<int> m_found;
    std::optional<int> m_firstCard;
    std::optional<int64_t> m_end;
    int64_t m_win = 0;
};

template <class Game>
BonusGameKind getKind() {
    // Joins a game's type with the function that makes one, so a new game needs just a TYPE and a
    // constructor with these parameters.
    return {Game::TYPE, [](Player& player, const WonBonusGame& won) { return std::make_unique<Game>(player, won); }};
}

void addScriptedGames(SampleServer& server) {
    for (const SlotTheme& theme : SlotTheme::all()) {
        // Each standard theme gets one kind: pairs if it asks for them, crates otherwise.
        addBonusGame(server, theme.id,
                     theme.miniGameId == SlotTheme::PAIR_GAME ? getKind<PairGame>() : getKind<CrateGame>());
    }
}

const bool registered = SampleServer::addSubsystem("scripted games", addScriptedGames);

}  // namespace
