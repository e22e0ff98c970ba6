#pragma once

#include <memory>
#include <string>

#include "engine/base/Types.h"
#include "events/EventCallback.h"
#include "events/UiEvents.h"
#include "ui/IScreen.h"

// Connects the windows to the frame loop and to what the player does: the current screen, the modal, particle and
// sticky-modal layers above it, the clip stack, one-shot calls and the event that is raised every frame.
class UiSystem : public IEventDispatcher {
  public:
    enum KEY_CODE { KEY_CODE_BACK = 1, KEY_CODE_MENU = 2 };

    static UiSystem* getInstance();

    bool initialize(float designWidth, float designHeight);
    void terminate();
    void reset();
    void suspend();
    void resume();
    bool isResume() const;

    bool setCurrentScreen(IScreen* screen);
    IScreen* getCurrentScreen() const;
    ModalScreen* getModalLayer() const;
    ParticleScreen* getParticleLayer() const;
    ModalScreen* getStickyModalLayer() const;
    bool showModalWindow(IWindow* window);
    bool closeModalWindow(IWindow* window);
    bool closeAllModalWindows();
    bool showStickyModalWindow(IWindow* window);
    bool closeStickyModalWindow(IWindow* window);
    bool closeStickyAllModalWindows();

    // Points in window pixels from the bottom left.
    void systemTouchBegin(const Point& point);
    void systemTouchMove(const Point& point);
    void systemTouchEnd(const Point& point);
    void systemTouchCancelled(const Point& point);
    bool systemKeyPressed(int key);
    void systemChar(const std::string& text);
    bool captureMouseEvent(IWindow* window);
    bool releaseMouseEvent(IWindow* window);
    void setTouchedWindow(IWindow* window);
    void setFocusedWindow(IWindow* window);
    IWindow* getTouchedWindow() const;
    IWindow* getFocusedWindow() const;
    const Point& getCurrentMousePos() const;
    uint32_t getTouchNumber() const;  // counts the touches that have begun
    Point convertTouchPos(const Point& point) const;

    void systemUpdate(float dt);
    void systemRender();

    // Once, when the frame times since now reach the delay; 0 is the next frame. Dropped when the listener dies.
    template <class Listener, class Owner, class Event>
    void scheduleUpdateOnce(float delay, Listener* listener, void (Owner::*method)(Event&)) {
        addSchedule(delay, EventCallback(listener, method));
    }
    template <class Listener, class Owner, class Event>
    void unscheduleUpdate(Listener* listener, void (Owner::*method)(Event&)) {
        removeSchedules(EventCallback(listener, method));
    }

    void recycleTextures(bool now);
    void addArea(float area);
    float getDrawnArea() const;  // of this frame, in square design units

    bool pushClipInfo(const IWindow::CLIP_INFO_tag& info);
    void popClipInfo();
    void resetClipInfo();
    static Rect intersectClipRect(const Rect& first, const Rect& second);

    const Size& getDesignScreenSize() const;
    const Size& getDeviceScreenSize() const;  // the part of the design area that the window shows
    const Size& getWindowSize() const;        // in pixels
    float getScale() const;                   // pixels for a design unit

  private:
    UiSystem();
    ~UiSystem() override;

    void addSchedule(float delay, EventCallback call);
    void removeSchedules(const EventCallback& call);
    void dispatchSchedule(float dt);

    bool routeTouch(void (IWindow::*route)(const Point&), const Point& point);
    bool showIn(ModalScreen& layer, IWindow* window);
    bool closeIn(ModalScreen& layer, IWindow* window);
    bool closeAllIn(ModalScreen& layer);
    IWindow* getInputLayer() const;
    void forgetInput();
    void abandonTouch();
    void setScissorRect(const Rect& rect);
    void markUnused(UiResMgrEvent& event);
    void freeUnused(UiResMgrEvent& event);
    void freeTexture(UiResMgrEvent& event);

    struct State;
    std::unique_ptr<State> m_state;
};
