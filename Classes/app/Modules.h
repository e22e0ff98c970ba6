#pragma once

#include <vector>

// A handler or manager of the game, and its places in the three orders.
struct Module {
    const char* name;
    bool (*initialize)();
    void (*reset)();      // null: keeps its state when the game starts over
    void (*terminate)();  // null: has none
    int resetPlace;
    int terminatePlace;
};

// In the order in which they start.
const std::vector<Module>& getModules();
std::vector<Module> getModulesToReset();
std::vector<Module> getModulesToTerminate();
