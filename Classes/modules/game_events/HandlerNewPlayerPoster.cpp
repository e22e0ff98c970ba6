#include "modules/game_events/HandlerNewPlayerPoster.h"

#include "utils/OnlyOne.h"

HandlerNewPlayerPoster* HandlerNewPlayerPoster::getInstance() { return onlyOne<HandlerNewPlayerPoster>(); }

void HandlerNewPlayerPoster::translatNewPlayerPosterInfo(const JsonValue& config) {
    m_poster.dates.start = PosterDates::parse(config["eventStartTime"].asString());
    m_poster.dates.end = PosterDates::parse(config["eventEndTime"].asString());
    m_poster.imgName = config["imgName"].asString();
    m_poster.imgUrl = config["imgUrl"].asString();
    m_poster.actionType = static_cast<int>(config["actionType"].asInt());
    m_poster.actionStatus = static_cast<int>(config["actionStatus"].asInt());
    m_poster.awardValue = config["awardValue"].asInt();
}

const HandlerNewPlayerPoster::NEWPLAYER_POSTER_INFO_tag* HandlerNewPlayerPoster::getEventPosterInfo() const {
    return m_poster.dates.isNow() ? &m_poster : nullptr;
}
