/*
 * Declares a window on top of SoundPanel that keeps plain pointers to its controls, null until
 * they are bound. Clicks are tied to member functions without parameters through bindClick. The
 * mail handlers follow one path: the mail panel is shown, a subject handler hides it again, and
 * the subject goes on to the static sendMail.
 */
#pragma once

#include <map>
#include <string>

#include "modules/sound/SoundPanel.h"

// Names are enough here, since the class holds these types by pointer or takes them by reference;
// their headers are needed where members are used.
class Button;
class GameSettingMgrEvent;
class Label;
class Picture;
class TabBar;
class ToggleButton;

// The settings window: sounds and notifications, the account, the version, help and the terms.
class PanelGameSetting : public SoundPanel {
  public:
    // What an e-mail to the support is about.
    inline static const std::string TITLE_PURCHASING_ISSUE = "Purchasing Issue";
    inline static const std::string TITLE_CONNECTION_ISSUE = "Connection Issue";
    inline static const std::string TITLE_OTHER_PROBLEM = "Other Problem";
    inline static const std::string TITLE_FEEDBACK = "Feedback";
    static constexpr bool SHOW_FORUM = true;

    static PanelGameSetting* getInstance();

    void show();
    void close();
    void updateUi();
    void setLoginPlatformLogo();

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

  private:
    // Each takes the way to its panel, with a slash at the end.
    void bindSettings(const std::string& panel);
    void bindAbout(const std::string& panel);
    void bindHelp(const std::string& panel);
    void bindMail(const std::string& panel);
    // The method takes no arguments, so a handler that needs a value has to carry it in its type,
    // as onMailSubject does.
    Button* bindClick(const std::string& path, void (PanelGameSetting::*method)());

    void onGameSettingChanged(GameSettingMgrEvent& event);
    void onRoleInitialized();
    void onMusicSwitched(ButtonEvent& event);
    void onNotifySwitched();
    void onLogin();
    void onDownLastVersion();
    void onForum();
    void onTermsOfService();
    void onPrivacyPolicy();
    void onSendATicket();
    void onGameFaq();
    void showMailPanel() { setMailPanelVisible(true); }
    void hideMailPanel() { setMailPanelVisible(false); }
    void setMailPanelVisible(bool visible);
    // SUBJECT is the address of a string with static storage. onMailSubject<&TITLE_FEEDBACK>, for
    // example, has the plain shape that bindClick accepts and still knows its subject.
    template <const std::string* SUBJECT>
    void onMailSubject() {
        hideMailPanel();
        sendMail(*SUBJECT);
    }
    static void sendMail(const std::string& subject);

    ToggleButton* m_TgbMusic = nullptr;
    ToggleButton* m_TgbNotify = nullptr;
    Label* m_LblOrvId = nullptr;
    Label* m_LblName = nullptr;
    Button* m_BtnLogin = nullptr;
    Label* m_LbCurVersion = nullptr;
    Button* m_BtnDownLastVersion = nullptr;
    std::map<int, Picture*> m_logos;  // by login platform
    Label* m_LbVersion = nullptr;
    Panel* m_PanelSendMail = nullptr;
    TabBar* m_TabBar = nullptr;

    std::map<int, ToggleButton*> m_switches;  // by setting
    bool m_areSwitchesOutdated = true;
};
