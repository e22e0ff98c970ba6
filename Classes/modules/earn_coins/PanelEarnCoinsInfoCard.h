#pragma once

#include "custom_controls/TemplateCell.h"
#include "modules/sound/SoundPanel.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"

struct HandlerEarnCoinsEvent;

struct PanelEarnCoinsInfoCardEvent : IEvent {
    PanelEarnCoinsInfoCardEvent(const std::string& id, int index) : IEvent(id), index(index) {}
    int index;

    inline static const std::string GOTO_RECEIVE_COIN = "GOTO_RECEIVE_COIN";
};

// One way to earn coins: what to do, what it pays, and the way there or to the coins.
class PanelEarnCoinsInfoCard : public TemplateCell<PanelEarnCoinsInfoCard, SoundPanel> {
  public:
    using TemplateCell::TemplateCell;

    void setEarnCoinInfo(int index);  // in the handler's list
    void setEarnCoinsInfoCard();

    bool postAttachedFromXml() override;
    void onPostTouchBegin(const Point& point, IWindow* touched) override;
    void onPostTouchEnd(const Point& /*point*/, IWindow* /*touched*/) override { releaseTouch(); }
    void onPostTouchCancelled(const Point& /*point*/, IWindow* /*touched*/) override { releaseTouch(); }

  private:
    void releaseTouch();
    void onEntryChanged(HandlerEarnCoinsEvent& event);
    void onGo();
    void onReceive();

    Picture* m_PicKind = nullptr;
    Label* m_LbTitle = nullptr;
    Panel* m_PanelOper = nullptr;
    Panel* m_PanelCoins = nullptr;
    Label* m_LbCoins = nullptr;
    Button* m_BtnReceive = nullptr;
    Button* m_BtnGo = nullptr;
    Picture* m_PicOver = nullptr;
    int m_index = -1;
};
