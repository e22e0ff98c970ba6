#include "player/Frames.h"

#include <chrono>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "net/IMsgMgr.h"
#include "server/SampleWorld.h"

using namespace std::chrono_literals;

static void stepDirector(float dt, bool drawn) {
    auto& director = engine::Director::getInstance();
    if (engine::Node* scene = director.getRunningScene()) scene->setVisible(drawn);
    director.step(dt);
}

// Drawing costs a hundred times what all else does, so most frames go without.
void Frames::step(float dt) {
    constexpr int DRAWN = 400;
    constexpr int TICKED = 6;
    if (m_world) {
        if (m_frame % TICKED == 0) m_world->server.tick();
        waitForServers();
    }
    engine::Clock::advance(dt);
    stepDirector(dt, m_frame++ % DRAWN == 0);
}

engine::Image Frames::draw() {
    stepDirector(0, true);
    return engine::Image::readPixels();
}

bool Frames::hasAllArrived() const {
    const auto* messages = IMsgMgr::getInstance();
    if (messages->isConnecting()) return false;
    if (LoaderMgr::getInstance()->isTransferring() && !m_world->web.hasFaults()) return false;
    if (!messages->isConnected()) return true;
    const auto sent = m_world->server.catchUp(m_world->server.getGamePort());
    return sent == messages->getReceivedBytes();
}

// Not for ever: a line may be cut, and a test may have servers of its own.
void Frames::waitForServers() const {
    const auto end = std::chrono::steady_clock::now() + 40ms;
    while (!hasAllArrived() && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(200us);
    if (LoaderMgr::getInstance()->isTransferring()) std::this_thread::sleep_for(1ms);
}
