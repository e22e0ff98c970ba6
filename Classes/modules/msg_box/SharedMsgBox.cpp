/*
 * Lets many callers use one box without writing over what its owner still waits on. fill applies
 * the contents at once if nobody waits; otherwise it keeps them for makeWait, which knows the
 * newcomer's callback and either applies them or queues both. While somebody is queued, showNext
 * runs on the updates and shows the next one when the box is gone.
 */
#include "modules/msg_box/SharedMsgBox.h"

#include <utility>

#include "modules/mise/HandlerMise.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

void SharedMsgBox::terminate() {
    forgetNewcomers();
    MsgBoxBase::terminate();
}

void SharedMsgBox::fill(std::function<void()> contents) {
    m_nextContents = nullptr;
    if (isAwaited()) {
        m_nextContents = std::move(contents);
    } else {
        contents();
    }
}

void SharedMsgBox::resize(float height) {
    setSize(getSize().width, height);
    if (isShown()) CoordinateUtil::centerWindow(this);
}

bool SharedMsgBox::makeWait(const EventCallback& newcomer) {
    const auto contents = std::exchange(m_nextContents, nullptr);
    if (!contents) return false;
    // The owner may change his own words.
    if (!isAwaited() || newcomer == getCallback()) {
        contents();
        return false;
    }
    // Whoever asks again replaces his earlier request and goes to the end: with A and B waiting, a
    // second A leaves B, A. Requests without a callback cannot be told apart, so each of them is
    // kept.
    if (newcomer) std::erase_if(m_newcomers, [&](const Newcomer& waiting) { return waiting.callback == newcomer; });
    m_newcomers.push_back({contents, newcomer});
    // The box may also be taken away without a word.
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &SharedMsgBox::showNext);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &SharedMsgBox::forgetNewcomers);
    return true;
}

void SharedMsgBox::showNext() {
    if (isShown()) return;
    const Newcomer next = std::move(m_newcomers.front());
    m_newcomers.pop_front();
    // front() needs an entry, so the updates must end as soon as the last one is taken.
    if (m_newcomers.empty()) forgetNewcomers();
    next.contents();
    show(next.callback);
}

void SharedMsgBox::forgetNewcomers() {
    m_nextContents = nullptr;
    m_newcomers.clear();
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &SharedMsgBox::showNext);
}
