// The player, as the Java host loads it beside the game. He brings his own servers, which run on his clock.
#include <jni.h>

#include <cstdio>
#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/jni/Jvm.h"
#include "platform/Config.h"
#include "player/Frames.h"
#include "player/Tour.h"
#include "server/SampleWorld.h"

namespace {

constexpr float FRAME = 1.0F / 60;
constexpr int64_t A_MONDAY_NOON = 1'780'315'200'000'000;

struct Visit {
    explicit Visit(const std::filesystem::path& pictures)
        : tour(pictures.filename(), pictures, world.server, world.web) {}

    SampleWorld world{{.extras = ALL_EXTRAS, .hasFixedLuck = true}};
    Frames frames{&world};
    Tour tour;
};
Visit* visit = nullptr;  // until the process ends

}  // namespace

extern "C" {

JNIEXPORT jstring Java_com_orv_quova_reelsharbor_Player_begin(JNIEnv* env, jclass, jstring pictureFolder) {
    engine::Clock::setManual(A_MONDAY_NOON);
    visit = new Visit(engine::Jvm::toString(env, pictureFolder));
    visit->world.web.configure(Config::change());
    Config::change().downloadPauseMilliseconds = "0";
    engine::setLogObserver([](engine::LogPriority priority, const std::string&, const std::string& line) {
        if (priority == engine::LogPriority::Error) visit->tour.onErrorLine(line);
    });
    return env->NewStringUTF(visit->world.web.getAddress().c_str());
}

JNIEXPORT jint Java_com_orv_quova_reelsharbor_Player_step(JNIEnv*, jclass) {
    visit->frames.step(FRAME);
    const Tour::State state = visit->tour.step(FRAME);
    if (state == Tour::State::Failed) {
        std::fprintf(stderr, "The tour ended after \"%s\": %s\n", visit->tour.getStation().c_str(),
                     visit->tour.getProblem().c_str());
    }
    return static_cast<jint>(state);
}
}
