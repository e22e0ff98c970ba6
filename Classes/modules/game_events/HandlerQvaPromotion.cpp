/*
 * Lists the studio's other games and claims the reward for those found installed. Games from the
 * configuration wait in m_standby until the server has sent both its permission to show them and
 * the ids already rewarded; then they move to m_promotions. The host is asked about them one at a
 * time, each answer sending the next question, and after the last one the rewards are claimed,
 * also one at a time. Coming back from the background starts a new round of questions.
 */
#include "modules/game_events/HandlerQvaPromotion.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/promotions/MsgboxQvaPromotion.h"
#include "net/IMsgMgr.h"
#include "platform/ISystemUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

constexpr int ASKED_BY_THE_STUDIO = 2;

}  // namespace

HandlerQvaPromotion* HandlerQvaPromotion::getInstance() { return onlyOne<HandlerQvaPromotion>(); }

bool HandlerQvaPromotion::initialize() {
    // Without support nothing is subscribed, so the server's two parts stay unset and no game ever
    // leaves m_standby.
    if (!ISystemUtil::getInstance()->isPromotionSupported()) return true;
    subscribe(&HandlerQvaPromotion::onMsbQvaPushInfo);
    subscribe(&HandlerQvaPromotion::onGetTargetAppInfoResponse);
    subscribe(&HandlerQvaPromotion::onReceivedQvaPushRewardInfo);
    subscribe(&HandlerQvaPromotion::onReceivedGiveQvaPushAwardRet);
    for (const std::string& id : {SystemEvent::SUSPEND, SystemEvent::RESUME}) {
        UiSystem::getInstance()->registerEvent(id, this, &HandlerQvaPromotion::onUisystemResume);
    }
    return true;
}

bool HandlerQvaPromotion::reset() {
    m_isClosed = m_hasConfig = m_mustAskAgain = false;
    m_mayShowItself.reset();
    m_awardedIds.reset();
    m_standby.clear();
    m_promotions.clear();
    // With no query index, a late answer from the host is dropped until a new round starts.
    m_queryIndex.reset();
    m_query.end();
    m_claimedId.reset();
    m_claim.end();
    return true;
}

// ---- which games there are ----

void HandlerQvaPromotion::translatPromotionStandbyInfo(const JsonValue& config) {
    // A status of 0 closes the promotion and 1 opens it. The games are listed either way, but a
    // closed promotion neither queues its box nor asks the host.
    m_isClosed = config["status"].asInt() < 1;
    for (auto& item : config["appItems"].getItems()) {
        if (!item.isObject()) continue;
        m_standby.push_back({static_cast<int>(item["id"].asInt()), item["title"].asString(), item["content"].asString(),
                             item["img"].asString(), item["target_app_sign"].asString(), item["click_url"].asString()});
    }
    m_hasConfig = true;
    promotionDataComparison();
}

void HandlerQvaPromotion::onMsbQvaPushInfo(const MsgQvaPushInfo& message) {
    m_mayShowItself = message.showPush;
    promotionDataComparison();
    dispatchEvent(HandlerQvaPromotionEvent(HandlerQvaPromotionEvent::UPDATE_QVA_PROMOTION_SERVER_INFO));
}

void HandlerQvaPromotion::onReceivedQvaPushRewardInfo(const MsgQvaPushAwardInfo& message) {
    m_awardedIds = message.awardEntries;
    promotionDataComparison();
}

void HandlerQvaPromotion::promotionDataComparison() {
    // Called on the arrival of each of the three parts, so their order doesn't matter. An empty
    // list of rewarded ids counts as arrived; only an unset one holds the games back.
    if (!m_hasConfig || !m_mayShowItself.has_value() || !m_awardedIds) return;
    // Taking the list out leaves m_standby empty, so a later call doesn't add the same games
    // again.
    for (QVA_PROMOTION_INFO_tag& game : std::exchange(m_standby, {})) {
        // The ids come as bytes but are compared as whole numbers: 7 matches 7, while game 300
        // isn't taken for 44.
        game.isAwarded = std::ranges::count(*m_awardedIds, game.id) > 0;
        m_promotions.push_back(std::move(game));
    }
    setQvaPromotinMsgboxUi();
    noticeShowQvaPromotionMsgbox();
    dispatchEvent(HandlerQvaPromotionEvent(HandlerQvaPromotionEvent::GET_QVA_PROMOTION_INFO));
    requestQVATargetAppInfo();
}

void HandlerQvaPromotion::setQvaPromotinMsgboxUi() { MsgboxQvaPromotion::getInstance()->setPromotionInfon(); }

