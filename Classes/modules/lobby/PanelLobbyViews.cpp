// The lobby's three views, the pages of the first, and the light that the harbour stands in.
#include <iterator>

#include "custom_controls/BgColorList.h"
#include "modules/lobby/account/PanelChooseLogin.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "modules/lobby/themes/PanelThemeMenu.h"
#include "modules/lobby/tournaments/PanelTournamentMenu.h"
#include "modules/pvp/entrance/PanelPvpEntrance.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "ui/ifPresent.h"

namespace {

// The light of each page. The first belongs to the tournaments.
constexpr PictureBg::Tint BG_COLORS[] = {
    BgColorList::COLORS[2], BgColorList::COLORS[0], BgColorList::COLORS[1],
    BgColorList::COLORS[3], BgColorList::COLORS[4], BgColorList::COLORS[5],
    BgColorList::COLORS[6], BgColorList::COLORS[7], BgColorList::COLORS[8],
};

// Pages 0 to 8 have a light of their own. The signed size lets a page of -1 be compared correctly
// and refused.
bool hasOwnTint(int page) { return page >= 0 && page < std::ssize(BG_COLORS); }
// A page beyond the list gets the light of entry 0: page 12 gives BG_COLORS[0], which is
// COLORS[2].
const PictureBg::Tint& getTintOfPage(int page) { return BG_COLORS[hasOwnTint(page) ? page : 0]; }

}  // namespace

void PanelLobby::bindBackground() {
    // The halves are prepared only as a pair, since the right one borrows the left one's picture
    // and mirrors it sideways.
    if (!bind(m_PicBgLeft, "m_PicBgLeft") || !bind(m_PicBgRight, "m_PicBgRight")) return;
    m_PicBgRight->setPieceInfo(m_PicBgLeft->getPieceInfo());
    m_PicBgRight->setBgStyle("null");
    m_PicBgRight->setFlipXY(true, false);
    setBgTint(BgColorList::COLORS[0]);
}

void PanelLobby::setBgTint(const PictureBg::Tint& tint) {
    for (PictureBg* half : {m_PicBgLeft, m_PicBgRight}) {
        if (half) half->setFinalColor(tint);
    }
}

// --- Views

void PanelLobby::setView(VIEW_STATE view) {
    if (!isInitialized()) return;
    // Set before updatePeripheralUi(), because the offers and the login panel decide by m_view
    // whether they show.
    m_view = view;
    m_PanelThemeMenu->stopAnim();
    m_PanelThemeMenu->setVisible(view == VIEW_THEME_MENU);
    if (m_PanelTournamentMenu) m_PanelTournamentMenu->stopAnim();
    showIfPresent(m_PanelTournamentMenu, view == VIEW_TOURNAMENT_MENU);
    showIfPresent(m_Panel_PvpEntrance, view == VIEW_PVP_ENTRANCE);
    updatePeripheralUi();
}

void PanelLobby::updatePeripheralUi() {
    updateFirstRechargeAward();
    updateSpecialBonus();
    updateLoginPanel();
    PanelSocietyBar::getInstance()->forceUpdateFunctionBarUi();
}

void PanelLobby::updateLoginPanel() {
    const bool hasFacebook = HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_FACEBOOK;
    // Offered to everyone whose last login was not through Facebook, in both the theme and the
    // tournament view.
    showIfPresent(m_PanelLogin, !hasFacebook && m_view != VIEW_PVP_ENTRANCE);
}

// A room may choose the view that the player comes back to; its own top bar stays as it is.
void PanelLobby::showTopBar(bool withEventsAndNews) {
    if (SceneMgr::getInstance()->getCurrSceneId() != SceneMgr::SCENE_LOBBY) return;
    PanelTopPalette::getInstance()->showComponents(false, true, true, withEventsAndNews, true);
}

void PanelLobby::showThemeMenu() { setView(VIEW_THEME_MENU); }
void PanelLobby::showTournamentMenu() { setView(VIEW_TOURNAMENT_MENU); }

void PanelLobby::showPvpEntrance() {
    setView(VIEW_PVP_ENTRANCE);
    if (m_Panel_PvpEntrance) m_Panel_PvpEntrance->resetPage();
    showTopBar(true);
}

void PanelLobby::quickPvpEntrance() {
    // The page is turned first, so it is turned even when the matches are closed. In that case the
    // view itself is not changed.
    showTournamentIcon();
    if (PanelTournamentMenu::isPvpOpen()) showPvpEntrance();
}

