/*
 * Builds answers that carry a failing result, and handlers that send them back to the client that
 * asked.
 */
#pragma once

#include "server/MessageServer.h"

template <class Answer>
Answer refusal(int result = 1) {
    Answer answer;
    answer.result = static_cast<decltype(answer.result)>(result);
    return answer;
}

// For a server that doesn't grant what it is asked:
//
//     game.server().answerOnce<MsgItemUseReq>(refuseWith<MsgItemUseAck>());
template <class Answer>
auto refuseWith(int result = 1) {
    return [result](Connection& client, const auto& request) {
        auto answer = refusal<Answer>(result);
        // Copied just where both messages have such a field; for others the line compiles to
        // nothing.
        if constexpr (requires { answer.themeId = request.themeId; }) answer.themeId = request.themeId;
        if constexpr (requires { answer.taskId = request.taskId; }) answer.taskId = request.taskId;
        client.send(answer);
    };
}
