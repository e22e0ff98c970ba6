/*
 * Invents 140 players and shares them out: the web side gets their accounts, portraits and a list
 * of friends, while other code finds them by number or draws some at random. The list is made on
 * the first call of getCrowd and never changes, so pointers into it stay good. Its numbers run
 * from 500001 without gaps, which findInCrowd relies on.
 */
#include "server/Crowd.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>

#include "server/Folders.h"
#include "server/SampleWorld.h"

namespace {

constexpr int64_t FIRST_CROWD_ID = 500001;
constexpr size_t CROWD_SIZE = 140;
constexpr size_t PORTRAITS = 48;  // in resources/portraits
constexpr size_t FRIENDS = 12;
constexpr int64_t FIRST_FRIEND_ID = 71001;  // on their platform

// clang-format off
constexpr const char* NAMES[] = {
    "Marina", "Old Tom", "Ольга", "Finn", "海风", "Bartholomew Barnacle the Third", "Coral", "Jonas", "Pearl", "Игорь",
    "Noor", "Skye", "小龙", "Mateo", "Greta", "Salty Sam", "Yuki", "Анастасия Мореходова", "Bo", "Inès", "Ravi", "Wanda",
    "明月", "Otto", "Lucky Lou", "Zoë", "Kofi", "Вера", "Hattie", "Diego", "Freya", "灯塔守望者的好朋友", "Nils", "Amara",
    "Big Ed", "Rosa", "Юрий", "Tess", "Omar", "阿兰", "Maeve", "Admiral Wilhelmina of the Seven Seas", "Pip", "Sven",
    "Lola", "Tariq", "Иван",
};
// clang-format on
constexpr const char* INITIALS[] = {"", " B.", " K."};

std::vector<CrowdPlayer> makeCrowd() {
    constexpr int32_t HIGHEST_LEVEL = 120;
    constexpr double FEWEST_COINS = 9'000;
    constexpr double MOST_COINS = 48'000'000;
    // The fixed seed makes the same crowd each time. Every player takes three draws in a fixed
    // order, so one more draw would change all who follow.
    std::mt19937 dice(1704);
    const auto chance = [&] { return static_cast<double>(dice()) / std::mt19937::max(); };
    std::vector<CrowdPlayer> crowd(CROWD_SIZE);
    for (size_t i = 0; i < crowd.size(); ++i) {
        CrowdPlayer& player = crowd[i];
        player.orvId = FIRST_CROWD_ID + static_cast<int64_t>(i);
        // 47 names with three endings make 141 different ones, just enough for 140; number 47 is
        // "Marina B.". A larger crowd needs more of either, or the index runs past INITIALS.
        player.name = std::string(NAMES[i % std::size(NAMES)]) + INITIALS[i / std::size(NAMES)];
        // Most are beginners, and who has played for long tends to be rich.
        const double standing = std::pow(chance(), 2);
        // A chance of 0.5 gives a standing of 0.25, and so level 30 instead of 60.
        player.level = 1 + static_cast<int32_t>(standing * (HIGHEST_LEVEL - 1));
        const double wealth = 0.7 * standing + 0.3 * chance();
        // Grows by factors, not by sums: a wealth of 0.5 means about 657,000 coins, not 24
        // million. Multiplying by 100 after the cast leaves whole coins.
        player.coins = 100 * static_cast<int64_t>(FEWEST_COINS * std::pow(MOST_COINS / FEWEST_COINS, wealth));
        const int64_t begin = getExpOfLevel(player.level);
        // At most 99 hundredths of the way, so the experience never reaches the next level.
        player.exp = begin + (getExpOfLevel(player.level + 1) - begin) / 100 * static_cast<int64_t>(dice() % 100);
    }
    return crowd;
}

// Numbers count from 0, the files from 1.
std::string getPortraitPath(size_t number) { return "/portraits/" + std::to_string(number + 1) + ".png"; }

void addCrowd(SampleWorld& world) {
    constexpr size_t WITHOUT_PICTURE = 17;  // one in so many
    for (size_t number = 0; number < PORTRAITS; ++number) {
        world.web.answer(getPortraitPath(number), [](const WebServer::Request& request) {
            // Read anew for each request; a file that can't be opened gives an empty answer.
            std::ifstream file(getDownloadFolder() + request.path, std::ios::binary);
            return std::string(std::istreambuf_iterator<char>(file), {});
        });
    }

    // What a social platform tells the host: a line for each friend, with his id there, his name and his picture.
    std::string friends = "70999\tLandlubber\t\n";  // who doesn't play
    for (size_t i = 0; i < getCrowd().size(); ++i) {
        const CrowdPlayer& player = getCrowd()[i];
        // Counted from 1, so the 17th, the 34th and so on have none, eight in all.
        const bool hasPicture = (i + 1) % WITHOUT_PICTURE != 0;
        const std::string picture = hasPicture ? world.web.getAddress() + getPortraitPath(i % PORTRAITS) : "";
        const std::string platformId = std::to_string(FIRST_FRIEND_ID + static_cast<int64_t>(i));
        // The same index gives both numbers, so 71001 leads to 500001. The prefix has to match the
        // one in loginByFacebook.
        world.web.accounts().addAccount("Facebook " + platformId, player.orvId, player.name, picture);
        // All can log in through the platform, but only the first twelve are friends.
        if (i < FRIENDS) friends += platformId + "\t" + player.name + "\t" + picture + "\n";
    }
    world.web.setAnswer("/social/friends", friends);
}

const bool registered = SampleWorld::addPages("crowd", addCrowd);

}  // namespace

const std::vector<CrowdPlayer>& getCrowd() {
    static const std::vector<CrowdPlayer> crowd = makeCrowd();
    return crowd;
}

const CrowdPlayer* findInCrowd(int64_t orvId) {
    const bool isThere = orvId >= FIRST_CROWD_ID && orvId < FIRST_CROWD_ID + std::ssize(getCrowd());
    return isThere ? &getCrowd()[orvId - FIRST_CROWD_ID] : nullptr;
}

std::vector<const CrowdPlayer*> pickFromCrowd(std::mt19937& dice, size_t count) {
    std::vector<const CrowdPlayer*> players;
    for (const CrowdPlayer& player : getCrowd()) players.push_back(&player);
    // The order comes from the caller's dice, so the same state picks the same players.
    std::ranges::shuffle(players, dice);
    players.resize(std::min(count, players.size()));
    return players;
}
