#include "modules/msg_box/promotions/MsgBoxEventPoster.h"

#include "utils/OnlyOne.h"

MsgBoxEventPoster* MsgBoxEventPoster::getInstance() { return onlyOne<MsgBoxEventPoster>(); }

void MsgBoxEventPoster::setupUi(const std::string& imageName, const std::string& linkAddress, int action,
                                const std::string& siteUrl, const std::string& appUrl, const std::string& extra) {
    using enum PromotedPlace::KIND;
    const auto kind = PromotedPlace::ofAction(
        action, {NOWHERE, NOWHERE, COIN_PAGE, STORE_PAGE, NEWS_PAGE, SITE, APP, THEME, CASH_PAGE});
    const bool saysOk = action >= 1 && action <= 8 && kind != SITE;
    setPoster(imageName, linkAddress, {kind, siteUrl, appUrl, extra}, saysOk ? "OK" : "");
}
