/*
 * Builds the lobby from its layout, listens to the handlers whose news it shows, and starts the
 * way into a theme. The layout's children are bound first, then the listeners are set, and last
 * the first view is shown. A choice in the theme menu arrives as an event and becomes a timeline
 * under the root, which m_entry watches until it ends or is skipped. The pointer to the theme menu
 * also tells whether the lobby is built.
 */
#include "modules/lobby/PanelLobby.h"

#include "app/ReelHarbor.h"
#include "custom_controls/PanelMaskParticle.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/PanelChooseLogin.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/PanelThemeMenu.h"
#include "modules/lobby/themes/RequestEnterThemeATL.h"
#include "modules/lobby/tournaments/PanelTournamentMenu.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/pvp/entrance/PanelPvpEntrance.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/Whereabouts.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

// Nothing reads the bool. It is there so that the registration runs while the statics are set up.
static const bool registered = registerWindow<PanelLobbyBg, PanelParser>("PanelLobbyBg");

// Fails when the picture's piece is not among the loaded resources.
bool PanelLobbyBg::postAttachedFromXml() { return UiResMgr::getInstance()->findPieceInfo("slots_lobby_bg") != nullptr; }

// The pointer only watches the panel. Once the lobby has been destroyed, the next call makes a new
// one, which has to be initialized again.
PanelLobby* PanelLobby::getInstance() {
    static LivePtr<PanelLobby> instance;
    if (!instance) instance = new PanelLobby;  // its scene owns it
    return instance.get();
}

// The mask was taken out of the lobby when it was built, so no parent may be there to delete it.
// While it hangs under another window, that window is left to do so.
PanelLobby::~PanelLobby() {
    if (m_PanelMaskParticle && !m_PanelMaskParticle->getParent()) delete m_PanelMaskParticle.get();
}

// A second call succeeds without reading the layout again.
bool PanelLobby::initialize() {
    return isInitialized() || UiParser::getInstance()->attachFromFile("ui/huds/1280x720/lobby.xml", this);
}

bool PanelLobby::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bindBackground();
    if (bind(m_Panel_PvpEntrance, "m_Panel_PvpEntrance")) m_Panel_PvpEntrance->initUi();
    bind(m_PanelTournamentMenu, "m_PanelTournamentMenu");
    // The other children may be missing from a layout, but not this one: listen() and
    // onEnterScreen() use it unchecked.
    if (!bind(m_PanelThemeMenu, "m_PanelThemeMenu")) return false;
    if (bind(m_PanelLogin, "m_PanelLogin")) {
        CoordinateUtil::adjustPosition(m_PanelLogin, -1, -1);
        m_PanelLogin->adjustPosition();
    }
    bind(m_PanelShade, "m_PanelShade");
    setPanelShadeState(false);
    bindOffers();
    // On a high screen the login drawer lies below the layout's edge, where no touch would find it.
    setSize(getSize().width, UiSystem::getInstance()->getDeviceScreenSize().height - getPosition().y);
    PanelMaskParticle* mask = nullptr;
    if (bind(mask, "m_PanelMaskParticle")) {
        mask->setVisible(true);
        // Taken out but not deleted, so that it can be shown above other windows. From here on the
        // destructor looks after it.
        removeChild(mask, false);
    }
    m_PanelMaskParticle = mask;
    listen();
    // Comes last, because setting the view also refreshes the offers and the login panel, which
    // must be bound by then.
    showThemeMenu();
    return true;
}

void PanelLobby::listen() {
    using Lobby = PanelLobby;
    m_PanelThemeMenu->registerEvent(PanelThemeMenuEvent::MENU_SELECTED, this, &Lobby::onMenuSelected);
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this, &Lobby::onEnterTheTheme);
    auto* mise = HandlerMise::getInstance();
    // Both gift events lead to the same refresh, which asks the handler for the state and takes
    // nothing from the event.
    mise->registerEvent(HandlerMiseEvent::CHARGE_GIFT_INIT, this, &Lobby::updateFirstRechargeAward);
    mise->registerEvent(HandlerMiseEvent::CHARGE_GIFT_ACK, this, &Lobby::updateFirstRechargeAward);
    mise->registerEvent(HandlerMiseEvent::UPDATE_SPECIAL_BONUS_STATE, this, &Lobby::updateSpecialBonus);
    mise->registerEvent(HandlerMiseEvent::SPECIAL_BONUS_TIMER, this, &Lobby::onSpecialBonusTimer);
    mise->registerEvent(HandlerMiseEvent::RESET_GAME, this, &Lobby::onResetGame);
    // The login panel shows itself on these two, whatever the view.
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &Lobby::updateLoginPanel);
    HandlerBind::getInstance()->registerEvent(HandlerBindEvent::PLATFORM_BIND_RESULT, this, &Lobby::updateLoginPanel);
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::LOBBY_RESET, this, &Lobby::onLobbyReset);
}

