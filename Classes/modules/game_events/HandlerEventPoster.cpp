/*
 * Decides whether a poster, an advertisement or both are brought up. It waits for three things
 * that may arrive in any order: the advertisements, the poster configuration and the server's
 * date. Each arrival sets its flag and calls noticeShowAdsOrHolidayMsgBox, which does nothing
 * until all three are there.
 */
#include "modules/game_events/HandlerEventPoster.h"

#include "modules/mise/HandlerDiagnosis.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "utils/OnlyOne.h"

HandlerEventPoster* HandlerEventPoster::getInstance() { return onlyOne<HandlerEventPoster>(); }

bool HandlerEventPoster::initialize() {
    HandlerDiagnosis::getInstance()->registerEvent(HandlerDiagnosisEvent::SYN_SERVER_TIME_FORMAT, this,
                                                   &HandlerEventPoster::onSynServerTimeFormat);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::GET_ADS_INFO_SUCC, this,
                                              &HandlerEventPoster::onReceivedAdsInfo);
    return reset();
}

bool HandlerEventPoster::reset() {
    // The posters themselves stay until the next configuration or terminate, but notices wait for
    // all three arrivals again.
    m_hasAds = m_hasConfig = m_hasDate = false;
    return true;
}

void HandlerEventPoster::translatEventPosterInfo(const JsonValue& config) {
    m_posters.clear();
    for (auto& item : config.getItems()) {
        EVENT_POSTER_INFO_tag poster;
        poster.dates.start = PosterDates::parse(item["showTimeStart"].asString());
        poster.dates.end = PosterDates::parse(item["showTimeEnd"].asString());
        poster.imageName = item["imageName"].asString();
        poster.linkAddress = item["linkAddress"].asString();
        poster.userGroup = static_cast<int>(item["userGroup"].asInt());
        poster.status = static_cast<int>(item["status"].asInt());
        poster.isTextPop = static_cast<int>(item["isTextPop"].asInt());
        poster.action = static_cast<int>(item["action"].asInt());
        poster.siteUrl = item["siteUrl"].asString();
        poster.appUrl = item["appUrl"].asString();
        poster.extra = item["extra"].asString();
        m_posters.push_back(poster);
    }
    // Set for an empty list too, since the advertisement must not wait for a poster that doesn't
    // exist.
    m_hasConfig = true;
    noticeShowAdsOrHolidayMsgBox();
}

void HandlerEventPoster::onSynServerTimeFormat() {
    m_hasDate = true;
    noticeShowAdsOrHolidayMsgBox();
}

void HandlerEventPoster::onReceivedAdsInfo() {
    m_hasAds = true;
    noticeShowAdsOrHolidayMsgBox();
}

const HandlerEventPoster::EVENT_POSTER_INFO_tag* HandlerEventPoster::getEventPosterInfo() const {
    return PosterDates::findCurrent(m_posters);
}

void HandlerEventPoster::noticeShowAdsOrHolidayMsgBox() {
    // Once all flags are set, each further arrival runs the rest again.
    if (!m_hasAds || !m_hasConfig || !m_hasDate) return;
    auto* mise = HandlerMise::getInstance();
    if (const EVENT_POSTER_INFO_tag* poster = getEventPosterInfo()) {
        // The once-a-day test limits the poster, not the advertisement below.
        if (poster->status != 0 && mise->isFirstLoginPerDay()) NotificationMgr::getInstance()->addEventPosterMsg();
        // A current poster with isTextPop 0 keeps the advertisement away, whether or not the
        // poster was queued just now.
        if (poster->isTextPop == 0) return;
    }
    const HandlerMise::ADS_CONFIG_tag* ads = mise->getValidAdsConfig();
    if (!ads) return;
    // The box is filled before the notice goes out, so whoever reacts finds its contents ready.
    MsgBoxAds::getInstance()->setupUi(ads->title, ads->bulletin, ads->action, ads->siteUrl, ads->appUrl, ads->extra);
    mise->noticeAdsMsgBox();
}
