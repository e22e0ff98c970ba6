#include "modules/billboard/HandlerTournament.h"

#include <algorithm>

#include "net/IMsgMgr.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

HandlerTournament* HandlerTournament::getInstance() { return onlyOne<HandlerTournament>(); }

bool HandlerTournament::initialize() { return subscribe(&HandlerTournament::onGiftInit); }

bool HandlerTournament::reset() {
    m_canClaimGiftNum = 0;
    return true;
}

std::string HandlerTournament::getRankAwardTitle(int rankType) const {
    switch (rankType) {
        case 4:
            return locateGetTranslation("Weekly XP Challenge");
        case 5:
            return locateGetTranslation("Weekly Coins Challenge");
        case 6:
            return locateGetTranslation("Hourly XP Challenge");
        case 7:
            return locateGetTranslation("Hourly Coins Challenge");
        case 8:
            return locateGetTranslation("Daily XP Challenge");
        case 9:
            return locateGetTranslation("Daily Coins Challenge");
        default:
            return "";
    }
}

void HandlerTournament::queryTournamentGiftInfo() { IMsgMgr::getInstance()->sendMessage(MsgTournamentGiftInfo()); }

void HandlerTournament::onGiftInit(const MsgTournamentGiftInfoRet& message) {
    m_canClaimGiftNum =
        static_cast<int>(std::count_if(message.gifts.begin(), message.gifts.end(), [&](const auto& gift) {
            return gift.claimState == 0 && gift.roundsToWin <= message.roundsPlayed;
        }));
    dispatchEvent(HandlerTournamentEvent(HandlerTournamentEvent::GIFT_INFO_RET));
}
