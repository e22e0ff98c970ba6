/*
 * Lays out the PvP rooms as cards on pages and leads the player from a card into the room. A
 * click, or the request to return to a paid seat, sets the selected room; enterThemeOper then
 * checks the entry and either opens the theme or offers its download. Once the opener reports the
 * theme, the room is requested, and HandlerPvp's answer ends the loading or brings the player back
 * to the lobby with a message. The selection is kept as a room id and resolved again at each step,
 * because the list can change while the player waits.
 */
#include "modules/pvp/entrance/PanelPvpPlayNow.h"

#include <algorithm>

#include "modules/loading/LoadingMgr.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/pvp/MsgBoxEnterPvpTheme.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpPlayNow, PanelParser>("PanelPvpPlayNow");

bool PanelPvpPlayNow::postAttachedFromXml() {
    bind(m_Btn_Prev, "m_Btn_Prev");
    bind(m_Btn_Next, "m_Btn_Next");
    bind(m_Panel_Bg, "m_Panel_Bg");
    onClick(m_Btn_Prev, &PanelPvpPlayNow::scrollToPrevPage);
    onClick(m_Btn_Next, &PanelPvpPlayNow::scrollToNextPage);
    showIfPresent(m_Btn_Prev, false);
    showIfPresent(m_Btn_Next, false);
    BtnPvpThemeInfo* first = nullptr;
    IWindow* second = nullptr;
    // The other methods use the scroll container and the template without a null check, so the
    // page must not come up without them.
    if (!bind(m_Scr_Themes, "m_Scr_Themes") || !bind(first, "m_Scr_Themes/m_Btn_Template") ||
        !bind(second, "m_Scr_Themes/m_Btn_Layout_Ref")) {
        return false;
    }
    // The clone has to be taken before the container is emptied, since the original is one of its
    // children.
    m_template.reset(first->clone());
    // The distance between two cards is read off the layout: the template and a reference beside
    // it. The minimum of 1 keeps updateUi from dividing by zero.
    m_columnStep = std::max(second->getPosition().x - m_template->getPosition().x, 1.0f);
    m_Scr_Themes->removeAllChildren(true);
    m_Scr_Themes->registerEvent(ScrollEvent::SCROLL_ACTION_START, this, &PanelPvpPlayNow::onScrollStart);
    m_Scr_Themes->registerEvent(ScrollEvent::SCROLL_ACTION_STOP, this, &PanelPvpPlayNow::updatePageButtons);

    auto* pvp = HandlerPvp::getInstance();
    pvp->registerEvent(HandlerPvpEvent::PVP_THEME_INFO_INIT, this, &PanelPvpPlayNow::updateUi);
    pvp->registerEvent(HandlerPvpEvent::PVP_ENTER_ROOM_RETURN, this, &PanelPvpPlayNow::onEnterRoomReturn);
    pvp->registerEvent(HandlerPvpEvent::PVP_ENTER_ROOM_FAIL, this, &PanelPvpPlayNow::onEnterRoomFail);
    pvp->registerEvent(HandlerPvpEvent::PVP_REPEAT_ENTER_REQUEST, this, &PanelPvpPlayNow::onRepeatEnterRequest);
    pvp->registerEvent(HandlerPvpEvent::PVP_RESET, this, &PanelPvpPlayNow::onReset);
    // The cards bear the pictures of the themes, which may be listed after the rooms.
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &PanelPvpPlayNow::updateUi);
    m_opener.registerEvent(ThemeResOpenerEvent::OPENED, this, &PanelPvpPlayNow::onThemeOpened);
    // The rooms may have been listed before this panel registered for the event.
    updateUi();
    return true;
}

// --- The pages

