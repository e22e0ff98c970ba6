#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Which packages a theme, a bonus game and the daily tournament consist of. Themes go by their resource id.

inline const std::string DAILY_PVP_PACKAGE = "slot_dailypvp_ui.zip";

std::string getThemePackage(int32_t resId);
std::string getThemeSoundPackage(int32_t resId);
std::string getMiniGamePackage(int32_t miniGameId);
std::string getScriptPackage(int32_t miniGameId);

std::vector<std::string> getThemePackages(int32_t resId);
std::vector<std::string> getMiniGamePackages(int32_t miniGameId);  // the script too, where there is one
std::vector<std::string> getDailyPvpPackages(int32_t resId, int32_t miniGameId);
