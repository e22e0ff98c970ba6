/*
 * Declares the jackpot panel of the room and the board for the last win. Both refresh themselves
 * from events of HandlerJackpot and keep no amount of their own; the panel remembers just the bet
 * and the winner, which it needs between events.
 */
#pragma once

#include "modules/head_image/HeadImageMgr.h"
#include "ui/IWindow.h"

class Label;
class LoadingPicture;
class Picture;
struct HandlerJackpotEvent;
struct HandlerOtherUserInfoEvent;
struct PanelSpinBarEvent;

struct PanelJackpotEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string JACKPOT_BBS_BTN_CLICKED = "JACKPOT_BBS_BTN_CLICKED";
};

// The jackpot of the room, and who won it last.
class PanelJackpot : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;

    void setJackpotValue();
    void playChagedHeadPicEffectAnimation();
    void switchedJackpotShowState(int sceneId);

  private:
    void showIfUnlocked();
    void onBet(PanelSpinBarEvent& event);
    void onJackpot(HandlerJackpotEvent& event);
    void onWinnerInfo(HandlerOtherUserInfoEvent& event);
    void showWinnerPicture();
    void onBoardButton();

    int64_t m_bet = 0;
    // Tells a new winner from a repeated one, and the awaited user info from a late one.
    int64_t m_winnerId = 0;
    // Holds the picture for as long as m_PicLastOwner shows it.
    HeadImage m_winnerPicture;
    Label* m_LbJackpot = nullptr;
    LoadingPicture* m_PicLastOwner = nullptr;
    LoadingPicture* m_PicNone = nullptr;
    Picture* m_PictWinner = nullptr;
};

// The board that slides down from the top bar with the last jackpot that somebody won.
class PanelJackpotBBS : public Panel {
  public:
    static const uint32_t JACKPOT_BBS_SHOWING_ACT_ID;

    using Panel::Panel;

    bool postAttachedFromXml() override;

    void slideOut(bool show);
    void close();  // at once
    // Judged by position alone, so during a slide the answer changes as soon as y passes 0.
    bool isShowing() const { return getPosition().y > 0; }
    void updatePanelInfo(bool fromAnnouncement);

  private:
    void onThemeJackpot() { updatePanelInfo(false); }
    void onAnnouncement() { updatePanelInfo(true); }
    void onTimeOver(SystemEvent& event) { slideOut(false); }
    void onBoostMall();

    // Both are set in postAttachedFromXml, before the first close or slideOut.
    Point m_shownPosition;
    Point m_hiddenPosition;
    Label* m_LbCoins = nullptr;
};
