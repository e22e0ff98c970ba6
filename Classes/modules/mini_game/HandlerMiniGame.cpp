#include "modules/mini_game/HandlerMiniGame.h"

#include "utils/OnlyOne.h"

HandlerMiniGame* HandlerMiniGame::getInstance() { return onlyOne<HandlerMiniGame>(); }

bool HandlerMiniGame::initialize() { return subscribe(&HandlerMiniGame::onMiniGameRewardReturn); }

bool HandlerMiniGame::reset() {
    m_isInMiniGame = false;
    m_stage = 0;
    return true;
}

void HandlerMiniGame::onMiniGameRewardReturn(const MsgMiniGameReward& message) {
    dispatchEvent(HandlerMiniGameEvent(HandlerMiniGameEvent::NOTICE_MINIGAME_REWARD_COINS, message.rewardValue,
                                       message.rewardCoins));
}
