/*
 * Shows the theme that a new level has opened, with the rewards, and lets the player go there or
 * stay. The layout is bound and the light added once; setupUi then arranges the buttons for each
 * showing. Both buttons end in choose, which closes the box before it reports.
 */
#include "modules/msg_box/level_up/MsgBoxLevelupAndThemeUnlock.h"

#include "modules/mini_game/HandlerMiniGame.h"
#include "particles/Effect.h"
#include "particles/LobbyThemeParticle.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"

MsgBoxLevelupAndThemeUnlock* MsgBoxLevelupAndThemeUnlock::getInstance() {
    return onlyOne<MsgBoxLevelupAndThemeUnlock>();
}

bool MsgBoxLevelupAndThemeUnlock::postAttachedFromXml() {
    bind(m_PicThemeIcon, "m_PanelCont/m_PanelThemeIcon/m_PicThemeIcon");
    m_BtnBackToGame = bindButton("m_PanelCont/m_BtnBackToGame", &MsgBoxLevelupAndThemeUnlock::onBackToGame);
    m_BtnEnterNewGame = bindButton("m_PanelCont/m_BtnEnterNewGame", &MsgBoxLevelupAndThemeUnlock::onEnterNewGame);
    // setupUi may move this button to the middle, so its designed place is kept for a later
    // showing with both buttons.
    if (m_BtnBackToGame) m_backToGamePosition = m_BtnBackToGame->getPosition();
    if (bind(m_PanelParticle, "m_PanelCont/m_PanelParticle")) addLight();
    return LevelRewardBox::postAttachedFromXml();
}

void MsgBoxLevelupAndThemeUnlock::addLight() {
    constexpr uint32_t BEHIND =
        NODE_LAYER_FLAG_BACK | NODE_LAYER_UPDATE_POSITION | NODE_LAYER_LISTEN_UPDATE | NODE_LAYER_ZERO_DT;
    const auto light = LobbyThemeParticle::create();
    if (!light || !m_PanelParticle->addNode(light.get(), BEHIND)) return;
    // Set before the light is entered by hand, so that its removal from the panel is matched by
    // leaving by hand.
    m_PanelParticle->setNodeRemoveCb(light.get(), [](engine::Node* node, IWindow*) { leaveByHand(*node); });
    enterByHand(*light);
}

void MsgBoxLevelupAndThemeUnlock::setupUi(int themeId, int64_t reward1, int64_t reward2, int64_t reward3,
                                          const RewardItems& items, bool canEnter) {
    showIfPresent(m_BtnEnterNewGame, canEnter);
    if (m_BtnBackToGame) {
        // Alone, the button is centred: 200 wide in a parent of 800, it stands at x = 300.
        const float middle = (m_BtnBackToGame->getParent()->getSize().width - m_BtnBackToGame->getSize().width) / 2;
        m_BtnBackToGame->setVisible(true);
        m_BtnBackToGame->setPosition(canEnter ? m_backToGamePosition.x : middle, m_backToGamePosition.y);
    }
    showTheme(m_PicThemeIcon, themeId);
    setAward(reward1, reward2, reward3, items);
}

// Nobody is led away from a bonus game.
void MsgBoxLevelupAndThemeUnlock::choose(uint32_t code) {
    // The box closes in either case; during a mini game the choice is dropped and no listener
    // hears of it.
    close();
    if (!HandlerMiniGame::getInstance()->isInMiniGame()) notifyEvent(code);
}
