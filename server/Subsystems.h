#pragma once

class SampleServer;
struct Player;

// Every subsystem has a file of its own, which answers its messages...
void addLogin(SampleServer& server);
void addHeartbeat(SampleServer& server);
void addThemes(SampleServer& server);
void addSpins(SampleServer& server);

// ...and may have something to tell after the login. Login.cpp has the order.
void greetWithTime(Player& player);
void greetWithThemeExtras(Player& player);
void greetWithRole(Player& player);
void greetWithThemeList(Player& player);
void greetWithDate(Player& player);
