/*
 * Gives the script manager two callbacks: one adds the five binding packages to a script engine,
 * the other closes both bonus game boxes and empties the script's possessions. It also gives the
 * UI interface the function that pushes an event to a script.
 */
#include "script/ScriptInterface.h"

#include "modules/mini_game/ScriptMgr.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "platform/IUiInterface.h"
#include "script/Possessions.h"
#include "script/Runtime.h"

int tolua_values_open(lua_State* state);
int tolua_windows_open(lua_State* state);
int tolua_actions_open(lua_State* state);
int tolua_reels_open(lua_State* state);
int tolua_game_open(lua_State* state);

namespace {

bool openPackages(engine::ScriptEngine& scripts) {
    // Stops at the first package that can't be added: the ones after it aren't tried, and the
    // result is false.
    return std::ranges::all_of(
        std::array{tolua_values_open, tolua_windows_open, tolua_actions_open, tolua_reels_open, tolua_game_open},
        [&](auto open) { return scripts.addBindings(open); });
}

void cleanUpAfterScript() {
    MsgBoxBonusGameStart::getInstance()->close();
    MsgBoxBonusGameAward::getInstance()->close();
    script::Possessions::get().clear();
}

}  // namespace

void installScriptInterface() {
    ScriptMgr::getInstance()->setBindings({openPackages, cleanUpAfterScript});
    IUiInterface::setEventPusher(script::pushEvent);
}
