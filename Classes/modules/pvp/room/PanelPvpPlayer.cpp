/*
 * Draws the row of the player at m_place and animates what has changed since the last time.
 * updateUi compares the handler's player with the copy in m_drawn, starts the animations, has
 * internalUpdateUi draw the row and then renews the copy. While an animation runs, its part of the
 * row belongs to it: internalUpdateUi leaves the place label alone and hides the buff icon.
 * m_vOperateIds gathers the score operations already drawn, by which animateBuff tells new ones.
 */
#include "modules/pvp/room/PanelPvpPlayer.h"

#include "modules/in_game/effects/IconParticles.h"
#include "modules/msg_box/AmountText.h"
#include "modules/pvp/room/PanelPvpEvent.h"
#include "modules/role/HandlerRole.h"
#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelPvpPlayer, PanelParser>("PanelPvpPlayer");

namespace {

// Without a piece it is hidden.
void showPiece(Picture* picture, const char* piece) {
    showIfPresent(picture, piece != nullptr);
    if (picture && piece) picture->setPieceInfo(piece);
}

const char* getTrophyPiece(int place) {
    constexpr const char* TROPHIES[] = {"slots_pvp_icon_a2", "slots_pvp_icon_a1", "slots_pvp_icon_a3"};
    // Place 1 takes the first entry and place 3 the last; 0 or 4 gives null, and showPiece then
    // hides the trophy.
    return place >= 1 && place <= std::ssize(TROPHIES) ? TROPHIES[place - 1] : nullptr;
}

const char* getBuffPiece(int buffType) {
    if (buffType == HandlerPvp::BUFF_FIRE) return "slots_pvp_effect2";
    return buffType == HandlerPvp::BUFF_ICE ? "slots_pvp_effect1" : nullptr;
}

}  // namespace

bool PanelPvpPlayer::postAttachedFromXml() {
    constexpr float OUT_OF_VIEW = -80;
    bind(m_Pic_Bg, "m_Pic_Bg");
    bind(m_Pic_Head, "m_Pic_Head");
    bind(m_Lbl_Place, "m_Lbl_Place");
    bind(m_Pic_Score, "m_Pic_Score");
    bind(m_Lbl_Score, "m_Pic_Score/m_Lbl_Score");
    bind(m_Pic_BuffState, "m_Pic_BuffState");
    bind(m_PicOver, "m_PicOver");
    bind(m_PicTrophy, "m_PicTrophy");
    Panel* position = nullptr;
    if (bind(position, "m_PanelClip/m_PanelPosAct")) position->setPosition(OUT_OF_VIEW, position->getPosition().y);
    return true;
}

void PanelPvpPlayer::onTouchEnd(const Point&) {
    // A row without a player can't be selected.
    if (!HandlerPvp::getInstance()->getPlayerInfoByPlace(m_place)) return;
    dispatchEvent(PanelPvpEvent(PanelPvpEvent::PLAYER_SELECTED, m_place));
}

void PanelPvpPlayer::forgetMatch() {
    m_vOperateIds.clear();
    // With -1, animatePlace takes the next own place as the first one and shows it without an
    // animation.
    m_nLastSelfPlace = -1;
}

void PanelPvpPlayer::updateUi() {
    const auto* player = HandlerPvp::getInstance()->getPlayerInfoByPlace(m_place);
    // An empty row goes this way too, which stops the animations of a player who was here before.
    if (!player || player->scoreOperateId != m_drawn.scoreOperateId || player->buffOperateId != m_drawn.buffOperateId ||
        player->display.orvId != m_drawn.display.orvId) {
        // Both come before the drawing, which asks whether they run, and before m_drawn is
        // renewed, which animateBuff still needs.
        animateBuff(player);
        animatePlace();
    }
    internalUpdateUi();
    m_drawn = player ? *player : PLAYER_INFO_tag();
    m_vOperateIds.insert(m_drawn.scoreOperateId);
}

void PanelPvpPlayer::internalUpdateUi() {
    const auto* player = HandlerPvp::getInstance()->getPlayerInfoByPlace(m_place);
    const auto user = player ? player->display : HandlerPvp::USER_INFO_tag();
    const bool isSelf = player && user.orvId == HandlerRole::getInstance()->getOrvId();
    showPiece(m_Pic_Bg, isSelf ? "slots_pvp_bg2" : "slots_pvp_bg1");
    showHead(user.orvId, isSelf);
    showIfPresent(m_Lbl_Place, player != nullptr);
    if (m_Lbl_Place && !m_placeAnimation.isRunning()) {
        // An animation stopped midway leaves the label enlarged, so the scale is set back along
        // with the text.
        m_Lbl_Place->setScale(1);
        m_Lbl_Place->setText(player ? std::to_string(m_place) : "");
    }
    showIfPresent(m_Pic_Score, player != nullptr);
    setTextIfPresent(m_Lbl_Score, AmountText::whole(user.scores));
    showIfPresent(m_PicOver, player && user.points <= 0);
    showPiece(m_PicTrophy, player ? getTrophyPiece(m_place) : nullptr);
    showPiece(m_Pic_BuffState, m_buffAnimation.isRunning() ? nullptr : getBuffPiece(user.buffType));
}

