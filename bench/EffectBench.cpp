/*
 * Measures the update cost of two effects: looping movie clips, which are updated directly, and
 * flying coins, which the director's step moves. Both first call prepareEffects for a view and the
 * resource folder, and report an error instead of a time if an effect can't be created.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "modules/in_game/effects/CoinParticle.h"
#include "particles/MovieClipParticle.h"

using engine::Director;
using engine::View;

namespace {

void prepareEffects() {
    // The view is shared by the benchmarks of the process, so only the first one opens it.
    if (View::getInstance().getSize() == Size{}) View::getInstance().open(1280, 720, View::Kind::Offscreen);
    // Taken from the working folder, so the program has to be started where `resources` lies.
    engine::FileSystem::getInstance().setResourceFolder(std::filesystem::current_path() / "resources");
}

// The work of the game alone; drawing waits for the graphics driver.
void playingClips(benchmark::State& state) {
    prepareEffects();
    std::vector<engine::RefPtr<MovieClipParticle>> clips;
    for (int i = 0; i < state.range(0); ++i) {
        clips.push_back(MovieClipParticle::create("movie_clips/superbigwin.xml"));
        if (!clips.back()) return state.SkipWithError("the resources are missing");
        clips.back()->play(0, true);
    }
    for (auto _ : state) {
        for (const auto& clip : clips) clip->update(1 / 60.0f);
    }
}

void flyingCoins(benchmark::State& state) {
    prepareEffects();
    // The argument counts coins, not flights. It must be at least CoinFlight::COINS, as flights[0]
    // is read below.
    std::vector<engine::RefPtr<CoinParticle>> flights(state.range(0) / CoinFlight::COINS);
    int frame = 0;
    for (auto _ : state) {
        // Frame 0 creates the flights, and every 120 frames, two seconds of play, new ones take
        // their place. The clock stands still meanwhile, so that creating them isn't measured.
        if (frame++ % 120 == 0) {
            state.PauseTiming();
            for (auto& flight : flights) flight = CoinParticle::create({100, 100}, {1000, 600}, 100000, nullptr);
            if (!flights[0]) return state.SkipWithError("the resources are missing");
            state.ResumeTiming();
        }
        Director::getInstance().step(1 / 60.0f);
    }
}

}  // namespace

BENCHMARK(playingClips)->Name("Effects/PlayingClips")->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(flyingCoins)->Name("Effects/FlyingCoins")->Arg(1000)->Unit(benchmark::kMillisecond);
