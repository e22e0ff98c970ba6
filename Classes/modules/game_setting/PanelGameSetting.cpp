/*
 * Runs the settings window with its pages for switches, about, help and mail. postAttachedFromXml
 * binds the pages, subscribes to the settings, role and binding handlers, and then draws once.
 * What the player switches goes to GameSettingMgr, whose event leads back to updateUi, so the
 * values are read from there again. Web pages and mails leave as messages through ISystemUtil.
 */
#include "modules/game_setting/PanelGameSetting.h"

#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "modules/game_review/GameReviewInfo.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/controls/TabBar.h"
#include "ui/controls/ToggleButton.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

void showPage(const std::string& url) {
    MsgShowView message;
    message.url = url;
    ISystemUtil::getInstance()->sendLocalMessage(&message);
}

// A page that knows the player.
void showSupportPage(const std::string& url) {
    auto* system = ISystemUtil::getInstance();
    const auto encode = StringUtil::encodeUrlString;
    // The url takes four strings in this order: game id, access token, device model and version
    // name. Each is encoded first, so a space or an & in a device model can't break up the
    // address.
    showPage(formatLoaded(url, "%s%s%s%s", encode(Config::get().GAME_ID),
                          encode(HandlerRole::getInstance()->getAccessToken()), encode(system->getDeviceModel()),
                          encode(system->getVersionName())));
}

void setSwitch(ToggleButton* toggle, bool on) {
    if (!toggle) return;
    // The text doesn't follow the state by itself here, so both are set together.
    toggle->setChecked(on, false);
    toggle->setText(locateGetTranslation(on ? "ON" : "OFF"));
}

}  // namespace

PanelGameSetting* PanelGameSetting::getInstance() {
    // The layout is loaded at the first call only. Nothing that runs while it is attached may call
    // getInstance again, because the static isn't initialized until the lambda returns.
    static PanelGameSetting* instance = [] {
        auto* panel = onlyOne<PanelGameSetting>();
        UiParser::getInstance()->attachFromFile("ui/huds/1280x720/Settings.xml", panel);
        return panel;
    }();
    return instance;
}

void PanelGameSetting::show() { UiSystem::getInstance()->showModalWindow(this); }

void PanelGameSetting::close() {
    // Otherwise the mail panel would still be open the next time the window is shown.
    hideMailPanel();
    UiSystem::getInstance()->closeModalWindow(this);
}

bool PanelGameSetting::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

bool PanelGameSetting::postAttachedFromXml() {
    bindSettings("m_Panel2/m_PanelSetting/m_PanelGameSet/");
    bindAbout("m_Panel2/m_PanelAbout/m_PanelContent/");
    bindHelp("m_Panel2/m_PanelHelp/m_PanelContent/");
    bindMail("m_Panel2/m_PanelSendMail/m_PanelContent/");
    bindClick("m_Panel2/m_BtnClose", &PanelGameSetting::close);
    if (bind(m_TabBar, "m_Panel2/m_TabBar")) {
        // The first tab is chosen before the listener is registered, so this choice doesn't reach
        // hideMailPanel; bindMail has hidden the panel already.
        m_TabBar->setSelectedIndex(0);
        m_TabBar->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelGameSetting::hideMailPanel);
    }

    GameSettingMgr::getInstance()->registerEvent(GameSettingMgrEvent::GAME_SETTING_CHANGED, this,
                                                 &PanelGameSetting::onGameSettingChanged);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this,
                                              &PanelGameSetting::onRoleInitialized);
    HandlerBind::getInstance()->registerEvent(HandlerBindEvent::PLATFORM_BIND_RESULT, this,
                                              &PanelGameSetting::setLoginPlatformLogo);
    // The handlers' events may have come before this window existed, so it starts from what they
    // know now. The controls have to be bound by then.
    updateUi();
    setLoginPlatformLogo();
    return SoundPanel::postAttachedFromXml();
}

// Gives null if the layout has no such button, so whoever keeps the result has to check it.
Button* PanelGameSetting::bindClick(const std::string& path, void (PanelGameSetting::*method)()) {
    Button* button = nullptr;
    bind(button, path);
    onClick(button, method);
    return button;
}

