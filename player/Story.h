#pragma once

#include <coroutine>
#include <exception>
#include <utility>

// What the player does, written down in the order in which it happens; it waits where he waits. One story takes in
// another by `co_await`. It outlives the call that made it, so it takes its arguments by value.
class [[nodiscard]] Story {
  public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    struct promise_type {
        struct GoOn : std::suspend_always {
            std::coroutine_handle<> await_suspend(Handle ended) noexcept { return ended.promise().outer; }
        };

        Story get_return_object() { return Story(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        GoOn final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { std::terminate(); }

        std::coroutine_handle<> outer = std::noop_coroutine();
    };

    Story(Story&& other) noexcept : m_handle(std::exchange(other.m_handle, {})) {}
    ~Story() {
        if (m_handle) m_handle.destroy();
    }

    Handle getHandle() const { return m_handle; }

    bool await_ready() const { return false; }
    Handle await_suspend(std::coroutine_handle<> outer) {
        m_handle.promise().outer = outer;
        return m_handle;
    }
    void await_resume() {}

  private:
    explicit Story(Handle handle) : m_handle(handle) {}

    Handle m_handle;
};
