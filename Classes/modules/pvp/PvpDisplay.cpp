/*
 * Turns the theme of a PvP room into the name of its lobby picture, and a duration into text. Both
 * picture functions go through HandlerLobby for the resource id, which is what the picture names
 * are built from, and fall back to a "comming" picture.
 */
#include "modules/pvp/PvpDisplay.h"

#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "ui/controls/Picture.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

void PvpDisplay::setThemeStyle(IWindow* window, int themeId) {
    if (!window) return;
    // The number is padded to two digits: resource id 7 gives "bs_slots_lobby_icon07".
    const std::string card = formatText("bs_slots_lobby_icon%02d", HandlerLobby::getInstance()->getThemeResId(themeId));
    window->setBgStyle(UiResMgr::getInstance()->hasGraphicsStyle(card) ? card : "bs_slots_lobby_icon_comming");
}

// Falls back only when the room is unknown; unlike setThemeStyle, it does not check that the
// picture exists.
void PvpDisplay::setThemePiece(Picture* picture, int roomId) {
    if (!picture) return;
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByRoomId(roomId);
    picture->setPieceInfo(
        room ? formatText("slots_lobby_icon%02d", HandlerLobby::getInstance()->getThemeResId(room->themeId))
             : "slots_lobby_icon_comming");
}

std::string PvpDisplay::describeMinutes(int minutes) { return formatTranslated("%d Mins", minutes); }
