/*
 * Shows one tournament: its round's prize, time and players, and a drawer with an icon for each
 * theme. setTouranmentsRoundData() builds the row once, and updateRoundData() then refreshes it
 * with each new state of the round. The drawer is a clipped panel: closed it shows the first icon
 * and the stretch button, open it shows them all and the shrink button. A timeline moves between
 * the two widths, and m_slide tells whether one is under way.
 */
#include "modules/newTournaments/lobby/TouranmentsThemeTemplate.h"

#include "custom_controls/ClipPanel.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/newTournaments/lobby/TouranmentsThemeListATL.h"
#include "modules/newTournaments/RoundTime.h"
#include "modules/ranking/RankText.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<TouranmentsThemeTemplate, PanelParser>("TouranmentsThemeTemplate");

// The list can drop a round, and its row with it, in the middle of a slide.
TouranmentsThemeTemplate::~TouranmentsThemeTemplate() { endSlide(); }

bool TouranmentsThemeTemplate::postAttachedFromXml() {
    bind(m_LbTitle, "m_LbTitle");
    bind(m_PicTouranmentsInfo, "m_PicTouranmentsInfo");
    bind(m_LbPrize, "m_PicTouranmentsInfo/m_LbPrize");
    bind(m_ProgressTime, "m_PicTouranmentsInfo/m_ProgressTime");
    bind(m_LbTime, "m_PicTouranmentsInfo/m_LbTime");
    bind(m_LbPlayerNum, "m_PicTouranmentsInfo/m_LbPlayerNum");
    bind(m_PanelThemeCont, "m_PanelThemeCont");
    bind(m_PicThemeContBg, "m_PanelThemeCont/m_PicThemeContBg");
    bind(m_PanelThemeIconCont, "m_PanelThemeCont/m_PanelThemeIconCont");
    bind(m_BtnStretch, "m_PanelThemeCont/m_BtnStretch");
    bind(m_LbThemeNum, "m_PanelThemeCont/m_BtnStretch/m_LbThemeNum");
    bind(m_BtnShrink, "m_PanelThemeCont/m_BtnShrink");
    TournamentThemeIcon* icon = nullptr;
    bind(icon, "m_PanelThemeCont/m_PanelThemeIconCont/m_BtnThemeIcon");
    // The drawer is all or nothing. Without one of these parts m_iconPrototype stays null,
    // addIcons() and resetUI() are skipped and no button gets a handler, while the rest of the row
    // still works.
    if (!icon || !m_PanelThemeCont || !m_PanelThemeIconCont || !m_BtnStretch || !m_BtnShrink) return true;

    m_iconPrototype.reset(icon->clone());
    // The stretch button stands right behind the first icon. An icon at 10 that is 100 wide puts
    // it at 110, and a button 40 wide makes the closed drawer 149 wide.
    m_stretchBase = {icon->getPosition().x + icon->getSize().width, m_BtnStretch->getPosition().y};
    m_closedSize = {m_stretchBase.x + m_BtnStretch->getSize().width - 1, m_PanelThemeCont->getSize().height};
    // The layout's own icon goes only after it has been cloned and measured; addIcons() fills the
    // panel with clones.
    m_PanelThemeIconCont->removeChild(icon, true);
    onClick(m_BtnStretch, &TouranmentsThemeTemplate::onStretch);
    onClick(m_BtnShrink, &TouranmentsThemeTemplate::onShrink);
    return true;
}

// For a fresh row only: a second call would add the icons once more.
void TouranmentsThemeTemplate::setTouranmentsRoundData(const HandlerNewTournaments::Tournament& tournament,
                                                       const TournamentRound& round) {
    std::string name;
    HandlerNewTournaments::getTournamentName(name, round.durationSeconds);
    setTextIfPresent(m_LbTitle, formatTranslated("%s Tournament", name));
    setTextIfPresent(m_LbThemeNum, formatText("+%d", tournament.themeIds.size()));
    if (m_iconPrototype) addIcons(tournament.themeIds);
    updateRoundData(round);
    resetUI();
}

void TouranmentsThemeTemplate::addIcons(const std::vector<int32_t>& themeIds) {
    // Lays the icons side by side from the prototype's place. Three icons 100 wide from 10 on
    // stand at 10, 110 and 210; the shrink button follows at 310, and with its width of 40 the
    // open drawer is 350 wide.
    Point position = m_iconPrototype->getPosition();
    for (const int32_t themeId : themeIds) {
        TournamentThemeIcon* icon = m_iconPrototype->clone();
        onClick(icon, &TouranmentsThemeTemplate::onThemeIconClicked);
        icon->setIconData(themeId);
        icon->setId(formatText("theme%d", themeId));
        m_PanelThemeIconCont->addChild(icon);
        icon->setPosition(position);
        m_icons.push_back(icon);
        position.x += icon->getSize().width;
    }
    m_BtnShrink->setPosition(position.x, m_BtnShrink->getPosition().y);
    m_openSize = {position.x + m_BtnShrink->getSize().width, m_closedSize.height};
}

