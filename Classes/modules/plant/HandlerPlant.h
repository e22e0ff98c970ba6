#pragma once

#include "net/IMsgHandler.h"

// The plants that players once harvested. There are none.
class HandlerPlant : public IMsgHandler {
  public:
    static HandlerPlant* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }
};