void PanelGameSetting::bindSettings(const std::string& panel) {
    if (bind(m_TgbMusic, panel + "m_TgbMusic")) {
        // The toggle carries the id of its setting, so onMusicSwitched needs to know neither.
        // m_switches serves the opposite way, from the setting to its toggle, in updateUi.
        m_TgbMusic->setCustomData(GameSettingMgrEvent::SETTING_MUSIC);
        m_switches[GameSettingMgrEvent::SETTING_MUSIC] = m_TgbMusic;
        m_TgbMusic->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &PanelGameSetting::onMusicSwitched);
    }
    // Not in m_switches, because its handler also sends a message; updateUi sets this toggle
    // separately.
    if (bind(m_TgbNotify, panel + "m_TgbNotify")) {
        m_TgbNotify->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &PanelGameSetting::onNotifySwitched);
    }
    bind(m_LblOrvId, panel + "m_LblOrvId");
    // A player's name can hold Chinese, Japanese or Korean characters, so it takes the system's
    // font for them.
    if (bind(m_LblName, panel + "m_LblName")) m_LblName->setFontName(ISystemUtil::getInstance()->getDefaultCJKFont());
    bind(m_LbCurVersion, panel + "m_LbCurVersion");
    m_BtnLogin = bindClick(panel + "m_BtnLogin", &PanelGameSetting::onLogin);
    m_BtnDownLastVersion = bindClick(panel + "m_BtnDownLastVersion", &PanelGameSetting::onDownLastVersion);
    const std::pair<int, const char*> logos[] = {
        {LOGIN_PLATFORM_FACEBOOK, "m_PicFb"},     {LOGIN_PLATFORM_GOOGLE, "m_PicGoogle"},
        {LOGIN_PLATFORM_ORV, "m_PicOrv"},         {LOGIN_PLATFORM_MSN, "m_PicMsn"},
        {LOGIN_PLATFORM_TWITTER, "m_PicTwitter"}, {LOGIN_PLATFORM_YAHOO, "m_PicYahoo"}};
    for (const auto& [platform, id] : logos) {
        Picture* logo = nullptr;
        // Logos that the layout lacks stay out of the map, so setLoginPlatformLogo can use each
        // pointer without a check.
        if (bind(logo, panel + id)) m_logos[platform] = logo;
    }
}

void PanelGameSetting::bindAbout(const std::string& panel) {
    Label* email = nullptr;
    if (bind(email, panel + "m_LbEmail")) email->setText(formatTranslated("Support: %s", Config::get().supportEmail));
    if (bind(m_LbVersion, panel + "m_LbVersion")) {
        m_LbVersion->setText(formatTranslated("Version: %s (%s)", ISystemUtil::getInstance()->getVersionName(),
                                              Config::get().SVN_VERSION));
        // The listener is GameReviewInfo, not this window: it keeps the count of taps and closes
        // this window before it opens its own.
        m_LbVersion->registerEvent(TouchEvent::TOUCH_EVENT_END, GameReviewInfo::getInstance(),
                                   &GameReviewInfo::recordClickedNum);
    }
    bindClick(panel + "m_BtnTermsOfService", &PanelGameSetting::onTermsOfService);
    bindClick(panel + "m_BtnPrivacyPolicy", &PanelGameSetting::onPrivacyPolicy);
}

void PanelGameSetting::bindHelp(const std::string& panel) {
    bindClick(panel + "m_BtnSendATicket", &PanelGameSetting::onSendATicket);
    bindClick(panel + "m_BtnEmail", &PanelGameSetting::showMailPanel);
    bindClick(panel + "m_BtnGameFAQ", &PanelGameSetting::onGameFaq);
    Button* forum = bindClick(panel + "m_BtnForum", &PanelGameSetting::onForum);
    // SHOW_FORUM decides the visibility alone; the click is bound either way.
    if (forum) forum->setVisible(SHOW_FORUM);
}

void PanelGameSetting::bindMail(const std::string& panel) {
    bind(m_PanelSendMail, "m_Panel2/m_PanelSendMail");
    // The title's address is a template argument, so one method serves the four subjects and each
    // button still gets a plain method without parameters.
    bindClick(panel + "m_BtnPurchasingIssue", &PanelGameSetting::onMailSubject<&TITLE_PURCHASING_ISSUE>);
    bindClick(panel + "m_BtnConnectionIssue", &PanelGameSetting::onMailSubject<&TITLE_CONNECTION_ISSUE>);
    bindClick(panel + "m_BtnOtherProblem", &PanelGameSetting::onMailSubject<&TITLE_OTHER_PROBLEM>);
    bindClick(panel + "m_BtnFeedback", &PanelGameSetting::onMailSubject<&TITLE_FEEDBACK>);
    bindClick("m_Panel2/m_PanelSendMail/m_BtnCloseMail", &PanelGameSetting::hideMailPanel);
    hideMailPanel();
}

void PanelGameSetting::setMailPanelVisible(bool visible) {
    if (m_PanelSendMail) m_PanelSendMail->setVisible(visible);
}

