#include "modules/lobby/PanelLobby.h"

#include <iterator>

#include "custom_controls/BgColorList.h"
#include "custom_controls/PanelMaskParticle.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/PanelThemeMenu.h"
#include "modules/lobby/themes/RequestEnterThemeATL.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/ISystemUtil.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

// The light of each page. The first belongs to the page in front of the themes.
constexpr PictureBg::Tint BG_COLORS[] = {
    BgColorList::COLORS[2], BgColorList::COLORS[0], BgColorList::COLORS[1],
    BgColorList::COLORS[3], BgColorList::COLORS[4], BgColorList::COLORS[5],
    BgColorList::COLORS[6], BgColorList::COLORS[7], BgColorList::COLORS[8],
};

}  // namespace

PanelLobby* PanelLobby::getInstance() {
    static LivePtr<PanelLobby> instance;
    if (!instance) instance = new PanelLobby;  // its scene owns it
    return instance.get();
}

PanelLobby::~PanelLobby() {
    if (m_PanelMaskParticle && !m_PanelMaskParticle->getParent()) delete m_PanelMaskParticle.get();
}

bool PanelLobby::initialize() {
    return isInitialized() || UiParser::getInstance()->attachFromFile("ui/huds/1280x720/lobby.xml", this);
}

bool PanelLobby::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    if (bind(m_PicBgLeft, "m_PicBgLeft") && bind(m_PicBgRight, "m_PicBgRight")) {
        m_PicBgRight->setPieceInfo(m_PicBgLeft->getPieceInfo());
        m_PicBgRight->setBgStyle("null");
        m_PicBgRight->setFlipXY(true, false);
        setBgTint(BG_COLORS[m_pageIndex]);
    }
    if (!bind(m_PanelThemeMenu, "m_PanelThemeMenu")) return false;
    m_PanelThemeMenu->registerEvent(PanelThemeMenuEvent::MENU_SELECTED, this, &PanelLobby::onMenuSelected);
    m_PanelThemeMenu->registerEvent(ScrollEvent::SCROLL_CHANGE, this, &PanelLobby::onScrollChanged);
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this, &PanelLobby::onEnterTheTheme);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &PanelLobby::onResetGame);
    return true;
}

void PanelLobby::onEnterScreen() {
    PreLoadingMgr::getInstance()->startPreLoading();
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_NOTICE) &&
        !HandlerDailyPvp::getInstance()->isShowedDailyPvpNotice()) {
        NotificationMgr::getInstance()->addDailyPvpNotice();
    }
}

// --- Into a theme

void PanelLobby::onMenuSelected(PanelThemeMenuEvent& event) {
    enum { EVENT_THEME = 1, STEP_CHOSEN = 1 };
    HandlerMise::getInstance()->serverLog(EVENT_THEME, STEP_CHOSEN, 0, event.getThemeId());
    PanelTopPalette::getInstance()->closeLevelInfo();
    requestEnterTheme(event.getThemeId());
}

void PanelLobby::requestEnterTheme(int themeId) {
    if (themeId == 0 || m_entry) return;
    auto* entry = RequestEnterThemeATL::createATL({themeId}, "RequestEnterThemeATL");
    entry->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelLobby::onEntryEnded);
    entry->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelLobby::onEntryEnded);
    m_entry = entry;
    RootTimeLine::getInstance()->addSubTimeLine(entry);
}

void PanelLobby::onEntryEnded() { m_entry = nullptr; }

void PanelLobby::onResetGame() {
    if (m_entry) RootTimeLine::getInstance()->removeSubTimeLine(m_entry.get());
    m_entry = nullptr;
}

void PanelLobby::onEnterTheTheme(HandlerThemeEvent& event) { m_PanelThemeMenu->setSelectedTheme(event.themeId); }

// --- Pages

void PanelLobby::showWantUnlockTheme(int themeId) {
    if (isInitialized()) m_pageIndex = m_PanelThemeMenu->showTargetTheme(themeId);
}

void PanelLobby::showFirstPageThemeIcon() {
    if (isInitialized()) m_PanelThemeMenu->showFirstPageThemeIcon();
}

void PanelLobby::onScrollChanged() {
    const auto scroll = m_PanelThemeMenu->getScroll();
    m_pageIndex = scroll.toPage;
    if (scroll.fromPage >= static_cast<int>(std::size(BG_COLORS)) ||
        scroll.toPage >= static_cast<int>(std::size(BG_COLORS))) {
        return;
    }
    const PictureBg::Tint &from = BG_COLORS[scroll.fromPage], &to = BG_COLORS[scroll.toPage];
    const auto between = [&](float a, float b) { return a + (b - a) * scroll.fraction; };
    setBgTint({between(from.r, to.r), between(from.g, to.g), between(from.b, to.b)});
}

void PanelLobby::setBgTint(const PictureBg::Tint& tint) {
    m_PicBgLeft->setFinalColor(tint);
    m_PicBgRight->setFinalColor(tint);
}

// --- The back key

bool PanelLobby::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation("Do you really want to exit Reelharbor ?"), locateGetTranslation("Exit"),
                 MsgBoxCommon::FLAG_YES_NO_CLOSE);
    box->show(this, &PanelLobby::onExitBox);
    return true;
}

void PanelLobby::onExitBox(MsgBoxEvent& event) {
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) ISystemUtil::getInstance()->endGame();
}

// --- The layer of the great wins

PanelMaskParticle* PanelLobby::getPanelMaskParticle() {
    if (m_PanelMaskParticle) return m_PanelMaskParticle.get();
    auto* layer = new PanelMaskParticle;
    auto* mask = new Panel(layer);
    mask->setId("m_PanelMask");
    for (auto* window : {static_cast<IWindow*>(layer), static_cast<IWindow*>(mask)}) {
        window->setSize(UiSystem::getInstance()->getDesignScreenSize());
    }
    layer->postAttachedFromXml();
    m_PanelMaskParticle = layer;
    return layer;
}

void PanelLobby::setParticleMaskViewState(bool visible) { getPanelMaskParticle()->setMaskVisible(visible); }
