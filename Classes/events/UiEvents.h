#pragma once

#include <cstdint>

#include "events/IEvent.h"

class IWindow;
class ImageInfo;

// The events of the windows and their controls.

class ActionEvent : public IEvent {
  public:
    inline static const std::string ACTION_STARTED = "ACTION_STARTED";
    inline static const std::string ACTION_STOPPED = "ACTION_STOPPED";
    inline static const std::string ACTION_ABORTED = "ACTION_ABORTED";
    inline static const std::string ACTION_CALLBACK = "ACTION_CALLBACK";

    ActionEvent(const std::string& id, uint32_t actId, IWindow* window, uint32_t param = 0, void* userData = nullptr)
        : IEvent(id), actId(actId), window(window), param(param), userData(userData) {}

    uint32_t actId;
    IWindow* window;
    uint32_t param;
    void* userData;
};

class ButtonEvent : public IEvent {
  public:
    inline static const std::string BUTTON_CLICKED = "BUTTON_CLICKED";
    inline static const std::string BUTTON_CHECKED = "BUTTON_CHECKED";
    inline static const std::string BUTTON_TOUCHED = "BUTTON_TOUCHED";
    using IEvent::IEvent;
};

class ScrollEvent : public IEvent {
  public:
    inline static const std::string SCROLL_CHANGE = "SCROLL_CHANGE";
    inline static const std::string SCROLL_ACTION_START = "SCROLL_ACTION_START";
    inline static const std::string SCROLL_ACTION_STOP = "SCROLL_ACTION_STOP";
    using IEvent::IEvent;
};

class SystemEvent : public IEvent {
  public:
    inline static const std::string HIGH_FREQ_UPDATE = "HIGH_FREQ_UPDATE";
    inline static const std::string SCHEDULE_UPDATE = "SCHEDULE_UPDATE";
    inline static const std::string SUSPEND = "SUSPEND";
    inline static const std::string RESUME = "RESUME";

    explicit SystemEvent(const std::string& id, float value = 0) : IEvent(id), value(value) {}

    float value;  // the frame's seconds for HIGH_FREQ_UPDATE
};

class TabBarEvent : public IEvent {
  public:
    inline static const std::string TAB_CHANGED = "TAB_CHANGED";
    using IEvent::IEvent;
};

class TouchEvent : public IEvent {
  public:
    inline static const std::string TOUCH_EVENT_BEGIN = "TOUCH_EVENT_BEGIN";
    inline static const std::string TOUCH_EVENT_MOVE = "TOUCH_EVENT_MOVE";
    inline static const std::string TOUCH_EVENT_END = "TOUCH_EVENT_END";
    inline static const std::string TOUCH_EVENT_CANCELLED = "TOUCH_EVENT_CANCELLED";
    using IEvent::IEvent;
};

class WindowEvent : public IEvent {
  public:
    inline static const std::string WINDOW_DESTROYED = "WINDOW_DESTROYED";
    using IEvent::IEvent;
};

class UiResMgrEvent : public IEvent {
  public:
    inline static const std::string ENUM_IMAGE_INFO = "ENUM_IMAGE_INFO";

    UiResMgrEvent(const std::string& id, ImageInfo* image) : IEvent(id), image(image) {}

    ImageInfo* image;
};
