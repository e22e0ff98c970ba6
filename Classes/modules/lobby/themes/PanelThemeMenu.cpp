/*
 * Lays the themes out as pages of cards and keeps those cards up to date. The layout supplies one
 * card as a template and two markers for the spacing; initGameLevel then fills the grid from
 * HandlerLobby's list, creating cards when they run short and using old ones again. Events from
 * the other handlers either rebuild the grid or refresh the cards concerned, which fetch their own
 * data. A click leads to a choice of theme, a Facebook prompt, a gem offer or the unlock
 * condition, depending on the theme's lock.
 */
#include "modules/lobby/themes/PanelThemeMenu.h"

#include <algorithm>

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"
#include "modules/lobby/themes/CashUnlockThemeATL.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/PanelLobbyIcon.h"
#include "modules/lobby/tournaments/PanelTournamentMenu.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "particles/Effect.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelThemeMenu, PanelParser>("PanelThemeMenu");

PanelThemeMenu::~PanelThemeMenu() {
    // The light was started by hand in setSelectedSprite, so it has to be stopped by hand before
    // it goes.
    if (m_selectionLight) leaveByHand(*m_selectionLight);
    delete m_PanelLobbyIcon;
}

bool PanelThemeMenu::postAttachedFromXml() {
    Panel *right = nullptr, *below = nullptr;
    if (!bind(m_Container, "m_Container") || !bind(m_PanelLobbyIcon, "m_Container/m_PanelLobbyIcon") ||
        !bind(right, "m_Container/m_PanelCoordH") || !bind(below, "m_Container/m_PanelCoordV")) {
        return false;
    }
    m_origin = m_PanelLobbyIcon->getPosition();
    // The markers stand one column to the right and one row below the first card. With the card at
    // x 40 and the right marker at x 240, the column step is 200.
    m_step = {right->getPosition().x - m_origin.x, below->getPosition().y - m_origin.y};
    // The markers have done their work once the steps are measured. They have to go, or they would
    // stay in the container among the cards.
    m_Container->removeChild(right, true);
    m_Container->removeChild(below, true);
    // The template leaves the container without being destroyed: createIcon clones it for as long
    // as the menu lives, and the destructor deletes it.
    m_Container->removeChild(m_PanelLobbyIcon, false);
    if (bind(m_PanelTournamentMenu, "m_PanelTournamentMenu")) {
        CoordinateUtil::shiftLayer(m_PanelTournamentMenu, m_Container);
    }
    // Must exist before initGameLevel runs, since setSelectedSprite does nothing without a light
    // and the first selection would be lost.
    m_selectionLight = LobbyThemeParticle::create();
    bindPages();
    listen();
    initGameLevel();
    return true;
}

void PanelThemeMenu::listen() {
    auto* lobby = HandlerLobby::getInstance();
    // A new list can change the number and order of places, so it needs the full layout. The
    // events registered below leave the places as they are and only refresh cards.
    lobby->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &PanelThemeMenu::initGameLevel);
    for (auto& id : {HandlerLobbyEvent::UPDATE_THEME_ENTER_INFO, HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE,
                     HandlerLobbyEvent::UPDATE_SPECIFIC_THEME_INFO}) {
        lobby->registerEvent(id, this, &PanelThemeMenu::onThemeInfo);
    }
    using Event = HandlerEventsModuleEvent;
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(Event::UPDATE_ALL_THEME_MULTI_EXP_EVNETS_STATE, this, &PanelThemeMenu::updateAllThemeInfo);
    events->registerEvent(Event::RET_EVENT_DETAIL_INFO, this, &PanelThemeMenu::updateAllThemeInfo);
    events->registerEvent(Event::COUNT_DOWN_NOTICE, this, &PanelThemeMenu::onEventCountDown);
    events->registerEvent(Event::REQUEST_ENTER_THEME, this, &PanelThemeMenu::onRequestEnterTheme);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED, this,
                                              &PanelThemeMenu::updateAllThemeInfo);
    HandlerJackpot::getInstance()->registerEvent(HandlerJackpotEvent::UPDATE_THEME_JACKPOT_LIST, this,
                                                 &PanelThemeMenu::onJackpots);
    PreLoadingMgr::getInstance()->registerEvent(PreLoadingMgrEvent::LOADING_PROGRESS, this,
                                                &PanelThemeMenu::onLoadingProgress);
    auto* mise = HandlerMise::getInstance();
    mise->registerEvent(HandlerMiseEvent::UPDATE_UNLOCK_INFO, this, &PanelThemeMenu::onUnlockInfo);
    mise->registerEvent(HandlerMiseEvent::RESET_GAME, this, &PanelThemeMenu::onResetGame);
}

