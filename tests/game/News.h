#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "net/IMsgHandler.h"

class SampleServer;
struct MsgChargeNotify;
struct MsgLevelupRewardInfo;
struct MsgNotifyPushRewardInfo;
struct MsgTournamentsPrizeNodify;
struct Player;

// What a player is told of his money without having asked: the server says more of it at any moment, and each piece has
// to be on show once.
class News : public IMsgHandler {
  public:
    News(SampleServer& server, uint32_t seed);

    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    void beQuiet(bool isQuiet) { m_isQuiet = isQuiet; }
    enum Kind { PRESENT, PRIZE, LEVEL };
    bool hasSeen(Kind kind) const;
    // What he hasn't seen or claimed, or more than once.
    std::vector<std::string> listFaults() const;

  private:
    struct Piece {
        Kind kind;
        int64_t amount;  // whole coins
        int timesSeen = 0;
    };

    void forget();
    void onPurchase(const MsgChargeNotify& purchase);
    void onPresent(const MsgNotifyPushRewardInfo& present);
    void onPrize(const MsgTournamentsPrizeNodify& prize);
    void onLevel(const MsgLevelupRewardInfo& level);
    void look();
    void readPurchases(int64_t shown);

    void tellSomething(Player& player);

    std::mt19937 m_dice;
    bool m_isQuiet = false;
    int32_t m_nextAmount = 10'001;
    std::vector<Piece> m_pieces;             // since the login
    std::map<int64_t, int> m_claims;         // of presents, by amount
    std::map<std::string, int64_t> m_shown;  // by label
    int64_t m_purchases = 0;                 // gems and coins together, as well since the login
    int64_t m_readPurchases = 0;
    int64_t m_shownPurchases = 0;
};
