/*
 * Runs the bar at the top of the screen, with the player's coins, gems, star rank and experience,
 * and the buttons to the shop, news, events and settings. initialize attaches the layout;
 * postAttachedFromXml binds the widgets, detaches the panels that move beside the bar, registers
 * with the handlers and pulls the first values. From then on events of the handlers call the
 * update methods, which read the current state back from the handlers, while the buttons open
 * other panels or toggle the detached ones.
 */
#include "modules/top_bar/PanelTopPalette.h"

#include <algorithm>

#include "modules/boost/HandlerBuff.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/game_events/PanelSpecialEvents.h"
#include "modules/game_setting/PanelGameSetting.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/effects/CoinParticle.h"
#include "modules/in_game/effects/LineLinkerParticle.h"
#include "modules/in_game/effects/MegaBigWinParticle.h"
#include "modules/in_game/effects/SuperBigWinParticle.h"
#include "modules/in_game/GameGateway.h"
#include "modules/jackpot/PanelJackpot.h"
#include "modules/lobby/HandlerNews.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "modules/star/HandlerStar.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelLevelInfo.h"
#include "modules/top_bar/PictureCoin.h"
#include "modules/top_bar/ProgressBarExp.h"
#include "modules/top_bar/TopPaletteParts.h"
#include "particles/OutlineParticle.h"
#include "platform/LogUtil.h"
#include "timeline/TimeLine.h"
#include "ui/ActionMgr.h"
#include "ui/controls/Button.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

using namespace top_palette;

static const bool registered = registerWindow<PanelTopPalette, PanelParser>("PanelTopPalette");

const uint32_t PanelTopPalette::EVENT_SHINE_ACT = ActionMgr::getInstance()->genId();

PanelTopPalette* PanelTopPalette::getInstance() {
    // LivePtr turns null when the bar is destroyed, so the next call makes a new one.
    static LivePtr<PanelTopPalette> bar;
    if (!bar) bar = new PanelTopPalette;
    return bar.get();
}

PanelTopPalette::~PanelTopPalette() {
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_PanelLevelInfo.get(), m_PanelInsurance.get(), m_PanelJockpot.get(),
                                         m_PaneJackpotBBS.get(), m_PanelMetGame.get()}) {
        // A detached panel that has a parent belongs to that parent; one without has no other
        // owner. Those already destroyed are null here.
        if (window && !window->getParent()) delete window;
    }
}

bool PanelTopPalette::initialize() {
    // The layout is attached once; later calls return at once.
    if (m_isInited) return true;
    m_isInited = true;
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/title_bar.xml", this);
}

bool PanelTopPalette::postAttachedFromXml() {
    addExcludeSubWndId("m_BtnExp");  // it has a sound of its own
    SoundPanel::postAttachedFromXml();
    bind(m_PanelGoldLineL, "m_PanelContent/m_PanelGoldLineL");
    bind(m_PanelGoldLineR, "m_PanelContent/m_PanelGoldLineR");
    bindCoins();
    bindExp();
    bindButtons();
    bindDetachedPanels();
    // Registered after everything is bound, since the events write to the widgets.
    listen();

    // The handlers may hold their data already, and no event would repeat it.
    onRoleInitialized();
    setEventsNum();
    onBuffUpdate();
    return true;
}

void PanelTopPalette::bindCoins() {
    const std::string coins = "m_PanelContent/m_PanelCoins/";
    bind(m_PicGrowing, coins + "m_PicGrowing");
    bind(m_PicCoin, coins + "m_PicCoin");
    bind(m_LblCoins, coins + "m_LblCoins");
    bind(m_BtnInsurance, coins + "m_BtnInsurance");
    bind(m_LbGrowActCoins, coins + "m_LbGrowActCoins");
    bind(m_LaGrowTotalCoins, coins + "m_LaGrowTotalCoins");
    bind(m_LblCash, coins + "m_LblCash");
    bind(m_PanelCountDown, coins + "m_PanelCountDown");
    bind(m_LbCountDown, coins + "m_PanelCountDown/m_LbCountDown");
    bind(m_PicStar, coins + "m_BtnStar/m_PicStar");
    // All three lead to the coin page of the shop.
    for (const char* id : {"m_BtnStar", "m_BtnRecharge", "m_BtnClickArea"}) {
        Button* button = nullptr;
        bind(button, coins + id);
        onClick(button, &PanelTopPalette::onRechargeCoins);
    }
    Button* gems = nullptr;
    // Lies inside the click area, but leads to the page for gems.
    bind(gems, coins + "m_BtnClickArea/m_BtnGem");
    onClick(gems, &PanelTopPalette::onRechargeCash);
    onClick(m_BtnInsurance, &PanelTopPalette::onInsurance);
    // Hidden at first, so that the bar shows no insurance or countdown before one runs.
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_BtnInsurance, m_LbGrowActCoins, m_LaGrowTotalCoins, m_PanelCountDown}) {
        show(window, false);
    }
}