void PanelPvpPlayer::showHead(int64_t orvId, bool isSelf) {
    constexpr float BURST_WIDTH = 56;
    // The same player keeps the picture and its burst, so frequent updates don't build them again.
    if (!m_Pic_Head || orvId == m_drawnOrvId) return;
    m_drawnOrvId = orvId;
    // The buff clips are bound with tag 1 and stay.
    m_Pic_Head->removeAllNodesWithTag(0);
    m_Pic_Head->setOrvId(0);
    m_Pic_Head->setNormalHeadPic();
    m_Pic_Head->setOrvId(orvId);
    if (!isSelf) return;
    if (auto burst = BonusIconParticle::create(m_Pic_Head, 0, EFFECT_CENTERED)) {
        // Brings the burst to 56 across whatever the icon size: an icon 140 wide gives a scale of
        // 0.4.
        burst->setScale(BURST_WIDTH / GameDefine::getIconSize(GameDefine::getScale()).width);
    }
}

// --- A buff begins

void PanelPvpPlayer::animateBuff(const PLAYER_INFO_tag* player) {
    using namespace OverlayAction;
    if (m_buffAnimation.isRunning()) {
        // The same buff plays on. Another buff, or an empty row, ends the animation and its clips,
        // and no new one starts in this call.
        if (player && player->display.buffType == m_drawn.display.buffType) return;
        m_buffAnimation.remove();
        return detachBuffClips();
    }
    if (!player || !player->buffChanged || !getBuffPiece(player->display.buffType)) return;
    // The lambda captures nothing, so m_vOperateIds is static and shared by the rows: an operation
    // drawn by one is known to the others.
    const auto isNew = [](uint32_t id) { return id != HandlerPvp::OPERATE_ID_NONE && !m_vOperateIds.contains(id); };
    if (!isNew(player->scoreOperateId) && !isNew(player->buffOperateId)) return;
    const bool isFire = player->display.buffType == HandlerPvp::BUFF_FIRE;
    const auto finish = [this] {
        // The slot must be free before the drawing, or internalUpdateUi would go on hiding the
        // icon.
        m_buffAnimation.remove();
        detachBuffClips();
        internalUpdateUi();
    };
    m_buffAnimation.run(inOrder({call([this, isFire] { playBuffClips(isFire); }), wait(TIME_FIRE_BUFF), call(finish)}));
}

void PanelPvpPlayer::playBuffClips(bool isFire) {
    constexpr const char* FILES[] = {"movie_clips/pvp_icon_sfx_hou.xml", "movie_clips/pvp_icon_sfx_shang.xml"};
    constexpr uint32_t BUFF_TAG = 1;
    for (size_t i = 0; i < std::size(FILES); ++i) {
        auto& clip = m_buffClips[i];
        if (!clip) clip = MovieClipParticle::create(FILES[i]);
        if (!clip) continue;
        clip->setBlendFunc(BLEND_ADDITIVE);
        clip->bindToWindow(m_Pic_Head, EFFECT_CENTERED, BUFF_TAG);
        // One file serves both buffs: section 1 is played for fire and 0 for ice.
        clip->play(isFire ? 1 : 0);
    }
}

void PanelPvpPlayer::detachBuffClips() {
    for (auto& clip : m_buffClips) {
        if (clip) clip->bindToWindow(nullptr);
    }
}

// --- The player has gained or lost a place

void PanelPvpPlayer::animatePlace() {
    using namespace OverlayAction;
    constexpr float SECONDS = 0.5f;
    // Stopped even if the row isn't the player's own, as it may have been until now.
    m_placeAnimation.remove();
    if (m_place != HandlerPvp::getInstance()->getSelfPlace()) return;
    // Noted before the checks below, so that a place shown without an animation counts as the last
    // one next time.
    const int before = std::exchange(m_nLastSelfPlace, m_place);
    if (before <= 0 || before == m_place || !m_Lbl_Place) return;
    // From place 5 to 3, the label still reads 5 while it doubles in size for half a second, then
    // changes to 3 and shrinks back.
    m_Lbl_Place->setInt(before);
    m_placeAnimation.run(
        inOrder({new ActionScaleTo(m_Lbl_Place, 1, 2, SECONDS), call([this] { m_Lbl_Place->setInt(m_place); }),
                 new ActionScaleTo(m_Lbl_Place, 2, 1, SECONDS)}));
}
