#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Scheduler.h"
#include "engine/input/Dialogs.h"
#include "engine/input/Input.h"

namespace engine {

class DialogCard;

// A desktop's dialogs. They lie inside the view, above the game, one after the other, and take all touches and keys
// while the game runs on: Enter presses the marked button, Tab and the arrows move the mark, Escape cancels.
class DialogLayer : private InputListener {
  public:
    static constexpr int CANCELLED = -1;

    struct Dialog {
        std::string title;
        std::string text;
        std::vector<std::string> buttons;
        std::optional<TextInputRequest> field;  // with one, `text` is what has been typed
        std::function<void(int button, const std::string& text)> onClosed;
    };

    static DialogLayer& getInstance();

    // From now on it is who shows the game's dialogs.
    void start();
    void stop();

    // Both from any thread. The answer comes on the main thread: the place of the button, or CANCELLED.
    void showMessage(const std::string& title, const std::string& text);
    void showChoice(const std::string& title, const std::string& text, std::vector<std::string> choices,
                    std::function<void(int choice)> answer);

    const Dialog* getShown() const { return m_shown ? &*m_shown : nullptr; }
    std::optional<Point> findButton(const std::string& text) const;  // its middle, in the view's pixels
    void moveMark(int steps);

  private:
    DialogLayer();
    ~DialogLayer() override;

    void add(Dialog dialog);
    void showNext();
    void close(int button);
    void showTyped();

    bool touchBegan(const Point& point) override;
    void touchMoved(const Point& point) override;
    void touchEnded(const Point& point) override;
    void touchCancelled(const Point& point) override;
    void keyPressed(Key key) override;
    void textInserted(const std::string& text) override;
    void deletedBackward() override;
    void keyboardWillShow(float) override {}
    void keyboardWillHide() override {}

    std::mutex m_waitingLock;
    std::deque<Dialog> m_waiting;
    std::optional<Dialog> m_shown;
    RefPtr<DialogCard> m_card;
    int m_marked = 0;
    Scheduler::Id m_watch = 0;
};

}  // namespace engine
