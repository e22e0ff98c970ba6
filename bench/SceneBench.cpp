/*
 * Measures whole frames of the engine's scene graph, with many sprites in a batch, a full particle
 * system, or many running actions. Each benchmark builds its scene and passes it to runFrames,
 * which steps the director and swaps the buffers. The two that draw get their picture from
 * prepare.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"
#include "engine/scene/Action.h"
#include "engine/scene/Director.h"
#include "engine/scene/ParticleSystem.h"
#include "engine/scene/Sprite.h"

using engine::Director;
using engine::FileSystem;
using engine::make;
using engine::Node;
using engine::ParticleSystem;
using engine::RefPtr;
using engine::Sprite;
using engine::View;

namespace {

constexpr float FRAME = 1 / 60.0f;

// A folder with a small picture, and a view to draw it in.
std::string prepare() {
    // A static, so the view is opened and the picture written once per process, at the first call.
    static const std::string folder = [] {
        if (!View::getInstance().open(1280, 720, View::Kind::Offscreen)) std::abort();
        std::string path = std::filesystem::temp_directory_path() / "reelharbor-bench/";
        std::filesystem::create_directories(path);
        // 8 by 8 pixels of 4 bytes, all 255: an opaque white square.
        engine::Image{8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)}.savePng(path + "dot.png");
        return path;
    }();
    return folder;
}

void runFrames(benchmark::State& state, const RefPtr<Node>& scene) {
    Director& director = Director::getInstance();
    director.runScene(scene);
    for (auto _ : state) {
        director.step(FRAME);
        View::getInstance().swapBuffers();
    }
    // Lets go of the scene, so that it doesn't run on in the next benchmark.
    director.runScene(nullptr);
    // Counts the argument as items per frame, so it has to match what the scene really holds.
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

void batchedSprites(benchmark::State& state) {
    const std::string picture = prepare() + "dot.png";
    const auto batch = engine::SpriteBatchNode::create(picture);
    for (int i = 0; i < state.range(0); ++i) {
        const auto sprite = Sprite::create(picture);
        // Spreads the sprites over the view: number 200 is at 1400 % 1280 = 120 and 2600 % 720 =
        // 440.
        sprite->setPosition(static_cast<float>(i * 7 % 1280), static_cast<float>(i * 13 % 720));
        batch->addChild(sprite);
    }
    batch->schedule(
        [&batch = *batch, turn = 0.0f](float) mutable {
            turn += 0.01f;
            // A new slant for each sprite in every call, so that no transform can be reused from
            // the frame before.
            for (const auto& sprite : batch.getChildren()) sprite->setAdditionalTransform({1, turn, 0, 1, 0, 0});
        },
        0);
    runFrames(state, batch);
}

void particles(benchmark::State& state) {
    const std::string plist = prepare() + "dots.plist";
    // At 100000 a second the 2000 particles are there after 0.02 seconds, within two frames, and
    // the rate then replaces those that die. `max` must equal the benchmark's argument, from which
    // the items are counted.
    FileSystem::replaceFile(plist, R"(<particles texture="dot.png" rate="100000" max="2000">
        <life mean="2" variance="1"/><source x="640" y="360"/><angle variance="180"/><speed mean="200" variance="100"/>
        <gravity y="-100"/><startSize mean="8"/><endSpin mean="360"/><endColor a="0"/></particles>)");
    runFrames(state, ParticleSystem::create(plist));
}

void actions(benchmark::State& state) {
    using namespace engine::action;
    const auto scene = make<Node>();
    for (int i = 0; i < state.range(0); ++i) {
        const auto node = make<Node>();
        // One round takes 1.5 seconds, or 90 frames, and ends where the next begins. Repeating it
        // forever keeps all the actions busy.
        node->runAction(repeatForever(sequence({moveTo(0.5f, {100, 50}), fadeTo(0.5f, 100), moveTo(0.5f, {0, 0})})));
        // Hidden, so that the actions are measured and not the drawing.
        node->setVisible(false);
        scene->addChild(node);
    }
    runFrames(state, scene);
}

}  // namespace

// Real time, as a frame may also wait for the graphics driver, which the thread's CPU time leaves
// out.
BENCHMARK(batchedSprites)
    ->Name("Scene/BatchedSprites")
    ->Arg(1000)
    ->Arg(10000)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK(particles)->Name("Scene/Particles")->Arg(2000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(actions)->Name("Scene/Actions")->Arg(10000)->Unit(benchmark::kMillisecond)->UseRealTime();