// --- The grid

void PanelThemeMenu::initGameLevel() {
    const auto& themes = HandlerLobby::getInstance()->getAllThemeInfo();
    const int count = static_cast<int>(themes.size());
    // Runs to count inclusive, for one place more than there are themes. The order matters too:
    // createIcon appends, so getIcon may ask for at most one index past the end.
    for (int i = 0; i <= count; ++i) {
        PanelLobbyIcon* icon = getIcon(i);
        const int lobbyThemeId = i < count ? themes[i].lobbyThemeId : 0;  // the last one is what is still to come
        icon->setId(formatText("theme%d", lobbyThemeId));
        icon->setVisible(true);
        icon->setThemeIconInfo(lobbyThemeId);
    }
    // Cards left over from a longer list are hidden and kept for the next one. They still hold
    // their old ids, which is why the searches below check isVisible().
    for (size_t i = count + 1; i < m_icons.size(); ++i) m_icons[i]->setVisible(false);
    // Rounds up for count + 1 places. If a page held 8 icons, 7 themes would need (7 + 8) / 8 = 1
    // page and 8 themes 2, the second for the coming-soon card alone.
    const int pages = FIRST_PAGE + (count + ICONS_A_PAGE) / ICONS_A_PAGE;
    m_Container->setContentSize(getSize().width * static_cast<float>(pages), getSize().height);
    m_Container->setPageSize(getSize().width, getSize().height);
    m_Container->setScrollState(ScrollContainer::SCROLL_STATE_VERTICAL, false);
    // Clearing comes first because setSelectedTheme changes nothing when it finds no card, and the
    // light would then stay on the old one.
    setSelectedSprite(nullptr);  // it was the last player's
    setSelectedTheme(HandlerLobby::getInstance()->getLastEnterThemeId());
    m_Container->setNormalShowPageX(FIRST_PAGE);
    onScrollStop();
}

// With 4 columns and 8 icons a page, index 13 lands on the second theme page, in column 13 % 4 = 1
// and row 13 / 4 % 2 = 1. This needs ICONS_A_PAGE to be a multiple of COLUMNS.
Point PanelThemeMenu::getIconPlace(int index) const {
    const int page = FIRST_PAGE + index / ICONS_A_PAGE;
    const int row = index / COLUMNS % (ICONS_A_PAGE / COLUMNS);
    return {getSize().width * static_cast<float>(page) + m_origin.x + m_step.x * static_cast<float>(index % COLUMNS),
            m_origin.y + m_step.y * static_cast<float>(row)};
}

PanelLobbyIcon* PanelThemeMenu::getIcon(int index) {
    return index < static_cast<int>(m_icons.size()) ? m_icons[index] : createIcon(index);
}

PanelLobbyIcon* PanelThemeMenu::createIcon(int index) {
    PanelLobbyIcon* icon = m_PanelLobbyIcon->clone();
    // The position depends on the index alone, so a card never has to move when it gets another
    // theme.
    icon->setPosition(getIconPlace(index));
    icon->registerEvent(PanelLobbyIconEvent::ICON_CLICKED, this, &PanelThemeMenu::onIconClicked);
    m_Container->addChild(icon);
    m_icons.push_back(icon);
    return icon;
}

