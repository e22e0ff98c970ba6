// The player, as the Java host loads it beside the game.
#include <jni.h>

#include <cstdio>
#include <memory>

#include "engine/base/Clock.h"
#include "engine/jni/Jvm.h"
#include "player/Round.h"

namespace {

std::unique_ptr<Round> playerRound;
int64_t lastStep = 0;

}  // namespace

extern "C" {

JNIEXPORT void Java_com_orv_quova_reelsharbor_Player_begin(JNIEnv* env, jclass, jstring pictureFolder) {
    playerRound = std::make_unique<Round>(engine::Jvm::toString(env, pictureFolder));
    lastStep = engine::Clock::nowMicroseconds();
}

JNIEXPORT jint Java_com_orv_quova_reelsharbor_Player_step(JNIEnv*, jclass) {
    const int64_t now = engine::Clock::nowMicroseconds();
    const Round::State state = playerRound->step(static_cast<float>(now - lastStep) / 1e6f);
    lastStep = now;
    if (state == Round::State::Failed) {
        std::fprintf(stderr, "The round ended after \"%s\": %s\n", playerRound->getStation().c_str(),
                     playerRound->getProblem().c_str());
    }
    return static_cast<jint>(state);
}
}
