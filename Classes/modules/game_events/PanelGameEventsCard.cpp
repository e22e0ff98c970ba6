/*
 * Draws one card of the events list: icon, texts, countdown and the button to play or buy.
 * updateUi ties the card to an index, works out the look from the event's type and draws it, then
 * hands over to updateCountDown, which can be called again to refresh the time and the button. The
 * index is looked up anew on each refresh, so no pointer to an event is kept. m_isEnded stops the
 * refreshes once the end has been shown, until updateUi clears it.
 */
#include "modules/game_events/PanelGameEventsCard.h"

#include <optional>

#include "modules/in_game/HandlerTheme.h"
#include "modules/item/HandlerItem.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/PieceInfo.h"
#include "ui/registerWindow.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"
#include "utils/Placeholders.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

static const bool registered = registerWindow<PanelGameEventsCard, PanelParser>("PanelGameEventsCard");

namespace {

using Events = HandlerEventsModule;

struct EventLook {
    std::string icon;
    std::vector<std::string> values;  // for the description
    std::string logo = {};
    std::string benefit = {};
};

// Nothing for a theme that the lobby doesn't have.
std::optional<EventLook> getThemeEventLook(const Events::Record& event, float multiplier) {
    // For these types param is the theme's key; the pictures and the name go by its resId instead.
    const auto* theme = HandlerLobby::getInstance()->findThemeInfo(event.param, false);
    if (!theme) return std::nullopt;
    const std::string name = HandlerTheme::getInstance()->getThemeNameFromId(theme->resId);
    // The value is in tenths of a percent: 1500 becomes "150%". With resId 7 the icon is
    // "slots_lobby_icon07".
    EventLook look{formatText("slots_lobby_icon%02d", theme->resId),
                   {formatText("%0.0f%%", event.value * 0.1), name},
                   Events::getThemeEventLogo(event.eventType, multiplier)};
    // These two types replace the default pair and put the theme's name first, so their
    // descriptions must have their places in that order.
    if (event.eventType == Events::ET_THEME_EXP) look.values = {name, formatText("%0.0f", multiplier)};
    if (event.eventType == Events::ET_THEME_LEVEL) look.values = {name, std::to_string(event.value)};
    return look;
}

std::optional<EventLook> getEventLook(const Events::Record& event) {
    const float multiplier = Events::getInstance()->getEventsBenefitFromType(event.eventType, event.param);
    const std::string times = formatText("%0.0f", multiplier);
    const ItemConfig& items = HandlerItem::getInstance()->getItemConfig();
    switch (event.eventType) {
        case Events::ET_RANKING_AWARD:
            // The multiplier is rounded into the name of the picture: 2 gives
            // "slots_rank_reward_2x", which must exist among the pieces.
            return EventLook{"slots_lobby_a08", {times}, formatText("slots_rank_reward_%0.0fx", multiplier)};
        case Events::ET_COUNTDOWN_AWARD:
            return EventLook{"slots_lobby_a07", {times}};
        case Events::ET_ALL_THEME_EXP:
            return EventLook{"slots_lobby_a05", {times}, "", formatText("slots_events_%0.0fx_xp", multiplier)};
        case Events::ET_MARKET:
            return EventLook{items.getItemPicID(event.param), {items.getItemName(event.param)}};
        case Events::ET_META_GAME_RESET:
            // The description gets what is left of 100: a param of 30 shows as 70.
            return EventLook{"ingame_icon_metagame_14", {std::to_string(int64_t{100} - event.param)}};
        default:
            // Types without a case land here too, and give no look unless param is a theme of the
            // lobby.
            return getThemeEventLook(event, multiplier);
    }
}

void showEventPiece(Picture* picture, const std::string& piece) {
    if (!picture) return;
    // An empty name means that the event has no such picture, so the control is hidden and not
    // left with the last one.
    picture->setVisible(!piece.empty());
    picture->setPieceInfo(piece);
}

}  // namespace

bool PanelGameEventsCard::postAttachedFromXml() {
    bind(m_PicIcon, "m_PanelLobbyIcon/m_PicIcon");
    bind(m_PicBenefit, "m_PanelLobbyIcon/m_PicIcon/m_PicBenefit");
    bind(m_PicEventLogo, "m_PanelLobbyIcon/m_PicEventLogo");
    bind(m_LbCountDown, "m_PanelLobbyIcon/m_PicCountDown/m_LbCountDown");
    bind(m_LbTitle, "m_LbTitle");
    bind(m_LbDes, "m_LbDes");
    bind(m_BtnPlayNow, "m_BtnPlayNow");
    bind(m_LbOperBtnLabel, "m_BtnPlayNow/m_LbOperBtnLabel");
    onClick(m_BtnPlayNow, &PanelGameEventsCard::onPlay);
    showIfPresent(m_PicEventLogo, false);
    return true;
}

