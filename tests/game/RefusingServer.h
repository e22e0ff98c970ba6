#pragma once

#include <random>
#include <set>

#include "server/SampleServer.h"

// A server that refuses some of what a room asks for, each time it is asked, and tells its state again after each
// refusal. What it has refused stays due.
class RefusingServer {
  public:
    explicit RefusingServer(SampleServer& server);

    void begin(uint32_t seed);
    void end();  // what is refused then is so for the last time

  private:
    enum StepRefusal { ITS_OWN, COMMON, EMPTY, STEP_REFUSALS };  // EMPTY says neither yes nor no
    struct LastSpin {
        int32_t themeId = 0, lines = 0;
        int64_t bet = 0;
    };

    template <class Request, class Answer>
    void refuse(uint32_t oneIn = 3);
    template <class Request, class Answer>
    void refuseAlways();
    void refuseSteps();
    void tellStateAgain(Connection& client);

    SampleServer& m_server;
    bool m_isOn = false;
    bool m_areFreeSpinsRefused = false;
    StepRefusal m_stepRefusal = ITS_OWN;
    std::mt19937 m_dice;
    std::set<int> m_refused;  // requests
    LastSpin m_lastSpin;
};
