#pragma once

#include <vector>

// A handler or manager of the game.
struct Module {
    const char* name;
    bool (*initialize)();
    void (*reset)();      // null: keeps its state when the game starts over
    void (*terminate)();  // null: has none
};

// In the order in which they start.
const std::vector<Module>& getModules();
std::vector<Module> getModulesToReset();
std::vector<Module> getModulesToTerminate();
