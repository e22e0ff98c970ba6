// The player, as the Java host loads it beside the game.
#include <jni.h>

#include <cstdio>
#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/jni/Jvm.h"
#include "player/FrameMeter.h"
#include "player/Visit.h"

namespace {

constexpr float FRAME = 1.0F / 60;

Visit* visit = nullptr;  // the last one until the process ends
FrameMeter* const meter = std::getenv("TOUR_MEASURED") ? new FrameMeter : nullptr;

}  // namespace

extern "C" {

JNIEXPORT jstring Java_com_orv_quova_reelsharbor_Player_begin(JNIEnv* env, jclass, jstring pictureFolder) {
    const std::string pictures = engine::Jvm::toString(env, pictureFolder);
    // The observer set below reads visit, which is about to be replaced, so it is taken away
    // first.
    engine::setLogObserver({});
    // follow() is given ownership of the old visit, and release() hands the next one to the bare
    // pointer.
    visit = visit ? Visit::follow(std::unique_ptr<Visit>(visit), pictures).release() : new Visit(pictures);
    // Frames::step() counts GameTime only when it draws this way; otherwise the meter would be
    // told of no cost for stepping.
    if (meter) visit->frames.drawWithoutPixels();
    engine::setLogObserver([](engine::LogPriority priority, const std::string&, const std::string& line) {
        if (priority == engine::LogPriority::Error) visit->tour.onErrorLine(line);
        if (meter) meter->onLogLine(line);
    });
    return env->NewStringUTF(visit->world.web.getAddress().c_str());
}

JNIEXPORT jint Java_com_orv_quova_reelsharbor_Player_step(JNIEnv*, jclass) {
    visit->frames.step(FRAME);
    // Before the tour's step, so that a slow frame is told with the station it came after, and
    // what the tour sets off now counts towards the next frame.
    if (meter) meter->endFrame(visit->tour.getStation());
    const Tour::State state = visit->tour.step(FRAME);
    if (meter && state != Tour::State::Playing) meter->endChapter(visit->chapter);
    if (state == Tour::State::Failed) {
        std::fprintf(stderr, "The tour ended after \"%s\": %s\n", visit->tour.getStation().c_str(),
                     visit->tour.getProblem().c_str());
    }
    return static_cast<jint>(state);
}
}
