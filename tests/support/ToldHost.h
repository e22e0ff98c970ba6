#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "net/IMsg.h"
#include "net/IMsgMgr.h"
#include "proj.android/jni/HostChannel.h"
#include "utils/StreamReader.h"

// Takes the host's place, and keeps what the game tells it.
class ToldHost {
  public:
    ToldHost() {
        setHostSubstitute([this](const std::vector<uint8_t>& frame) {
            StreamReader reader(frame.data(), static_cast<int>(frame.size()));
            uint16_t length = 0, id = 0;
            reader.read(&length, sizeof(length));
            reader.read(&id, sizeof(id));
            m_messages.emplace_back(IMsgMgr::getInstance()->createMessage(id));
            if (!m_messages.back()) return;
            m_messages.back()->fromStream(&reader);
            const auto answer = m_answers.find(id);
            if (answer != m_answers.end()) answer->second(*m_messages.back());
        });
    }
    ToldHost(const ToldHost&) = delete;
    ToldHost& operator=(const ToldHost&) = delete;
    ~ToldHost() { setHostSubstitute({}); }

    // What happens from now on when the game says this; an empty function is silence.
    template <class Msg>
    void answer(std::function<void(const Msg&)> call) {
        m_answers[Msg::ID] = [call](const IMsg& message) {
            if (call) call(static_cast<const Msg&>(message));
        };
    }
    // From the host to the game.
    template <class Msg>
    static void tell(const Msg& message) {
        IMsgMgr::getInstance()->addDispatchMessage(new Msg(message));
    }

    // The last of its kind since the last call, or null.
    template <class Msg>
    std::unique_ptr<Msg> take() {
        std::unique_ptr<Msg> found;
        for (auto& message : m_messages) {
            if (!message || message->getMsgId() != Msg::ID) continue;
            found.reset(static_cast<Msg*>(message.release()));
        }
        return found;
    }
    void forget() { m_messages.clear(); }
    // How many of its kind nobody has taken yet.
    template <class Msg>
    int count() const {
        return static_cast<int>(std::count_if(m_messages.begin(), m_messages.end(), [](const auto& message) {
            return message && message->getMsgId() == Msg::ID;
        }));
    }

  private:
    std::vector<std::unique_ptr<IMsg>> m_messages;
    std::map<int, std::function<void(const IMsg&)>> m_answers;
};
