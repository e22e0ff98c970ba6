#pragma once

#include "modules/earn_coins/HandlerEarnCoins.h"

struct Player;

// He has done what an offer asks: its coins wait for him, unless he has had them.
void fulfilOffer(Player& player, HandlerEarnCoins::TYPE type);