// A shortcut has the same theme id as the ordinary card, so it is passed over; otherwise the
// result would depend on which of them comes first.
PanelLobbyIcon* PanelThemeMenu::findLobbyIcon(int themeId) const {
    const auto found = std::find_if(m_icons.begin(), m_icons.end(), [&](const PanelLobbyIcon* icon) {
        return icon->isVisible() && icon->getThemeId() == themeId && !icon->isShortcut();
    });
    return found == m_icons.end() ? nullptr : *found;
}

// Searches by place, so it can find a shortcut: 12000 gives the shortcut of theme 12, and 0 the
// coming-soon card.
PanelLobbyIcon* PanelThemeMenu::findLobbyIconFromShowThemeId(int lobbyThemeId) const {
    const auto found = std::find_if(m_icons.begin(), m_icons.end(), [&](const PanelLobbyIcon* icon) {
        return icon->isVisible() && icon->getShowLobbyThemeId() == lobbyThemeId;
    });
    return found == m_icons.end() ? nullptr : *found;
}

void PanelThemeMenu::setSelectedTheme(int themeId) {
    if (themeId <= 0) return;  // a new player comes from no theme
    if (PanelLobbyIcon* icon = findLobbyIcon(themeId)) setSelectedSprite(icon);
}

// Its light shines out from under the neighbours.
void PanelThemeMenu::setSelectedSprite(PanelLobbyIcon* icon) {
    // Choosing the same card again must not take the light off and restart it.
    if (!m_selectionLight || icon == m_selectedIcon) return;
    if (m_selectedIcon) m_selectedIcon->removeNode(m_selectionLight.get());
    m_selectedIcon = icon;
    if (!icon) return;
    // Taken out without being destroyed and put back at 0, which changes the drawing order only.
    // Its index in m_icons, and so its place in the grid, stays the same.
    m_Container->removeChild(icon, false);
    m_Container->addChild(icon, 0);
    icon->addNode(m_selectionLight.get(),
                  NODE_LAYER_FLAG_BACK | NODE_LAYER_UPDATE_POSITION | NODE_LAYER_LISTEN_UPDATE | NODE_LAYER_ZERO_DT);
    enterByHand(*m_selectionLight);
}

// --- What the player does

void PanelThemeMenu::onIconClicked(IEvent& event) {
    // All cards share this handler, so the sender tells which one was pressed.
    auto* icon = static_cast<PanelLobbyIcon*>(event.getEventDispatcher());
    const int themeId = icon->getThemeId();
    auto* lobby = HandlerLobby::getInstance();
    // The coming-soon card has theme id 0 and ends here, as does a theme that has left the list.
    const auto* theme = themeId > 0 ? lobby->findThemeInfo(themeId, false) : nullptr;
    if (!theme) return;
    const auto* price = lobby->getUnlockThemeCashInfo(themeId);
    // The order decides: an open theme is entered whatever its lock type, a Facebook lock goes
    // before any gem price, and only a theme with neither way in slides out its level condition.
    if (lobby->isUnlocked(themeId)) {
        chooseTheme(themeId);
    } else if (theme->lockType == HandlerLobby::LOCKED_BY_FACEBOOK) {
        auto* box = MsgBoxUnlockMiniGame::getInstance();
        box->setupUi(themeId);
        box->show();
    } else if (price && price->isUnlockable) {
        askForGems(themeId);
    } else {
        icon->showUnlockCase(true);
    }
}

void PanelThemeMenu::chooseTheme(int themeId) {
    // Moves the light if the theme has a visible card. The event below goes out in either case,
    // since a request from the events module may name a theme without one.
    setSelectedTheme(themeId);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SELECT_THEME);
    dispatchEvent(PanelThemeMenuEvent(themeId));
}

