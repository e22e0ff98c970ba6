/*
 * Fills or empties one reusable card for a player in a list. The longer setFriendInfo picks the
 * labels that the list needs, moves the last of them into place and has fillPlayerInfo write the
 * texts. The stored index lets the owner of the cards tell whether a card must be filled again.
 */
#include "modules/lobby/social/ButtonFriendInfoCard.h"

#include "modules/lobby/social/PlayerTexts.h"
#include "modules/role/UserImage.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<ButtonFriendInfoCard, ButtonParser>("ButtonFriendInfoCard");

bool ButtonFriendInfoCard::postAttachedFromXml() {
    bind(m_PicHead, "m_PicHead");
    bind(m_LaLv, "m_LaLv");
    if (bind(m_LaName, "m_LaName")) m_LaName->setFontName(ISystemUtil::getInstance()->getDefaultCJKFont());
    bind(m_PanelMoney, "m_PanelMoney");
    bind(m_LaMoney, "m_PanelMoney/m_LaMoney");
    bind(m_LaRank, "m_LaRank");
    setFriendInfo(NOBODY);
    return true;
}

void ButtonFriendInfoCard::setFriendInfo(int index) {
    m_index = index;
    // Another index is only stored here; the labels keep what they show.
    if (index != NOBODY) return;
    for (Label* label : {m_LaLv, m_LaMoney, m_LaName}) setTextIfPresent(label, "");
    showIfPresent(m_PanelMoney, false);
    showIfPresent(m_LaRank, false);
    if (m_PicHead) m_PicHead->showPicture(0, "");
}

void ButtonFriendInfoCard::setFriendInfo(int index, const OTHER_USER_INFO_tag* info, HandlerFriends::PLAYER_LIST list) {
    constexpr float LAST_LINE = 133;
    // Returning before m_index changes leaves the old index in place, so an owner that compares
    // indices will ask again.
    if (!info) return;
    m_index = index;
    showIfPresent(m_LaLv, list != HandlerFriends::COINS_REST);
    showIfPresent(m_PanelMoney, list != HandlerFriends::LEVEL_REST);
    showIfPresent(m_LaRank, list != HandlerFriends::FRIENDS);
    // With LEVEL_REST the coins are hidden, so the level takes the last line; with COINS_REST the
    // coins take it. The cast gives both branches one type, which Label* and Panel* lack.
    IWindow* last = list == HandlerFriends::LEVEL_REST ? static_cast<IWindow*>(m_LaLv) : m_PanelMoney;
    if (last && list != HandlerFriends::FRIENDS) last->setPosition(last->getPosition().x, LAST_LINE);
    fillPlayerInfo(*info, list);
}

void ButtonFriendInfoCard::fillPlayerInfo(const OTHER_USER_INFO_tag& info, HandlerFriends::PLAYER_LIST list) {
    const std::string level = PlayerTexts::level(info.level);
    setTextIfPresent(m_LaName, PlayerTexts::name(info.name));
    setTextIfPresent(m_LaMoney, PlayerTexts::coins(info.coins));
    setTextIfPresent(m_LaLv, level);
    setTextIfPresent(m_LaRank, std::to_string(info.rank));
    if (list == HandlerFriends::FRIENDS) {
        LogUtil::getInstance()->debug("$$$$$$ButtonFriendInfoCard::fillPlayerInfo level is %s", level.c_str());
    }
    if (m_PicHead) m_PicHead->showPicture(info.orvId, info.picUrl);
}
