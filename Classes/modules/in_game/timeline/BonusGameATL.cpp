/*
 * Holds the game's flow while a bonus game, the meta game or one of their boxes is on. The first
 * two register with a manager when they start, stay alive as long as onInternalUpdate returns
 * true, and unregister when they end. The bonus game asks the managers for their state each time,
 * while the meta game keeps a flag that an event clears. The two box lines only pick a shared
 * message box and fill it in, leaving the rest to MsgBoxATL.
 */
#include "modules/in_game/timeline/BonusGameATL.h"

#include "modules/in_game/windows/PanelChildOperContainer.h"
#include "modules/meta_game/MetaGameMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"

// --- The bonus game

BonusGameATL* BonusGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return new BonusGameATL(info, name);
}

BonusGameATL::BonusGameATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}

void BonusGameATL::onStart() {
    auto* handler = HandlerMiniGame::getInstance();
    // The handlers are registered before the request goes out, so that an answer given during the
    // request is not missed.
    handler->registerEvent(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME, this, &BonusGameATL::onTimeToEnter);
    // These games share one answer: onOthersGame asks to leave at once, instead of starting the
    // entry.
    for (const std::string& othersGame : {HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM,
                                          HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45,
                                          HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46}) {
        handler->registerEvent(othersGame, this, &BonusGameATL::onOthersGame);
    }
    handler->reset();
    handler->requestEnterMiniGame();
}

void BonusGameATL::onTimeToEnter() { MiniGameMgr::getInstance()->startEnterMiniGame(); }

// A special theme's, which can't be played here.
void BonusGameATL::onOthersGame() { HandlerMiniGame::getInstance()->requestLeaveMiniGame(); }

bool BonusGameATL::onInternalUpdate(float /*dt*/) {
    // Either manager is enough to keep the line going, which covers the handover from the request
    // to the mini game itself.
    return HandlerMiniGame::getInstance()->isInMiniGame() || MiniGameMgr::getInstance()->isInMiniGame();
}

// Names no event, only the listener. A registration left behind would point to this line after it
// is gone.
void BonusGameATL::onEnd() { HandlerMiniGame::getInstance()->unregisterEvent(this); }

// --- The meta game

MetaGameATL* MetaGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new MetaGameATL(info, name) : nullptr;
}

// The info is not kept, as createATL has already used its only field.
MetaGameATL::MetaGameATL(const INFO_tag& /*info*/, const std::string& name) : TimeLine(name) {}

void MetaGameATL::onStart() {
    auto* container = PanelChildOperContainer::getCurrent();
    m_container = container;
    if (container) container->metagameChildOper();
    // Visibility is read after metagameChildOper(), so a change made by that call counts. Without
    // a visible container the flag stays false and the first update lets the line end.
    m_isRunning = container && container->isVisible();  // otherwise nobody would tell that it is over
    auto* game = MetaGameMgr::getInstance();
    // Whichever of the two events comes first ends the wait; the other then changes nothing.
    game->registerEvent(MetaGameMgrEvent::ADD_COIN_END, this, &MetaGameATL::onOver);
    game->registerEvent(MetaGameMgrEvent::META_GAME_END, this, &MetaGameATL::onOver);
}

void MetaGameATL::onEnd() {
    MetaGameMgr::getInstance()->unregisterEvent(this);
    // Called without asking whether onOver came first, so the operation is also closed when the
    // line is cut short. The container may be null here.
    if (m_container) m_container->abortMetagameOper();
}

// --- The boxes of a special theme's bonus game

NewMiniGameShowAwardATL* NewMiniGameShowAwardATL::createATL(const INFO_tag& info, const std::string& name) {
    return new NewMiniGameShowAwardATL(info, name);
}

NewMiniGameShowAwardATL::NewMiniGameShowAwardATL(const INFO_tag& info, const std::string& name)
    : MsgBoxATL(MsgBoxBonusGameAward2::getInstance(), name), m_info(info) {}

void NewMiniGameShowAwardATL::setupBox() { MsgBoxBonusGameAward2::getInstance()->setupUi(m_info.coins); }

ShowHowToPlayBonusGameATL* ShowHowToPlayBonusGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return new ShowHowToPlayBonusGameATL(info, name);
}

ShowHowToPlayBonusGameATL::ShowHowToPlayBonusGameATL(const INFO_tag& info, const std::string& name)
    : MsgBoxATL(MsgBoxBonusGameStart::getInstance(), name), m_info(info) {}

void ShowHowToPlayBonusGameATL::setupBox() {
    // The box is a shared instance, so its content is set here and not in the constructor:
    // creating the line leaves what the box shows untouched.
    MsgBoxBonusGameStart::getInstance()->setupUi(m_info.title, m_info.text, m_info.picture);
}
