/*
 * Fills a large card with a player's name, picture and score, the score being coins or level
 * according to the list. setPlayerInfo blanks the texts when there is no player and otherwise
 * hands over to fillPlayerInfo.
 */
#include "modules/lobby/social/PanelPlayerInfoCard.h"

#include "modules/lobby/social/PlayerTexts.h"
#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelPlayerInfoCard, PanelParser>("PanelPlayerInfoCard");

bool PanelPlayerInfoCard::postAttachedFromXml() {
    bind(m_LbRankValue, "m_LbRankValue");
    bind(m_LbName, "m_LbName");
    bind(m_PicHead, "m_PicHead");
    return true;
}

void PanelPlayerInfoCard::setPlayerInfo(const OTHER_USER_INFO_tag* info, HandlerFriends::PLAYER_LIST list) {
    if (info) return fillPlayerInfo(*info, list);
    for (Label* label : {m_LbName, m_LbRankValue}) setTextIfPresent(label, "");
}

void PanelPlayerInfoCard::fillPlayerInfo(const OTHER_USER_INFO_tag& info, HandlerFriends::PLAYER_LIST list) {
    setTextIfPresent(m_LbName, PlayerTexts::name(info.name));
    // A list other than the two top-three lists leaves the value blank.
    setTextIfPresent(m_LbRankValue, list == HandlerFriends::COINS_TOP3   ? PlayerTexts::coins(info.coins)
                                    : list == HandlerFriends::LEVEL_TOP3 ? PlayerTexts::level(info.level)
                                                                         : "");
    if (m_PicHead) m_PicHead->showPicture(info.orvId, info.picUrl);
}