void PanelPvpPlayNow::updateUi() {
    const int rooms = static_cast<int>(HandlerPvp::getInstance()->getPvpThemeList().size());
    // An empty list leaves the cards as they are.
    if (rooms == 0) return;
    m_Scr_Themes->removeAllChildren(true);
    // Holds plain pointers to the children just removed, so both must be emptied together.
    m_buttons.clear();
    const Size page = m_Scr_Themes->getSize();
    // Counts the whole steps that fit to the right of the template: a width of 1280, a start at 40
    // and a step of 300 give 4. At least one column remains, as the count is a divisor below.
    const int columns = std::max(static_cast<int>((getSize().width - m_template->getPosition().x) / m_columnStep), 1);
    for (int index = 0; index < rooms; ++index) {
        auto* button = m_template->clone();
        m_Scr_Themes->addChild(button);
        // Pages fill from left to right: with 4 columns, index 5 lands on the second page in the
        // second column, at one page width plus one step.
        const float x =
            static_cast<float>(index / columns) * page.width + m_columnStep * static_cast<float>(index % columns);
        button->setPosition(m_template->getPosition() + Point{x, 0});
        button->setDataIndex(index);
        onClick(button, &PanelPvpPlayNow::onRoomClicked);
        m_buttons.push_back(button);
    }
    // Rounds up so that a partly filled page counts: 9 rooms in 4 columns need (9 + 3) / 4 = 3
    // pages.
    const int pages = (rooms + columns - 1) / columns;
    m_Scr_Themes->setContentSize(static_cast<float>(pages) * page.width, page.height);
    m_Scr_Themes->setPageSize(page.width, page.height);
    m_Scr_Themes->setScrollState(ScrollContainer::SCROLL_STATE_VERTICAL, false);
    scrollToFirstPage();
}

void PanelPvpPlayNow::scrollToFirstPage() { scrollToPage(0); }
void PanelPvpPlayNow::scrollToNextPage() { scrollToPage(m_Scr_Themes->getPageIndexX() + 1); }
void PanelPvpPlayNow::scrollToPrevPage() { scrollToPage(m_Scr_Themes->getPageIndexX() - 1); }

void PanelPvpPlayNow::scrollToPage(int page) {
    m_Scr_Themes->scrollToPageX(page);
    updatePageButtons();
}

// Also runs when a scroll stops, because a swipe changes the page without passing through
// scrollToPage. On the first of 3 pages only Next is shown, on the last only Prev.
void PanelPvpPlayNow::updatePageButtons() {
    const int page = m_Scr_Themes->getPageIndexX();
    showIfPresent(m_Btn_Prev, page > 0);
    showIfPresent(m_Btn_Next, page < m_Scr_Themes->getNumPagesX() - 1);
}

void PanelPvpPlayNow::onScrollStart() { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_LOBBY_TURN_PAGE); }

// --- Into a room

int PanelPvpPlayNow::getSelectedIndex() const {
    return HandlerPvp::getInstance()->getPvpThemeInfoIndexFromRoomId(m_selectedRoomId);
}

// Gives null when the room has left the list, or when the list has grown beyond the cards built so
// far.
BtnPvpThemeInfo* PanelPvpPlayNow::getSelectedButton() const {
    const int index = getSelectedIndex();
    return index >= 0 && index < std::ssize(m_buttons) ? m_buttons[index] : nullptr;
}

void PanelPvpPlayNow::onRoomClicked(ButtonEvent& event) {
    auto* button = static_cast<BtnPvpThemeInfo*>(event.getEventDispatcher());
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByIndex(button->getDataIndex());
    if (!room) return;
    m_selectedRoomId = room->roomId;
    // A click is a new purchase, so a mark left by an earlier return must not subject it to the
    // time limit in onThemeOpened.
    m_isReturning = false;
    if (HandlerRole::getInstance()->getLevel() < room->requiredLevel) return button->showUnlockCase(true);
    auto* box = MsgBoxEnterPvpTheme::getInstance();
    box->setupUi(button->getDataIndex());
    box->show(this, &PanelPvpPlayNow::onEntryBoxClosed);
}

void PanelPvpPlayNow::onEntryBoxClosed(MsgBoxEvent& event) {
    if (event.getButtonType() == MsgBoxEvent::BUTTON_OK) enterThemeOper();
}

// Skips the entry box, as the player has already agreed in the box that sent this event.
void PanelPvpPlayNow::onRepeatEnterRequest(HandlerPvpEvent& event) {
    m_selectedRoomId = event.roomId;
    m_isReturning = true;
    enterThemeOper();
}

