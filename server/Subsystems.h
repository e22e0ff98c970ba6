#pragma once

#include <cstdint>

class SampleServer;
struct Account;
struct Player;
struct SlotTheme;

// Every subsystem has a file of its own, which answers its messages...
void addLogin(SampleServer& server);
void addPlayerInfo(SampleServer& server);
void addHeartbeat(SampleServer& server);
void addThemes(SampleServer& server);
void addSpins(SampleServer& server);
void addScatterGame(SampleServer& server);

// ...and may have something to tell after the login. Login.cpp has the order.
void greetWithTime(Player& player);
void greetWithThemeExtras(Player& player);
void greetWithRole(Player& player);
void greetWithThemeList(Player& player);
void greetWithDate(Player& player);

// What one needs of another.
bool addExp(Player& player, int64_t exp);  // true when the player has reached a new level
void updateCoins(Player& player);          // tells the player how many there are
void openThemesOfLevel(Player& player);    // that the player has just reached
void awardScatterGame(Player& player, const SlotTheme& theme, int spins, int64_t bet);
void announceScatterGame(Player& player);
void payUnclaimedScatterGame(Account& account);
