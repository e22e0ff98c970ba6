/*
 * Measures a frame of a screen whose content stays as it is, update and render together. The
 * template standStill opens an offscreen view if none is open yet, starts the UI system, has the
 * function it was instantiated with fill a new screen, and draws two frames before the timed loop.
 * The benchmark's argument is the number of panels; the sample controls don't use it.
 */
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"
#include "player/GameTime.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

namespace {

struct Screen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

// Rows of small panels. With an empty clip nothing is filled, so that the windows are measured and not the driver.
void fillWithPanels(Screen& screen, int64_t windows) {
    const Rect nothing;
    screen.setClipRect(&nothing);
    IWindow* row = nullptr;
    for (int i = 0; i < windows; ++i) {
        const bool startsRow = i % 50 == 0;
        // Every 50th window starts a row, and the next 49 are its children. Window 120 belongs to
        // row 100 / 50 = 2 at y = 32 and gets x = 20 * 25 = 500.
        auto* window = new Panel(startsRow ? &screen : row);
        if (startsRow) {
            row = window;
            row->setPosition(0, static_cast<float>(i / 50 * 16));
            row->setSize(1280, 16);
        } else {
            window->setPosition(static_cast<float>(i % 50 * 25), 0);
            window->setSize(24, 16);
        }
        window->setBgStyle("ngs_field");
    }
}

// Every control of the library.
void fillWithControls(Screen& screen, int64_t) {
    UiParser::getInstance()->loadFromFile("ui/huds/1280x720/sample_controls.xml", &screen);
}

template <void (*fill)(Screen&, int64_t)>
void standStill(benchmark::State& state) {
    engine::setLogThreshold(engine::LogPriority::Error);
    auto& view = engine::View::getInstance();
    if (!view.isOpen()) view.open(1280, 720, engine::View::Kind::Offscreen);
    engine::MatrixStack::setProjection(view.getSize());
    engine::FileSystem::getInstance().setResourceFolder("resources");
    auto* system = UiSystem::getInstance();
    if (!system->initialize(1280, 720)) return state.SkipWithError("no resources; run it in the build folder");
    {
        // The inner block ends the screen's life before the system is terminated.
        Screen screen;
        fill(screen, state.range(0));
        system->setCurrentScreen(&screen);
        for (int frame = 0; frame < 2; ++frame) system->systemRender();  // loads the textures
        // Taken after the two first frames, so that they aren't counted. The counter is the sum
        // over the whole loop, not a number per frame.
        const size_t before = countAllocations();
        const GameTime counted;
        for (auto _ : state) {
            system->systemUpdate(1 / 60.0f);
            system->systemRender();
        }
        state.counters["allocations"] = static_cast<double>(countAllocations() - before);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
    system->terminate();
}

}  // namespace

BENCHMARK(standStill<fillWithPanels>)->Name("Ui/VisibleWindows")->Arg(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(standStill<fillWithControls>)->Name("Ui/SampleControls")->Arg(1)->Unit(benchmark::kMicrosecond);
