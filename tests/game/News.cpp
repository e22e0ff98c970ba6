#include "tests/game/News.h"

#include <algorithm>

#include "messages/GiftMessages.h"
#include "messages/MallMessages.h"
#include "messages/RoleMessages.h"
#include "messages/TournamentMessages.h"
#include "player/Finger.h"
#include "server/economy/Bag.h"
#include "server/Greetings.h"
#include "server/SampleServer.h"
#include "ui/UiSystem.h"

namespace {

constexpr int64_t HUNDREDTHS = 100;  // of a coin
constexpr const char* KIND_NAMES[] = {"present", "prize", "level"};
const std::pair<News::Kind, std::string> LABELS[] = {
    {News::PRESENT, "MsgBoxPushAward/m_LbAwardDes"},
    {News::PRIZE, "MsgBoxTournamentWinResult/m_LbPrize"},
    {News::LEVEL, "MsgBoxLevelUp/m_PicAward0/m_LbValue"},
    {News::LEVEL, "MsgBoxLevelupAndThemeUnlock/m_PicAward0/m_LbValue"},
};

// Of all whole numbers in a text: "1,200 Coins and 10 Gems" are 1210.
int64_t addNumbers(const std::string& text) {
    int64_t sum = 0, number = 0;
    bool isFraction = false;
    for (const char sign : text + " ") {
        if (std::isdigit(static_cast<unsigned char>(sign))) {
            if (!isFraction) number = number * 10 + (sign - '0');
        } else if (sign != ',') {
            isFraction = sign == '.';
            sum += std::exchange(number, 0);
        }
    }
    return sum;
}

}  // namespace

News::News(SampleServer& server, uint32_t seed) : m_dice(seed) {
    initialize();
    const auto guard = server.lock();
    server.answerPlayer<MsgGivePushRewardInfo>([this](Player& player, MsgGivePushRewardInfo& claim) {
        ++m_claims[claim.rewardCoins];
        giveItem(player, claim.rewardValue, static_cast<int32_t>(claim.rewardCoins));
        player.send(MsgGivePushRewardInfoRet());
    });
    server.hooks.loggingIn.add([this](Account&) { forget(); });
    server.hooks.tick.add([this, &server] {
        constexpr uint32_t ONE_TICK_IN = 500, MOST_AT_ONCE = 3;
        if (m_isQuiet || m_dice() % ONE_TICK_IN != 0) return;
        for (uint32_t more = 1 + m_dice() % MOST_AT_ONCE; more > 0; --more) {
            server.forEachPlayer([this](Player& player) { tellSomething(player); });
        }
    });
}

bool News::initialize() {
    subscribe(&News::onPurchase);
    subscribe(&News::onPresent);
    subscribe(&News::onPrize);
    subscribe(&News::onLevel);
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &News::look);
    return true;
}

// --- What the server says

void News::tellSomething(Player& player) {
    enum { PURCHASE = LEVEL + 1, NEW_LIST, WAYS };
    const int32_t amount = m_nextAmount += 7;
    const int64_t coins = amount * HUNDREDTHS;
    switch (m_dice() % WAYS) {
        case PURCHASE: {
            constexpr int32_t BOUGHT = 57;
            player.account.coins += coins;
            updateCoins(player);
            MsgChargeNotify purchase;
            purchase.chargeType = BOUGHT;
            purchase.coins = coins;
            return player.send(std::move(purchase));
        }
        case PRESENT: {
            MsgNotifyPushRewardInfo present;
            present.rewardValue = ITEM_COINS;
            present.rewardCoins = amount;
            return player.send(std::move(present));
        }
        case PRIZE: {
            player.account.coins += coins;
            updateCoins(player);
            MsgTournamentsPrizeNodify prize;
            prize.prizeCoins = coins;
            prize.rank = 3;
            prize.themeId = 2;
            prize.durationSeconds = 300;
            return player.send(std::move(prize));
        }
        case LEVEL: {
            const int32_t level = player.account.level;
            addExp(player, getExpOfLevel(level + 1) - player.account.exp);
            return player.server.hooks.levelReached(player, level);
        }
        default:
            greetWithThemeList(player);
    }
}

// --- What he has heard, and seen

// What he hadn't seen by then was lost with the line, and is in his account.
void News::forget() {
    m_pieces.clear();
    m_claims.clear();
    m_purchases = m_readPurchases = 0;
}

void News::onPurchase(const MsgChargeNotify& purchase) { m_purchases += purchase.coins / HUNDREDTHS + purchase.gems; }

void News::onPresent(const MsgNotifyPushRewardInfo& present) { m_pieces.push_back({PRESENT, present.rewardCoins}); }

void News::onPrize(const MsgTournamentsPrizeNodify& prize) {
    m_pieces.push_back({PRIZE, prize.prizeCoins / HUNDREDTHS});
}

void News::onLevel(const MsgLevelupRewardInfo& level) {
    m_pieces.push_back({LEVEL, level.items.empty() ? 0 : level.items.front().amount});
}

void News::look() {
    const bool isBoxOpen = Finger::isBoxOpen();
    const auto read = [=](const std::string& label) { return isBoxOpen ? Finger::getText(label) : ""; };
    const std::string notice = read("MsgBoxCommon/m_LblMessage");
    readPurchases(notice.starts_with("You received") ? addNumbers(notice) : 0);
    for (const auto& [kind, label] : LABELS) {
        const int64_t amount = addNumbers(read(label));
        if (std::exchange(m_shown[label], amount) == amount || amount == 0) continue;
        const auto isMeant = [&](const Piece& piece) { return piece.kind == kind && piece.amount == amount; };
        auto piece = std::ranges::find_if(m_pieces, [&](auto& each) { return isMeant(each) && each.timesSeen == 0; });
        if (piece == m_pieces.end()) piece = std::ranges::find_if(m_pieces, isMeant);
        if (piece != m_pieces.end()) ++piece->timesSeen;
    }
}

// One that comes before he has closed the last one's box is told with it, in one sum.
void News::readPurchases(int64_t shown) {
    const int64_t before = std::exchange(m_shownPurchases, shown);
    if (shown != before && shown != m_purchases - m_readPurchases) m_readPurchases += before;
}

bool News::hasSeen(Kind kind) const {
    return std::ranges::none_of(m_pieces,
                                [=](const Piece& piece) { return piece.kind == kind && piece.timesSeen == 0; });
}

std::vector<std::string> News::listFaults() const {
    std::vector<std::string> faults;
    if (m_purchases != m_readPurchases) {
        faults.push_back("purchases of " + std::to_string(m_purchases) + ", and " + std::to_string(m_readPurchases) +
                         " were told");
    }
    for (const Piece& piece : m_pieces) {
        const std::string name = std::string(KIND_NAMES[piece.kind]) + " of " + std::to_string(piece.amount);
        if (piece.timesSeen != 1) faults.push_back(name + " seen " + std::to_string(piece.timesSeen) + " times");
        const auto claims = m_claims.find(piece.amount);
        if (piece.kind == PRESENT && (claims == m_claims.end() || claims->second != 1)) {
            faults.push_back(name + " not claimed once");
        }
    }
    return faults;
}
