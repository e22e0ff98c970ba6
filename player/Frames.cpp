#include "player/Frames.h"

#include <GLES2/gl2.h>

#include <chrono>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "net/IMsgMgr.h"
#include "player/GameTime.h"
#include "server/SampleWorld.h"

using namespace std::chrono_literals;

static void stepDirector(float dt, bool drawn) {
    auto& director = engine::Director::getInstance();
    if (engine::Node* scene = director.getRunningScene()) scene->setVisible(drawn);
    director.step(dt);
}

static void stepWithoutPixels(float dt) {
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    glViewport(0, 0, 0, 0);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);  // clearing heeds no viewport
    {
        const GameTime counted;
        stepDirector(dt, true);
    }
    glFinish();  // as the swap of the buffers does, or the driver keeps the textures of many frames
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
}

// Drawing costs a hundred times what all else does, so most frames go without.
void Frames::step(float dt) {
    constexpr int DRAWN = 400;
    constexpr int TICKED = 6;
    // The server answers between the frames, and before its own time passes: a game goes the same way on any machine.
    std::unique_lock<std::recursive_mutex> serverWaits;
    if (m_world) {
        if (m_frame % TICKED == 0) {
            m_world->server.catchUp(m_world->server.getGamePort());
            m_world->server.tick();
        }
        waitForServers();
        serverWaits = m_world->server.lock();
    }
    engine::Clock::advance(dt);
    const bool isDue = m_frame++ % DRAWN == 0;
    m_isAlwaysDrawn ? stepWithoutPixels(dt) : stepDirector(dt, isDue);
}

engine::Image Frames::draw() {
    stepDirector(0, true);
    return engine::Image::readPixels();
}

// How long the frame should wait for what is under way: long for what is sure to come, a moment for what may be a cut
// line or a test's own server, not at all when all has arrived.
std::chrono::milliseconds Frames::getPatience() const {
    constexpr auto SURE = 3000ms;
    constexpr auto DOUBTFUL = 40ms;
    const auto* messages = IMsgMgr::getInstance();
    if (LoaderMgr::getInstance()->isTransferring()) {
        if (!m_world->web.hasFaults()) return SURE;
        std::this_thread::sleep_for(1ms);
    }
    if (messages->isConnecting()) return DOUBTFUL;
    if (!messages->isConnected()) return 0ms;
    const auto sent = m_world->server.catchUp(m_world->server.getGamePort());
    return !sent ? DOUBTFUL : *sent == messages->getReceivedBytes() ? 0ms : SURE;
}

void Frames::waitForServers() const {
    const auto start = std::chrono::steady_clock::now();
    for (auto patience = getPatience(); std::chrono::steady_clock::now() - start < patience; patience = getPatience()) {
        std::this_thread::sleep_for(1ms);
    }
}
