/*
 * Decides when the poster for new players is due and queues its message box. The configuration,
 * the server's date and the login gift may come in any order: each arrival records its part and
 * runs the same check, which passes only once all three are there. What the box gets is a copy of
 * the poster with the server's gift as its award, and the claim goes back with that gift's login
 * type.
 */
#include "modules/game_events/HandlerNewPlayerPoster.h"

#include "modules/mise/HandlerDiagnosis.h"
#include "modules/msg_box/NotificationMgr.h"
#include "net/IMsgMgr.h"
#include "utils/OnlyOne.h"

HandlerNewPlayerPoster* HandlerNewPlayerPoster::getInstance() { return onlyOne<HandlerNewPlayerPoster>(); }

bool HandlerNewPlayerPoster::initialize() {
    HandlerDiagnosis::getInstance()->registerEvent(HandlerDiagnosisEvent::SYN_SERVER_TIME_FORMAT, this,
                                                   &HandlerNewPlayerPoster::onSynServerTimeFormat);
    subscribe(&HandlerNewPlayerPoster::onReceiveLoginTypeGift);
    subscribe(&HandlerNewPlayerPoster::onGiveTypeGiftRet);
    return reset();
}

bool HandlerNewPlayerPoster::reset() {
    // The posters stay in their list, but without m_hasConfig the check ignores them until a
    // configuration comes again.
    m_hasConfig = m_hasDate = false;
    m_gift.reset();
    return true;
}

void HandlerNewPlayerPoster::translatNewPlayerPosterInfo(const JsonValue& config) {
    // Clearing first keeps the list at one entry, so a new configuration replaces the old poster.
    m_posters.clear();
    NEWPLAYER_POSTER_INFO_tag& poster = m_posters.emplace_back();
    poster.dates.start = PosterDates::parse(config["eventStartTime"].asString());
    poster.dates.end = PosterDates::parse(config["eventEndTime"].asString());
    poster.imgName = config["imgName"].asString();
    poster.imgUrl = config["imgUrl"].asString();
    poster.actionType = static_cast<int>(config["actionType"].asInt());
    poster.actionStatus = static_cast<int>(config["actionStatus"].asInt());
    poster.awardValue = config["awardValue"].asInt();
    m_hasConfig = true;
    noticeShowAdsOrHolidayMsgBox();
}

void HandlerNewPlayerPoster::onSynServerTimeFormat() {
    m_hasDate = true;
    noticeShowAdsOrHolidayMsgBox();
}

void HandlerNewPlayerPoster::onReceiveLoginTypeGift(const MsgLoginTypeGift& message) {
    m_gift = message;
    noticeShowAdsOrHolidayMsgBox();
}

const HandlerNewPlayerPoster::NEWPLAYER_POSTER_INFO_tag* HandlerNewPlayerPoster::getEventPosterInfo() const {
    return PosterDates::findCurrent(m_posters);
}

void HandlerNewPlayerPoster::noticeShowAdsOrHolidayMsgBox() {
    const auto* poster = m_hasConfig && m_hasDate && m_gift ? getEventPosterInfo() : nullptr;
    if (!poster || poster->actionType == 0 || !isValidACT(poster->actionStatus)) return;
    m_currentPoster = *poster;
    // Only the copy takes the server's amount; the entry in m_posters keeps the configured one.
    m_currentPoster.awardValue = m_gift->giftCoins;
    NotificationMgr::getInstance()->addNewPlayerPosterMsg();
}

void HandlerNewPlayerPoster::requestGife() {
    MsgGiveTypeGift request;
    // Without a gift the request goes out with login type 0.
    request.loginType = m_gift ? m_gift->loginType : 0;
    IMsgMgr::getInstance()->sendMessage(&request);
}
