/*
 * Fills the row of reward cards that the level boxes share, and finds the lobby icon for a theme.
 * The cards and their row are bound when the layout is attached; setAward then sets amounts and
 * visibility and has the row laid out again.
 */
#include "modules/msg_box/level_up/LevelRewardBox.h"

#include "custom_controls/HBox.h"
#include "modules/item/HandlerItem.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/level_up/LevelUpReawardCard.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

bool LevelRewardBox::postAttachedFromXml() {
    const std::string row = "m_PanelCont/m_PanelReward/m_PosHBox";
    bind(m_PosHBox, row);
    for (size_t i = 0; i < m_cards.size(); ++i) bind(m_cards[i], row + "/m_PicAward" + std::to_string(i));
    // The gap is what the layout leaves between the first two cards: with cards 120 wide at x 0
    // and 130 it is 130 - 0 - 120 = 10.
    if (m_PosHBox && m_cards[0] && m_cards[1]) {
        const float gap = m_cards[1]->getPosition().x - m_cards[0]->getPosition().x - m_cards[0]->getSize().width;
        m_PosHBox->setHBoxParameters(gap, 0, HBox::ALIGNMENT_CENTER);
    }
    return MsgBoxBase::postAttachedFromXml();
}

void LevelRewardBox::setAward(int64_t reward1, int64_t reward2, int64_t reward3, const RewardItems& items) {
    int64_t itemWorth = 0;
    if (!items.empty()) {
        // Each type of reward has an item of the same number, which says what a piece is worth.
        const auto* config = HandlerItem::getInstance();
        // Further items in the list are not counted.
        itemWorth = AmountText::times(items[0].amount, config->getItemParam(config->getItemType(items[0].itemId)));
    }
    const int64_t amounts[] = {itemWorth, reward1, reward2, reward3};
    for (size_t i = 0; i < m_cards.size(); ++i) {
        if (!m_cards[i]) continue;
        // The item's card shows whenever there is an item, even one worth 0; a coin card needs an
        // amount above 0.
        m_cards[i]->setVisible(i == 0 ? !items.empty() : amounts[i] > 0);
        m_cards[i]->setCardInfo(amounts[i], "");
    }
    if (m_PosHBox) m_PosHBox->updateHBox();
}

void LevelRewardBox::showTheme(Picture* picture, int themeId) {
    if (!picture) return;
    const std::string icon = formatText("slots_lobby_icon%02d", HandlerLobby::getInstance()->getThemeResId(themeId));
    picture->setPieceInfo(UiResMgr::getInstance()->hasPieceInfo(icon) ? icon : "slots_lobby_icon_comming_normal");
}
