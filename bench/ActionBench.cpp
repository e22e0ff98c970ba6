/*
 * Measures what the action manager needs per frame to move many windows at once. The setup gives
 * each window an eased move, and the timed loop calls nothing but systemUpdate.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "ui/Actions.h"
#include "ui/IWindow.h"

namespace {

// A frame of moving windows.
void runningActions(benchmark::State& state) {
    std::vector<std::unique_ptr<Panel>> windows;
    auto* mgr = ActionMgr::getInstance();
    for (int i = 0; i < state.range(0); ++i) {
        windows.push_back(std::make_unique<Panel>());
        // So long a duration that no action ends while frames are measured.
        auto* action = new ActionMoveTo(windows.back().get(), {0, 0}, {100, 100}, 1e9f);
        action->setupTweenAndEase(TweenUtil::TWEEN_TYPE_QUINTIC, TweenUtil::EASE_OUT);
        mgr->runAction(action, true);
    }
    for (auto _ : state) mgr->systemUpdate(1 / 60.0F);
    state.SetItemsProcessed(state.iterations() * state.range(0));
    // The manager is shared, so the actions go while their windows still exist.
    mgr->removeAllActions();
}

}  // namespace

BENCHMARK(runningActions)->Name("Actions/Running")->Arg(10000)->Unit(benchmark::kMicrosecond);
