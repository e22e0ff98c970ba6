#pragma once

#include "server/MessageServer.h"

// For a server that doesn't grant what it is asked:
//
//     game.server().answerOnce<MsgItemUseReq>(refuseWith<MsgItemUseAck>());
template <class Answer>
auto refuseWith(int result = 1) {
    return [result](Connection& client, const auto& request) {
        Answer refusal;
        refusal.result = static_cast<decltype(refusal.result)>(result);
        if constexpr (requires { refusal.themeId = request.themeId; }) refusal.themeId = request.themeId;
        if constexpr (requires { refusal.taskId = request.taskId; }) refusal.taskId = request.taskId;
        client.send(refusal);
    };
}
