// How the theme menu turns its pages, and how its cards fly.
#include <algorithm>
#include <cmath>

#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "modules/lobby/themes/PanelLobbyIcon.h"
#include "modules/lobby/themes/PanelThemeMenu.h"
#include "modules/sound/SoundMgr.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/ifPresent.h"

void PanelThemeMenu::bindPages() {
    bind(m_BtnPre, "m_BtnPre");
    bind(m_BtnNext, "m_BtnNext");
    onClick(m_BtnPre, &PanelThemeMenu::onPrevious);
    onClick(m_BtnNext, &PanelThemeMenu::onNext);
    m_Container->registerEvent(ScrollEvent::SCROLL_ACTION_START, this, &PanelThemeMenu::onScrollStart);
    m_Container->registerEvent(ScrollEvent::SCROLL_ACTION_STOP, this, &PanelThemeMenu::onScrollStop);
    m_Container->registerEvent(ScrollEvent::SCROLL_CHANGE, this, &PanelThemeMenu::onScrollChanged);
    m_turnPageClip = MovieClipParticle::create("movie_clips/turnpage.xml");
    if (m_turnPageClip) m_turnPageClip->setBlendFunc(BLEND_ADDITIVE);
}

int PanelThemeMenu::getCurrPageIndex() const { return m_Container->getPageIndexX(); }

// When the container already stands at the page after the call, onScrollStop is called by hand. It
// may therefore run more than once for one stop and must bear repeating.
void PanelThemeMenu::scrollToPage(int page) {
    m_Container->scrollToPageX(page);
    // Whoever waits for the stop gets one, also when there is no way to go.
    if (m_Container->getScrollPosition().x == static_cast<float>(page) * getSize().width) onScrollStop();
}

// Hidden cards never match, yet they keep their index, so the page comes out right with gaps in
// the list. Card 9 gives 1 + 9 / 8 = page 2. An unknown theme falls back to index 0, which is the
// first page of themes.
int PanelThemeMenu::showTargetTheme(int themeId) {
    const auto found = std::ranges::find_if(
        m_icons, [&](const PanelLobbyIcon* icon) { return icon->isVisible() && icon->getThemeId() == themeId; });
    const int index = found == m_icons.end() ? 0 : static_cast<int>(found - m_icons.begin());
    const int page = FIRST_PAGE + index / ICONS_A_PAGE;
    scrollToPage(page);
    return page;
}

void PanelThemeMenu::onPrevious() { scrollToPage(getCurrPageIndex() - 1); }
void PanelThemeMenu::onNext() { scrollToPage(getCurrPageIndex() + 1); }

void PanelThemeMenu::onScrollStart() { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_LOBBY_TURN_PAGE); }

// Tells the lobby how far the way from one page to the next has gone. With a width of 1280 and the
// last stop at 1280, position 1600 gives left 1 and right 2, so 0.25 of the way from 1 to 2.
// Coming back from 2560, the same position is 0.75 of the way from 2 to 1.
void PanelThemeMenu::onScrollChanged() {
    const float width = getSize().width;
    const float position = m_Container->getScrollPosition().x;
    const int left = std::abs(static_cast<int>(position / width));
    // The - 1 keeps right equal to left when the position is exactly on a page: (1280 + 1279) /
    // 1280 is cut to 1, not 2.
    const int right = std::abs(static_cast<int>((position + width - 1) / width));
    const auto [from, to] = position > m_lastStop ? std::pair(left, right) : std::pair(right, left);
    PanelLobby::getInstance()->onScrollChanged(std::abs(position - static_cast<float>(from) * width) / width, from, to);
    // A drag that ends next to a page jumps there, and no stop is told.
    if (!m_Container->isScrolling() && std::fmod(position, width) == 0) onScrollStop();
}

// Reached from the container's own event, from scrollToPage and from onScrollChanged. Whatever
// depends on the resting page is refreshed here: the scroll direction's starting point, the page
// buttons, the clip on the left button and the tournament button of the society bar.
void PanelThemeMenu::onScrollStop() {
    m_lastStop = m_Container->getScrollPosition().x;
    updateBtnPagesVisibility(true);
    setPrePageBtnEffect();
    // From the rooms against other players the way leads back, whichever page lies behind them.
    const bool showsThemes = PanelLobby::getInstance()->getViewState() == PanelLobby::VIEW_THEME_MENU;
    PanelSocietyBar::getInstance()->changeTournamentBtnState(showsThemes && getCurrPageIndex() > TOURNAMENT_PAGE);
}

void PanelThemeMenu::updateBtnPagesVisibility(bool isShown) {
    const int page = getCurrPageIndex();
    // On the first page there is nothing to the left and on the last nothing to the right: of 4
    // pages, page 0 has only the next button and page 3 only the previous one.
    showIfPresent(m_BtnPre, isShown && page > TOURNAMENT_PAGE);
    showIfPresent(m_BtnNext, isShown && page < m_Container->getNumPagesX() - 1);
}

