/*
 * Builds the message box step for the bonus games, with translated text and the standard button
 * captions.
 */
#include "modules/in_game/vikingTheme/bonus/VikingNotice.h"

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "utils/Localization.h"

MsgBoxCommonATL* createVikingNoticeATL(const std::string& text, int number, uint32_t flags,
                                       const EventCallback& callback) {
    MsgBoxCommonATL::INFO_tag info;
    // The text is looked up with "#0" still in it, then the number goes in: 50 turns "You need #0
    // gems" into "You need 50 gems".
    info.message = fillNumber(locateGetTranslation(text), number);
    info.title = locateGetTranslation("Notice");
    info.flags = flags;
    info.yesText = MsgBoxCommon::STR_YES;
    info.okText = MsgBoxCommon::STR_OK;
    info.noText = MsgBoxCommon::STR_NO;
    info.callback = callback;
    return new MsgBoxCommonATL("MsgBoxCommonATL", std::move(info));
}