void PanelGameEventsCard::updateUi(int index) {
    m_index = index;
    m_isEnded = false;
    // Hidden before anything is looked up, because the return below comes before they would be set
    // again.
    showIfPresent(m_PicEventLogo, false);
    showIfPresent(m_PicBenefit, false);
    const Events::Record* event = Events::getInstance()->getEventsInfoFromIndex(index);
    const auto* config = event ? Events::getInstance()->getEventConfigFromType(event->eventType) : nullptr;
    // A look exists only if both the event and its texts do, so testing the look alone is enough
    // for the lines after it.
    const std::optional<EventLook> look = config ? getEventLook(*event) : std::nullopt;
    if (!look) return;
    setTextIfPresent(m_LbTitle, config->title);
    setTextIfPresent(m_LbDes, fillPlaceholders(config->description, look->values));
    showEventPiece(m_PicEventLogo, look->logo);
    showEventPiece(m_PicBenefit, look->benefit);
    if (m_PicIcon) {
        const bool isDrawn = UiResMgr::getInstance()->hasPieceInfo(look->icon);
        // A theme's icon may not be among the loaded pieces; a general picture stands in for it.
        m_PicIcon->setPieceInfo(isDrawn ? look->icon : "slots_lobby_icon_comming");
    }
    updateCountDown();
}

void PanelGameEventsCard::updateCountDown() {
    const auto* events = Events::getInstance();
    const Events::Record* event = events->getEventsInfoFromIndex(m_index);
    if (!event || m_isEnded) return;
    // The start is tested first: with 90 seconds to go the button is off and the card counts to
    // the start. At 0 it counts to the end instead.
    if (const int seconds = events->getEventsStartSeconds(m_index); seconds > 0) {
        setButton(locateGetTranslation("Coming Soon"), false);
        return showCountDown(seconds, false);
    }
    const int seconds = events->getEventsEndSeconds(m_index);
    // The countdown is still drawn once with 0 below; later calls return at the top.
    m_isEnded = seconds == 0;
    m_isEnded ? setButton(locateGetTranslation("Activity ends"), false) : showRunningButton(*event);
    showCountDown(seconds, true);
}

void PanelGameEventsCard::showRunningButton(const Events::Record& event) {
    constexpr int LOCKED_BY_FACEBOOK = 1;
    const int type = event.eventType;
    // The open state is set first, and the locks below only override it. Each return on the way
    // therefore leaves a working button.
    setButton(locateGetTranslation(type == Events::ET_MARKET ? "Purcharse Now" : "Play Now"), true);
    // What passes is an event of a theme with a type of at most 8, whose param can be looked up in
    // the lobby.
    if (!Events::isThemeEventType(type) || type > Events::ET_THEME_JACKPOT) return;
    auto* lobby = HandlerLobby::getInstance();
    const auto* theme = lobby->findThemeInfo(event.param, false);
    if (!theme || lobby->isUnlocked(event.param)) return;
    if (type == Events::ET_THEME_LEVEL) {
        // This event brings its own level in place of the theme's limit. With a value of 20, a
        // player at level 15 sees the button locked, and one at level 20 can play.
        if (HandlerRole::getInstance()->getLevel() < event.value)
            setButton(formatTranslated("Unlocked  for Lv%d", event.value), false);
    } else if (theme->lockType == LOCKED_BY_FACEBOOK) {
        setButton(locateGetTranslation("Login with Facebook to unlock!"), false);
    } else {
        setButton(formatTranslated("Unlocked  for Lv%d", theme->levelLimit), false);
    }
}

void PanelGameEventsCard::setButton(const std::string& label, bool enabled) {
    // Label and state change together, so that neither is left over from the card's previous
    // state.
    setTextIfPresent(m_LbOperBtnLabel, label);
    enableIfPresent(m_BtnPlayNow, enabled);
}

// The seconds run to the event's end if isToTheEnd is set, otherwise to its start; the formatter
// is told which.
void PanelGameEventsCard::showCountDown(int secondsLeft, bool isToTheEnd) {
    int days = 0, hours = 0, minutes = 0, seconds = 0;
    TimeUtil::getTimeInfo(days, hours, minutes, seconds, secondsLeft, 1);
    std::string text;
    StringUtil::formatCountDownTime(text, days, hours, minutes, seconds, isToTheEnd);
    setTextIfPresent(m_LbCountDown, text);
}
