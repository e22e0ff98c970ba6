/*
 * Wraps the reels, backgrounds and line buttons for scripts. Most wrappers check their numbers and
 * pass them on. Those that create or move windows also go through Possessions: they ask for room
 * before anything changes, and afterwards record who owns the result.
 */
#pragma once

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "script/Possessions.h"
#include "script/ValueCalls.h"

namespace script {

using OFFSET_INFO = GameDefine::OFFSET_INFO_tag;
using OFFSET_INFO_LIST = std::vector<OFFSET_INFO>;
using LINE_OFFSETS = GameDefine::LINE_OFFSETS_tag;

// -1 is the icon above the visible rows.
inline int requireRow(int row) { return requireInRange(row, -1, GameDefine::ROWS - 1); }

inline void initReelIcons(PanelRoller* reel, int themeId, int count, const vector_int_* rolling = nullptr,
                          const vector_int_* resting = nullptr) {
    reel->initIcons(themeId, requireInRange(count, 0, UINT8_MAX), rolling, resting);
}

inline bool setReelSpeed(PanelRoller* reel, float factor) {
    constexpr float FASTEST = 100;
    // A NaN fails both comparisons and is refused. requireInRange would cut 100.5 down to 100 and
    // let it pass.
    require(factor >= 0 && factor <= FASTEST, "speed out of range");
    return reel->setSpeedFactor(factor);
}

inline Point getIconCorner(PanelRoller* reel, int row) { return reel->getIconScreenPosition(requireRow(row)); }
inline Point getIconCenter(PanelRoller* reel, int row) { return reel->getIconScreenCenterPosition(requireRow(row)); }

// Both limits are checked before the constructor, which already gets the parent. Without a parent
// there is no nesting to check.
inline PanelBg* newBackgrounds(IWindow* parent) {
    if (parent) Possessions::get().requireRoomIn(*parent);
    Possessions::get().requireFewWindows();
    return made(new PanelBg(parent));
}

// It takes what it loads out of itself.
inline void loadBackgrounds(PanelBg* loader, int themeId) {
    require(Possessions::get().isOwn(*loader), "the window belongs to the game");
    Possessions::get().requireFewWindows();
    loader->initTheme(themeId);
    // Once entered, the parts can be taken up by the script, and clear deletes those still alive
    // at the end.
    for (IWindow* part : loader->getParts()) Possessions::get().add(part);
}

// The track is taken up first, so a window that the script may not move is refused before the
// front changes. When the replacement succeeds the track is given away, and clear no longer
// deletes it. When it fails, the script keeps it.
inline bool replaceTrack(PanelFrontBg* front, Panel* track) {
    if (!track) return false;
    Possessions::get().requireRoomIn(*front, track);
    Possessions::get().takeUp(*track);
    if (!front->replaceParticleTrack(track)) return false;
    Possessions::get().giveAway(*track);
    return true;
}

// A count of lines, so MAX_LINE is allowed here, unlike in requireLine.
inline void resetLineButtons(PanelLines* buttons, int themeId, int lines, bool isLeft) {
    buttons->reset(themeId, requireInRange(lines, 0, GameDefine::MAX_LINE), isLeft);
}

}  // namespace script
