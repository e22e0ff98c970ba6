/*
 * Declares one row of the match list, which stands for a place and not for a particular player.
 * The list sets the place and then calls updateUi(), so a row may show someone else after a change
 * of scores. The static members are shared by the rows, since a player can turn up in another row
 * than before.
 */
#pragma once

#include <set>

#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/room/OverlayAction.h"
#include "particles/MovieClipParticle.h"

class Label;
class Picture;
class UserImage;

// Whoever holds a place in the match.
class PanelPvpPlayer : public Panel {
  public:
    static constexpr float TIME_FIRE_BUFF = 1;

    using Panel::Panel;
    bool postAttachedFromXml() override;
    void onTouchEnd(const Point& point) override;

    // Stores the place without redrawing; updateUi() has to follow.
    void setPlace(int place) { m_place = place; }
    int getPlace() const { return m_place; }
    void setTopPlayer(bool isTop) { m_isTopPlayer = isTop; }
    bool isTopPlayer() const { return m_isTopPlayer; }
    void updateUi();

    static void forgetMatch();  // what the rows know together

  private:
    using PLAYER_INFO_tag = HandlerPvp::PLAYER_INFO_tag;

    void internalUpdateUi();
    void showHead(int64_t orvId, bool isSelf);
    void animateBuff(const PLAYER_INFO_tag* player);
    void playBuffClips(bool isFire);
    void detachBuffClips();
    void animatePlace();

    // Players move from row to row, and each change is animated once.
    static inline std::set<uint32_t> m_vOperateIds;
    // Places start at 1, so -1 can't be mistaken for one.
    static inline int m_nLastSelfPlace = -1;

    Picture* m_Pic_Bg = nullptr;
    UserImage* m_Pic_Head = nullptr;
    Label* m_Lbl_Place = nullptr;
    IWindow* m_Pic_Score = nullptr;
    Label* m_Lbl_Score = nullptr;
    Picture* m_Pic_BuffState = nullptr;
    IWindow* m_PicOver = nullptr;
    Picture* m_PicTrophy = nullptr;

    int m_place = 1;
    bool m_isTopPlayer = false;
    PLAYER_INFO_tag m_drawn;
    int64_t m_drawnOrvId = 0;
    OverlayAction::Slot m_buffAnimation;
    OverlayAction::Slot m_placeAnimation;
    engine::RefPtr<MovieClipParticle> m_buffClips[2];  // back and front
};
