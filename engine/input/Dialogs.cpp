/*
 * Passes dialog requests to whichever presenter is set and brings a typed answer back to the main
 * thread. The presenter writes into a shared Reply from any thread, and a scheduled callback looks
 * there each frame until a text arrives or the presenter has let go of the Reply.
 */
#include "engine/input/Dialogs.h"

#include <memory>
#include <mutex>
#include <optional>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

// What the presenter leaves, from any thread, for the next frame to fetch.
struct Reply {
    std::mutex mutex;
    std::optional<std::string> text;

    void leave(const std::string& answer) {
        const std::lock_guard lock(mutex);
        text = answer;
    }
    // Takes the text away as well, so it is handed over once.
    std::optional<std::string> fetch() {
        const std::lock_guard lock(mutex);
        return std::exchange(text, std::nullopt);
    }
};

}  // namespace

Dialogs& Dialogs::getInstance() {
    static Dialogs instance;
    return instance;
}

void Dialogs::setPresenter(Presenter presenter) { m_presenter = std::move(presenter); }

void Dialogs::showMessage(const std::string& title, const std::string& text) {
    if (m_presenter.showMessage) {
        m_presenter.showMessage(title, text);
    } else {
        logError("%s: %s", title.c_str(), text.c_str());
    }
}

void Dialogs::showTextInput(const TextInputRequest& request, Answer answer) {
    if (!m_presenter.showTextInput) {
        logInfo("Nobody shows the dialog \"%s\"", request.title.c_str());
        return;
    }
    const auto reply = std::make_shared<Reply>();
    auto& scheduler = Director::getInstance().getScheduler();
    // The callback needs the id that schedule() returns only after receiving it, so both share a
    // place that is filled afterwards.
    const auto id = std::make_shared<Scheduler::Id>();
    *id = scheduler.schedule(
        nullptr,
        [reply, id, &scheduler, answer = std::move(answer)](float) {
            // Seen before the fetch: with nobody left who could answer, the player has cancelled.
            const bool isLast = reply.use_count() == 1;
            const auto text = reply->fetch();
            if (!text && !isLast) return;
            scheduler.unschedule(*id);
            if (text) answer(*text);
        },
        0);
    // This function is the presenter's only hold on the Reply. Dropping it uncalled counts as
    // cancelling.
    m_presenter.showTextInput(request, [reply](const std::string& text) { reply->leave(text); });
}

}  // namespace engine