void PanelTopPalette::bindExp() {
    const std::string exp = "m_PanelContent/m_BtnExp/";
    Button* button = nullptr;
    bind(button, "m_PanelContent/m_BtnExp");
    onClick(button, &PanelTopPalette::onExp);
    bind(m_ExpProgressBar, exp + "m_ExpProgressBar");
    bind(m_PanelBuffProgress, exp + "m_PanelBuffProgress");
    bind(m_ProgressBarHExpWhenBuff, exp + "m_PanelBuffProgress/m_ProgressBarHExpWhenBuff");
    bind(m_PanelBuffBorder, exp + "m_PanelBuffProgress/m_PanelBuffBorder");
    bind(m_PanelEffectLayer, exp + "m_PanelEffectLayer");
    bind(m_LblExp, exp + "m_LblExp");
    bind(m_LblBuff, exp + "m_LblBuff");
    bind(m_LblExpWhenBuff, exp + "m_LblExpWhenBuff");
    bind(m_Panel_ExpCover, exp + "m_Panel_ExpCover");
    bind(m_LblLevel, exp + "m_PicLevel/m_LblLevel");
}

void PanelTopPalette::bindButtons() {
    const std::string buttons = "m_PanelContent/m_PanelSetting/";
    bind(m_BtnLobby, buttons + "m_BtnLobby");
    bind(m_BtnNew, buttons + "m_BtnNew");
    bind(m_BtnMall, buttons + "m_BtnMall");
    bind(m_BtnEvents, buttons + "m_BtnEvents");
    bind(m_BtnSetting, buttons + "m_BtnSetting");
    bind(m_PicNewsRed, buttons + "m_BtnNew/m_PicNewsRed");
    bind(m_PicEventRed, buttons + "m_BtnEvents/m_PicEventRed");
    bind(m_PicEventLogo, buttons + "m_BtnEvents/m_PicEventLogo");
    onClick(m_BtnLobby, &PanelTopPalette::onLobby);
    onClick(m_BtnNew, &PanelTopPalette::onNew);
    onClick(m_BtnMall, &PanelTopPalette::onMall);
    onClick(m_BtnEvents, &PanelTopPalette::onEvents);
    onClick(m_BtnSetting, &PanelTopPalette::onSetting);
}

// They lie below the bar and move beside it, so they are no part of it.
void PanelTopPalette::bindDetachedPanels() {
    // member.get() mainly supplies the type for bind, and a missing window leaves the member as it
    // was. removeChild gets false to keep the window alive. The member doesn't own what it points
    // to, so the destructor has to clean up.
    const auto detach = [this](auto& member, const char* id) {
        auto* window = member.get();
        if (!bind(window, id)) return;
        removeChild(window, false);
        member = window;
    };
    detach(m_PanelLevelInfo, "m_PanelLevelInfo");
    detach(m_PanelInsurance, "m_PanelInsurance");
    detach(m_PanelJockpot, "m_PanelJockpot");
    detach(m_PaneJackpotBBS, "m_PaneJackpotBBS");
    detach(m_PanelMetGame, "m_PanelMetGame");
    // May call back into this bar, whose coin widgets bindCoins has bound by then.
    if (m_PanelInsurance) m_PanelInsurance->initInsurance();
    if (m_PanelJockpot) {
        m_PanelJockpot->setJackpotValue();
        m_PanelJockpot->registerEvent(PanelJackpotEvent::JACKPOT_BBS_BTN_CLICKED, this, &PanelTopPalette::onJackpotBBS);
    }
}

void PanelTopPalette::listen() {
    using Bar = PanelTopPalette;
    auto* role = HandlerRole::getInstance();
    role->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &Bar::onRoleInitialized);
    // onRoleInfoUpdate reads coins and gems from HandlerRole, not from the event, so it can serve
    // both events.
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_UPDATE, this, &Bar::onRoleInfoUpdate);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_COINS_UPDATE, this, &Bar::onRoleInfoUpdate);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_EXP_UPDATE, this, &Bar::onExpUpdate);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED, this, &Bar::onExpUpdate);
    role->registerEvent(HandlerRoleEvent::RESET_ROLEINFO, this, &Bar::onRoleReset);
    HandlerStar::getInstance()->registerEvent(HandlerStarEvent::STAR_RANK_UPDATE, this, &Bar::setStarRank);
    HandlerBuff::getInstance()->registerEvent(HandlerBuffEvent::DOUBLE_BUFF_UPDATE, this, &Bar::onBuffUpdate);
    HandlerBuff::getInstance()->registerEvent(HandlerBuffEvent::RESET, this, &Bar::onBuffUpdate);
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO, this, &Bar::setEventsNum);
    // setEventsNum can start the shine; this one ends it once all events are over.
    events->registerEvent(HandlerEventsModuleEvent::EVENT_STATE_CHANGED, this, &Bar::onEventStateChanged);
    HandlerNews::getInstance()->registerEvent(HandlerNewsEvent::NEWS_UPDATE, this, &Bar::updateNews);
}

