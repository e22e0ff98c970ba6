#pragma once

class IAction;
class TimeLine;

bool isPlayerShopping();

// Something keeps STOP out of the player's reach: the shop, a box, the settings, the list of tournaments. What a room
// goes on with by itself waits for one of these, which last until he is back: he would miss it, or be torn out of the
// shop.
bool isRoomCovered();
TimeLine* createRoomCoveredATL();
IAction* createRoomCoveredAction();