void PanelThemeMenu::askForGems(int themeId) {
    // One offer at a time: further clicks do nothing until the running time line ends or is
    // skipped.
    if (m_cashUnlock) return;
    const auto* lobby = HandlerLobby::getInstance();
    const auto* price = lobby->getUnlockThemeCashInfo(themeId);
    // Both the price and the theme are used without a test, so the caller must have made sure of
    // them, as onIconClicked does.
    TimeLine* unlock = CashUnlockThemeATL::createATL(
        {themeId, price->gemPrice, lobby->findThemeInfo(themeId, false)->levelLimit, price->isUnlockable},
        "CashUnlockThemeATL");
    // Skipping has to release m_cashUnlock just as the normal end does, or no later offer could
    // open. Both are registered before the time line is added, so neither can be missed.
    unlock->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelThemeMenu::onUnlockEnded);
    unlock->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelThemeMenu::onUnlockEnded);
    m_cashUnlock = unlock;
    RootTimeLine::getInstance()->addSubTimeLine(unlock);
}

void PanelThemeMenu::onUnlockEnded() { m_cashUnlock = nullptr; }

void PanelThemeMenu::onResetGame() {
    // On a reset the offer is removed from the root as well, so it doesn't stay open over the
    // restarted game.
    if (TimeLine* unlock = m_cashUnlock.get()) RootTimeLine::getInstance()->removeSubTimeLine(unlock);
    m_cashUnlock = nullptr;
}

// --- What others report

template <class Call>
void PanelThemeMenu::forIconsOf(int themeId, Call call) const {
    // Calls for the ordinary card and the shortcut alike. The test for an id above 0 keeps an
    // event without a theme from matching the coming-soon card, whose id is 0 too.
    for (PanelLobbyIcon* icon : m_icons) {
        if (themeId > 0 && icon->getThemeId() == themeId) call(icon);
    }
}

void PanelThemeMenu::onThemeInfo(HandlerLobbyEvent& event) {
    // Each card is set up again with its own place id, so a shortcut remains a shortcut.
    forIconsOf(event.themeId, [](PanelLobbyIcon* icon) { icon->setThemeIconInfo(icon->getShowLobbyThemeId()); });
}

void PanelThemeMenu::updateAllThemeInfo() {
    for (PanelLobbyIcon* icon : m_icons) {
        // Hidden cards are leftovers, and the coming-soon card has no theme data to refresh.
        if (icon->isVisible() && icon->getShowLobbyThemeId() > 0) icon->setThemeIconInfo(icon->getShowLobbyThemeId());
    }
}

void PanelThemeMenu::onUnlockInfo() {
    for (PanelLobbyIcon* icon : m_icons) {
        if (icon->getThemeId() > 0) icon->updateJackpotVisibility();
    }
}

void PanelThemeMenu::onJackpots() {
    // Cards without a pool can be included, because countUpJackpot falls back to setting the plain
    // text.
    for (PanelLobbyIcon* icon : m_icons) icon->countUpJackpot();
}

void PanelThemeMenu::onEventCountDown() {
    for (PanelLobbyIcon* icon : m_icons) {
        if (icon->isShortcut() && icon->getThemeId() > 0) icon->updateEventCountDown();
    }
}

void PanelThemeMenu::onRequestEnterTheme(HandlerEventsModuleEvent& event) {
    if (event.themeId > 0) chooseTheme(event.themeId);
}

void PanelThemeMenu::onLoadingProgress(PreLoadingMgrEvent& event) {
    // Progress flagged as daily leaves the cards alone.
    if (!event.daily) setThemeDownloadingProgress(event.themeId, event.progress);
}

void PanelThemeMenu::setThemeDownloadingProgress(int themeId, float progress) {
    forIconsOf(themeId, [progress](PanelLobbyIcon* icon) { icon->setLoadingProgress(progress); });
}
