#pragma once

#include "events/IEventDispatcher.h"

class SceneMgrEvent;

// Where the player is. What the screen shows proves nothing: the loading screen stands before the login, before a room
// and between two rooms alike. Every way into a room asks here first:
//
//     if (!Whereabouts::getInstance()->beginEntry()) return;
//     LoadingMgr::getInstance()->startLoading(...);
class Whereabouts : public IEventDispatcher {
  public:
    enum PLACE { STARTING, LOGGING_IN, IN_LOBBY, ENTERING, IN_ROOM, LEAVING };

    static Whereabouts* getInstance();
    bool initialize();
    bool reset();  // a login begins

    // IN_LOBBY also for who has just left a room for another one.
    PLACE getPlace() const;
    bool canEnterRoom() const { return getPlace() == IN_LOBBY; }
    // Of the room he is in, of whatever kind; 0 outside. HandlerTheme doesn't know of matches and the daily tournament.
    int getThemeId() const;
    // In a match or in the daily tournament.
    bool isCompeting() const;
    // Whether a role has come since the login began. Then another account needs a game that starts over.
    bool hasRole() const { return m_hasRole; }

    void onRestart() { m_place = STARTING; }
    // For whoever is about to show the loading screen before a room. The entry lasts until that screen has gone.
    bool beginEntry();

  private:
    void onRoleInitialized() { m_hasRole = true; }
    void onSceneTransitionEnd(SceneMgrEvent& event);

    PLACE m_place = STARTING;  // unless a room's handler has the player
    bool m_hasRole = false;
};
