/*
 * Leads the player through a gem purchase of one theme, as a timeline that lasts until
 * m_isFinished is set. onStart shows the offer; a yes sends the request through HandlerLobby and
 * waits for its event, and onResult shows the outcome in the same box. Each way out must set
 * m_isFinished, or the timeline would never end.
 */
#include "modules/lobby/themes/CashUnlockThemeATL.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/scene/Whereabouts.h"
#include "utils/Localization.h"

// Callers must be ready for null, which means that the theme can't be bought.
CashUnlockThemeATL* CashUnlockThemeATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.isUnlockable ? new CashUnlockThemeATL(info, name) : nullptr;
}

// One box is checked out for the whole timeline and used for each question in turn; the destructor
// gives it back.
CashUnlockThemeATL::CashUnlockThemeATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_box(MsgBoxCommon::checkOutMsgBox()) {}

CashUnlockThemeATL::~CashUnlockThemeATL() { MsgBoxCommon::checkInMsgBox(m_box); }

void CashUnlockThemeATL::onAbort() { m_box->close(); }

void CashUnlockThemeATL::onStart() {
    // With a limit of 30 and a price of 50 it reads "needs level 30 ... with 50 gems". The
    // captions go in the order yes, OK, no, so the middle one belongs to a button not shown here.
    m_box->setupUi(formatTranslated("This theme needs level %d, or you can unlock it with %d gems!", m_info.levelLimit,
                                    m_info.gemPrice),
                   locateGetTranslation("Notice"), MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO,
                   locateGetTranslation("Unlock Now"), MsgBoxCommon::STR_OK, locateGetTranslation("Later"));
    m_box->show(this, &CashUnlockThemeATL::onOfferClosed);
}

void CashUnlockThemeATL::onOfferClosed(MsgBoxEvent& event) {
    auto* lobby = HandlerLobby::getInstance();
    // The request goes out only after a yes, as the left side is tested first. It returns false
    // for a theme already unlocked; no answer will come then, so the timeline ends.
    m_isFinished =
        event.getButtonType() != MsgBoxEvent::BUTTON_YES || !lobby->requestUnlockThemeWithCash(m_info.themeId);
    if (!m_isFinished)
        lobby->registerEvent(HandlerLobbyEvent::THEME_CASH_UNLOCK_RET, this, &CashUnlockThemeATL::onResult);
}

void CashUnlockThemeATL::onResult() {
    enum { UNLOCKED = 0, UNLOCKED_TOO = 1, TOO_FEW_GEMS = 2 };
    auto* lobby = HandlerLobby::getInstance();
    // One answer is enough; a later one, for another purchase, must not reach this timeline.
    lobby->unregisterEvent(this);
    const std::string title = locateGetTranslation("Notice");
    switch (lobby->getCashUnlockResult()) {
        case UNLOCKED:
        case UNLOCKED_TOO:
            m_box->setupUi(
                formatTranslated("Congruatulations! You have successfully unlocked %s. Have fun!",
                                 HandlerTheme::getInstance()->getThemeNameFromId(lobby->getThemeResId(m_info.themeId))),
                title, MsgBoxCommon::FLAG_OK_CLOSE, MsgBoxCommon::STR_YES,
                // The answer may find the player in another room.
                Whereabouts::getInstance()->canEnterRoom() ? locateGetTranslation("Play Now") : MsgBoxCommon::STR_OK);
            m_box->show(this, &CashUnlockThemeATL::onUnlockedClosed);
            break;
        case TOO_FEW_GEMS:
            m_box->setupUi(locateGetTranslation("Sorry, you don't have enough gems. Do you want to purchase now?"),
                           title, MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO, locateGetTranslation("Purchase Now"),
                           MsgBoxCommon::STR_OK, locateGetTranslation("No"));
            m_box->show(this, &CashUnlockThemeATL::onPoorClosed);
            break;
        default:
            // Any other code ends the timeline without a message.
            m_isFinished = true;
    }
}

void CashUnlockThemeATL::onUnlockedClosed(MsgBoxEvent& event) {
    m_isFinished = true;
    // Closing the box by its other button leaves the player where he is, with the theme unlocked.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_OK) PanelLobby::getInstance()->requestEnterTheme(m_info.themeId);
}

void CashUnlockThemeATL::onPoorClosed(MsgBoxEvent& event) {
    m_isFinished = true;
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) PanelMall::getInstance()->openRechargeCashPage();
}
