/*
 * Creates the token animation on first need, plays it over the room and hides the container again
 * once it ends. metagameChildOper() drives this: it loads the operation panel, puts a container
 * without a parent on the current screen, then starts one of two animations. The operation panel
 * reports its end through an event that leads to resetNormalContainer(). Visibility follows
 * isPlaying(), because a shown container keeps touches from the room.
 */
#include "modules/in_game/windows/PanelChildOperContainer.h"

#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/meta_game/PanelMetagameOperationIngame.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PanelChildOperContainer, PanelParser>("PanelChildOperContainer");

PanelChildOperContainer* PanelChildOperContainer::getCurrent() {
    return HandlerTheme::getInstance()->getCurrThemeId() == GameDefine::THEME_AGE_OF_STEAM
               ? AgeOfSteamGameRoom::getInstance()->getWindows().m_PanelOpercontainer
               : PanelGameRoom::getInstance()->getPanelOpercontainer();
}

bool PanelChildOperContainer::initMetagameOperPanel() {
    if (m_operation) return true;
    auto operation = std::make_unique<PanelMetagameOperationIngame>();
    // The unique_ptr destroys the panel when its layout fails to load. m_operation then stays
    // null, so the next call tries again.
    if (!UiParser::getInstance()->attachFromFile(PanelMetagameOperationIngame::LAYOUT, operation.get(),
                                                 GameDefine::getScale())) {
        return false;
    }
    m_operation = operation.release();
    m_operation->registerEvent(MetagameOperationEvent::REMOVE_METAGAME_OPERATION, this,
                               &PanelChildOperContainer::resetNormalContainer);
    addChild(m_operation);
    return true;
}

// A case may be full without a new token: when the player comes back to it.
void PanelChildOperContainer::metagameChildOper() {
    auto* handler = HandlerMetaGame::getInstance();
    if (!initMetagameOperPanel() || !(handler->metagameCoinNumChanged() || handler->isAllowPlayMetagame())) return;
    // A room that heard of its tokens late lacks the container.
    IScreen* screen = UiSystem::getInstance()->getCurrentScreen();
    if (!getParent() && screen && screen->addChild(this)) CoordinateUtil::centerWindow(this);
    // A changed token count wins when both conditions hold; the full case plays alone when the
    // player returns without a new token.
    handler->metagameCoinNumChanged() ? m_operation->playAddMetagameCoin() : m_operation->playFullCase();
    // If neither animation has started, the container stays hidden and the room keeps its touches.
    setVisible(m_operation->isPlaying());
}

void PanelChildOperContainer::resetNormalContainer() { setVisible(m_operation && m_operation->isPlaying()); }

void PanelChildOperContainer::abortMetagameOper() {
    if (m_operation) m_operation->reset();
    setVisible(false);
}
