#pragma once

#include <map>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "net/IMsg.h"
#include "net/IMsgHandler.h"

// Makes messages that are well-formed and hostile: negative, huge and unknown numbers, empty and long lists, texts that
// look like formats and paths. Made before the game starts, it hears every message before the handlers do; after
// the game has ended and started anew, it can only add its own.
class Forger : public IMsgHandler {
  public:
    explicit Forger(uint32_t seed);

    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    // One in so many of the real messages is changed on its way; 0 for none.
    void spoilAnswers(uint32_t oneIn) { m_spoilsOneIn = oneIn; }
    // Into the game's queue: any message, made of the last real one of its kind where there was one.
    void sendAny();
    void sendDisruptive();  // one of those that sendAny() leaves out, because they end the game or start it over
    void repeatRecent();    // one of the last real ones, mostly changed

    uint32_t below(size_t limit) { return static_cast<uint32_t>(m_dice() % limit); }

  private:
    using Bytes = std::vector<uint8_t>;

    void onMessage(IMsg* message);
    void send(uint16_t id, bool isSpoiled);
    void spoil(IMsg& message, uint32_t oneFieldIn);

    std::mt19937 m_dice;
    uint32_t m_spoilsOneIn = 0;
    std::map<uint16_t, Bytes> m_real;
    std::vector<uint16_t> m_recent;
    std::vector<const IMsg*> m_forged;  // in the queue
};
