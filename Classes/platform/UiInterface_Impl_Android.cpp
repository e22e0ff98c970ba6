/*
 * Passes dialogs on to the engine's Dialogs and script calls to the running ScriptEngine. The
 * single instance has no fields; what it needs besides is the event pusher, a variable of this
 * file that setEventPusher() fills and executeScriptEvent() reads. showAssertError() goes through
 * the same instance for its message box.
 */
#include <cstdio>
#include <utility>

#include "engine/input/Dialogs.h"
#include "engine/script/ScriptEngine.h"
#include "platform/IUiInterface.h"

namespace {

IUiInterface::EVENT_PUSHER eventPusher = nullptr;

}  // namespace

class UiInterface_Impl_Android : public IUiInterface {
  public:
    void showInputBox(const std::string& title, const std::string& text, INPUT_BOX_MODE mode, INPUT_BOX_FLAG flag,
                      int maxLength, INPUT_BOX_CALLBACK callback, void* userData) override {
        // INPUT_BOX_FLAG_PASSWORD is 0, so it has to be compared; tested as a bit or a truth value
        // it would never be seen.
        const engine::TextInputRequest request{title, text, mode, flag == INPUT_BOX_FLAG_PASSWORD, maxLength};
        engine::Dialogs::getInstance().showTextInput(
            request, [callback = std::move(callback), userData](const std::string& typed) {
                // An empty callback is allowed, and calling an empty std::function would throw.
                // userData is handed back untouched and must still be valid when the answer comes.
                if (callback) callback(typed, userData);
            });
    }

    void showMessageBox(const std::string& title, const std::string& message) override {
        engine::Dialogs::getInstance().showMessage(title, message);
    }

    int executeScriptFunc(int handler) override {
        // Asked for anew at each call and not stored, since there may be no engine running.
        auto* scripts = engine::ScriptEngine::getRunning();
        return scripts ? scripts->call(handler) : 0;
    }

    int executeScriptFunc1F(int handler, float value) override {
        auto* scripts = engine::ScriptEngine::getRunning();
        return scripts ? scripts->call(handler, value) : 0;
    }

    int executeScriptEvent(IEvent* event, int handler) override {
        auto* scripts = engine::ScriptEngine::getRunning();
        // Both are needed: without a pusher the event couldn't be given to the script, so the
        // handler isn't called at all.
        if (!scripts || !eventPusher) return 0;
        return scripts->call(handler, [event](lua_State* state) { eventPusher(state, event); });
    }
};

IUiInterface* IUiInterface::getInstance() {
    static auto* instance = new UiInterface_Impl_Android;
    return instance;
}

void IUiInterface::setEventPusher(EVENT_PUSHER pusher) { eventPusher = pusher; }

void showAssertError(const char* file, const char* function, int line) {
    char text[512];
    // Cuts the text to 511 characters if a long path doesn't fit.
    snprintf(text, sizeof text, "%s function:%s line:%d", file, function, line);
    IUiInterface::getInstance()->showMessageBox("Assert error", text);
}
