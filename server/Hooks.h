#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "server/machines/SlotTheme.h"

struct Account;
struct Player;

template <class... Arguments>
class Hook {
  public:
    void add(std::function<void(Arguments...)> call) { m_calls.push_back(std::move(call)); }
    void operator()(Arguments... arguments) const {
        for (const auto& call : m_calls) call(arguments...);
    }

  private:
    std::vector<std::function<void(Arguments...)>> m_calls;
};

// A spin in a theme of the lobby, on its way through the subsystems.
struct PlayedSpin {
    int32_t themeId = 0;
    int32_t lines = 0;
    int64_t bet = 0;  // of a line
    int64_t totalBet = 0;
    bool isFree = false;
    int64_t exp = 0;
    int64_t buffExp = 0;
    int64_t win = 0;
    SlotTheme::Spin* reels = nullptr;  // of a standard machine
};

// Where a subsystem has its say in what others do. Several are heard in the order of their names.
struct Hooks {
    Hook<Account&> loggingIn;  // nothing has been told yet
    // After the login, in this order. The lobby builds its list when the theme list comes, with what it knows by then.
    Hook<Player&> greetFirst;
    Hook<Player&> greetBeforeRole;
    Hook<Player&> greetBeforeThemeList;
    Hook<Player&> greet;
    Hook<Player&> greetLast;

    Hook<Player&, int32_t /*themeId*/> entered;  // after the answer
    Hook<Player&, int32_t /*themeId*/> left;     // before he is told his coins

    Hook<Player&, PlayedSpin&> spinDrawn;        // nothing is paid or told yet: reels, experience and win may change
    Hook<Player&, const PlayedSpin&> spinShown;  // after its result, before the message that ends it
    Hook<Player&, const PlayedSpin&> spinEnded;
    Hook<Player&, int32_t /*levelBefore*/> levelReached;
    Hook<Player&, int64_t /*missing*/> outOfCoins;  // after the refusal

    Hook<> tick;  // several times a second of the one clock
};
