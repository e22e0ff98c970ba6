#pragma once

struct Player;

// The two that every login brings; all others are placed around them by the hooks.
void greetWithRole(Player& player);
void greetWithThemeList(Player& player);
