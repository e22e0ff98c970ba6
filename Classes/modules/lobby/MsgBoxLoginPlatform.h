#pragma once

#include "utils/PlatformUtil.h"

// Where the player chooses the account to play with. It can't be opened.
class MsgBoxEvent;

class MsgBoxLoginPlatform {
  public:
    enum MODE { MODE_LOGIN = 1, MODE_SWITCH_ACCOUNT = 2, MODE_UPGRADE_ACCOUNT = 3 };

    static MsgBoxLoginPlatform* getInstance();

    void setupUi(MODE /*mode*/, LOGIN_PLATFORM /*platform*/) {}
    bool show() { return false; }  // false when nothing opened
    template <class Listener, class Owner>
    bool show(Listener*, void (Owner::*)(MsgBoxEvent&)) {
        return false;
    }
};