void PanelPvpPlayNow::enterThemeOper() {
    auto* pvp = HandlerPvp::getInstance();
    // Zero means that nothing stands in the way. Refusing here spares the player a download or a
    // loading screen for a room that would turn them away.
    if (const int refusal = pvp->getEnterRoomPreJudge(getSelectedIndex())) return pvp->handlerEnterRoomErr(refusal);
    const auto* room = pvp->getPvpThemeInfoByRoomId(m_selectedRoomId);
    if (!room) return;
    const auto* lobby = HandlerLobby::getInstance();
    const int resId = lobby->getThemeResId(room->themeId);
    // Both the theme and its mini game must be up to date; if either is not, the download is
    // offered.
    if (ThemeResMgr::checkThemeResUpToDate(resId) &&
        ThemeResMgr::checkMiniGameUpToDate(lobby->getMiniGameId(room->themeId))) {
        startLoadingThemeRes(resId);
    } else {
        offerDownload(room->themeId);
    }
}

void PanelPvpPlayNow::offerDownload(int themeId) {
    auto* box = MsgBoxCommon::getInstance();
    const std::string title = locateGetTranslation("Downloading");
    // A download under way is not started twice: the card merely follows it, and the box has
    // nothing to ask.
    if (PreLoadingMgr::getInstance()->isPvpThemeLoading(themeId)) {
        if (auto* button = getSelectedButton()) button->registerResDownloadEvent(themeId);
        box->setupUi(locateGetTranslation("The resources for this theme are being downloaded. Please wait for it to be "
                                          "completed."),
                     title, MsgBoxCommon::FLAG_OK);
        return box->show();
    }
    box->setupUi(locateGetTranslation("You need to download the resources for this theme. Do you want to start "
                                      "downloading now?"),
                 title, MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO);
    box->show(this, &PanelPvpPlayNow::onDownloadAnswered);
    ThemeResOpener::returnToLobby();
}

void PanelPvpPlayNow::onDownloadAnswered(MsgBoxEvent& event) {
    auto* button = getSelectedButton();
    // The card may have gone while the box was open. Its presence also shows that the room is
    // still listed, which the lookup below relies on.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_YES || !button) return;
    const int themeId = HandlerPvp::getInstance()->getPvpThemeInfoByRoomId(m_selectedRoomId)->themeId;
    // Registered before the load starts, so that the bar does not miss its first progress.
    button->registerResDownloadEvent(themeId);
    PreLoadingMgr::getInstance()->loadPvpTheme(themeId);
}

// The checks of enterThemeOper may be out of date once the theme has opened, so time and room are
// tested again. If the request goes out, the way continues in onEnterRoomReturn or
// onEnterRoomFail; otherwise the player returns to the lobby and sees a system error.
void PanelPvpPlayNow::onThemeOpened() {
    auto* pvp = HandlerPvp::getInstance();
    // Once the seat is gone the same request buys into a new match, and in the last second it would come too late.
    if (m_isReturning && pvp->getRepetEnterRemainSeconds() <= 1) {
        pvp->resetUnusualLoginRoomId();
        return ThemeResOpener::returnToLobby();
    }
    if (getSelectedIndex() >= 0 && pvp->requestEnterRoom(m_selectedRoomId)) return;
    ThemeResOpener::returnToLobby();
    pvp->handlerEnterRoomErr(MsgPvpRequestEnterRoomResult::R_SYSTEM_ERROR);
}

void PanelPvpPlayNow::onEnterRoomReturn() {
    // An answer alone does not prove entry. Unless the state is IN_ROOM, it is treated as a
    // failure.
    if (HandlerPvp::getInstance()->getState() != HandlerPvp::IN_ROOM) return onEnterRoomFail();
    LoadingMgr::getInstance()->setLoadingPercent(1, locateGetTranslation("entering the theme..."));
    LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_GAME, SceneLoading::LOADING_PANEL_THEME);
}

// Leaves the loading first, then explains the refusal with the result that HandlerPvp has kept.
void PanelPvpPlayNow::onEnterRoomFail() {
    ThemeResOpener::returnToLobby();
    auto* pvp = HandlerPvp::getInstance();
    pvp->handlerEnterRoomErr(pvp->getEnterRoomResult());
}
