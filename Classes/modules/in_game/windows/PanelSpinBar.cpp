/*
 * Runs the bar beneath the reels: it shows bet, lines and win, and turns button clicks into events
 * for the room. Most clicks are simply raised as a PanelSpinBarEvent, so the decision to spin,
 * stop or change a bet is taken by the listeners. The pay tables are the exception, as the bar
 * loads and keeps two of them itself. Bets arrive through setBetInfo(), which stores them, and the
 * stored bet later decides whether lightning surrounds the bet panel. The line hint is a timed
 * sequence under one action id, which lets it be cancelled at any moment.
 */
#include "modules/in_game/windows/PanelSpinBar.h"

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"

namespace {

// Counts how often the hint has been started, as kept in the settings.
constexpr int MAX_LINE_DES_SHOWS = 2;
constexpr int BADGE_SPECIAL_WILD = 4;  // high bets bring special wilds

std::string formatBet(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 2, 0, true, false, 2); }

// Loads the table on the first click and reuses it while it lives. If the layout yields another
// type, the window is deleted and the pointer stays null, so the next click loads again.
void showPayTable(LivePtr<PanelCarousel>& table, const char* layout) {
    if (!table) {
        auto* window = UiParser::getInstance()->loadFromFile(layout, nullptr);
        table = dynamic_cast<PanelCarousel*>(window);
        if (!table) delete window;
    }
    if (table) table->show();
}

}  // namespace

// One id for the life of the bar, shared by every hint sequence, so that removeLineDes() finds the
// running one without a pointer to it.
PanelSpinBar::PanelSpinBar() : m_lineDesActionId(ActionMgr::getInstance()->genId()) {}

PanelSpinBar* PanelSpinBar::getInstance() {
    static LivePtr<PanelSpinBar> instance;
    if (!instance) instance = new PanelSpinBar;  // its scene owns it
    return instance.get();
}

// What is on no screen right now belongs to nobody else.
PanelSpinBar::~PanelSpinBar() {
    // The tables are loaded without a parent, and adjustPopupLayer() can move the button out of
    // the bar. Those that have a parent now are left to it, which avoids destroying them twice.
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_BtnDoubleSpecialA.get(), m_payTable.get(), m_dailyPayTable.get()}) {
        if (window && !window->getParent()) delete window;
    }
}

bool PanelSpinBar::initialize() {
    // m_PanelFunction is bound from the layout, so it doubles as the sign that the bar has been
    // loaded.
    if (m_PanelFunction) return true;
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::LEVLUP_UPDATE_BET_INFO, this,
                                               &PanelSpinBar::onLevelUpdateBetInfo);
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/PanelSpinBar.xml", this);
}

bool PanelSpinBar::postAttachedFromXml() {
    bind(m_PanelFunction, "m_PanelFunction");
    bind(m_BtnStartNewGame, "m_BtnStartNewGame");
    bind(m_LblLine, "m_PanelFunction/m_Panel4/m_LblLine");
    bind(m_BtnLine, "m_PanelFunction/m_BtnLine");
    bind(m_PanelBet, "m_PanelFunction/m_PanelBet");
    bind(m_LblBet, "m_PanelFunction/m_PanelBet/m_LblBet");
    bind(m_BtnBet, "m_PanelFunction/m_BtnBet");
    bind(m_BtnMaxLine, "m_PanelFunction/m_BtnMaxLine");
    bind(m_LblTotalBet, "m_PanelFunction/m_Panel1/m_LblTotalBet");
    bind(m_LblWin, "m_PanelFunction/m_Panel1/m_LblWin");
    bind(m_LabWinTitle, "m_PanelFunction/m_Panel1/m_LabWinTitle");
    bind(m_BtnSpinStop, "m_PanelFunction/m_BtnSpinStop");
    bind(m_BtnSpinStart, "m_PanelFunction/m_BtnSpinStart");
    bind(m_BtnPvpMaxBet, "m_PanelFunction/m_BtnPvpMaxBet");
    bind(m_PanelPvpSign, "m_PanelFunction/m_PanelPvpSign");
    bind(m_BtnPayTable, "m_PanelFunction/m_BtnPayTable");
    bind(m_PanelBoostMainNew, "m_PanelFunction/m_PanelBoostMainNew");
    bind(m_BtnHelp, "m_PanelFunction/m_BtnHelp");
    bind(m_PicLineDes, "m_PanelFunction/m_PicLineDes");
    // The button goes through a local, because the member is a LivePtr and bind() fills a raw
    // pointer.
    ButtonDsa* doubleSpecialA = nullptr;
    bind(doubleSpecialA, "m_PanelFunction/m_BtnDoubleSpecialA");
    m_BtnDoubleSpecialA = doubleSpecialA;

    auto* sounds = SoundMgr::getInstance();
    // The start button sounds as soon as it is touched, the other four when the click is complete.
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_TOUCHED, m_BtnSpinStart, SoundConfig::SFX_CLICK_SPIN);
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, m_BtnSpinStop, SoundConfig::SFX_BTN_STOP);
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, m_BtnLine, SoundConfig::SFX_CLICK_LINE);
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, m_BtnBet, SoundConfig::SFX_CLICK_BET);
    sounds->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, m_BtnMaxLine, SoundConfig::SFX_BTN_MAX_LINE);

    onClick(m_BtnSpinStart, &PanelSpinBar::onSpinStart);
    // raise<> sends the named event straight on, so buttons that need nothing else have no handler
    // of their own.
    onClick(m_BtnSpinStop, &PanelSpinBar::raise<&PanelSpinBarEvent::REQUEST_STOP>);
    onClick(m_BtnLine, &PanelSpinBar::raise<&PanelSpinBarEvent::LINE_BTN_CLICK>);
    onClick(m_BtnBet, &PanelSpinBar::onBet);
    onClick(m_BtnMaxLine, &PanelSpinBar::raise<&PanelSpinBarEvent::REQUEST_MAX_SPIN>);
    onClick(m_BtnPvpMaxBet, &PanelSpinBar::raise<&PanelSpinBarEvent::REQUEST_PVP_SPIN>);
    onClick(m_BtnDoubleSpecialA.get(), &PanelSpinBar::raise<&PanelSpinBarEvent::REQUEST_DOUBLE_SPECIAL_A>);
    onClick(m_BtnStartNewGame, &PanelSpinBar::onStartNewGame);
    onClick(m_BtnPayTable, &PanelSpinBar::onPayTable);
    onClick(m_BtnHelp, &PanelSpinBar::onHelp);
    return true;
}

