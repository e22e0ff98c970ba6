/*
 * Measures what a frame costs a parent time line whose sub time lines all keep running, so that
 * every iteration of the loop does the same work.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Log.h"
#include "timeline/TimeLine.h"

namespace {

class Endless : public TimeLine {
  public:
    Endless() : TimeLine("endless") {}

  protected:
    bool onInternalUpdate(float) override { return true; }
};

void runningTimeLines(benchmark::State& state) {
    engine::setLogThreshold(engine::LogPriority::Error);
    auto* parent = new Endless;
    for (int i = 0; i < state.range(0); ++i) parent->addSubTimeLine(new Endless);
    parent->begin();
    parent->update(0);  // begins them
    for (auto _ : state) parent->update(1 / 60.0F);
    // One item is one sub time line in one frame.
    state.SetItemsProcessed(state.iterations() * state.range(0));
    parent->destroy();
}

}  // namespace

BENCHMARK(runningTimeLines)->Name("TimeLine/Running")->Arg(1000)->Unit(benchmark::kMicrosecond);
