/*
 * Measures how fast a dispatcher finds and calls the listener of one event among three registered
 * ones. The same event object is sent again and again, so building it isn't part of the time.
 */
#include <benchmark/benchmark.h>

#include "events/IEventDispatcher.h"

namespace {

struct Listener : IEventDispatcher {
    void onEvent() { ++heard; }
    int64_t heard = 0;
};

// As panels do it: one of several events, for one listener.
void dispatchedEvents(benchmark::State& state) {
    IEventDispatcher dispatcher;
    Listener listener;
    for (const char* id : {"WINDOW_DESTROYED", "BUTTON_CLICKED", "SCROLL_CHANGE"}) {
        dispatcher.registerEvent(id, &listener, &Listener::onEvent);
    }
    IEvent event("SCROLL_CHANGE");
    for (auto _ : state) {
        for (int64_t i = 0; i < state.range(0); ++i) dispatcher.dispatchEvent(event);
    }
    // Counts the calls that arrived, not those sent, so a broken registration would show as a rate
    // of 0.
    state.SetItemsProcessed(listener.heard);
}

}  // namespace

BENCHMARK(dispatchedEvents)->Name("Events/Dispatched")->Arg(100000)->Unit(benchmark::kMicrosecond);
