/*
 * Shows the jackpot of the current room with its last winner, and runs the board that slides in
 * with the last win. In the first panel a new jackpot or a new bet leads to setJackpotValue, which
 * works the amount out afresh; a new winner leads to the picture, either at once or after the user
 * info has arrived. The board takes its amount from HandlerJackpot and goes away by a timer. The
 * panel doesn't move the board itself: a click on its button is just dispatched as an event.
 */
#include "modules/jackpot/PanelJackpot.h"

#include "custom_controls/LoadingPicture.h"
#include "modules/in_game/effects/IconParticles.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerOtherUserInfo.h"
#include "modules/scene/SceneMgr.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"

// The initialiser of this static does the registering, so no other code has to call it. Because of
// the &&, the board is registered when the panel's registration has succeeded.
static const bool registered = registerWindow<PanelJackpot, PanelParser>("PanelJackpot") &&
                               registerWindow<PanelJackpotBBS, PanelParser>("PanelJackpotBBS");

namespace {

bool isJackpotUnlocked() {
    constexpr int FEATURE_JACKPOT = 5;
    return HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_JACKPOT);
}

}  // namespace

bool PanelJackpot::postAttachedFromXml() {
    Button* board = nullptr;
    bind(m_LbJackpot, "m_LbJackpot");
    bind(m_PicLastOwner, "m_PicLastOwner");
    bind(m_PicNone, "m_PicNone");
    bind(m_PictWinner, "m_PictWinner");
    bind(board, "m_BtnBBS");
    onClick(board, &PanelJackpot::onBoardButton);
    HandlerJackpot::getInstance()->registerEvent(HandlerJackpotEvent::UPDATE_SPECIFIC_THEME_JACKPOT, this,
                                                 &PanelJackpot::onJackpot);
    PanelSpinBar::getInstance()->registerEvent(PanelSpinBarEvent::UPDATE_BET, this, &PanelJackpot::onBet);
    return true;
}

void PanelJackpot::setJackpotValue() {
    const auto* theme = HandlerTheme::getInstance();
    int64_t coins = HandlerJackpot::getInstance()->getThemeJackpotFromThemeId(theme->getCurrThemeId());
    // In this theme the bet raises the jackpot: 50000 with a bet of 1000 and a multiple of 10
    // shows 60000. The saturated helpers keep large bets from overflowing. Until the first
    // UPDATE_BET m_bet is 0 and the plain jackpot is shown.
    if (theme->getCurrThemeId() == GameDefine::THEME_AGE_OF_STEAM) {
        coins = saturatedSum(coins, saturatedProduct(m_bet, theme->getSpecialIconConfig().jackpotBetMultiple));
    }
    setTextIfPresent(m_LbJackpot, "$" + CoinsUtil::formatMoney(coins, 2, 0));
}

// The game scenes start to follow the unlock state, the lobby and the mini games stop it. Other
// scenes change nothing.
void PanelJackpot::switchedJackpotShowState(int sceneId) {
    auto* features = HandlerMise::getInstance();
    if (sceneId == SceneMgr::SCENE_GAME || sceneId == SceneMgr::SCENE_AGE_OF_STEAM ||
        sceneId == SceneMgr::SCENE_NEW_MEOWING || sceneId == SceneMgr::SCENE_ZEUS) {
        showIfUnlocked();
        setJackpotValue();
        features->registerEvent(HandlerMiseEvent::UPDATE_UNLOCK_INFO, this, &PanelJackpot::showIfUnlocked);
    } else if (sceneId == SceneMgr::SCENE_LOBBY || sceneId == SceneMgr::SCENE_MINI_GAME) {
        features->unregisterEvent(this);
    }
}

void PanelJackpot::showIfUnlocked() { setVisible(isJackpotUnlocked()); }

void PanelJackpot::onBet(PanelSpinBarEvent& event) {
    m_bet = event.bet;
    setJackpotValue();
}

void PanelJackpot::onJackpot(HandlerJackpotEvent& event) {
    setJackpotValue();
    const bool hasWinner = event.lastOwnerId > 0;
    showIfPresent(m_PicNone, !hasWinner);
    showIfPresent(m_PicLastOwner, hasWinner);
    showIfPresent(m_PictWinner, hasWinner);
    // The same winner again needs no new picture and no new burst.
    if (!hasWinner || event.lastOwnerId == m_winnerId) return;
    m_winnerId = event.lastOwnerId;
    auto* users = HandlerOtherUserInfo::getInstance();
    if (users->isOwnPlatformData(m_winnerId)) return showWinnerPicture();
    // The answer comes to onWinnerInfo, which shows the picture then.
    users->getUserInfoFromOrvId(m_winnerId, this, &PanelJackpot::onWinnerInfo, HandlerOtherUserInfo::NAME_AND_PICTURE);
}

void PanelJackpot::onWinnerInfo(HandlerOtherUserInfoEvent& event) {
    // An answer may arrive after somebody else has won. Comparing the ids keeps an earlier
    // winner's picture from replacing the current one.
    if (event.orvId == m_winnerId) showWinnerPicture();
}

