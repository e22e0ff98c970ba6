/*
 * Shows the events as a scrolling list of cards in a modal window. postAttachedFromXml binds the
 * controls, fills the list once and subscribes to the events and lobby handlers; later their
 * events refill the list or just update the countdowns. A tap on a card comes back as an index,
 * which onPlay turns into a record and then into a theme, the mall or the billboard.
 */
#include "modules/game_events/PanelSpecialEvents.h"

#include "modules/billboard/PanelBillboard.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mall/PanelMall.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelSpecialEvents* PanelSpecialEvents::getInstance() {
    // The lambda runs at the first call only, so the layout is loaded once, when the window is
    // first asked for.
    static PanelSpecialEvents* instance = [] {
        auto* panel = onlyOne<PanelSpecialEvents>();
        UiParser::getInstance()->attachFromFile("ui/huds/1280x720/events.xml", panel);
        return panel;
    }();
    return instance;
}

bool PanelSpecialEvents::postAttachedFromXml() {
    Button* closeButton = nullptr;
    bind(closeButton, "m_BtnClose");
    bind(m_LbNoneTip, "m_LbNoneTip");
    onClick(closeButton, &PanelSpecialEvents::close);
    m_cards.bind(this, "m_ScrollContainer", "m_PanelEventCardTemplate", "m_Panel_ScrollBar");
    m_cards.scrollByCells();
    // This first fill doesn't wait for the theme information as refill does; a later
    // THEME_LIST_UPDATE fills the list again.
    fill();
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO, this, &PanelSpecialEvents::refill);
    events->registerEvent(HandlerEventsModuleEvent::COUNT_DOWN_NOTICE, this, &PanelSpecialEvents::onCountDown);
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &PanelSpecialEvents::refill);
    return SoundPanel::postAttachedFromXml();
}

void PanelSpecialEvents::show() { UiSystem::getInstance()->showModalWindow(this); }

void PanelSpecialEvents::close() { UiSystem::getInstance()->closeModalWindow(this); }

bool PanelSpecialEvents::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

// A card needs its theme.
void PanelSpecialEvents::refill() {
    if (HandlerLobby::getInstance()->isInitThemeLvEventInfo()) fill();
}

void PanelSpecialEvents::fill() {
    const size_t count = HandlerEventsModule::getInstance()->getEventsInfo().size();
    m_cards.fill(count, [this](PanelGameEventsCard& card, int index) {
        // The id follows the position: the third card is event2.
        card.setId("event" + std::to_string(index));
        card.updateUi(index);
        card.registerEvent(PanelGameEventsCardEvent::PLAY_BTN_CLICKED, this, &PanelSpecialEvents::onPlay);
    });
    showIfPresent(m_LbNoneTip, count == 0);
}

void PanelSpecialEvents::onCountDown() {
    // Works on the cards already there; a changed number of events needs a fill.
    for (int i = 0; i < m_cards.getCount(); ++i) m_cards.getCell(i).updateCountDown();
}

void PanelSpecialEvents::onPlay(PanelGameEventsCardEvent& card) {
    // Closed before the branches below, so that the next window opens after this one is gone. An
    // index without a record ends here, with the window closed and nothing opened, and so does a
    // type that none of the branches handles.
    close();
    auto* events = HandlerEventsModule::getInstance();
    const HandlerEventsModule::Record* event = events->getEventsInfoFromIndex(card.index);
    if (!event) return;
    if (HandlerEventsModule::isThemeEventType(event->eventType)) {
        events->onEnterThemeRequest(event->param);
    } else if (event->eventType == HandlerEventsModule::ET_MARKET) {
        PanelMall::getInstance()->openPage(PanelMall::PAGE_HOT_PRODUCTS);
    } else if (event->eventType == HandlerEventsModule::ET_RANKING_AWARD) {
        PanelBillboard::getInstance()->show();
    }
}