// The two gold lines share one switch, and so do events and news.
void PanelTopPalette::showComponents(bool lobby, bool setting, bool goldLines, bool eventsAndNews, bool mall) {
    show(m_BtnLobby, lobby);
    show(m_BtnSetting, setting);
    show(m_PanelGoldLineL, goldLines);
    show(m_PanelGoldLineR, goldLines);
    show(m_BtnEvents, eventsAndNews);
    show(m_BtnNew, eventsAndNews);
    show(m_BtnMall, mall);
}

void PanelTopPalette::setLobbyVisible(bool visible) {
    // The lobby and news buttons take turns, so a call after showComponents overrides its choice
    // for both.
    show(m_BtnLobby, visible);
    show(m_BtnNew, !visible);
}

// --- What the player has

void PanelTopPalette::onRoleInitialized() {
    onRoleInfoUpdate();
    updateLevelInfo(true);
    setStarRank();
    updateNews();
    // updateNews has shown the count known so far; NEWS_UPDATE calls it again.
    HandlerNews::getInstance()->queryNewsInfo();
}

void PanelTopPalette::onRoleInfoUpdate() {
    updateCoins();
    updateCash();
}

void PanelTopPalette::updateCoins() {
    // The balance may fall while coins are still held back.
    const int64_t coins = std::max<int64_t>(HandlerRole::getInstance()->getCoinsForDisplay(), 0);
    setText(m_LblCoins, formatCoins(coins));
    // The coin hints only on a rise: 300 to 500 does it, 500 to 300 doesn't.
    if (coins > m_shownCoins && m_PicCoin) m_PicCoin->hint();
    // Kept on a fall too, so that the next rise is measured from what the label shows.
    m_shownCoins = coins;
}

void PanelTopPalette::updateCash() {
    setText(m_LblCash, CoinsUtil::formatMoney(HandlerRole::getInstance()->getCash(), 0, 2, 0, true, false, 2));
}

void PanelTopPalette::setStarRank() {
    const int rank = HandlerStar::getInstance()->getStarRank();
    // A rank outside 1 to 5 leaves the last picture in place.
    if (rank < 1 || rank > StarDefine::MAX_RANK || !m_PicStar) return;
    m_PicStar->setPieceInfo("slots_vip_card_small" + std::to_string(rank));
}

void PanelTopPalette::updateNews() { show(m_PicNewsRed, HandlerNews::getInstance()->getNumUnReadNews() > 0); }

Point PanelTopPalette::getPicCoinCenterPos() const {
    // Falls back on the bar itself, so that callers get a point on the screen either way.
    return m_PicCoin ? m_PicCoin->getScreenPositionCenter() : getScreenPositionCenter();
}

Point PanelTopPalette::getPicCoinScreenPos() const {
    // The target of the coin that PanelInsurance sends off.
    return m_PicCoin ? m_PicCoin->getScreenPosition() : getScreenPosition();
}

// --- The badge of the events

void PanelTopPalette::setEventsNum() {
    const auto* events = HandlerEventsModule::getInstance();
    // Events that are listed but all over don't count.
    const bool anyRuns = events->getEventsInfoNum() > 0 && !events->isAllEventEnd();
    // m_eventsShine keeps a repeated update from adding a second clip, and the flag keeps the
    // shine away after removeEventsShine, when the player has opened the events or all have ended.
    if (anyRuns && !m_eventsShine && m_isEventsShineAllowed) {
        // The clip takes the place of the logo.
        show(m_PicEventLogo, false);
        m_eventsShine = MovieClipParticle::create("movie_clips/event_2.xml");
        if (m_eventsShine) {
            m_eventsShine->bindToWindow(m_BtnEvents, EFFECT_UPDATED, EVENT_SHINE_ACT);
            m_eventsShine->play(0, true);
        }
    } else if (!anyRuns) {
        show(m_PicEventLogo, true);
    }
    // Depends on the events alone, so it can show without the shine.
    show(m_PicEventRed, anyRuns);
    if (m_BtnEvents) m_BtnEvents->setEnable(true);
}

void PanelTopPalette::onEventStateChanged() {
    // An event that ends while others still run changes nothing here.
    if (!HandlerEventsModule::getInstance()->isAllEventEnd()) return;
    removeEventsShine();
    if (m_BtnEvents) m_BtnEvents->setEnable(true);
}

