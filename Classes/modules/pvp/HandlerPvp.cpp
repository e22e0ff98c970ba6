#include "modules/pvp/HandlerPvp.h"

#include <algorithm>

#include "utils/OnlyOne.h"

HandlerPvp* HandlerPvp::getInstance() { return onlyOne<HandlerPvp>(); }

bool HandlerPvp::initialize() { return subscribe(&HandlerPvp::onMsgPvpRoomList); }

bool HandlerPvp::reset() {
    m_rooms.clear();
    m_unusualLoginRoomId = 0;
    m_displayScores = m_landedScores = 0;
    dispatchEvent(HandlerPvpEvent(HandlerPvpEvent::PVP_RESET));
    return true;
}

const HandlerPvp::PVP_THEME_INFO_tag* HandlerPvp::getPvpThemeInfoByIndex(int index) const {
    return index >= 0 && index < static_cast<int>(m_rooms.size()) ? &m_rooms[index] : nullptr;
}

const HandlerPvp::PVP_THEME_INFO_tag* HandlerPvp::getPvpThemeInfoByRoomId(int roomId) const {
    for (auto& room : m_rooms) {
        if (room.roomId == roomId) return &room;
    }
    return nullptr;
}

int64_t HandlerPvp::getScoresForDisplay() const { return std::min(m_displayScores + m_landedScores, m_scores); }

void HandlerPvp::addScore(int64_t scores) {
    m_landedScores += scores;
    dispatchEvent(HandlerPvpEvent(HandlerPvpEvent::PVP_UPDATE_SCORE));
}

void HandlerPvp::updateDiaplayValueToLatest() {
    m_displayScores = m_scores;
    m_landedScores = 0;
    dispatchEvent(HandlerPvpEvent(HandlerPvpEvent::PVP_UPDATE_DISPLAY_VALUE));
}

void HandlerPvp::onMsgPvpRoomList(const MsgPvpRoomList& message) {
    m_rooms = message.rooms;
    dispatchEvent(HandlerPvpEvent(HandlerPvpEvent::PVP_THEME_INFO_INIT));
}