void PanelLobby::fromPvpEnterThemeMenu() {
    showThemeMenu();
    showTopBar(false);
    PanelSocietyBar::getInstance()->changeTournamentBtnState(false);
}

void PanelLobby::forceGoBackThemeMenu(bool isAnimated) {
    if (isAnimated) {
        // The slide back needs the tournament view as its start. Switching to it at once also
        // stops a running slide, which would otherwise make animateView() refuse.
        showTournamentMenu();
        hideTournamentAnim();
    } else {
        showThemeMenu();
    }
    showTopBar(isAnimated);
}

void PanelLobby::toggleViewAnim() {
    // From the themes this only turns to the tournament page, and the view stays the same. From
    // the match entrance it goes back to the themes. In the tournament view it does nothing.
    if (m_view == VIEW_TOURNAMENT_MENU) return;
    if (m_view == VIEW_THEME_MENU) {
        showTournamentIcon();
    } else {
        showThemeMenu();
        PanelSocietyBar::getInstance()->changeTournamentBtnState(false);
    }
    showTopBar(true);
}

void PanelLobby::showTournamentAnim() { animateView(VIEW_TOURNAMENT_MENU); }
void PanelLobby::hideTournamentAnim() { animateView(VIEW_THEME_MENU); }

// Slides between the themes and the tournaments while the harbour's light blends along. A call
// during a slide is dropped and m_view stays as it was.
void PanelLobby::animateView(VIEW_STATE view) {
    constexpr float BLEND_SECONDS = 0.2f;
    // The order matters: isAnimating() uses both menus unchecked, so they must be known to exist
    // first.
    if (!isInitialized() || !m_PanelTournamentMenu || isAnimating()) return;
    const bool toThemes = view == VIEW_THEME_MENU;
    toThemes ? m_PanelThemeMenu->animIn() : m_PanelThemeMenu->animOut();
    toThemes ? m_PanelTournamentMenu->animOut() : m_PanelTournamentMenu->animIn();
    // With m_pageIndex 2 the page's light is COLORS[1]. Opening the tournaments blends from
    // COLORS[1] to COLORS[2], and going back swaps the two ends.
    const PictureBg::Tint &page = getTintOfPage(m_pageIndex), &tournaments = BgColorList::COLORS[2];
    for (PictureBg* half : {m_PicBgLeft, m_PicBgRight}) {
        if (half) half->blendTo(toThemes ? tournaments : page, toThemes ? page : tournaments, BLEND_SECONDS);
    }
    // The two menus' visibility is not set here as in setView(); only the match entrance is
    // hidden.
    m_view = view;
    showIfPresent(m_Panel_PvpEntrance, false);
    updatePeripheralUi();
}

bool PanelLobby::isAnimating() const {
    return m_PanelThemeMenu->isRunningAnim() || m_PanelTournamentMenu->isRunningAnim();
}

// --- Pages

void PanelLobby::showWantUnlockTheme(int themeId) {
    // The menu answers with the page it shows, and the next slide takes its light from that
    // number.
    if (isInitialized()) m_pageIndex = m_PanelThemeMenu->showTargetTheme(themeId);
}

void PanelLobby::showFirstPageThemeIcon() {
    if (isInitialized()) m_PanelThemeMenu->showFirstPageThemeIcon();
}

void PanelLobby::showTournamentIcon() {
    if (isInitialized()) m_PanelThemeMenu->showTournamentIcon();
}

// Mixes the light of two pages while the menu scrolls. If either page has no light of its own,
// both the light and the page index stay as they are.
void PanelLobby::onScrollChanged(float fraction, int fromPage, int toPage) {
    if (!hasOwnTint(fromPage) || !hasOwnTint(toPage)) return;
    const PictureBg::Tint &from = BG_COLORS[fromPage], &to = BG_COLORS[toPage];
    // Fraction 0 gives the first page's light and 1 the second's. From 0.8 to 0.4 at a fraction of
    // 0.25 it is 0.8 - 0.4 * 0.25 = 0.7.
    const auto between = [&](float a, float b) { return a + (b - a) * fraction; };
    setBgTint({between(from.r, to.r), between(from.g, to.g), between(from.b, to.b)});
    // The target page counts as current from the first step of the scroll, not only at its end.
    m_pageIndex = toPage;
}