void PanelTopPalette::removeEventsShine() {
    // Unbound before the pointer is dropped, or the clip would stay on the button.
    if (m_eventsShine) m_eventsShine->bindToWindow(nullptr);
    m_eventsShine = nullptr;
    // Stops setEventsNum from making a new clip.
    m_isEventsShineAllowed = false;
    show(m_PicEventRed, false);
    show(m_PicEventLogo, true);
}

// --- Buttons

void PanelTopPalette::onLobby() {
    const int sceneId = SceneMgr::getInstance()->getCurrSceneId();
    const bool isRoom = sceneId == SceneMgr::SCENE_GAME || sceneId == SceneMgr::SCENE_VIKING ||
                        sceneId == SceneMgr::SCENE_AGE_OF_STEAM || sceneId == SceneMgr::SCENE_NEW_MEOWING ||
                        sceneId == SceneMgr::SCENE_ZEUS;
    // In any other scene the button does nothing, not even a sound.
    if (!isRoom && sceneId != SceneMgr::SCENE_LOBBY) return;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BTN_RETURN_LOBBY);
    // Only asks to leave; the scene isn't changed in this method.
    if (isRoom) return GameGateway::getInstance()->requestLeaveGame();
    auto* lobby = PanelLobby::getInstance();
    const auto view = lobby->getViewState();
    // On the theme menu there is nothing to go back from. The argument tells whether the player
    // comes from the tournament menu.
    if (view != PanelLobby::VIEW_THEME_MENU) lobby->forceGoBackThemeMenu(view == PanelLobby::VIEW_TOURNAMENT_MENU);
}

void PanelTopPalette::onSetting() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BTN_SETTING);
    PanelGameSetting::getInstance()->show();
}

void PanelTopPalette::onMall() { PanelMall::getInstance()->openAllProductsPage(); }
void PanelTopPalette::onRechargeCoins() { PanelMall::getInstance()->openRechargeCoinPage(); }
void PanelTopPalette::onRechargeCash() { PanelMall::getInstance()->openRechargeCashPage(); }

void PanelTopPalette::onExp() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SLIDE_LEVEL_INFO);
    // A click during a slide is ignored by slideOut.
    if (m_PanelLevelInfo) m_PanelLevelInfo->slideOut(!m_PanelLevelInfo->isShowing());
}

void PanelTopPalette::closeLevelInfo(bool now) {
    if (!m_PanelLevelInfo) return;
    // close jumps to the hidden place; slideOut(false) glides there, and does nothing if the panel
    // is hidden already.
    now ? m_PanelLevelInfo->close() : m_PanelLevelInfo->slideOut(false);
}

void PanelTopPalette::onInsurance() {
    // The start and end notices slide by their own timers, and a click must not disturb them.
    if (!m_PanelInsurance || m_PanelInsurance->getShowActionState() != PanelInsurance::SAS_RENEWING) return;
    m_PanelInsurance->slideOut(!m_PanelInsurance->isShowing());
}

void PanelTopPalette::onEvents() {
    // Opening the events counts as having seen them, so the shine and the red mark go.
    if (m_eventsShine) removeEventsShine();
    PanelSpecialEvents::getInstance()->show();
}

void PanelTopPalette::onNew() {
    auto* log = LogUtil::getInstance();
    // Counts that keep growing from click to click point to effects that are never released. They
    // go to the debug log only.
    const std::pair<const char*, int> counts[] = {
        {"BigWinParticle", BigWinParticle::getTotalInst()},
        {"SuperBigWinParticle", SuperBigWinParticle::getTotalInst()},
        {"MegaBigWinParticle", MegaBigWinParticle::getTotalInst()},
        {"FlyCoinParticle", FlyCoinParticle::getTotalInst()},
        {"CoinParticle", CoinParticle::getTotalInst()},
        {"GeneralParticle", GeneralParticle::getTotalInst()},
        {"LineLinkerParticle", LineLinkerParticle::getTotalInst()},
        {"OutlineParticle", OutlineParticle::getTotalInst()},
        {"MovieClipParticle", MovieClipParticle::getTotalInst()},
        {"TimeLine", TimeLine::getTotalTimeLines()},
    };
    for (const auto& [name, count] : counts) log->debug("%s instance:%d", name, count);
    MovieClipParticle::logAllMcNames();
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BTN_COLLECT_GIFTS);
    HandlerNews::getInstance()->openNewsPage();
}

void PanelTopPalette::onJackpotBBS() {
    // Reached through the event that bindDetachedPanels registers, and only if m_PanelJockpot is
    // there.
    if (m_PaneJackpotBBS) m_PaneJackpotBBS->slideOut(!m_PaneJackpotBBS->isShowing());
}

void PanelTopPalette::actionJackpotHeadEffect() {
    if (m_PanelJockpot) m_PanelJockpot->playChagedHeadPicEffectAnimation();
}
