#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"

#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxOutOfCoins* MsgBoxOutOfCoins::getInstance() { return onlyOne<MsgBoxOutOfCoins>(); }

void MsgBoxOutOfCoins::showBankrupcyprotect(const std::string& text) { setupUi(text, locateGetTranslation("Notice")); }

void MsgBoxOutOfCoins::showRechargeUi(const std::string& text) { setupUi(text, locateGetTranslation("Notice")); }
