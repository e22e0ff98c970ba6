/*
 * Brings trouble on a random player whenever a test asks for it: to his device, his line, the game
 * server and the web server. Rolls and picks go through the player's own oneIn and below. Some
 * troubles happen once, while others stay until their counterpart is called: held answers until
 * holdAnswers(false), refusals until grantAll, page faults until mendPages. Purchases are
 * different, as they are answered whenever the game asks the host for one.
 */
#include "tests/game/Troubles.h"

#include "app/CreateApplication.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "messages/HostBillingMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/role/HandlerRole.h"
#include "server/Levels.h"
#include "tests/support/RefuseWith.h"

using engine::Director;
using Fault = WebServer::Fault;

namespace {

// Only the beginning that addresses such as theme01.zip share, so one fault covers the theme
// packages together.
constexpr const char* THEMES = "res.localhost/packages/theme";
constexpr const char* FETCHED_ONCE[] = {"res.localhost/packages/lobby_icons.zip", "res.localhost/earncoin.xml"};

}  // namespace

Troubles::Troubles(RandomPlayer& player) : m_player(player), m_refusing(player.server()) {
    // The handler keeps this, so the object has to outlive any billing request the host may still
    // answer.
    player.host.answer<MsgBillingRequest>([this](const MsgBillingRequest& request) { payOrCancel(request); });
}

// --- The device and its line

void Troubles::holdAnswers(bool hold) {
    m_player.note(hold ? "the line stalls" : "the line flows");
    m_player.server().holdAnswers(hold);
}

void Troubles::cutLine() {
    m_player.note("the line is cut");
    m_player.server().withClient([](Connection& client) { client.cut(); });
}

void Troubles::goAway() {
    // Drawn once, because the note, the new context and the final draw must agree on it.
    const bool losesContext = m_player.oneIn(3);
    m_player.note(losesContext ? "background, and the context is lost" : "background");
    Director::getInstance().enterBackground();
    m_player.step(m_player.oneIn(3) ? 100 : 1);
    // The surface is made anew while still in the background, and only if the context could be
    // recreated.
    if (losesContext && engine::View::getInstance().recreateContext()) {
        Director::getInstance().surfaceCreated(createApplication);
    }
    Director::getInstance().enterForeground();
    if (losesContext) m_player.draw();
}

// As the host does it.
void Troubles::payOrCancel(const MsgBillingRequest& request) {
    constexpr int32_t CANCELLED = 7;
    MsgBillingResponse answer;
    if (m_player.oneIn(3)) {
        // Either way an answer follows. The paid way leaves resultType at its default and doesn't
        // wait for the receipt it asks for.
        answer.resultType = CANCELLED;
    } else {
        const std::string url = Config::get().paymentServiceHost + "/api/receipt?pc_id=" + request.productId +
                                "&order=" + std::to_string(m_player.below(SIZE_MAX)) +
                                "&orvid=" + std::to_string(HandlerRole::getInstance()->getOrvId());
        LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
    }
    ToldHost::tell(answer);
}

// --- The game server

void Troubles::bringSomethingAbout() {
    const NextSpin rare[] = {
        {.winTimesBet = 30}, {.freeSpins = 2}, {.scatterSpins = 2}, {.bonusGames = 1}, {.isJackpot = true}};
    if (m_player.oneIn(3)) {
        m_player.note("the next level is near");
        // Leaves him one point short: if the next level is at 500 and he has 320, he gets 179 and
        // stands at 499.
        return m_player.server().forEachPlayer(
            [](Player& player) { addExp(player, getExpOfLevel(player.account.level + 1) - 1 - player.account.exp); });
    }
    const uint32_t which = m_player.below(std::size(rare));
    m_player.note("the next spin is rare one " + std::to_string(which));
    m_player.server().nextSpin(rare[which]);
}

void Troubles::setCoins(int64_t coins) {
    m_player.note("his coins become " + std::to_string(coins));
    m_player.server().forEachPlayer([=](Player& player) {
        player.account.coins = coins;
        updateCoins(player);
    });
}

void Troubles::refuseEntry() {
    m_player.note("the next entry is refused");
    m_player.server().answerOnce<MsgEnterTheme>(refuseWith<MsgEnterThemeReturn>());
}

void Troubles::refuseSome() {
    m_player.note("some of it is refused from now on");
    m_refusing.begin(m_player.below(SIZE_MAX));
}

void Troubles::grantAll() {
    m_player.note("all is granted again");
    m_refusing.end();
}

// --- The web server

void Troubles::spoilPages() {
    for (const char* page : FETCHED_ONCE) m_player.web().setFault(page, Fault::Cut);
    m_player.web().setFault(THEMES, Fault::Silent);
}

// After spoilPages this turns endless waiting into failure; the files fetched once keep their own
// fault.
void Troubles::breakDownloads() { m_player.web().setFault(THEMES, Fault::Cut); }

void Troubles::mendPages() {
    m_player.web().setFault(THEMES, Fault::None);
    for (const char* page : FETCHED_ONCE) m_player.web().setFault(page, Fault::None);
}
