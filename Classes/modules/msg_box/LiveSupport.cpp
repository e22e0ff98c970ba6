/*
 * Puts the game's id into the configured support address and sends that to the host.
 */
#include "modules/msg_box/LiveSupport.h"

#include "messages/HostMessages.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "utils/Localization.h"

void openLiveSupportPage() {
    MsgStartActivity message;
    message.url = formatLoaded(Config::get().LIVE_SUPPORT_URL, "%s", Config::get().GAME_ID);
    ISystemUtil::getInstance()->sendLocalMessage(&message);
}