void PanelSpinBar::onSpinStart() {
    // Closes the level info before the request goes out, so it is not left open over a running
    // spin.
    PanelTopPalette::getInstance()->closeLevelInfo();
    raise<&PanelSpinBarEvent::REQUEST_SPIN>();
}

void PanelSpinBar::onBet() {
    MovieClipParticle::logAllMcNames();
    raise<&PanelSpinBarEvent::BET_BTN_CLICK>();
}

void PanelSpinBar::onStartNewGame() { HandlerPvp::getInstance()->leavePvpRoom(true); }

void PanelSpinBar::onPayTable() {
    // Leaves before the sound, so in a PvP room the button does nothing at all.
    if (HandlerPvp::getInstance()->isInPvpRoom()) return;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CLICK_PAYTABLE);
    const int themeId = HandlerTheme::getInstance()->getCurrThemeId();
    // The daily PvP room is checked before the theme: its own table opens there even when one of
    // the two themes below is being played.
    if (HandlerDailyPvp::getInstance()->isInDailyPvpRoom()) {
        showPayTable(m_dailyPayTable, "ui/huds/1280x720/daily_pvp_paytable.xml");
    } else if (themeId == GameDefine::THEME_NEW_MEOWING || themeId == GameDefine::THEME_ZEUS) {
        // These two themes get no table from the bar; a listener to this event has to show theirs.
        raise<&PanelSpinBarEvent::PAYTABLE_BTN_CLICKED>();
    } else {
        showPayTable(m_payTable, "ui/huds/1280x720/pay_table.xml");
    }
}

void PanelSpinBar::onHelp() { MsgBoxDailyPvpIntroduction::getInstance()->show(); }

void PanelSpinBar::setBetInfo(const BET_INFO_tag& info) {
    // Stored before the event goes out, so anything that checks the lightning during the dispatch
    // compares the new bet.
    m_betInfo = info;
    showBetInfo(info);
    dispatchEvent(PanelSpinBarEvent(PanelSpinBarEvent::UPDATE_BET, info.bet));
}

// Changes the labels alone. The stored bet stays and no event goes out, so the lightning still
// follows the last setBetInfo().
void PanelSpinBar::setInfo(const BET_INFO_tag& info) { showBetInfo(info); }

void PanelSpinBar::showBetInfo(const BET_INFO_tag& info) {
    if (m_LblBet) m_LblBet->setText(formatBet(info.bet));
    if (m_LblTotalBet) m_LblTotalBet->setText(formatBet(info.totalBet));
    if (m_LblLine) m_LblLine->setInt(info.lines);
}

Point PanelSpinBar::getLblWinScreenPos() const {
    // Without a win label the centre of the bar serves, so callers get a usable point in either
    // case.
    return m_LblWin ? m_LblWin->getScreenPositionCenter() : getScreenPositionCenter();
}

