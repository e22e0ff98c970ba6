/*
 * Declares the sliding panel for automatic spins and the events it sends. One instance is reached
 * through getInstance() and must be initialized before its buttons work. The game listens for the
 * events and can query the quick spin toggle at any time.
 */
#pragma once

#include "modules/sound/SoundPanel.h"

class Button;
class Picture;
class ToggleButton;

class PanelAutoSpinSetingEvent : public IEvent {
  public:
    inline static const std::string BTN_AUTO_SPIN_CLICKED = "BTN_AUTO_SPIN_CLICKED";
    inline static const std::string BTN_QUICK_SPIN_CHECKED = "BTN_QUICK_SPIN_CHECKED";
    inline static const std::string MENU_AUTO_SPIN_SELECTED = "MENU_AUTO_SPIN_SELECTED";
    inline static const std::string PANEL_POST_TOUCH_END = "PANEL_POST_TOUCH_END";  // a touch has ended on the panel
    using IEvent::IEvent;
};

// Slides in from the right: spins without end, and quick ones.
class PanelAutoSpinSetting : public SoundPanel {
  public:
    static PanelAutoSpinSetting* getInstance();
    bool initialize();  // once
    void terminate() {}
    bool postAttachedFromXml() override;

    // Gives false as long as the toggle isn't bound.
    bool isQuickSpin() const;
    void setAutoSpinEnable(bool enable);
    void setAutoSpinBtnState();  // the lock on the endless spin

    bool isPanelOpen() const;
    void openPanel();
    void closePanel();
    void togglePanel();

  private:
    // Private, so that getInstance() is the way to obtain the panel.
    PanelAutoSpinSetting();

    void onPostTouchEnd(const Point& point, IWindow* touched) override;
    void slide(uint32_t id, uint32_t oppositeId, const Point& target);
    void onAutoSpins();
    void onQuickSpin();
    void onLimitlessSpin();

    const uint32_t m_openActionId;
    const uint32_t m_closeActionId;
    // Both positions are computed when the layout is attached, from the sizes of screen, panel and
    // button.
    Point m_openPosition;
    Point m_closedPosition;
    Button* m_BtnAutoSpins = nullptr;
    Button* m_BtnLimitlessSpin = nullptr;
    // Optional in the layout, unlike the buttons beside it.
    Picture* m_PicAutoLock = nullptr;
    ToggleButton* m_TogBtnQuickSpin = nullptr;
};
