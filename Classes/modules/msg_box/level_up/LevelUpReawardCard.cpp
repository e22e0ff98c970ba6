/*
 * A picture with an amount on it, which formats the number it is given and leaves the card's
 * picture alone.
 */
#include "modules/msg_box/level_up/LevelUpReawardCard.h"

#include "ui/registerWindow.h"
#include "ui/WindowParsers.h"
#include "utils/CoinsUtil.h"

// The flag exists so that its initialiser registers the class under the name that layouts use.
static const bool registered = registerWindow<LevelUpReawardCard, PictureParser>("LevelUpReawardCard");

bool LevelUpReawardCard::postAttachedFromXml() {
    bind(m_PicItem, "m_PicItem");
    bind(m_LbValue, "m_LbValue");
    return Picture::postAttachedFromXml();
}

void LevelUpReawardCard::setCardInfo(int64_t amount, const std::string&) {
    if (m_LbValue) m_LbValue->setText(CoinsUtil::formatMoney(amount, 2, 0, 0, true, false, 2));
}
