#pragma once

class IAction;
class TimeLine;

// Who is in the shop is left in peace there: what would take him out of it, or go on without him, waits for one of
// these, which last until he is back.
bool isPlayerShopping();
TimeLine* createShoppingATL();
IAction* createShoppingAction();
