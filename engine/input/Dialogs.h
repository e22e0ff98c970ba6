#pragma once

#include <functional>
#include <string>

namespace engine {

struct TextInputRequest {
    std::string title;
    std::string text;
    int mode = 0;  // 1 e-mail address, 2 number, 6 one line of anything
    bool password = false;
    int maxLength = 0;
};

// The system's own dialogs. Both calls return at once; the answer comes on the main thread in a later frame, or never
// when the player cancels.
class Dialogs {
  public:
    using Answer = std::function<void(const std::string& text)>;

    static Dialogs& getInstance();

    void showMessage(const std::string& title, const std::string& text);
    void showTextInput(const TextInputRequest& request, Answer answer);

    // Who shows them: the desktop's window, or a test that records them and answers.
    struct Presenter {
        std::function<void(const std::string& title, const std::string& text)> showMessage;
        std::function<void(const TextInputRequest& request, Answer answer)> showTextInput;
    };
    void setPresenter(Presenter presenter);

  private:
    Presenter m_presenter;
};

}  // namespace engine
