#pragma once

#include "ui/IWindow.h"

class Button;
class Picture;

class PanelThemeIntroductionEvent : public IEvent {
  public:
    inline static const std::string THEME_INTRO_OPEN = "THEME_INTRO_OPEN";
    inline static const std::string THEME_INTRO_CLOSE = "THEME_INTRO_CLOSE";
    using IEvent::IEvent;
};

// Slides down over the room and says what is special about its theme.
class PanelThemeIntroduction : public Panel {
  public:
    static const uint32_t ACT_OPEN;
    static const uint32_t ACT_CLOSE;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    // Just under `below` when that is a child of the parent, else on top.
    void open(IWindow* parent, const Point& screenPosition, IWindow* below);
    void close(bool animated);  // it leaves its parent, and is not destroyed

  private:
    void slide(const Point& from, const Point& to, uint32_t id, void (PanelThemeIntroduction::*then)(ActionEvent&));
    void stopMoving();
    void leave();
    void onOpened(ActionEvent& event);
    void onClosed(ActionEvent& /*event*/) { leave(); }
    void onOk() { close(true); }

    Panel* m_PanelContent = nullptr;
    Picture* m_PicBg = nullptr;
    Button* m_BtnOk = nullptr;
    Point m_shownPosition;
    Point m_hiddenPosition;
};
