/*
 * Shows the stake after a wrong guess and turns the player's choice into an event: RETRY_RESULT
 * with retry set for going on, REQUEST_CLOSE for giving up. It doesn't talk to the server or take
 * gems itself; that is left to whoever listens.
 */
#include "modules/double_special_a/PanelDsaLose.h"

#include "modules/double_special_a/PanelDsa.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

PanelDsaLose* PanelDsaLose::getInstance() {
    static LivePtr<PanelDsaLose> instance;
    if (!instance) instance = new PanelDsaLose;  // it goes with the table
    return instance.get();
}

bool PanelDsaLose::initialize() {
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/Flop_game3.xml", this);
}

bool PanelDsaLose::postAttachedFromXml() {
    bind(m_Label2, "m_Label2");
    bind(m_Label3, "m_Label3");
    bind(m_Label4, "m_Label4");
    bind(m_Label5, "m_Button2/m_Label5");
    bind(m_Button1, "m_Button1");
    bind(m_Button2, "m_Button2");
    onClick(m_Button1, &PanelDsaLose::onClose);
    onClick(m_Button2, &PanelDsaLose::onContinue);
    return SoundPanel::postAttachedFromXml();
}

void PanelDsaLose::setWinCoins(int64_t stake, bool wasLastGuess, int gemPrice) {
    setTextIfPresent(m_Label2, formatTranslated("$%s Coins", PanelDsa::formatStake(stake)));
    setTextIfPresent(m_Label4, formatTranslated("$%s Coins", PanelDsa::formatStake(stake, 4)));
    setTextIfPresent(m_Label5, formatTranslated("Continue with %d gems", gemPrice));
    // After the last guess there is nothing to go on to, so the offer disappears. The controls are
    // set both ways because the panel is reused, and an earlier call may have hidden them.
    // m_Label5 lies inside m_Button2 and goes with it.
    for (IWindow* offer : std::initializer_list<IWindow*>{m_Label3, m_Label4, m_Button2}) {
        showIfPresent(offer, !wasLastGuess);
    }
}

void PanelDsaLose::onContinue() { dispatchEvent(PanelDsaEvent(PanelDsaEvent::RETRY_RESULT, -1, true)); }
void PanelDsaLose::onClose() { dispatchEvent(PanelDsaEvent(PanelDsaEvent::REQUEST_CLOSE)); }
