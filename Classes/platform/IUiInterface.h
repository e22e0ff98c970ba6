#pragma once

#include <functional>
#include <string>

class IEvent;
struct lua_State;

// The host's dialogs, and the way into script functions.
class IUiInterface {
  public:
    enum INPUT_BOX_MODE { INPUT_BOX_MODE_EMAIL = 1, INPUT_BOX_MODE_NUMERIC = 2, INPUT_BOX_MODE_SINGLE_LINE = 6 };
    enum INPUT_BOX_FLAG { INPUT_BOX_FLAG_PASSWORD = 0, INPUT_BOX_FLAG_SENSITIVE = 1 };
    using INPUT_BOX_CALLBACK = std::function<void(const std::string& text, void* userData)>;

    static IUiInterface* getInstance();
    virtual ~IUiInterface() = default;

    // The answer comes later, on the main thread.
    virtual void showInputBox(const std::string& title, const std::string& text, INPUT_BOX_MODE mode,
                              INPUT_BOX_FLAG flag, int maxLength, INPUT_BOX_CALLBACK callback, void* userData) = 0;
    virtual void showMessageBox(const std::string& title, const std::string& message) = 0;

    // Without a running script engine these answer 0.
    virtual int executeScriptFunc(int handler) = 0;
    virtual int executeScriptFunc1F(int handler, float value) = 0;
    virtual int executeScriptEvent(IEvent* event, int handler) = 0;

    // How an event becomes an object of the script. The script bindings say it; until then no event gets through.
    using EVENT_PUSHER = void (*)(lua_State* state, IEvent* event);
    static void setEventPusher(EVENT_PUSHER pusher);
};

// A programming error in the game's own code: tells of it in a message box titled "Assert error", and goes on.
void showAssertError(const char* file, const char* function, int line);
#define ASSERT_ERROR() showAssertError(__FILE__, __func__, __LINE__)