void PanelGameSetting::updateUi() {
    auto* settings = GameSettingMgr::getInstance();
    auto* role = HandlerRole::getInstance();
    // The switches are set again only after a setting has changed; a new role alone leaves them as
    // they are.
    if (m_areSwitchesOutdated) {
        for (const auto& [setting, toggle] : m_switches) setSwitch(toggle, settings->getBool(setting));
    }
    m_areSwitchesOutdated = false;
    // A guest has no account to switch from, so the button offers a login instead.
    const bool isGuest = role->getLastLoginPlatform() == LOGIN_PLATFORM_GUEST;
    if (m_BtnLogin) m_BtnLogin->setText(locateGetTranslation(isGuest ? "Login" : "Switch Account"));
    if (m_LblName) m_LblName->setText(role->getName());
    if (m_LblOrvId) m_LblOrvId->setInt64(role->getOrvId());
    setSwitch(m_TgbNotify, settings->getBool(GameSettingMgrEvent::SETTING_NOTIFICATION));

    // The rest is about the version and needs both controls. Anything that doesn't depend on them
    // has to stand above this return.
    if (!m_LbCurVersion || !m_BtnDownLastVersion) return;
    const auto* updates = UpdateMgr::getInstance();
    const std::string version = ISystemUtil::getInstance()->getVersionName();
    const bool isLast = updates->isLastVersion();
    // With version 1.2 the label reads "1.2 (You have the latest version)" if that is the last
    // one. Otherwise it reads "1.2" and the button appears with the newer version.
    m_LbCurVersion->setText(isLast ? formatTranslated("%s (You have the latest version)", version) : version);
    m_BtnDownLastVersion->setVisible(!isLast);
    m_BtnDownLastVersion->setText(formatTranslated("Updates availables: %s", updates->getLastVersion()));
}

void PanelGameSetting::setLoginPlatformLogo() {
    const int platform = HandlerRole::getInstance()->getLastLoginPlatform();
    // At most one logo stays visible. The guest platform has none in the map, so for a guest all
    // are hidden.
    for (const auto& [logoPlatform, logo] : m_logos) logo->setVisible(logoPlatform == platform);
}

void PanelGameSetting::onGameSettingChanged(GameSettingMgrEvent& /*event*/) {
    // The event's setting isn't looked at: a change of any setting has all the switches read
    // again.
    m_areSwitchesOutdated = true;
    updateUi();
}

void PanelGameSetting::onRoleInitialized() {
    updateUi();
    setLoginPlatformLogo();
}

void PanelGameSetting::onMusicSwitched(ButtonEvent& event) {
    const auto* toggle = static_cast<ToggleButton*>(event.getEventDispatcher());
    // The ON or OFF text isn't touched here. setBool announces the change, and
    // onGameSettingChanged then sets state and text from the saved value.
    GameSettingMgr::getInstance()->setBool(toggle->getCustomData(), toggle->isChecked());
}

void PanelGameSetting::onNotifySwitched() {
    // No check for null, since this handler is registered only if the toggle was bound.
    const bool on = m_TgbNotify->isChecked();
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_NOTIFICATION, on);
    MsgRoleInfo message;
    message.kind = 2;
    message.notificationsOn = on;
    // The message goes out after the setting is saved, and also when setBool found nothing to
    // change.
    ISystemUtil::getInstance()->sendLocalMessage(&message);
}

void PanelGameSetting::onLogin() {
    // This window goes first, so that the login box opens after it is gone.
    close();
    MsgBoxLoginPlatform::getInstance()->offerAnotherAccount();
}

void PanelGameSetting::onDownLastVersion() { HandlerMise::getInstance()->openAppPageInStore(); }
void PanelGameSetting::onForum() { HandlerMise::getInstance()->openForumPage(); }
void PanelGameSetting::onTermsOfService() { showPage(Config::get().TERMS_OF_SERVICE_URL); }
void PanelGameSetting::onPrivacyPolicy() { showPage(Config::get().PRIVACY_POLICY_URL); }
// The support pages get the player's details added to their address; the two pages above open as
// configured.
void PanelGameSetting::onSendATicket() { showSupportPage(Config::get().BUG_REPORT_URL); }
void PanelGameSetting::onGameFaq() { showSupportPage(Config::get().FAQ_URL); }

void PanelGameSetting::sendMail(const std::string& subject) {
    MsgSendEmail message;
    // The prefix turns the plain address from the configuration into a mail link; the subject is
    // passed separately.
    message.address = "mailto:" + Config::get().supportEmail;
    message.subject = subject;
    ISystemUtil::getInstance()->sendLocalMessage(&message);
}
