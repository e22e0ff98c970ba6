#pragma once

#include <string>

#include "modules/in_game/special/SpecialThemeDefine.h"
#include "utils/Localization.h"

struct NewMeowingDefine : SpecialThemeDefine {
    // The columns from the start up to the end hold a bonus icon; the end column keeps the player waiting.
    static constexpr int NEARWIN_MINIGAME_START_COLUMN = 1;
    static constexpr int NEARWIN_MINIGAME_END_COLUMN = 3;

    // In the bonus game every third note turns a cat wild, from the highest down.
    static constexpr int ICON_NOTE = 16;
    static constexpr int FIRST_CAT = 10;
    static constexpr int LAST_CAT = 8;
    static constexpr int CATS = 3;
    static constexpr int NOTES_A_CAT = 3;
    static constexpr int ALL_NOTES = CATS * NOTES_A_CAT;
    static constexpr int catOfNote(int note) { return FIRST_CAT - note / NOTES_A_CAT; }  // counted from 0
    static constexpr bool isWildCat(int iconId, int notes) {
        return iconId <= FIRST_CAT && iconId >= LAST_CAT && iconId > catOfNote(notes);
    }

    static std::string wildNameOf(int cat) { return formatText("%02d_01", cat); }
    static std::string pieceOf(int cat) { return formatText("ingame_icon_45_%02d", cat); }
    static std::string wildPieceOf(int cat) { return formatText("ingame_icon_45_%02d_01", cat); }
    static std::string turningPieceOf(int cat) { return formatText("ingame_icon_45_%02d_02", cat); }  // no word yet
    static constexpr const char* WILD_WORD_CLIP = "theme45_minigame/movie_clips/cat_02.xml";
};
