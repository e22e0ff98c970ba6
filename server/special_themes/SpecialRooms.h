#pragma once

#include "server/Account.h"
#include "server/machines/SpecialTheme.h"

// With so many the bonus game begins that he has just won.
void noteFreeGames(Account& account, const SpecialTheme& theme, int games);
