#pragma once

struct MsgQueryRankListInfo;
struct Player;

// The richest players and the highest levels. False, and nothing is sent, when another ranking is asked for.
bool answerLeaderboard(Player& player, const MsgQueryRankListInfo& request);
