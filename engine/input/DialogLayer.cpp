/*
 * Queues dialogs from any thread and shows them one at a time on the main thread. add() puts them
 * into m_waiting under the lock; a scheduled showNext() takes the first one once nothing is shown,
 * builds its card and becomes the overlay of Director and Input. Touches, keys and texts then
 * change the mark or the typed text until close() takes everything down and reports the button.
 * Only m_waiting is guarded by the lock; m_shown, m_card and m_marked belong to the main thread.
 */
#include "engine/input/DialogLayer.h"

#include <utf8.h>

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/input/DialogCard.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

constexpr int MODE_EMAIL = 1;
constexpr int MODE_NUMBER = 2;

// Numbers take the digits 0 to 9 only, e-mail addresses refuse spaces and control characters, and
// other modes refuse just the control characters below the space.
bool isAllowed(char32_t character, int mode) {
    if (mode == MODE_NUMBER) return character >= U'0' && character <= U'9';
    return mode == MODE_EMAIL ? character > U' ' : character >= U' ';
}

// Broken bytes are replaced first because utf8to32() throws on them. Lengths and deletions can
// then count characters instead of bytes.
std::u32string toCharacters(const std::string& text) { return utf8::utf8to32(utf8::replace_invalid(text)); }

}  // namespace

DialogLayer::DialogLayer() = default;
DialogLayer::~DialogLayer() = default;

DialogLayer& DialogLayer::getInstance() {
    static auto* instance = new DialogLayer;  // the host's threads may outlive static objects
    return *instance;
}

void DialogLayer::start() {
    // A second start must not leave two watches running.
    stop();
    const auto showError = [this](const std::string& title, const std::string& text) {
        logError("%s: %s", title.c_str(), text.c_str());
        showMessage(title, text);
    };
    const auto showTextInput = [this](const TextInputRequest& request, Dialogs::Answer answer) {
        // Only OK passes the text on. Otherwise the answer is released uncalled along with the
        // dialog, which is how Dialogs learns of the cancelling.
        const auto onClosed = [answer = std::move(answer)](int button, const std::string& text) {
            if (button == 0) answer(text);
        };
        add({request.title, utf8::replace_invalid(request.text), {"OK", "Cancel"}, request, onClosed});
    };
    Dialogs::getInstance().setPresenter({showError, showTextInput});
    m_watch = Director::getInstance().getScheduler().schedule(
        nullptr, [this](float) { showNext(); }, 0);
}

void DialogLayer::stop() {
    if (m_watch == 0) return;
    Director::getInstance().getScheduler().unschedule(std::exchange(m_watch, 0));
    Dialogs::getInstance().setPresenter({});
    // Runs before the lock is taken, because onClosed may add a dialog and the mutex cannot be
    // locked twice by one thread. Dialogs still waiting are then dropped without a call to their
    // onClosed.
    if (m_shown) close(CANCELLED);
    const std::lock_guard lock(m_waitingLock);
    m_waiting.clear();
}

void DialogLayer::showMessage(const std::string& title, const std::string& text) { add({title, text, {"OK"}, {}, {}}); }

void DialogLayer::showChoice(const std::string& title, const std::string& text, std::vector<std::string> choices,
                             std::function<void(int choice)> answer) {
    // With at least one button in every dialog, moveMark() never divides by zero.
    if (choices.empty()) choices.emplace_back("OK");
    add({title, text, std::move(choices), {}, [answer = std::move(answer)](int button, auto&) { answer(button); }});
}

void DialogLayer::add(Dialog dialog) {
    const std::lock_guard lock(m_waitingLock);
    // A message may come with every frame.
    const auto isSame = [&](const Dialog& other) { return other.title == dialog.title && other.text == dialog.text; };
    // A dialog that expects an answer is queued even if it looks the same, since its caller waits
    // for it. The one on show is no longer in m_waiting, so its repeat can wait once behind it.
    if (dialog.onClosed || std::ranges::none_of(m_waiting, isSame)) m_waiting.push_back(std::move(dialog));
}

