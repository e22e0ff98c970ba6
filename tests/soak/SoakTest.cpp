// What devices and networks do to a game, for as long as one likes:
//
//     SOAK_MINUTES=60 build/test/bin/test_soak          of game time, which passes some ten times faster than it should
//     SOAK_SEED=7 build/test/bin/test_soak              the same troubles again, in the order of the run that said so
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <utility>

#include "app/CreateApplication.h"
#include "app/ReelHarbor.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "loader/PatchFileMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "tests/support/GameRun.h"
#include "tests/support/Memory.h"

using engine::Director;
using Fault = WebServer::Fault;

namespace {

int countEntries(const char* folder) {
    const std::filesystem::directory_iterator entries(folder);
    return static_cast<int>(std::distance(begin(entries), end(entries)));
}
int countThreads() { return countEntries("/proc/self/task"); }
int countFiles() { return countEntries("/proc/self/fd"); }

int fromEnvironment(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

class Soak {
  public:
    explicit Soak(unsigned seed) : m_random(seed) { Config::change().downloadStallSeconds = "1"; }

    // Every trouble once, each in the middle of whatever the game is doing.
    void runRound() {
        std::shuffle(std::begin(m_troubles), std::end(m_troubles), m_random);
        for (const Trouble& trouble : m_troubles) {
            SCOPED_TRACE(trouble.name);
            if (chance(2)) ReelHarbor::restartGame(0, chance(2));
            runALittle();
            (this->*trouble.happen)();
            ASSERT_TRUE(comesBack()) << LoadingMgr::getInstance()->getLoadingState();
        }
    }

    size_t countMemoryAtRest() {
        m_game.run(5);
        m_game.web().forgetRequests();
        m_game.server().forgetReceived();
        m_game.host.forget();
        Director::getInstance().purgeCachedData();
        loseContext();  // with the buffers that the driver keeps for itself
        for (int i = 0; i < 3; ++i) m_game.draw();
        return countMemory();
    }
    float getSeconds() const { return m_seconds; }

  private:
    struct Trouble {
        const char* name;
        void (Soak::*happen)();
    };

    bool chance(unsigned oneIn) { return m_random() % oneIn == 0; }
    void run(float seconds) {
        m_game.run(seconds);
        m_seconds += seconds;
    }
    void runALittle() { run(static_cast<float>(m_random() % 300) / 100); }

    // To the lobby, whatever the player is asked on the way.
    bool comesBack() {
        constexpr float PATIENCE = 600;
        float waited = 0;
        for (; !isInLobby() && waited < PATIENCE; waited += 0.1F) {
            if (m_game.find("m_BtnOk")) m_game.tap("m_BtnOk");
            m_game.run(0.1F);
        }
        m_seconds += waited;
        return waited < PATIENCE;
    }
    static bool isInLobby() {
        return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY &&
               Whereabouts::getInstance()->getPlace() == Whereabouts::IN_LOBBY &&
               HandlerLogin::getInstance()->getLoginState() == HandlerLogin::LS_RECEIVED_THEME_LIST;
    }

    void restartTwice() {
        ReelHarbor::restartGame(0, false);
        runALittle();
        ReelHarbor::restartGame(0, true);
    }
    void loseContext() {
        ASSERT_TRUE(engine::View::getInstance().recreateContext());
        Director::getInstance().surfaceCreated(createApplication);
    }
    void leaveAndReturn() {
        Director::getInstance().enterBackground();
        runALittle();
        if (chance(2)) loseContext();
        Director::getInstance().enterForeground();
    }
    // The packages that were deleted come again with the first start that finds the server sound.
    void breakDownloads() {
        const auto& packages = UpdateMgr::BASE_PACKAGES;
        for (int i = 0; i < 3; ++i) {
            std::filesystem::remove(m_game.getFolder() + packages[m_random() % packages.size()]);
        }
        const Fault faults[] = {Fault::Cut, Fault::Garbage, Fault::Slow};
        disturb("res.localhost/packages/", faults[m_random() % std::size(faults)]);
        // A sound server may take its time on a busy machine.
        const std::string impatience = std::exchange(Config::change().downloadStallSeconds, "30");
        ReelHarbor::restartGame(0, false);
        ASSERT_TRUE(comesBack());
        Config::change().downloadStallSeconds = impatience;
        for (const std::string& package : packages) {
            EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate(package)) << package;
        }
    }
    void silenceHosts() { disturb(chance(2) ? "conf.localhost" : "", Fault::Silent); }
    void disturb(const std::string& hostAndPath, Fault fault) {
        m_game.web().setFault(hostAndPath, fault);
        ReelHarbor::restartGame(0, false);
        for (int i = 0; i < 5; ++i) runALittle();
        m_game.web().setFault(hostAndPath, Fault::None);
    }
    void loseConnection() {
        const bool farewell = chance(2);
        m_game.server().withClient([&](Connection& client) { farewell ? client.close() : client.cut(); });
        run(1);  // until the game knows
    }

    Trouble m_troubles[6] = {
        {"two restarts", &Soak::restartTwice},          {"a lost drawing context", &Soak::loseContext},
        {"into the background", &Soak::leaveAndReturn}, {"downloads that break", &Soak::breakDownloads},
        {"silent hosts", &Soak::silenceHosts},          {"a lost connection", &Soak::loseConnection},
    };
    GameRun m_game{{.withServer = true}};
    std::mt19937 m_random;
    float m_seconds = 0;
};

}  // namespace

TEST(Soak, SurvivesWhateverHappens) {
    const auto seed =
        static_cast<unsigned>(fromEnvironment("SOAK_SEED", static_cast<int>(std::random_device()() >> 1)));
    const float seconds = 60.0F * static_cast<float>(fromEnvironment("SOAK_MINUTES", 1));
    SCOPED_TRACE("SOAK_SEED=" + std::to_string(seed));
    { GameRun({.withServer = true}).run(1); }  // what the process keeps from its first game on
    const int threads = countThreads();
    const int files = countFiles();
    {
        Soak soak(seed);
        soak.runRound();
        const size_t memory = soak.countMemoryAtRest();
        int rounds = 1;
        for (; (soak.getSeconds() < seconds || rounds < 2) && !testing::Test::HasFailure(); ++rounds) {
            soak.runRound();
        }
        const size_t after = soak.countMemoryAtRest();
        printf("soaked for %d rounds, %.0f s of game time: %zu KB in use after the first, %zu KB after the last\n",
               rounds, soak.getSeconds(), memory / 1024, after / 1024);
        // A trouble that comes for the first time leaves what is made once, a megabyte in all.
        EXPECT_LT(after, memory + 2 * 1024 * 1024);
    }
    EXPECT_EQ(countThreads(), threads);
    EXPECT_EQ(countFiles(), files);
}
