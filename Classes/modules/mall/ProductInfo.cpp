/*
 * Works out, from the seconds stored in the record and the time since the product was made,
 * whether it is on sale or on promotion at this moment. The results are not kept, so two calls may
 * differ.
 */
#include "modules/mall/ProductInfo.h"

#include <algorithm>

#include "utils/SecondsLeft.h"

int ProductInfo::getSecondsLeft(int seconds) const { return ::getSecondsLeft(seconds, m_sinceReceived); }

bool ProductInfo::willBeOffSale(int& secondsLeft) const {
    secondsLeft = getSecondsLeft(m_record.offSaleSeconds);
    // 0 stands for a product that stays on sale, whatever secondsLeft says.
    return m_record.offSaleSeconds != 0;
}

bool ProductInfo::isOnSale() const {
    int secondsLeft = 0;
    return !willBeOffSale(secondsLeft) || secondsLeft > 0;
}

void ProductInfo::getPromotionInfo(PROMOTION_INFO_tag& info) const {
    constexpr int NONE = -1;
    info = {};
    info.hasPromotion = m_record.promotionStartSeconds != NONE;
    if (!info.hasPromotion) return;
    info.secondsToStart = getSecondsLeft(m_record.promotionStartSeconds);
    info.isStarted = info.secondsToStart == 0;
    if (!info.isStarted) return;
    info.hasEnd = m_record.promotionEndSeconds != 0;
    info.isEndLimited = m_record.promotionEndSeconds != NONE;
    if (!info.isEndLimited) return;
    info.secondsToEnd = getSecondsLeft(m_record.promotionEndSeconds);
    info.isEnded = info.secondsToEnd == 0;
}

bool ProductInfo::isOnPromotion() const {
    PROMOTION_INFO_tag info;
    getPromotionInfo(info);
    // isEnded counts only together with hasEnd: an end of 0 means no end, though getPromotionInfo
    // works out its seconds as well.
    return info.isStarted && !(info.hasEnd && info.isEnded);
}

int64_t ProductInfo::getCount() const {
    // 100 items with 20 extra make 120 during the promotion; a negative extra counts as 0.
    return int64_t{m_record.itemCount} + (isOnPromotion() ? std::max(m_record.promotionExtraCount, 0) : 0);
}
