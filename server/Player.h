#pragma once

#include "server/Account.h"
#include "server/Connection.h"

class SampleServer;

// A player at the game server: who he is and how to reach him.
struct Player {
    SampleServer& server;
    Account& account;
    Connection& connection;

    void send(IMsg&& message) { connection.send(message); }
};

// Tells him how many coins and gems he has.
void updateCoins(Player& player);
// True when he has reached a new level with it.
bool addExp(Player& player, int64_t exp, int64_t buffExp = 0);
int64_t getExpOfLevel(int32_t level);  // where it begins