void HandlerQvaPromotion::noticeShowQvaPromotionMsgbox() {
    if (!m_isClosed && m_mayShowItself.value_or(false)) NotificationMgr::getInstance()->addQvaPromotion();
}

void HandlerQvaPromotion::openPushWindow() { IMsgMgr::getInstance()->sendMessage(MsgOpenPushWindow()); }

// ---- which are installed ----

// What the host answered before the player left for the store is out of date when he is back.
void HandlerQvaPromotion::onUisystemResume() {
    // Runs on suspend as well as on resume. If a round is under way, the request below is turned
    // down while its query is open, and the flag has the round repeated when it ends.
    m_mustAskAgain = m_queryIndex.has_value();
    requestQVATargetAppInfo();
}

void HandlerQvaPromotion::requestQVATargetAppInfo() {
    // The test for an empty list also guards the access to entry 0 that follows.
    if (m_promotions.empty() || m_isClosed || m_query.isOpen()) return;
    m_queryIndex = 0;
    requestQVATargetAppInfoOper();
}

void HandlerQvaPromotion::requestQVATargetAppInfoOper() {
    // Opened before the question is sent, so that an answer handled during the send can't be
    // followed by a late opening.
    m_query.begin();
    requestAppInfo(m_promotions[*m_queryIndex].targetAppSign, static_cast<int>(*m_queryIndex));
}

void HandlerQvaPromotion::requestAppInfo(const std::string& appSign, int index) {
    MsgGetTargetAppInfo request;
    request.appSign = appSign;
    request.requestType = ASKED_BY_THE_STUDIO;
    request.index = index;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}

void HandlerQvaPromotion::onGetTargetAppInfoResponse(const MsgGetTargetAppInfoResponse& message) {
    if (message.requestType != ASKED_BY_THE_STUDIO || !m_queryIndex) return;
    const auto index = static_cast<size_t>(message.index);
    // An index outside the list changes no game, but the answer still counts as one step of the
    // round.
    if (index < m_promotions.size()) m_promotions[index].isInstalled = message.installed == 1;
    // With three games the index goes 0, 1, 2; the third answer makes it 3, which ends the round.
    if (++*m_queryIndex < m_promotions.size()) return requestQVATargetAppInfoOper();
    m_queryIndex.reset();
    m_query.end();
    MsgboxQvaPromotion::getInstance()->updateAppInstalledState();
    requestGiveAward();
    // The flag is cleared as it is read, so one interruption causes one repeat.
    if (std::exchange(m_mustAskAgain, false)) requestQVATargetAppInfo();
}

// ---- their rewards ----

void HandlerQvaPromotion::requestGiveAward() {
    const auto due =
        std::ranges::find_if(m_promotions, [](const auto& game) { return game.isInstalled && !game.isAwarded; });
    // One claim at a time: m_claimedId has room for a single game.
    if (due == m_promotions.end() || m_claim.isOpen()) return;
    m_claimedId = due->id;
    m_claim.begin();
    MsgGiveQvaPushReward request;
    request.entryId = due->id;
    IMsgMgr::getInstance()->sendMessage(&request);
}

// A refused reward is not asked for again, also when the answer's one byte can't name its game.
void HandlerQvaPromotion::onReceivedGiveQvaPushAwardRet(const MsgGiveQvaPushRewardRet& message) {
    for (QVA_PROMOTION_INFO_tag& game : m_promotions) {
        // The remembered id goes first: a claim for game 300 marks game 300, whatever byte the
        // answer holds. Marking it before the result is looked at lets the search move on to the
        // next game.
        if (game.id == m_claimedId.value_or(message.entryId)) game.isAwarded = true;
    }
    m_claimedId.reset();
    m_claim.end();
    // After a refusal the next claim goes out at once; after a reward it waits for the box's
    // callback, so the boxes don't pile up.
    if (message.result != 0) return requestGiveAward();
    HandlerFreeSpinControl::getInstance()->creditOtherCoins(message.coins);
    NotificationMgr::getInstance()->addCommonMsgBox(
        "QVApushAwardCommonMsgBox",
        formatTranslated("You received %s Coins for your account.", AmountText::whole(message.coins)),
        locateGetTranslation("Download Reward"), MsgBoxCommon::FLAG_OK, MsgBoxCommon::STR_YES, MsgBoxCommon::STR_OK,
        MsgBoxCommon::STR_NO, MsgBoxCommon::STR_CHECK_BOX, false, this, &HandlerQvaPromotion::onAwardMsgboxCallback);
}
