#pragma once

#include "modules/mise/AnswerWatch.h"
#include "utils/Tick.h"

// A request that may be made again when its answer stays away, as one for a list. It is open until its answer has come,
// until the next login, or until the server has been silent for AnswerWatch::PATIENCE. Where asking again could take or
// bring money twice, the AnswerWatch has the request in its list instead.
class OpenRequest {
  public:
    void begin() {
        m_isOpen = true;
        m_login = AnswerWatch::getInstance()->getLogin();
        m_sent.reset();
    }
    void end() { m_isOpen = false; }
    bool isOpen() const {
        return m_isOpen && m_login == AnswerWatch::getInstance()->getLogin() &&
               m_sent.getPassedSeconds() < AnswerWatch::PATIENCE;
    }
    bool isLate() const { return m_isOpen && !isOpen(); }

  private:
    bool m_isOpen = false;
    int m_login = 0;
    Tick m_sent;
};
