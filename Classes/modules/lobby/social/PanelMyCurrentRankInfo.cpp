/*
 * Shows the player's own rank and moves a card with name, picture and score along a scale.
 * setMyInfo fills in the name and picture at the start and after each PLATFORM_BIND_RESULT.
 * updateMyRankType writes the coins or the level, then the rank, then places the card; it relies
 * on setRankType having been called before.
 */
#include "modules/lobby/social/PanelMyCurrentRankInfo.h"

#include <algorithm>
#include <cmath>

#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/social/PlayerTexts.h"
#include "modules/role/HandlerRole.h"
#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelMyCurrentRankInfo, PanelParser>("PanelMyCurrentRankInfo");

bool PanelMyCurrentRankInfo::postAttachedFromXml() {
    bind(m_LaTopRank, "m_LaTopRank");
    bind(m_PanelMyInfo, "m_PanelMyInfo");
    bind(m_PicDownBg, "m_PanelMyInfo/m_PicDownBg");
    bind(m_PicUpBg, "m_PanelMyInfo/m_PicUpBg");
    bind(m_PicHead, "m_PanelMyInfo/m_PicHead");
    bind(m_LaMyName, "m_PanelMyInfo/m_LaMyName");
    bind(m_LabRankValue, "m_PanelMyInfo/m_LabRankValue");
    bind(m_Picmark, "m_Picmark");
    // The card stays hidden until setMyInfoCardPos has a rank to place it by.
    showIfPresent(m_PanelMyInfo, false);
    HandlerBind::getInstance()->registerEvent(HandlerBindEvent::PLATFORM_BIND_RESULT, this,
                                              &PanelMyCurrentRankInfo::setMyInfo);
    setMyInfo();
    return true;
}

void PanelMyCurrentRankInfo::setMyInfo() {
    auto* role = HandlerRole::getInstance();
    setTextIfPresent(m_LaMyName, PlayerTexts::name(role->getName()));
    if (m_PicHead) m_PicHead->showPicture(role->getOrvId(), role->getPicUrl());
}

void PanelMyCurrentRankInfo::updateMyRankType() {
    const auto* role = HandlerRole::getInstance();
    setTextIfPresent(m_LabRankValue, m_rankType == BY_COINS ? PlayerTexts::coins(role->getCoins())
                                                            : PlayerTexts::level(role->getLevel()));
    setMyTop();
    setMyInfoCardPos();
}

const HandlerFriends::SELF_RANK_INFO_tag* PanelMyCurrentRankInfo::getOwnRank() const {
    return HandlerFriends::getInstance()->getMySelfRankInfoFromRankType(
        m_rankType == BY_COINS ? HandlerFriends::RANK_COINS : HandlerFriends::RANK_LEVEL);
}

int PanelMyCurrentRankInfo::shortenRank(int rank) {
    // 9'999 stays as it is, 12'345 becomes 13 and 990'001 becomes 1. The division is done in
    // double to keep the fraction that ceil rounds up.
    const int unit = rank <= 9'999 ? 1 : rank <= 990'000 ? 1'000 : 1'000'000;
    return static_cast<int>(std::ceil(static_cast<double>(rank) / unit));
}

void PanelMyCurrentRankInfo::setMyTop() {
    if (const auto* own = getOwnRank()) setTextIfPresent(m_LaTopRank, std::to_string(shortenRank(own->rank)));
}

// The card hangs below its point on the scale, unless there is no room.
void PanelMyCurrentRankInfo::setMyInfoCardPos() {
    constexpr float HEAD_OF_SCALE = 26;
    const auto* own = getOwnRank();
    if (!own || !m_Picmark || !m_PanelMyInfo) return;
    const double players = own->rankSize;
    // The first gets 1 and the last 0: rank 51 of 101 gives 50 / 100 = 0.5. A list of one, or an
    // empty one, gives 1 and avoids dividing by 0; the clamp holds a rank beyond the list at 0.
    const double share = players > 1 ? std::clamp((players - own->rank) / (players - 1), 0.0, 1.0) : 1;
    const auto height = static_cast<float>(std::floor((m_Picmark->getSize().height - HEAD_OF_SCALE) * share));
    const float point = m_Picmark->getPosition().y + m_Picmark->getSize().height - height;
    // height is measured up from the foot of the scale. When it is 100, a card 80 high fits below
    // the point; when it is 40, the card would hang past the foot, so it stands above.
    const bool standsAbove = m_PanelMyInfo->getSize().height >= height;
    showIfPresent(m_PicDownBg, standsAbove);
    showIfPresent(m_PicUpBg, !standsAbove);
    m_PanelMyInfo->setPosition(m_PanelMyInfo->getPosition().x,
                               standsAbove ? point - m_PanelMyInfo->getSize().height : point);
    m_PanelMyInfo->setVisible(true);
}