void PanelSpinBar::adjustPopupLayer(IWindow* layer) {
    const Size& screen = UiSystem::getInstance()->getDeviceScreenSize();  // taller on a narrow screen
    // Centres the bar and sets it on the lower edge: on a screen 960 high, a bar 100 high gets y =
    // 860.
    setPosition((screen.width - getSize().width) / 2, screen.height - getSize().height);
    if (m_BtnDoubleSpecialA && layer) CoordinateUtil::shiftLayer(m_BtnDoubleSpecialA.get(), layer);
    if (m_PanelBoostMainNew) m_PanelBoostMainNew->adjustBoostLayer(layer);
    // Comes after setPosition(), so the lightning is bound to the bet panel at its new place.
    if (m_betLightning) m_betLightning->bindToWindow(m_PanelBet);
}

// --- The hint beside the line button

void PanelSpinBar::showLineDes() {
    auto* settings = GameSettingMgr::getInstance();
    const int shows = settings->getInt(GameSettingMgrEvent::SETTING_SHOW_99_LINE_DES);
    // The stored count starts the hint at 0 and 1, and a count of 2 ends it for good.
    if (shows >= MAX_LINE_DES_SHOWS || !m_PicLineDes) return;
    // Stops a hint that is still running; two sequences would otherwise change the same alpha at
    // once.
    removeLineDes();
    m_PicLineDes->setVisible(true);
    // Visible but fully transparent, so the hint can't be seen during the first delay and the fade
    // starts from nothing.
    m_PicLineDes->setAlpha(0);
    // The steps run one after another: 3 to wait, 2 to fade in, 5 to stay and 2 to fade out, 12 in
    // all.
    auto* hint = new ActionSequeue(m_lineDesActionId);
    hint->addAction(new ActionDelay(3));
    hint->addAction(new ActionCallback(this, &PanelSpinBar::onLineDesBegin));
    hint->addAction(new ActionAlphaTo(m_PicLineDes, 0, 1, 2));
    hint->addAction(new ActionDelay(5));
    hint->addAction(new ActionAlphaTo(m_PicLineDes, 1, 0, 2));
    hint->addAction(new ActionCallback(this, &PanelSpinBar::onLineDesEnd));
    ActionMgr::getInstance()->runAction(hint, true);
    // Counted at the start, so a hint that is removed early has used up one of its showings.
    settings->setInt(GameSettingMgrEvent::SETTING_SHOW_99_LINE_DES, shows + 1);
}

void PanelSpinBar::removeLineDes() {
    // The sequence goes first, so none of its steps can touch the picture after it is hidden.
    ActionMgr::getInstance()->removeActionById(m_lineDesActionId);
    if (m_PicLineDes) m_PicLineDes->setVisible(false);
}

// --- The lightning around a bet that brings special wilds

void PanelSpinBar::addBetLightningMc() {
    // The clip is kept while the bet stays high, so repeated updates neither restart it nor stack
    // a second one.
    if (m_betLightning) return;
    m_betLightning = MovieClipParticle::create("movie_clips/wildspecial_3.xml");
    if (!m_betLightning) return;
    // Additive blending brightens what lies beneath, and black parts of the clip leave no trace.
    m_betLightning->setBlendFunc(BLEND_ADDITIVE);
    m_betLightning->bindToWindow(m_PanelBet);
    m_betLightning->play(0, true);
}

void PanelSpinBar::romoveBetLightningMc() {
    // Unbound before the pointer is dropped, as the bar has no other way to reach the clip. The
    // null lets addBetLightningMc() create a new one.
    if (m_betLightning) m_betLightning->bindToWindow(nullptr);
    m_betLightning = nullptr;
}

bool PanelSpinBar::isAddBetLightAct() const {
    const auto* theme = HandlerTheme::getInstance();
    // The limit itself counts: with a base bet of 1000, a bet of 1000 already lights up. The coins
    // are looked up by the stored index, whatever the labels show.
    return theme->getBetCoins(m_betInfo.betIndex) >= theme->getSpecialWildBaseBet();
}

void PanelSpinBar::onLevelUpdateBetInfo(IEvent& /*event*/) {
    const auto* theme = HandlerLobby::getInstance()->getThemeAppendInfo(HandlerTheme::getInstance()->getCurrThemeId());
    // Themes without the special wild badge are left alone here: the lightning is neither added
    // nor removed.
    if (!theme || theme->appendType != BADGE_SPECIAL_WILD) return;
    isAddBetLightAct() ? addBetLightningMc() : romoveBetLightningMc();
}
