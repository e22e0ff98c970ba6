#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

// Notices by name, for everybody who asked. An observer is heard as long as its handle lives.
class NotificationCenter {
  public:
    class Observer {
      public:
        Observer() = default;

      private:
        friend class NotificationCenter;
        std::shared_ptr<std::function<void()>> m_call;
    };

    static NotificationCenter& getInstance();

    [[nodiscard]] Observer observe(const std::string& name, std::function<void()> call);
    void post(const std::string& name);

  private:
    NotificationCenter();
    ~NotificationCenter();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
