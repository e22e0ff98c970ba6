#pragma once

#include <string>
#include <string_view>

#include "net/IMsg.h"
#include "net/IMsgMgr.h"
#include "net/Wire.h"

// The base of every message class: the class says its fields, and their order on the wire in body().
//
//     // The player presses spin.
//     struct MsgStartSpin : Message<MsgStartSpin, 1014> {
//         int32_t themeId = 0;
//         int16_t lines = 0;
//         int64_t bet = 0;
//
//         void body(auto& wire) { wire(themeId, lines, bet); }
//     };
//
// The header of a family ends with the list of its classes, its source file registers them:
//
//     using SpinMessages = MessageList<MsgStartSpin, MsgStartSpinReturn>;
//     static const bool registered = registerMessages(SpinMessages());
template <class Derived, uint16_t Id>
struct Message : IMsg {
    static constexpr uint16_t ID = Id;

    Message() : IMsg(Id) {}

    static Rtti* __RttiData() {
        static auto* rtti = new Rtti(className(), IMsg::__RttiData());
        return rtti;
    }
    Rtti* getRtti() const override { return __RttiData(); }

    bool fromStream(StreamReader* reader) override {
        if (!reader) return false;
        WireReader wire(reader);
        static_cast<Derived*>(this)->body(wire);
        return true;
    }
    bool toStream(StreamWriter* writer) override {
        if (!writer) return false;
        WireWriter wire(writer);
        static_cast<Derived*>(this)->body(wire);
        return wire.isGood();
    }

  private:
    static std::string className() {
        const std::string_view signature = __PRETTY_FUNCTION__;
        const size_t begin = signature.find("Derived = ") + 10;
        return std::string(signature.substr(begin, signature.find_first_of(";,]", begin) - begin));
    }
};

// True when every id was free.
template <class... Messages>
bool registerMessages() {
    bool all = true;
    ((all = IMsgMgr::getInstance()->addMsgFuncCreator(Messages::ID, [] { return static_cast<IMsg*>(new Messages); }) &&
            all),
     ...);
    return all;
}

template <class... Messages>
struct MessageList {};

template <class... Messages>
bool registerMessages(MessageList<Messages...>) {
    return registerMessages<Messages...>();
}