void TouranmentsThemeTemplate::updateRoundData(const TournamentRound& round) {
    // Kept because updateEndTime() is also called by the clock, which brings no round along.
    m_round = round;
    const bool isJoined = round.isJoined();
    setTextIfPresent(m_LbPrize, RankText::amount(round.prizePool));
    // A joined round reads like "12 / 340", place and players; another shows just the 340.
    setTextIfPresent(m_LbPlayerNum, isJoined ? formatText("%d / %d", round.myPlace, round.playerCount)
                                             : std::to_string(round.playerCount));
    const auto paint = [isJoined](IWindow* window, const char* joined, const char* plain) {
        if (window) window->setBgStyle(isJoined ? joined : plain);
    };
    paint(m_PicTouranmentsInfo, "ngs_jbs_panel_027", "ngs_jbs_panel_018");
    paint(m_PicThemeContBg, "ngs_jbs_panel_025", "ngs_jbs_panel_026");
    paint(m_BtnStretch, "bs_jbs_button_008", "bs_jbs_button_007");
    paint(m_BtnShrink, "bs_jbs_button_008", "bs_jbs_button_007");
    updateEndTime();
}

void TouranmentsThemeTemplate::updateEndTime() {
    const bool isOver = m_round.state == TournamentRound::OVER;
    showIfPresent(m_ProgressTime, !isOver);
    // A round that is over has no time left to count, so the text replaces the clock and the bar
    // stays hidden.
    if (isOver) return setTextIfPresent(m_LbTime, locateGetTranslation("COMING SOON"));
    showRoundTime(m_round, m_LbTime, m_ProgressTime, {"ngs_jbs_panel_019", "ngs_jbs_panel_033", "ngs_jbs_panel_034"});
}

void TouranmentsThemeTemplate::updateLocks() {
    for (auto* icon : m_icons) icon->updateRoleLeave();
}

void TouranmentsThemeTemplate::onThemeIconClicked(ButtonEvent& event) {
    // The cast holds because addIcons() gives this handler to theme icons and to nothing else.
    const auto* icon = static_cast<TournamentThemeIcon*>(event.getEventDispatcher());
    if (!icon->canBePlayed()) return;
    PanelTournmentsList::getInstance()->close();
    // Below 1 the player is in no theme, so he enters from the lobby; otherwise he has to leave
    // his room first, which switchToTheme() sees to.
    if (HandlerTheme::getInstance()->getCurrThemeId() < 1) {
        PanelLobby::getInstance()->requestEnterTheme(icon->getThemeId());
    } else {
        icon->switchToTheme();
    }
}

// --- The drawer of themes

void TouranmentsThemeTemplate::resetUI() {
    if (!m_iconPrototype) return;
    // A slide still running would go on moving the buttons and the clip after they are set here.
    endSlide();
    m_BtnStretch->setVisible(true);
    m_BtnStretch->setPosition(m_stretchBase);
    m_BtnShrink->setVisible(false);
    m_PanelThemeCont->setClipRect(false, {0, 0, m_closedSize.width, m_closedSize.height});
    disableOtherIcons();  // a touch finds what is clipped away
}

void TouranmentsThemeTemplate::slide(bool isShrinking) {
    // A tap during a slide is dropped. The shrink button's resting place is read from the button
    // itself below, which is right only while nothing moves it.
    if (m_slide) return;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SECOND_CLS_UI_BTN);
    auto* slide = new TouranmentsThemeListATL({.panel = m_PanelThemeCont,
                                               .stretch = m_BtnStretch,
                                               .stretchBase = m_stretchBase,
                                               .shrink = m_BtnShrink,
                                               .shrinkBase = m_BtnShrink->getPosition(),
                                               .to = isShrinking ? m_closedSize : m_openSize,
                                               .from = isShrinking ? m_openSize : m_closedSize,
                                               .isShrinking = isShrinking});
    // The hidden icons take touches from the start of an opening until the end of a closing. The
    // listener is added before the slide starts, or its beginning could pass unheard.
    if (isShrinking) {
        slide->registerEvent(TimeLineEvent::TIME_LINE_END, this, &TouranmentsThemeTemplate::disableOtherIcons);
    } else {
        slide->registerEvent(TimeLineEvent::TIME_LINE_BEGIN, this, &TouranmentsThemeTemplate::enableOtherIcons);
    }
    m_slide = slide;
    RootTimeLine::getInstance()->addSubTimeLine(slide);
}

void TouranmentsThemeTemplate::endSlide() {
    if (m_slide) RootTimeLine::getInstance()->removeSubTimeLine(m_slide.get());
}

void TouranmentsThemeTemplate::setOtherIconsEnabled(bool enabled) {
    // Starts at 1, since the first icon is in sight even when the drawer is closed.
    for (size_t i = 1; i < m_icons.size(); ++i) m_icons[i]->setEnable(enabled);
}
