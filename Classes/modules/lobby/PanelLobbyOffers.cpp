// The two offers beside the lobby's themes: the gift with the first purchase, and the special bonus.
#include "modules/lobby/PanelLobby.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"
#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"

namespace {

// Gives null when the clip can't be made, and showOffer() then shows the button without a sparkle.
// Additive blending only adds light, so the dark parts of the clip don't cover the button.
engine::RefPtr<MovieClipParticle> addSparkle(Button* button) {
    const auto clip = MovieClipParticle::create("movie_clips/ingame_sfx_1.xml");
    if (!clip) return nullptr;
    clip->setBlendFunc(BLEND_ADDITIVE);
    clip->bindToWindow(button);
    return clip;
}

void showOffer(Panel* panel, MovieClipParticle* sparkle, bool isShown) {
    constexpr int REPEATS = 99999;
    showIfPresent(panel, isShown);
    // The count is high enough to look endless. Each refresh of a shown offer calls play() again,
    // not just the first.
    if (sparkle) isShown ? sparkle->play(0, true, REPEATS) : sparkle->stop();
}

}  // namespace

// Must run before the first view is set, since that refreshes both offers.
void PanelLobby::bindOffers() {
    Button *award = nullptr, *bonus = nullptr;
    bind(m_PanelRechargeAward, "m_PanelRechargeAward");
    bind(award, "m_PanelRechargeAward/m_BtnFirstRechargeAward");
    bind(m_PanelSpecialBonus, "m_PanelSpecialBonus");
    bind(bonus, "m_PanelSpecialBonus/m_BtnSpecialBonus");
    bind(m_LblTime, "m_PanelSpecialBonus/m_LblTime");
    onClick(award, &PanelLobby::onFirstRechargeAward);
    onClick(bonus, &PanelLobby::onSpecialBonus);
    m_rechargeAwardClip = addSparkle(award);
    m_specialBonusClip = addSparkle(bonus);
    for (Panel* panel : {m_PanelRechargeAward, m_PanelSpecialBonus}) {
        if (panel) CoordinateUtil::adjustPosition(panel, 1, 0);
    }
}

// The gift needs both a waiting state and the theme view. In the tournament view it is hidden even
// while it waits.
void PanelLobby::updateFirstRechargeAward() {
    showOffer(m_PanelRechargeAward, m_rechargeAwardClip.get(),
              m_view == VIEW_THEME_MENU && HandlerMise::getInstance()->getFirstRechargeGiftIconState());
}

void PanelLobby::onFirstRechargeAward() {
    auto* box = MsgBoxFirstRechargeAward::getInstance();
    box->setupUi();
    box->show();
}

void PanelLobby::updateSpecialBonus() {
    const bool isOnSale = HandlerMise::getInstance()->getSpecialBonusState();
    showOffer(m_PanelSpecialBonus, m_specialBonusClip.get(), isOnSale && m_view == VIEW_THEME_MENU);
    // Only the end of the sale closes the box. A change of view hides the button, but leaves an
    // open box alone.
    if (!isOnSale) MsgBoxSpecialBonus::getInstance()->close();
}

// The box waits for the catalogue.
void PanelLobby::onSpecialBonus() {
    HandlerRecharge::getInstance()->loadProductionList();
    HandlerRecharge::getInstance()->loadSpecialBonus();
    auto* box = MsgBoxSpecialBonus::getInstance();
    // The box starts with a zero clock and zero figures; no real values are passed here.
    box->setupUi("00:00:00", "0", 0, 0);
    box->show(this, &PanelLobby::onSpecialBonusBox);
}

void PanelLobby::onSpecialBonusBox(MsgBoxEvent& event) {
    // Every button closes the box, and buying sends the request first.
    if (event.getButtonType() == MsgBoxSpecialBonus::BUTTON_BUY) HandlerMise::getInstance()->RequestSpecialBonus();
    MsgBoxSpecialBonus::getInstance()->close();
}

void PanelLobby::onSpecialBonusTimer(HandlerMiseEvent& event) { setTextIfPresent(m_LblTime, event.text); }
