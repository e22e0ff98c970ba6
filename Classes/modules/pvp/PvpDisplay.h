#pragma once

#include <string>

class IWindow;
class Picture;

// What the windows of the PvP rooms show alike.
namespace PvpDisplay {

// The card of the room's theme, or of one that is yet to come.
void setThemeStyle(IWindow* window, int themeId);
void setThemePiece(Picture* picture, int roomId);

std::string describeMinutes(int minutes);

}  // namespace PvpDisplay
