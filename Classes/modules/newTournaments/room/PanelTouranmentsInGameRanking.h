#pragma once

#include "ui/IWindow.h"

class Label;
class UserImage;

struct PanelTouranmentsInGameRankingEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string OPEN_RANKING_DETAILED_INFO = "OPEN_RANKING_DETAILED_INFO";
};

// The whole field as a scale, the best at the top: the player's picture at his place, and a shade over the places that
// win nothing.
class PanelTouranmentsInGameRanking : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setData();

  private:
    void onOpen();
    void showScale(float shadedPart, float myPart);

    IWindow* m_BtnOpen = nullptr;
    IWindow* m_PicRankGraduation = nullptr;
    IWindow* m_PicAwardRule = nullptr;
    IWindow* m_BtnMyRank = nullptr;
    UserImage* m_PicHead = nullptr;
    Label* m_LbRank = nullptr;
    Rect m_fullShade;
};
