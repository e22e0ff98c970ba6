/*
 * Carries an id and no body: its stream methods move no bytes and report success, even for a null
 * stream.
 */
#pragma once

#include "net/IMsg.h"

// Stands for a frame whose id nobody registered.
class MsgUnknown : public IMsg {
  public:
    using IMsg::IMsg;

    static Rtti* __RttiData() {
        // Made once, on first use.
        static auto* rtti = new Rtti("MsgUnknown", IMsg::__RttiData());
        return rtti;
    }
    Rtti* getRtti() const override { return __RttiData(); }
    bool fromStream(StreamReader* reader) override { return true; }
    bool toStream(StreamWriter* writer) override { return true; }
};
