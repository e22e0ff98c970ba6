#pragma once

#include "net/IMsgHandler.h"

// The products of the boost shop. There are none.
class HandlerMall : public IMsgHandler {
  public:
    static HandlerMall* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }
};