void DialogLayer::showNext() {
    if (m_shown) return;
    {
        const std::lock_guard lock(m_waitingLock);
        if (m_waiting.empty()) return;
        m_shown = std::move(m_waiting.front());
        m_waiting.pop_front();
    }
    // The card has to exist before Input may send touches here, as the handlers use it unchecked.
    m_card = new DialogCard(m_shown->title, m_shown->text, m_shown->field.has_value(), m_shown->buttons);
    m_card->markButton(m_marked = 0, false);
    showTyped();
    Director::getInstance().setOverlay(m_card.get());
    Input::getInstance().setOverlay(this);
}

void DialogLayer::close(int button) {
    // Needs a shown dialog. It is moved out first and its callback runs last, so the callback
    // finds this layer free again.
    const Dialog dialog = *std::exchange(m_shown, std::nullopt);
    // This may call touchCancelled() for a touch under way, which uses m_card, so the card is
    // released only afterwards.
    Input::getInstance().setOverlay(nullptr);
    Director::getInstance().setOverlay(nullptr);
    m_card = nullptr;
    if (dialog.onClosed) dialog.onClosed(button, dialog.text);
}

void DialogLayer::showTyped() {
    if (!m_shown->field) return;
    const std::u32string dots(toCharacters(m_shown->text).size(), U'\u2022');
    m_card->showTyped(m_shown->field->password ? utf8::utf32to8(dots) : m_shown->text);
}

std::optional<Point> DialogLayer::findButton(const std::string& text) const {
    if (!m_shown) return std::nullopt;
    const auto found = std::ranges::find(m_shown->buttons, text);
    if (found == m_shown->buttons.end()) return std::nullopt;
    return m_card->getButtonCenter(static_cast<int>(found - m_shown->buttons.begin()));
}

void DialogLayer::moveMark(int steps) {
    if (!m_shown) return;
    const int count = static_cast<int>(m_shown->buttons.size());
    // Wraps round at both ends: with two buttons, one step back from 0 gives (0 - 1 + 2) % 2 = 1.
    m_marked = (m_marked + steps % count + count) % count;
    m_card->markButton(m_marked, false);
}

bool DialogLayer::touchBegan(const Point& point) {
    const int button = m_card->findButton(point);
    if (button == DialogCard::NO_BUTTON) return false;
    m_card->markButton(m_marked = button, true);
    return true;
}

void DialogLayer::touchMoved(const Point& point) {
    m_card->markButton(m_marked, m_card->findButton(point) == m_marked);
}

// Let go outside the button it began on, the touch only removes the pressed look.
void DialogLayer::touchEnded(const Point& point) {
    m_card->findButton(point) == m_marked ? close(m_marked) : touchCancelled(point);
}

void DialogLayer::touchCancelled(const Point&) { m_card->markButton(m_marked, false); }

void DialogLayer::keyPressed(Key key) {
    if (key == Key::Back) close(CANCELLED);
}

void DialogLayer::textInserted(const std::string& text) {
    // Comes before the check for a field, so Enter closes plain messages too.
    if (text == "\n") return close(m_marked);
    if (!m_shown->field) return;
    std::u32string typed = toCharacters(m_shown->text);
    const int maxLength = m_shown->field->maxLength;
    for (const char32_t character : toCharacters(text)) {
        // Zero or less means no limit. With a limit of 5 and "abc" typed, inserting "defg" gives
        // "abcde".
        const bool hasRoom = maxLength <= 0 || std::ssize(typed) < maxLength;
        if (hasRoom && isAllowed(character, m_shown->field->mode)) typed += character;
    }
    m_shown->text = utf8::utf32to8(typed);
    showTyped();
}

void DialogLayer::deletedBackward() {
    if (!m_shown->field || m_shown->text.empty()) return;
    std::u32string typed = toCharacters(m_shown->text);
    typed.pop_back();
    m_shown->text = utf8::utf32to8(typed);
    showTyped();
}

}  // namespace engine
