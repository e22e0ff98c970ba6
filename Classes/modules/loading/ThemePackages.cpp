/*
 * Turns numeric ids into package file names, padded to two digits so that 7 gives theme07.zip and
 * 123 gives theme123.zip, and groups the names into the sets that are checked and fetched
 * together.
 */
#include "modules/loading/ThemePackages.h"

#include "modules/in_game/GameDefine.h"
#include "utils/Localization.h"

std::string getThemePackage(int32_t resId) { return formatText("theme%02d.zip", resId); }

std::string getThemeSoundPackage(int32_t resId) { return formatText("theme%02d_sound.zip", resId); }

std::string getMiniGamePackage(int32_t miniGameId) { return formatText("theme%02d_minigame.zip", miniGameId); }

std::string getScriptPackage(int32_t miniGameId) { return formatText("theme%02d_script.zip", miniGameId); }

std::vector<std::string> getThemePackages(int32_t resId) {
    return {getThemePackage(resId), getThemeSoundPackage(resId)};
}

std::vector<std::string> getMiniGamePackages(int32_t miniGameId) {
    std::vector<std::string> packages{getMiniGamePackage(miniGameId)};
    // A bonus game without a script gets a list of one, so nobody waits for a package that does
    // not apply.
    if (!GameDefine::judageIsNoScriptMinigame(miniGameId)) {
        packages.push_back(getScriptPackage(miniGameId));
    }
    return packages;
}

std::vector<std::string> getDailyPvpPackages(int32_t resId, int32_t miniGameId) {
    return {getThemePackage(resId), getThemeSoundPackage(resId), getMiniGamePackage(miniGameId), DAILY_PVP_PACKAGE};
}
