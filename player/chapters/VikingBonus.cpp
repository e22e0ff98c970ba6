// The two games for the Viking theme's jackpots: Vuvu Vuru, unlocked for gems, and the tokens.
#include "modules/in_game/vikingTheme/VikingGameDefine.h"
#include "player/Tour.h"

namespace {

constexpr const char* AWARD = "PanelVikingMiniGameAward/m_BtnOk";
constexpr int TOKENS = 12;

// The cards share one button name, so the holder's number is needed to tell them apart:
// getCard(10) gives "m_PicIconHolder10/m_BtnBack".
std::string getCard(int index) { return "m_PicIconHolder" + std::to_string(index) + "/m_BtnBack"; }

// Returns the first token that can be pressed, or an empty string if there is none. The steps of
// five go round the board in the order 0, 5, 10, 3, 8, 1, 6, 11, 4, 9, 2, 7. Five and twelve have
// no common divisor, so each holder is tried once; another number of tokens needs a step that
// keeps this.
std::string findToken() {
    for (int i = 0; i < TOKENS; ++i) {
        const std::string token = "m_TokenHolder" + std::to_string(i * 5 % TOKENS) + "/m_Front";
        if (Finger::canPress(token)) return token;
    }
    return "";
}

Story reachChoice(Tour& tour) {
    co_await tour.spinUntil([] { return Finger::find("PanelSelMiniGame"); }, "the bonus");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(VikingGameDefine::VIKING_THEME_ID);
    co_await reachChoice(tour);
    co_await tour.watch("choice", 5, 0.45F);
    co_await tour.look("choice", 1.6F);
    co_await tour.tap("m_BtnFortKnox");
    co_await tour.untilWindow("MsgBoxCommon/m_BtnYes");
    co_await tour.look("unlock", 0.5F);
    co_await tour.tap("MsgBoxCommon/m_BtnYes");
    co_await tour.untilWindow("PanelFortKnox");
    co_await tour.look("curtain", 0.3F);
    // Two cards are picked in a round. The notice has to appear before the second pair, 4 and 7,
    // and after that pair the award is awaited.
    co_await tour.tap(getCard(1));
    co_await tour.look("picked");
    co_await tour.tap(getCard(10));
    co_await tour.watch("round", 5, 1.3F);
    co_await tour.untilWindow("m_PicNotice");
    co_await tour.look("next_round", 0.6F);
    co_await tour.tap(getCard(4));
    co_await tour.tap(getCard(7));
    co_await tour.untilWindow(AWARD, 20);
    co_await tour.look("jackpot");
    co_await tour.tap(AWARD);
    co_await tour.look("curtain_back", 0.6F);

    // The bonus is reached a second time, because one visit allows one game. The first was paid
    // for with gems; this one is for the tokens.
    co_await reachChoice(tour);
    co_await tour.look("choice_unlocked", 4);
    co_await tour.tap("m_BtnMlp");
    co_await tour.untilWindow("PanelMlpBonus");
    co_await tour.look("tokens", 1.5F);
    co_await tour.tap(findToken());
    co_await tour.watch("token", 3, 0.4F);
    // The number of picks isn't known beforehand, so the loop runs until no token can be pressed.
    // The search is repeated for the tap, with no wait in between, so it finds the same token as
    // the condition did.
    while (!findToken().empty()) {
        co_await tour.tap(findToken());
        co_await tour.pause(0.5F);
    }
    co_await tour.watch("three_alike", 2, 1.1F);
    co_await tour.untilWindow(AWARD);
    co_await tour.look("token_jackpot");
    co_await tour.tap(AWARD);
    co_await tour.leaveRoom();
}

// Who is after something else takes the game that costs no gems.
const bool registered =
    Tour::addChapter("VikingBonus", play) && Tour::addWayOn("m_BtnMlp") && Tour::addWayOn(findToken);

}  // namespace