void PanelJackpot::showWinnerPicture() {
    if (!m_PicLastOwner) return;
    const auto* users = HandlerOtherUserInfo::getInstance();
    // Stays empty when there are no data for the winner, and then the default picture is used
    // below.
    HeadImage picture;
    if (users->isOwnPlatformData(m_winnerId)) {
        picture = HeadImage(formatText("orv/%lld.png", m_winnerId), users->getOtherUserInfo(m_winnerId)->picUrl);
    }
    if (picture.getPiece()) {
        m_PicLastOwner->setPieceInfo(picture.getPiece());
    } else {
        m_PicLastOwner->setPieceInfo(HeadImageMgr::DEFAULT_PIC_ID);
    }
    // Assigned after the control has its new piece, so the former picture is still held while the
    // control shows it.
    m_winnerPicture = std::move(picture);
    playChagedHeadPicEffectAnimation();
}

void PanelJackpot::playChagedHeadPicEffectAnimation() {
    constexpr float PICTURE_WIDTH = 50;
    if (!isJackpotUnlocked()) return;
    // The burst belongs over the picture that can be seen: the winner's if it is visible,
    // otherwise the one for nobody.
    IWindow* picture = m_PicLastOwner && m_PicLastOwner->isVisible() ? m_PicLastOwner : m_PicNone;
    if (const auto burst = BonusIconParticle::create(picture, 0, EFFECT_CENTERED)) {
        // Brings an icon to one and a half times the picture's width. An icon 150 wide gets 50 /
        // 150 * 1.5 = 0.5, which makes it 75.
        burst->setScale(PICTURE_WIDTH / GameDefine::getIconSize(1).width * 1.5f);
    }
}

void PanelJackpot::onBoardButton() {
    // Without the new rule a click does nothing.
    if (!HandlerJackpot::getInstance()->isOpenJackpotNewRule()) return;
    dispatchEvent(PanelJackpotEvent(PanelJackpotEvent::JACKPOT_BBS_BTN_CLICKED));
}

// ---- the board ----

const uint32_t PanelJackpotBBS::JACKPOT_BBS_SHOWING_ACT_ID = ActionMgr::getInstance()->genId();

bool PanelJackpotBBS::postAttachedFromXml() {
    Button* mall = nullptr;
    bind(m_LbCoins, "m_LbCoins");
    bind(mall, "m_BtnBoostMall");
    onClick(mall, &PanelJackpotBBS::onBoostMall);
    // The place given by the layout is the shown one. Hidden is the panel's height plus 500
    // further up: y 60 with a height of 200 becomes -640. isShowing relies on the first being
    // above 0 and the second not.
    m_shownPosition = getPosition();
    m_hiddenPosition = m_shownPosition - Point{0, getSize().height + 500};
    auto* jackpots = HandlerJackpot::getInstance();
    jackpots->registerEvent(HandlerJackpotEvent::UPDATE_SPECIFIC_THEME_JACKPOT, this, &PanelJackpotBBS::onThemeJackpot);
    jackpots->registerEvent(HandlerJackpotEvent::UPDATE_JACKPOT_LAST_OWNNER_COINS, this,
                            &PanelJackpotBBS::onAnnouncement);
    // Needs m_hiddenPosition, so it has to come after the positions are worked out.
    close();
    updatePanelInfo(true);
    return true;
}

// An announcement can be about any theme, so its amount comes from the announced win. Otherwise it
// is the last reward of the theme being played.
void PanelJackpotBBS::updatePanelInfo(bool fromAnnouncement) {
    const auto* jackpots = HandlerJackpot::getInstance();
    const int64_t coins =
        fromAnnouncement
            ? jackpots->getCastJackpotRewardInfo().jackpotCoins
            : jackpots->getThemeLastJackpotRewardFromThemeId(HandlerTheme::getInstance()->getCurrThemeId());
    setTextIfPresent(m_LbCoins, CoinsUtil::formatMoney(coins, 2, 0));
}

void PanelJackpotBBS::slideOut(bool show) {
    auto* actions = ActionMgr::getInstance();
    // A request during a slide is dropped and not kept for later.
    if (show == isShowing() || actions->isActionRunning(JACKPOT_BBS_SHOWING_ACT_ID)) return;
    auto* slide = new ActionMoveTo(this, show ? m_hiddenPosition : m_shownPosition,
                                   show ? m_shownPosition : m_hiddenPosition, 0.5f, JACKPOT_BBS_SHOWING_ACT_ID);
    slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, show ? TweenUtil::EASE_OUT : TweenUtil::EASE_IN);
    actions->runAction(slide, true);
    auto* system = UiSystem::getInstance();
    // A timer left from an earlier showing would take the board away too soon. The new one starts
    // together with the slide of 0.5 seconds, so the board rests for about 2.5 of its 3 seconds.
    system->unscheduleUpdate(this, &PanelJackpotBBS::onTimeOver);
    if (show) system->scheduleUpdateOnce(3, this, &PanelJackpotBBS::onTimeOver);
}

void PanelJackpotBBS::close() {
    // A slide that went on running would move the board away from the position set next. A timer
    // still pending does no harm, as slideOut(false) returns when the board is hidden.
    ActionMgr::getInstance()->removeActionById(JACKPOT_BBS_SHOWING_ACT_ID);
    setPosition(m_hiddenPosition);
}

void PanelJackpotBBS::onBoostMall() {
    close();
    PanelMall::getInstance()->openAllProductsPage();
}
