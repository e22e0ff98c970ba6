#pragma once

#include <type_traits>

// Says whether an object is still there. The object holds one, everybody who may call it later holds a copy.
class LifeToken {
  public:
    LifeToken() = default;
    LifeToken(const LifeToken& other) : m_flag(other.m_flag) { retain(); }
    LifeToken& operator=(const LifeToken& other) {
        if (m_flag == other.m_flag) return *this;
        release();
        m_flag = other.m_flag;
        retain();
        return *this;
    }
    ~LifeToken() { release(); }

    static LifeToken create() {
        LifeToken token;
        token.m_flag = new Flag;
        return token;
    }

    bool isValid() const { return m_flag != nullptr; }
    bool isAlive() const { return m_flag && m_flag->alive; }
    void kill() {
        if (m_flag) m_flag->alive = false;
    }

  private:
    struct Flag {
        int count = 1;
        bool alive = true;
    };

    void retain() {
        if (m_flag) ++m_flag->count;
    }
    void release() {
        if (m_flag && --m_flag->count == 0) delete m_flag;
        m_flag = nullptr;
    }

    Flag* m_flag = nullptr;
};

// A pointer to an event dispatcher that becomes null when its object dies. For every call that comes later:
// timers, one-shots, actions, downloads, dialogs.
template <class T>
class LivePtr {
  public:
    LivePtr() = default;
    LivePtr(T* object) : m_object(object) {
        if (object) m_token = object->lifeToken();
    }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    LivePtr(const LivePtr<U>& other) : LivePtr(static_cast<T*>(other.get())) {}

    T* get() const { return m_token.isAlive() ? m_object : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const T* other) const { return get() == other; }

  private:
    T* m_object = nullptr;
    LifeToken m_token;
};
