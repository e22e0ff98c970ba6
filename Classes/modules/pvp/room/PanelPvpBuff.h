/*
 * Holds the state of a buff gauge and the pieces its animations are built from. One STATE_tag is a
 * reading of type, level and fill; two make a change, and changes wait in m_lStateSwitchInfo until
 * m_switch is free. m_current is the newest state queued and can be ahead of the screen. The
 * methods that return an IAction play nothing themselves: playNextSwitch joins their results and
 * gives them to the slot. Gathered scores have their own operation id and their own slot,
 * m_flight.
 */
#pragma once

#include <array>
#include <list>

#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/room/OverlayAction.h"
#include "particles/MovieClipParticle.h"

class ClipPanel;
class Label;

// The gauge that climbs towards fire and sinks towards ice, and what the buff has gathered. Its changes are played one
// after another, so that bars, flames and boxes never overlap.
class PanelPvpBuff : public Panel {
  public:
    // The values index m_clips and the table in playClip, so a new clip needs a row at the same
    // position, and NUM_MC_TYPE must stay last.
    enum MC_TYPE { MC_LITTLE_FIRE, MC_BIG_FIRE, MC_FIRE_SHINE, MC_ICE, NUM_MC_TYPE };

    static constexpr float TIME_LITTLE_FIRE_BEGIN = 0.75f;
    // The bar waits this long after the little fire has started.
    static constexpr float TIME_LITTLE_FIRE_BURST = 0.067f;
    static constexpr float TIME_LITTLE_FIRE_END = 0.4f;
    static constexpr float TIME_BIG_FIRE_BEGIN = 0.75f;
    static constexpr float TIME_BIG_FIRE_END = 0.4f;
    static constexpr float TIME_BIG_FIRE_DELAY_THAN_LITTLE_FIRE = 0;
    static constexpr float TIME_ICE_BEGIN = 1;
    static constexpr float TIME_ICE_END = 1;
    // In full bars per second. With the limit of half a second below, a move of more than 0.75 of
    // a bar goes faster than this.
    static constexpr float SPEED_FIRE_PROGRESS = 1.5f;
    static constexpr float SPEED_ICE_PROGRESS = 1.5f;
    static constexpr float TIME_MAX_FIRE_PROGRESS = 0.5f;
    static constexpr float TIME_MAX_ICE_PROGRESS = 0.5f;
    static constexpr float TIME_FIRE_BUFF_SCORE = 1.3f;
    static constexpr float TIME_ICE_BUFF_SCORE = 1.3f;
    static constexpr float FIRE_SCORE_OFFSETY = -30;
    static constexpr float ICE_SCORE_OFFSETY = -30;

    struct STATE_tag {
        HandlerPvp::BUFF_TYPE type = HandlerPvp::BUFF_NONE;
        int level = 0;
        float progress = 0;  // of the bar on its side
        uint32_t operateId = HandlerPvp::OPERATE_ID_NONE;

        // A buff decides the side whatever its level; without one the sign of the level does.
        // Level 0 without a buff is on neither side.
        bool isOnFireSide() const {
            return type == HandlerPvp::BUFF_FIRE || (type == HandlerPvp::BUFF_NONE && level > 0);
        }
        bool isOnIceSide() const {
            return type == HandlerPvp::BUFF_ICE || (type == HandlerPvp::BUFF_NONE && level < 0);
        }
    };
    struct STATE_SWITH_INFO_tag {
        STATE_tag before;
        STATE_tag after;
    };

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateUi();
    void updateBuffScores();
    void clearAnims();

  private:
    // The values go to MovieClipParticle::play as they are, so their order matters.
    enum PHASE { PHASE_BEGIN, PHASE_LASTING, PHASE_END };

    // Fire's windows, or ice's.
    struct Side {
        // Stays the first member, since m_fire and m_ice are initialized with this value alone.
        HandlerPvp::BUFF_TYPE type;
        ClipPanel* bar = nullptr;
        IWindow* icon = nullptr;
        IWindow* summary = nullptr;
        Label* summaryLabel = nullptr;
        IWindow* addScore = nullptr;
        Label* addScoreLabel = nullptr;
        Point addScorePlace = {};
    };

    void bindSide(Side& side, const std::string& name, const std::string& iconId);
    Side* findSide(HandlerPvp::BUFF_TYPE type);
    void onChanged();
    void onEnterRoom();
    void onLeaveRoom();
    void onMatchEnd() { m_isMatchOver = true; }
    // ActionLerp is given a method that takes just the progress, so each side has its own.
    void setFireProgress(float progress) { showProgress(m_fire, progress); }
    void setIceProgress(float progress) { showProgress(m_ice, progress); }
    void showProgress(Side& side, float progress);
    void showPercent(float progress);
    void showGatheredScores();
    void flyBuffScores();

    // --- PanelPvpBuffSwitch.cpp
    void playNextSwitch();
    void onSwitchOver(SystemEvent& /*event*/) { playNextSwitch(); }
    IAction* playSwitchBuffAnim(const STATE_SWITH_INFO_tag& change);
    IAction* leaveSide(const STATE_tag& before);
    IAction* moveTo(const STATE_tag& after, const STATE_tag& from);
    IAction* tellOfSwitch(const STATE_tag& before, const STATE_tag& after);
    IAction* moveBar(Side& side, float from, float to);
    IAction* beginClip(MC_TYPE type, float seconds);
    IAction* endClip(MC_TYPE type, float seconds);
    IAction* startFire(float from, float to, bool little, bool big);
    IAction* endFire(float from, float to, bool little, bool big);
    IAction* startIce(float from, float to);
    IAction* endIce(float from, float to);
    IAction* light(Side& side, bool isLit);
    IAction* showSummary(Side& side, bool visible);
    void playClip(MC_TYPE type, PHASE phase);
    void removeClip(MC_TYPE type);
    void showEnterNotice(HandlerPvp::BUFF_TYPE type);
    void showSummaryBox(HandlerPvp::BUFF_TYPE type, uint32_t operateId);

    Side m_fire{HandlerPvp::BUFF_FIRE};
    Side m_ice{HandlerPvp::BUFF_ICE};
    IWindow* m_Pic_Demiter = nullptr;
    Label* m_Lbl_Percent = nullptr;
    IWindow* m_Panel_FrontEffect = nullptr;

    STATE_tag m_current;
    // The change being played has already been taken out.
    std::list<STATE_SWITH_INFO_tag> m_lStateSwitchInfo;
    OverlayAction::Slot m_switch;
    // A clip stays here after removeClip has taken it off its window, and playClip uses it again.
    std::array<engine::RefPtr<MovieClipParticle>, NUM_MC_TYPE> m_clips;
    bool m_isMatchOver = false;  // no box comes over its result

    // The operation whose gain was looked at last; a different id is what lets a new gain fly.
    uint32_t m_scoreOperateId = HandlerPvp::OPERATE_ID_NONE;
    // The total as last read, which the label may not show yet while a flight is on its way.
    int64_t m_gatheredScores = 0;
    HandlerPvp::BUFF_TYPE m_scoreType = HandlerPvp::BUFF_NONE;
    OverlayAction::Slot m_flight;
};
