/*
 * Lists the packages that ReelHarbor opens in this order, and takes out of the search path when a
 * start with them fails.
 */
#include "modules/loading/UpdateMgr.h"

const std::vector<std::string> UpdateMgr::BASE_PACKAGES = {
    "base_sound.zip", "config.zip",  "fonts.zip",         "lobby_icons.zip", "movie_clips.zip",
    "particles.zip",  "shaders.zip", "sprite_frames.zip", "ui.zip",
};
