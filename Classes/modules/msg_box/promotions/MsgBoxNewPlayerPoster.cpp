#include "modules/msg_box/promotions/MsgBoxNewPlayerPoster.h"

#include "utils/OnlyOne.h"

MsgBoxNewPlayerPoster* MsgBoxNewPlayerPoster::getInstance() { return onlyOne<MsgBoxNewPlayerPoster>(); }

bool MsgBoxNewPlayerPoster::postAttachedFromXml() {
    if (bind(m_LbAward, "m_LbAward")) m_LbAward->setText("");
    return PosterBox::postAttachedFromXml();
}

void MsgBoxNewPlayerPoster::setupUi(const std::string& imageName, const std::string& linkAddress, int action,
                                    int64_t /*award*/) {
    using enum PromotedPlace::KIND;
    const auto kind = PromotedPlace::ofAction(action, {NOWHERE, NEW_PLAYER_GIFT, COIN_PAGE, CASH_PAGE});
    setPoster(imageName, linkAddress, {kind}, kind == NOWHERE ? "" : kind == NEW_PLAYER_GIFT ? "Claim" : "Buy");
}
