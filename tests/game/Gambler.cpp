#include "tests/game/Gambler.h"

#include "app/ReelHarbor.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "messages/HostBillingMessages.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

constexpr float STEP = 0.03F;
constexpr int STEPS_BETWEEN_TAPS = 12;
constexpr int DAILY_CARDS = 15;
constexpr const char* SPIN_BUTTONS[] = {"m_BtnPvpMaxBet", "m_BtnSpinStart", "PanelVikingGameRoom/m_BtnSpin"};

// Only the first account: those that follow are new players.
void makeFirstAccountRich(GameRun& game) {
    const auto guard = game.server().lock();
    game.server().hooks.loggingIn.add([isDone = false](Account& account) mutable {
        if (!std::exchange(isDone, true)) Gambler::makeRich(account);
    });
}

}  // namespace

Gambler::Gambler(uint32_t extras)
    : GameRun(
          {.withServer = true, .server = {.extras = extras, .hasFixedLuck = true}, .prepare = makeFirstAccountRich}) {
    host.answer<MsgBillingRequest>([this](const MsgBillingRequest& request) {
        buyPack(request.productId);
        ToldHost::tell(MsgBillingResponse());
    });
}

void Gambler::buyPack(const std::string& packId) {
    const std::string url = Config::get().paymentServiceHost + "/api/receipt?order=" + std::to_string(++m_orders) +
                            "&pc_id=" + packId + "&orvid=" + std::to_string(HandlerRole::getInstance()->getOrvId());
    LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
}

void Gambler::makeRich(Account& account) {
    account.coins = 1'000'000'000;
    account.gems = 1000;
    account.level = LEVEL;
    account.exp = getExpOfLevel(account.level);
}

bool Gambler::tryTap(const std::string& path) {
    Finger finger;
    if (!Finger::canPress(path) || !finger.press(path)) return false;
    step();
    finger.release();
    step();
    return true;
}

bool Gambler::takeWayOn() {
    for (const std::string& path : Tour::listWaysOn()) {
        if (tryTap(path)) return true;
    }
    for (int card = 0; card < DAILY_CARDS && find("m_PanelAnimals"); ++card) {
        if (tryTap("m_Button" + std::to_string(1 + m_cards++ % DAILY_CARDS))) return true;
    }
    if (!Finger::isBoxOpen()) return false;
    return tryTap("MsgBoxPvpResult/m_Btn_Ok") || tryTap("MsgBoxDailyPvpIntroduction/m_Btn_PlayNow") ||
           tryTap("m_BtnClose") || tryTap("m_BtnOk") || tryTap("m_BtnYes");
}

bool Gambler::canSpin() { return std::ranges::any_of(SPIN_BUTTONS, Finger::canPress); }

bool Gambler::trySpin() {
    return std::ranges::any_of(SPIN_BUTTONS, [this](const char* button) { return tryTap(button); });
}

bool Gambler::carryOnUntil(const Condition& isSo, float seconds) {
    for (int steps = 1; !isSo(); ++steps) {
        if (static_cast<float>(steps) * STEP > seconds || engine::Director::getInstance().isEnding()) return false;
        if (steps % STEPS_BETWEEN_TAPS == 0) takeWayOn();
        step(STEP);
    }
    return true;
}

bool Gambler::spinUntil(const Condition& isSo, float seconds) {
    int steps = 0;
    return carryOnUntil(
        [&] {
            if (isSo()) return true;
            if (++steps % STEPS_BETWEEN_TAPS == 0) trySpin();
            return false;
        },
        seconds);
}

bool Gambler::insist(const std::string& path, float seconds) {
    return carryOnUntil([&] { return tryTap(path); }, seconds);
}

bool Gambler::carryOnUntilCalm(const Condition& isSo, float calmSeconds) {
    float calm = 0;
    return carryOnUntil([&] { return (calm = isSo() && !Finger::isBoxOpen() ? calm + STEP : 0) >= calmSeconds; });
}

bool Gambler::reachLobby() {
    return carryOnUntilCalm([] { return Tour::isInLobby() && Whereabouts::getInstance()->canEnterRoom(); }, 2);
}

bool Gambler::reachSpinButton() { return carryOnUntilCalm(canSpin, 0.5F); }

bool Gambler::enter(int place) { return place == LOBBY || (askToEnter(place) && reachSpinButton()); }

bool Gambler::askToEnter(int place) {
    if (place == PVP_MATCH) {
        PanelLobby::getInstance()->quickPvpEntrance();
        pass(1);
        if (tryTap("MsgBoxPvpIntroduction/m_Btn_PlayNow")) pass(1);
        if (!tryTap("m_Scr_Themes/m_Btn_Template")) return false;
        pass(0.5F);
        if (!tryTap("MsgBoxEnterPvpTheme/m_Btn_PlayNow")) return false;
    } else if (place == DAILY_TOURNAMENT) {
        if (!m_dailyEntry->enter()) return false;
    } else {
        if (!carryOnUntil([=] { return Tour::isThemeReady(place); })) return false;
        PanelLobby::getInstance()->requestEnterTheme(place);
    }
    return true;
}

bool Gambler::leaveRoom() {
    return reachSpinButton() && carryOnUntil([this] { return tryTap("m_BtnLobby") || tryTap("m_Btn_Lobby"); }) &&
           reachLobby();
}

bool Gambler::startOver() {
    if (engine::Director::getInstance().isEnding()) {
        m_dailyEntry.reset();
        startAgain();
        m_dailyEntry.emplace();
    } else {
        ReelHarbor::restartGame(0, false);
    }
    return reachLobby();
}

testing::AssertionResult Gambler::showsTheServersAmounts() {
    const auto* role = HandlerRole::getInstance();
    int64_t coins = 0, gems = 0;
    const auto areEqual = [&] {
        withPlayer([&](Player& player) { coins = player.account.coins, gems = player.account.gems; });
        return role->getCoinsForDisplay() == coins && int64_t{role->getCash()} == gems;
    };
    if (carryOnUntil(areEqual, 20)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << role->getCoinsForDisplay() << " coins of " << coins << " are shown, and "
                                       << role->getCash() << " gems of " << gems;
}