void PanelLobby::onEnterScreen() {
    PreLoadingMgr::getInstance()->startPreLoading();
    m_PanelThemeMenu->setPrePageBtnEffect();
    // The notice is queued only if the setting allows it and it has not been shown yet.
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_NOTICE) &&
        !HandlerDailyPvp::getInstance()->isShowedDailyPvpNotice()) {
        NotificationMgr::getInstance()->addDailyPvpNotice();
    }
}

void PanelLobby::onLobbyReset() {
    showThemeMenu();
    m_PanelThemeMenu->resetPageBtnShowState(true);
    PanelSocietyBar::getInstance()->changeTournamentBtnState(true);
}

// Stops an entry that is still under way. It must leave the root timeline before m_entry is
// cleared, as m_entry is how it is found.
void PanelLobby::onResetGame() {
    showIfPresent(m_PanelSpecialBonus, false);
    if (m_entry) RootTimeLine::getInstance()->removeSubTimeLine(m_entry.get());
    m_entry = nullptr;
}

// --- Into a theme

void PanelLobby::onMenuSelected(PanelThemeMenuEvent& event) {
    enum { EVENT_THEME = 1, STEP_CHOSEN = 1 };
    HandlerMise::getInstance()->serverLog(EVENT_THEME, STEP_CHOSEN, 0, event.getThemeId());
    PanelTopPalette::getInstance()->closeLevelInfo();
    requestEnterTheme(event.getThemeId());
}

void PanelLobby::requestEnterTheme(int themeId) {
    // Theme 0 stands for no theme. While m_entry is set, an earlier request is still running and a
    // second tap is dropped.
    if (themeId == 0 || m_entry || !Whereabouts::getInstance()->canEnterRoom()) return;
    auto* entry = RequestEnterThemeATL::createATL({themeId}, "RequestEnterThemeATL");
    entry->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelLobby::onEntryEnded);
    // A skipped entry must free m_entry just as a finished one does, so that the next request is
    // accepted.
    entry->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelLobby::onEntryEnded);
    // Set before the root gets the timeline, so that even an end that came at once would clear it.
    m_entry = entry;
    RootTimeLine::getInstance()->addSubTimeLine(entry);
}

void PanelLobby::onEntryEnded() { m_entry = nullptr; }

void PanelLobby::onEnterTheTheme(HandlerThemeEvent& event) { m_PanelThemeMenu->setSelectedTheme(event.themeId); }

// --- The shade, and the back key

void PanelLobby::setPanelShadeState(bool isShown) { showIfPresent(m_PanelShade, isShown); }

// The back key is always used up here. The first press closes an open social bar; only with the
// bar not open does it ask about leaving. Other keys are passed on.
bool PanelLobby::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    auto* societyBar = PanelSocietyBar::getInstance();
    if (societyBar->societyState() == PanelSocietyBar::OPEN) {
        societyBar->closeSocietyBar();
        return true;
    }
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation("Do you really want to exit Reelharbor ?"), locateGetTranslation("Exit"),
                 MsgBoxCommon::FLAG_YES_NO_CLOSE);
    box->show(this, &PanelLobby::onExitBox);
    return true;
}

void PanelLobby::onExitBox(MsgBoxEvent& event) {
    // No and close both leave the game running.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) ReelHarbor::endGame();
}

void PanelLobby::setParticleMaskViewState(bool visible) {
    if (m_PanelMaskParticle) m_PanelMaskParticle->setMaskVisible(visible);
}
