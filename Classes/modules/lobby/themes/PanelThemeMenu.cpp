#include "modules/lobby/themes/PanelThemeMenu.h"

#include <algorithm>
#include <cmath>

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"
#include "modules/lobby/themes/CashUnlockThemeATL.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/PanelLobbyIcon.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "particles/Effect.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelThemeMenu, PanelParser>("PanelThemeMenu");

PanelThemeMenu::~PanelThemeMenu() {
    if (m_selectionLight) leaveByHand(*m_selectionLight);
    delete m_PanelLobbyIcon;
}

bool PanelThemeMenu::postAttachedFromXml() {
    bind(m_BtnPre, "m_BtnPre");
    bind(m_BtnNext, "m_BtnNext");
    bind(m_PanelPageDots, "m_PanelPageDots");
    Panel *right = nullptr, *below = nullptr;
    if (!bind(m_Container, "m_Container") || !bind(m_PanelLobbyIcon, "m_Container/m_PanelLobbyIcon") ||
        !bind(right, "m_Container/m_PanelCoordH") || !bind(below, "m_Container/m_PanelCoordV")) {
        return false;
    }
    m_step = {right->getPosition().x - m_PanelLobbyIcon->getPosition().x,
              below->getPosition().y - m_PanelLobbyIcon->getPosition().y};
    m_Container->removeChild(right, true);
    m_Container->removeChild(below, true);
    m_Container->removeChild(m_PanelLobbyIcon, false);
    fitToScreen();
    m_selectionLight = LobbyThemeParticle::create();

    onClick(m_BtnPre, &PanelThemeMenu::onPrevious);
    onClick(m_BtnNext, &PanelThemeMenu::onNext);
    m_Container->registerEvent(ScrollEvent::SCROLL_ACTION_START, this, &PanelThemeMenu::onScrollStart);
    m_Container->registerEvent(ScrollEvent::SCROLL_ACTION_STOP, this, &PanelThemeMenu::onScrollStop);
    m_Container->registerEvent(ScrollEvent::SCROLL_CHANGE, this, &PanelThemeMenu::onScrollChanged);

    auto* lobby = HandlerLobby::getInstance();
    lobby->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &PanelThemeMenu::initGameLevel);
    for (auto& id : {HandlerLobbyEvent::UPDATE_THEME_ENTER_INFO, HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE,
                     HandlerLobbyEvent::UPDATE_SPECIFIC_THEME_INFO}) {
        lobby->registerEvent(id, this, &PanelThemeMenu::onThemeInfo);
    }
    using Event = HandlerEventsModuleEvent;
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(Event::UPDATE_ALL_THEME_MULTI_EXP_EVNETS_STATE, this, &PanelThemeMenu::updateAllThemeInfo);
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

    initGameLevel();
    return true;
}

// --- The grid

// A wide screen shows less than the layout's height. There the cards are smaller, so that both rows find their place
// below the top bar.
void PanelThemeMenu::fitToScreen() {
    const auto* system = UiSystem::getInstance();
    const float shownHeight = system->getDeviceScreenSize().height;
    const float hiddenHeight = std::max(system->getDesignScreenSize().height - shownHeight, 0.0f);
    const float top = getPosition().y;
    m_cardScale = std::min((shownHeight - top) / getSize().height, 1.0f);
    setPosition(getPosition().x, top + hiddenHeight / 2);  // the lobby around it is centred

    const float above = -m_Container->getPosition().y;
    const Point card = m_PanelLobbyIcon->getPosition();
    m_origin = {card.x + m_PanelLobbyIcon->getSize().width * (1 - m_cardScale) / 2,
                above + (card.y - above) * m_cardScale};
    m_step.y *= m_cardScale;
    for (IWindow* window : std::initializer_list<IWindow*>{m_BtnPre, m_BtnNext, m_PanelPageDots}) {
        window->setPosition(window->getPosition().x, window->getPosition().y * m_cardScale);
    }
}