// Unlike updateBtnPagesVisibility, this doesn't ask which page is shown: both buttons get the same
// state.
void PanelThemeMenu::resetPageBtnShowState(bool isShown) {
    showIfPresent(m_BtnPre, isShown);
    showIfPresent(m_BtnNext, isShown);
}

// It points the player to the tournaments.
void PanelThemeMenu::setPrePageBtnEffect() {
    if (!m_turnPageClip) return;
    // Unbound before the page is checked, so that the clip goes away on all pages but the first of
    // the themes, and starts anew there.
    m_turnPageClip->bindToWindow(nullptr);
    if (getCurrPageIndex() != FIRST_PAGE) return;
    m_turnPageClip->bindToWindow(m_BtnPre);
    m_turnPageClip->play(0, true);
}

// --- Flying cards

// They leave away from the middle of the page before, and come towards the middle of their own.
IAction* PanelThemeMenu::createFlight(bool isLeaving) const {
    constexpr float DISTANCE = 300;
    constexpr float SECONDS = 0.2f;
    const int page = getCurrPageIndex();
    // For page 1 at 1280 x 720, leaving cards fly away from (640, 360), the middle of page 0, and
    // arriving ones head for places around (1920, 360), the middle of page 1.
    const Point middle{(static_cast<float>(page) + (isLeaving ? -0.5f : 0.5f)) * getSize().width, getSize().height / 2};
    auto* flight = new ActionCombine;
    flight->addAction(new ActionDelay(SECONDS));  // the tournaments' page has no cards
    for (int index = 0; index < std::ssize(m_icons); ++index) {
        // Only the current page flies; the cards of other pages are out of sight and keep their
        // places.
        if (FIRST_PAGE + index / ICONS_A_PAGE != page) continue;
        PanelLobbyIcon* icon = m_icons[index];
        const Point place = getIconPlace(index);
        const Point way = place + Point{icon->getSize().width / 2, icon->getSize().height / 2} - middle;
        // Each card travels the same 300 units, whatever its distance from the middle: a way of
        // (300, 400) has length 500 and is scaled by 0.6 to (180, 240). The lower bound of 1
        // avoids a division by zero for a card exactly on the middle.
        const Point outside = place + way * (DISTANCE / std::max(std::hypot(way.x, way.y), 1.0f));
        auto* move = new ActionMoveTo(icon, isLeaving ? place : outside, isLeaving ? outside : place, SECONDS);
        move->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, isLeaving ? TweenUtil::EASE_IN : TweenUtil::EASE_OUT);
        flight->addAction(move);
    }
    return flight;
}

// Ignored while a flight in either direction is under way, since two would pull at the same cards.
// The moves end at the cards' own places, so no callback has to tidy up.
void PanelThemeMenu::animIn() {
    if (isRunningAnim()) return;
    setVisible(true);
    auto* anim = new ActionSequeue(m_animId);
    anim->addAction(createFlight(false));
    ActionMgr::getInstance()->runAction(anim, true);
    updateBtnPagesVisibility(true);
}

// The order matters: the callback hides the panel once the cards are out, and the delay behind it
// keeps the id running for another 0.1 seconds. Until that is over, isRunningAnim stays true and a
// new animIn or animOut is ignored.
void PanelThemeMenu::animOut() {
    constexpr float RETURN_SECONDS = 0.1f;
    if (isRunningAnim()) return;
    setVisible(true);
    auto* anim = new ActionSequeue(m_animId);
    anim->addAction(createFlight(true));
    anim->addAction(new ActionCallback(this, &PanelThemeMenu::onFlownOut));
    anim->addAction(new ActionDelay(RETURN_SECONDS));
    ActionMgr::getInstance()->runAction(anim, true);
    updateBtnPagesVisibility(false);
}

void PanelThemeMenu::onFlownOut(ActionEvent& /*event*/) {
    setVisible(false);
    // The cards still lie outside after the flight. They go back while the panel is hidden, so
    // that it can be shown again without a flight.
    putIconsInPlace();
}

bool PanelThemeMenu::isRunningAnim() const { return ActionMgr::getInstance()->isActionRunning(m_animId); }

// A removed action no longer reaches onFlownOut, so the cards, which may hang halfway, are put
// back here. The panel's own visibility is left as it is.
void PanelThemeMenu::stopAnim() {
    ActionMgr::getInstance()->removeActionById(m_animId);
    putIconsInPlace();
    updateBtnPagesVisibility(true);
}

void PanelThemeMenu::putIconsInPlace() {
    for (int index = 0; index < std::ssize(m_icons); ++index) m_icons[index]->setPosition(getIconPlace(index));
}
