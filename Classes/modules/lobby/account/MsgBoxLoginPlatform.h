#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "utils/PlatformUtil.h"

// Where the player chooses the account to play with. Only the mode for a player without a login can be opened.
class MsgBoxLoginPlatform : public MsgBoxBase {
  public:
    enum MODE { MODE_LOGIN = 1, MODE_SWITCH_ACCOUNT = 2, MODE_UPGRADE_ACCOUNT = 3 };

    MsgBoxLoginPlatform();
    static MsgBoxLoginPlatform* getInstance();

    void setupUi(MODE mode, LOGIN_PLATFORM /*platform*/) { m_mode = mode; }
    // False when nothing opened.
    template <class Listener, class Owner>
    bool show(Listener* owner, void (Owner::*handler)(MsgBoxEvent&)) {
        if (m_mode != MODE_LOGIN) return false;
        MsgBoxBase::show(owner, handler);
        return true;
    }
    bool show() { return show(this, static_cast<void (MsgBoxLoginPlatform::*)(MsgBoxEvent&)>(nullptr)); }

    bool postAttachedFromXml() override;

  private:
    template <LOGIN_PLATFORM PLATFORM, uint32_t CODE>
    void onPlatform() {
        close();
        notifyEvent(CODE);
        requestUpgrade(PLATFORM);
    }
    void requestUpgrade(LOGIN_PLATFORM platform);
    void onLiveSupport();

    MODE m_mode = MODE_LOGIN;
};