void PanelThemeMenu::initGameLevel() {
    const auto& themes = HandlerLobby::getInstance()->getAllThemeInfo();
    const int count = static_cast<int>(themes.size());
    for (int i = 0; i <= count; ++i) {
        PanelLobbyIcon* icon = getIcon(i);
        const int lobbyThemeId = i < count ? themes[i].lobbyThemeId : 0;  // the last one is what is still to come
        icon->setId(formatText("theme%d", lobbyThemeId));
        icon->setVisible(true);
        icon->setThemeIconInfo(lobbyThemeId);
    }
    for (size_t i = count + 1; i < m_icons.size(); ++i) m_icons[i]->setVisible(false);
    m_Container->setContentSize(getSize().width * static_cast<float>(count / ICONS_A_PAGE + 1), getSize().height);
    m_Container->setPageSize(getSize().width, getSize().height);
    m_Container->setScrollState(ScrollContainer::SCROLL_STATE_VERTICAL, false);
    setSelectedTheme(HandlerLobby::getInstance()->getLastEnterThemeId());
    m_Container->setNormalShowPageX(0);
    m_lastStop = 0;
    updateBtnPagesVisibility();
}

PanelLobbyIcon* PanelThemeMenu::getIcon(int index) {
    return index < static_cast<int>(m_icons.size()) ? m_icons[index] : createIcon(index);
}

PanelLobbyIcon* PanelThemeMenu::createIcon(int index) {
    const int page = index / ICONS_A_PAGE;
    const int row = index / COLUMNS % (ICONS_A_PAGE / COLUMNS);
    PanelLobbyIcon* icon = m_PanelLobbyIcon->clone(m_cardScale);
    icon->setPosition(
        getSize().width * static_cast<float>(page) + m_origin.x + m_step.x * static_cast<float>(index % COLUMNS),
        m_origin.y + m_step.y * static_cast<float>(row));
    icon->registerEvent(PanelLobbyIconEvent::ICON_CLICKED, this, &PanelThemeMenu::onIconClicked);
    m_Container->addChild(icon);
    m_icons.push_back(icon);
    return icon;
}

PanelLobbyIcon* PanelThemeMenu::findLobbyIcon(int themeId) const {
    const auto found = std::find_if(m_icons.begin(), m_icons.end(), [&](const PanelLobbyIcon* icon) {
        return icon->isVisible() && icon->getThemeId() == themeId && !icon->isShortcut();
    });
    return found == m_icons.end() ? nullptr : *found;
}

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
    if (!m_selectionLight || icon == m_selectedIcon) return;
    if (m_selectedIcon) m_selectedIcon->removeNode(m_selectionLight.get());
    m_selectedIcon = icon;
    m_Container->removeChild(icon, false);
    m_Container->addChild(icon, 0);
    icon->addNode(m_selectionLight.get(),
                  NODE_LAYER_FLAG_BACK | NODE_LAYER_UPDATE_POSITION | NODE_LAYER_LISTEN_UPDATE | NODE_LAYER_ZERO_DT);
    enterByHand(*m_selectionLight);
}

// --- What the player does

void PanelThemeMenu::onIconClicked(IEvent& event) {
    auto* icon = static_cast<PanelLobbyIcon*>(event.getEventDispatcher());
    const int themeId = icon->getThemeId();
    auto* lobby = HandlerLobby::getInstance();
    const auto* theme = themeId > 0 ? lobby->findThemeInfo(themeId, false) : nullptr;
    if (!theme) return;
    const auto* price = lobby->getUnlockThemeCashInfo(themeId);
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
    setSelectedTheme(themeId);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SELECT_THEME);
    dispatchEvent(PanelThemeMenuEvent(themeId));
}

void PanelThemeMenu::askForGems(int themeId) {
    if (m_cashUnlock) return;
    const auto* lobby = HandlerLobby::getInstance();
    const auto* price = lobby->getUnlockThemeCashInfo(themeId);
    TimeLine* unlock = CashUnlockThemeATL::createATL(
        {themeId, price->gemPrice, lobby->findThemeInfo(themeId, false)->levelLimit, price->isUnlockable},
        "CashUnlockThemeATL");
    unlock->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelThemeMenu::onUnlockEnded);
    unlock->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelThemeMenu::onUnlockEnded);
    m_cashUnlock = unlock;
    RootTimeLine::getInstance()->addSubTimeLine(unlock);
}

void PanelThemeMenu::onUnlockEnded() { m_cashUnlock = nullptr; }

void PanelThemeMenu::onResetGame() {
    if (TimeLine* unlock = m_cashUnlock.get()) RootTimeLine::getInstance()->removeSubTimeLine(unlock);
    m_cashUnlock = nullptr;
}

// --- What others report

template <class Call>
void PanelThemeMenu::forIconsOf(int themeId, Call call) const {
    for (PanelLobbyIcon* icon : m_icons) {
        if (themeId > 0 && icon->getThemeId() == themeId) call(icon);
    }
}

