#pragma once

#include <map>

#include "modules/lobby/account/IBindHandler.h"
#include "modules/msg_box/MsgBoxBase.h"
#include "utils/PlatformUtil.h"

class Label;
struct HandlerPlatformLoginEvent;
struct HandlerRegisterEvent;

// Where the player chooses an account: to log in with, to change to, or to bind his guest's account to.
class MsgBoxLoginPlatform : public MsgBoxBase {
  public:
    enum MODE { MODE_LOGIN = 1, MODE_SWITCH_ACCOUNT = 2, MODE_UPGRADE_ACCOUNT = 3 };
    enum PANEL_TYPE { PANEL_FACEBOOK = 1, PANEL_OTHER_PLATFORMS = 2, PANEL_NOT_A_GUEST = 3 };

    MsgBoxLoginPlatform();
    static MsgBoxLoginPlatform* getInstance();

    void setupUi(MODE mode, LOGIN_PLATFORM platform);
    void offerAnotherAccount();  // to a guest: one to keep his game in
    void showPanel(PANEL_TYPE type);

    void requestUpgrade(LOGIN_PLATFORM platform);  // what the mode says
    void requestSignUp();
    void switchAccount(LOGIN_PLATFORM platform);
    // For the buttons that ask for Facebook: a guest keeps what he has, anybody else changes the account.
    void connectFacebook(IBindHandler::BIND_FROM from);

    bool postAttachedFromXml() override;

  private:
    void bindFacebookPanel();
    void bindOtherPlatformsPanel();
    void bindNotAGuestPanel();

    template <LOGIN_PLATFORM PLATFORM>
    void onPlatform();
    template <PANEL_TYPE TYPE>
    void onPanel() {
        showPanel(TYPE);
    }
    void onSignUp();
    void onCloseButton();
    void onLiveSupport();
    void onSwitchAccountResult(HandlerPlatformLoginEvent& event);
    void onPlatformSignUpResult(HandlerRegisterEvent& event);

    std::map<PANEL_TYPE, Panel*> m_panels;
    Label* m_LblTitle = nullptr;
    Button* m_BtnOrvSignIn = nullptr;
    MODE m_mode = MODE_LOGIN;
};
