/*
 * Shows the coins won and raises REQUEST_CLOSE when its button is clicked. It only displays the
 * sum it is given and pays nothing out itself.
 */
#include "modules/double_special_a/PanelDsaWon5.h"

#include "modules/double_special_a/PanelDsa.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

PanelDsaWon5* PanelDsaWon5::getInstance() {
    static LivePtr<PanelDsaWon5> instance;
    // Built anew if the table has taken the former one with it; initialize must then run again to
    // attach the layout.
    if (!instance) instance = new PanelDsaWon5;  // it goes with the table
    return instance.get();
}

bool PanelDsaWon5::initialize() {
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/Flop_game1.xml", this);
}

bool PanelDsaWon5::postAttachedFromXml() {
    bind(m_Label3, "m_Picture1/m_Label3");
    bind(m_Button1, "m_Picture1/m_Button1");
    onClick(m_Button1, &PanelDsaWon5::onClose);
    return SoundPanel::postAttachedFromXml();
}

void PanelDsaWon5::setWinCoins(int64_t coins) {
    setTextIfPresent(m_Label3, formatTranslated("$%s Coins", PanelDsa::formatStake(coins)));
}

void PanelDsaWon5::onClose() { dispatchEvent(PanelDsaEvent(PanelDsaEvent::REQUEST_CLOSE)); }