void PanelThemeMenu::onThemeInfo(HandlerLobbyEvent& event) {
    forIconsOf(event.themeId, [](PanelLobbyIcon* icon) { icon->setThemeIconInfo(icon->getShowLobbyThemeId()); });
}

void PanelThemeMenu::updateAllThemeInfo() {
    for (PanelLobbyIcon* icon : m_icons) {
        if (icon->isVisible() && icon->getShowLobbyThemeId() > 0) icon->setThemeIconInfo(icon->getShowLobbyThemeId());
    }
}

void PanelThemeMenu::onUnlockInfo() {
    for (PanelLobbyIcon* icon : m_icons) {
        if (icon->getThemeId() > 0) icon->updateJackpotVisibility();
    }
}

void PanelThemeMenu::onJackpots() {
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
    if (!event.daily) setThemeDownloadingProgress(event.themeId, event.progress);
}

void PanelThemeMenu::setThemeDownloadingProgress(int themeId, float progress) {
    forIconsOf(themeId, [progress](PanelLobbyIcon* icon) { icon->setLoadingProgress(progress); });
}

// --- Pages. The container has no page in front of the first one.

int PanelThemeMenu::getCurrPageIndex() const { return m_Container->getPageIndexX() + FIRST_PAGE; }

int PanelThemeMenu::getNumPages() const { return HandlerLobby::getInstance()->getNumThemes() / ICONS_A_PAGE + 1; }

void PanelThemeMenu::scrollToPage(int page) { m_Container->scrollToPageX(page - FIRST_PAGE); }

int PanelThemeMenu::showTargetTheme(int themeId) {
    const auto found = std::find_if(m_icons.begin(), m_icons.end(), [&](const PanelLobbyIcon* icon) {
        return icon->isVisible() && icon->getThemeId() == themeId;
    });
    const int index = found == m_icons.end() ? 0 : static_cast<int>(found - m_icons.begin());
    const int page = index / ICONS_A_PAGE + FIRST_PAGE;
    scrollToPage(page);
    return page;
}

void PanelThemeMenu::onPrevious() { scrollToPage(getCurrPageIndex() - 1); }
void PanelThemeMenu::onNext() { scrollToPage(getCurrPageIndex() + 1); }

void PanelThemeMenu::onScrollStart() { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_LOBBY_TURN_PAGE); }

void PanelThemeMenu::onScrollStop() {
    m_lastStop = m_Container->getScrollPosition().x;
    updateBtnPagesVisibility();
}

void PanelThemeMenu::onScrollChanged() { dispatchEvent(ScrollEvent(ScrollEvent::SCROLL_CHANGE)); }

PanelThemeMenu::Scroll PanelThemeMenu::getScroll() const {
    const float width = getSize().width;
    const float position = m_Container->getScrollPosition().x;
    const int left = std::abs(static_cast<int>(position / width));
    const int right = std::abs(static_cast<int>((position + width - 1) / width));
    const bool forwards = position > m_lastStop;
    const int from = forwards ? left : right;
    const int to = forwards ? right : left;
    return {from + FIRST_PAGE, to + FIRST_PAGE, std::abs(position - static_cast<float>(from) * width) / width};
}

// The buttons lead where there is a page, and a dot stands for each.
void PanelThemeMenu::updateBtnPagesVisibility() {
    constexpr float STEP = 30;
    const int pages = getNumPages();
    const int current = getCurrPageIndex() - FIRST_PAGE;
    m_BtnPre->setVisible(current > 0);
    m_BtnNext->setVisible(current < pages - 1);
    while (static_cast<int>(m_PanelPageDots->getNumChildren()) < pages) {
        auto* dot = new Picture(m_PanelPageDots);
        dot->setSize(STEP, m_PanelPageDots->getSize().height);
    }
    const float left = (m_PanelPageDots->getSize().width - STEP * static_cast<float>(pages)) / 2;
    for (uint32_t i = 0; i < m_PanelPageDots->getNumChildren(); ++i) {
        auto* dot = static_cast<Picture*>(m_PanelPageDots->getChild(i));
        const int page = static_cast<int>(i);
        dot->setVisible(pages > 1 && page < pages);
        dot->setPosition(left + STEP * static_cast<float>(page), 0);
        dot->setPieceInfo(page == current ? "page_dot_on" : "page_dot");
    }
}
