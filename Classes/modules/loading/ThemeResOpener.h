#pragma once

#include "events/IEventDispatcher.h"

class MsgBoxEvent;
class ThemeResMgrEvent;

struct ThemeResOpenerEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string OPENED = "OPENED";      // the loading screen stays, for the way into the room
    inline static const std::string GIVEN_UP = "GIVEN_UP";  // it ends towards the lobby
};

// Opens the packages of a theme behind the loading screen, and lets the player try again when that fails.
class ThemeResOpener : public IEventDispatcher {
  public:
    bool open(int resId) { return start(resId, false); }  // either event may come before it returns
    void cancel();
    static void returnToLobby();

  private:
    bool start(int resId, bool isRetry);
    void onProgress(ThemeResMgrEvent& event);
    void onSuccess();
    void onFailed(ThemeResMgrEvent& event);
    void onFailureClosed(MsgBoxEvent& event);
    void giveUp();
};
