#include "modules/game_events/HandlerEventPoster.h"

#include "utils/OnlyOne.h"

HandlerEventPoster* HandlerEventPoster::getInstance() { return onlyOne<HandlerEventPoster>(); }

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
}

const HandlerEventPoster::EVENT_POSTER_INFO_tag* HandlerEventPoster::getEventPosterInfo() const {
    for (auto& poster : m_posters) {
        if (poster.dates.isNow()) return &poster;
    }
    return nullptr;
}
