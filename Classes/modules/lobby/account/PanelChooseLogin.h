#pragma once

#include "modules/lobby/Slide.h"
#include "modules/sound/SoundPanel.h"
#include "utils/PlatformUtil.h"

class Button;
class MsgBoxEvent;
struct HandlerBindEvent;

// A drawer at the lobby's right edge that offers to upgrade or change the account, and tells how a binding has ended.
class PanelChooseLogin : public SoundPanel {
  public:
    using SoundPanel::SoundPanel;

    bool postAttachedFromXml() override;
    void onPostTouchBegin(const Point& point, IWindow* touched) override;
    void onPostTouchMove(const Point& point, IWindow* touched) override;
    void onPostTouchEnd(const Point& point, IWindow* touched) override;
    void onPostTouchCancelled(const Point& point, IWindow* touched) override;

    void setBasePose(float x, float y);  // where it stands when it is open
    void adjustPosition();
    void updateUi();
    void showChooseLoginPanel();  // open at once
    void hideChooseLoginPanel() { setVisible(false); }
    void setLoginWithFbBtnVisible(bool isVisible);
    void setLoginWithOtherBtnVisible(bool isVisible);

  private:
    void open();
    void startSlide();
    void onUpdate(SystemEvent& event);
    void onHandle();
    void onLogin();
    void onBindResult(HandlerBindEvent& event);
    void onWelcomeBack(MsgBoxEvent& event);

    Button* m_BtnLoginOther = nullptr;
    Button* m_BtnLoginWithFacebook = nullptr;
    Button* m_BtnLoginStart = nullptr;

    Point m_openPosition;
    float m_closedX = 0;
    bool m_isOpen = true;
    Slide m_slide{0.5f};
    float m_touchStartX = 0;
    bool m_isPressed = false;
    bool m_isDragged = false;
    LOGIN_PLATFORM m_linkedPlatform = LOGIN_PLATFORM_UNKNOWN;
};
