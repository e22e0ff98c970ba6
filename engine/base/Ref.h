#pragma once

#include <type_traits>
#include <utility>

namespace engine {

// An object that lives as long as somebody holds it. Main thread only; usable before main.
class Ref {
  public:
    Ref() = default;
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    void retain() { ++m_references; }
    void release() {
        if (--m_references == 0) delete this;
    }
    int getRetainCount() const { return m_references; }

  protected:
    virtual ~Ref() = default;

  private:
    int m_references = 0;
};

// Holds a Ref. Create functions return one, so nothing needs to be released by hand.
template <class T>
class RefPtr {
  public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) {}
    RefPtr(T* object) : m_object(object) {
        if (m_object) m_object->retain();
    }
    RefPtr(const RefPtr& other) : RefPtr(other.m_object) {}
    RefPtr(RefPtr&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    RefPtr(const RefPtr<U>& other) : RefPtr(other.get()) {}
    ~RefPtr() {
        if (m_object) m_object->release();
    }
    RefPtr& operator=(RefPtr other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object != nullptr; }
    bool operator==(const RefPtr& other) const { return m_object == other.m_object; }
    bool operator==(const T* other) const { return m_object == other; }

  private:
    T* m_object = nullptr;
};

template <class T, class... Arguments>
RefPtr<T> make(Arguments&&... arguments) {
    return RefPtr<T>(new T(std::forward<Arguments>(arguments)...));
}

}  // namespace engine
