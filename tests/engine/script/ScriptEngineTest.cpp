/*
 * Runs Lua source in the script engine and checks results, handles, error lines and limits. A
 * script defines global functions, getHandle() turns one into a number, and call() runs it by that
 * number. What the engine logs is collected in the fixture, so a test can demand one exact
 * complaint or none. One engine exists at a time, so the old one has to go before the next is
 * created.
 */
#include "engine/script/ScriptEngine.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "engine/base/Log.h"
#include "tests/engine/script/SampleGame.h"

using engine::ScriptEngine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

int tolua_sample_open(lua_State* state);  // made from sample.pkg

namespace {

class Scripts : public testing::Test {
  protected:
    Scripts() {
        // Set once the members exist, so lines logged while the first engine is created are not
        // collected.
        engine::setLogObserver([this](auto, auto&, const std::string& line) { log.push_back(line); });
    }
    // The observer writes into log, so it must be gone before the members are destroyed.
    ~Scripts() override { engine::setLogObserver(nullptr); }

    // The handle of a global function.
    int getHandle(const char* name) const {
        lua_getglobal(scripts->getState(), name);
        // The function is read from the top of the stack and popped by the caller. What is not a
        // function, like the table math, gives 0.
        const int handle = scripts->getFunctionHandle(-1);
        lua_pop(scripts->getState(), 1);
        return handle;
    }

    std::vector<std::string> log;
    std::unique_ptr<ScriptEngine> scripts = ScriptEngine::create();
};

}  // namespace

TEST_F(Scripts, OneRunsAtATime) {
    EXPECT_EQ(ScriptEngine::getRunning(), scripts.get());
    EXPECT_EQ(ScriptEngine::create(), nullptr);
    scripts.reset();
    EXPECT_EQ(ScriptEngine::getRunning(), nullptr);
    EXPECT_NE(ScriptEngine::create(), nullptr);
}

TEST_F(Scripts, AFunctionHasOneHandleThatIsNeverGivenAgain) {
    ASSERT_TRUE(scripts->run("function a() return 7 end function b(x) return x * 2 end same = a", "main.lua"));
    const int a = getHandle("a");
    const int b = getHandle("b");
    EXPECT_NE(a, b);
    EXPECT_EQ(getHandle("same"), a);
    EXPECT_EQ(getHandle("math"), 0);
    EXPECT_EQ(scripts->call(a), 7);
    EXPECT_EQ(scripts->call(b, 1.5f), 3);
    // The callback pushes the arguments itself, here 21 for b to double.
    EXPECT_EQ(scripts->call(b, [](lua_State* state) { lua_pushinteger(state, 21); }), 42);

    scripts->releaseFunction(a);
    scripts->releaseFunction(a);
    EXPECT_EQ(scripts->call(a), 0);
    // Released twice without harm, the function gets a fresh handle, above b, instead of its old
    // one.
    EXPECT_GT(getHandle("a"), b);
    scripts.reset();
    scripts = ScriptEngine::create();
    scripts->run("function c() return 1 end", "main.lua");
    // The numbers go on across engines, so a handle kept from the old engine cannot hit a function
    // of the new one.
    EXPECT_GT(getHandle("c"), b + 1);
    for (const int gone : {b, 0, -1, 1 << 30}) EXPECT_EQ(scripts->call(gone), 0);
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(lua_gettop(scripts->getState()), 0);
}

TEST_F(Scripts, AnErrorEndsOnlyItsCallAndNamesItsLine) {
    // Error positions are added where Lua gives none, as for a table or level 0. f() + 1 is no
    // tail call, so its stack really grows. A chunk that starts with the escape byte is
    // precompiled and is refused.
    struct {
        const char* script;
        const char* line;
    } cases[] = {
        {"x = 1\nx.y.z = 2", "main.lua:2: attempt to index"},
        {"x = = 1", "main.lua:1: unexpected symbol"},
        {"\n\nerror({})", "main.lua:3: (an error of type table)"},
        {"\nerror('no place', 0)", "main.lua:2: no place"},
        {"local function f() return f() + 1 end f()", "main.lua:1: stack overflow"},
        {"\x1bLua", "main.lua is compiled code"},
    };
    for (const auto& c : cases) {
        log.clear();
        EXPECT_FALSE(scripts->run(c.script, "main.lua"));
        EXPECT_THAT(log, ElementsAre(HasSubstr(c.line))) << c.script;
    }
    log.clear();
    scripts->run("function bad()\n local a = nil + 1 end function good() return true end", "main.lua");
    EXPECT_EQ(scripts->call(getHandle("bad")), 0);
    EXPECT_THAT(log, ElementsAre(HasSubstr("main.lua:2: attempt to perform arithmetic")));
    EXPECT_EQ(scripts->call(getHandle("good")), 1);
    EXPECT_EQ(lua_gettop(scripts->getState()), 0);
}

TEST_F(Scripts, ReachNothingButTheirLibraries) {
    // The checks are Lua asserts: one that fails ends the script, and run() returns false. The
    // forbidden first byte is also handed to load() in a piece of its own, so the pieces have to
    // be checked as well.
    EXPECT_TRUE(scripts->run(R"(
        for _, name in ipairs {"io", "debug", "package", "require", "module", "dofile", "loadfile", "tolua"} do
            assert(_G[name] == nil, name)
        end
        assert(string.dump == nil and ("").dump == nil)
        local names = {}
        for name in pairs(os) do names[#names + 1] = name end
        table.sort(names)
        assert(table.concat(names, " ") == "clock date time")
        assert(os.time() > 0 and os.date("%Y", 0) and math.floor(1.5) == 1)

        assert(loadstring("return 1 + 1")() == 2)
        assert(not loadstring("\27Lua"))
        assert(not loadstring("= 1"))
        local function pieces(...)
            local texts, at = {...}, 0
            return function() at = at + 1 return texts[at] end
        end
        assert(load(pieces("return ", "3"))() == 3)
        assert(not load(pieces("\27", "Lua")))
        assert(coroutine.wrap(function() coroutine.yield(5) end)() == 5)
        print("done", 1, nil)
    )",
                             "main.lua"));
    EXPECT_THAT(log, ElementsAre("script: done\t1\tnil"));
}

TEST_F(Scripts, UseTheClassesOfAPackageFile) {
    ASSERT_TRUE(scripts->addBindings(tolua_sample_open));
    EXPECT_TRUE(scripts->run(R"(
        local game = SampleGame:getInstance()
        assert(game:getIconId(1, 2) == 12)
        game:setName("Ann")
        assert(game:getName() == "Ann" and tolua == nil)
    )",
                             "main.lua"));
    // The column is missing, and the binding's complaint must carry the script's line.
    EXPECT_FALSE(scripts->run("SampleGame:getInstance():getIconId(1)", "main.lua"));
    EXPECT_THAT(log, ElementsAre(HasSubstr("main.lua:1: error in function 'getIconId'.")));
}

TEST_F(Scripts, MayEndTheirEngineFromInside) {
    scripts->addBindings(tolua_sample_open);
    // The engine is given up in the middle of its own call. The Lua state has to last until that
    // call returns, so the print and the result 4 still arrive.
    SampleGame::getInstance()->onFinish = [this] { scripts.reset(); };
    scripts->run("function leave() SampleGame:getInstance():finish() print('still here') return 4 end", "main.lua");
    EXPECT_EQ(scripts->call(getHandle("leave")), 4);
    EXPECT_EQ(ScriptEngine::getRunning(), nullptr);
    EXPECT_THAT(log, ElementsAre("script: still here"));
}

TEST_F(Scripts, ThatNeverEndOrTakeAllMemoryAreStoppedForGood) {
    // A halt must get past pcall, xpcall and coroutines, or a script could catch it and go on.
    // return f() is a tail call, which loops without using stack. f(15) starts a vast tree of
    // short coroutines, so their steps have to count together. The string.rep asks for 2^16 * 2^20
    // = 2^36 bytes at once.
    const std::pair<const char*, const char*> cases[] = {
        {"while true do end", "main.lua:1: the script runs too long"},
        {"local function f() return f() end f()", "runs too long"},
        {"pcall(forever)", "runs too long"},
        {"while true do pcall(forever) end", "runs too long"},
        {"xpcall(forever, forever)", "runs too long"},
        {"while true do coroutine.resume(coroutine.create(forever)) end", "runs too long"},
        {"local function f(n) for i = 1, n do coroutine.wrap(f)(n - 1) end end f(15)", "runs too long"},
        {"local t, page = {}, ('x'):rep(4096) while true do t[#t + 1] = page .. #t end", "too much memory"},
        {"local s = 'x' while true do s = s .. s end", "memory"},
        {"pcall(string.rep, ('x'):rep(2^16), 2^20)", "too much memory"},
        {"local function f() ('x'):gsub('.', f) end f()", "nested too deeply"},
    };
    for (const auto& [script, complaint] : cases) {
        SCOPED_TRACE(script);
        // create() returns null while another engine lives, so the old one goes first.
        scripts.reset();
        scripts = ScriptEngine::create();
        int halts = 0;
        scripts->setOnHalted([&] { ++halts; });
        scripts->run("function forever() while true do end end function good() return 1 end", "main.lua");
        log.clear();
        EXPECT_FALSE(scripts->run(script, "main.lua"));
        // After a halt even a harmless function no longer runs, and it adds neither a log line nor
        // a second call of the callback.
        EXPECT_EQ(scripts->call(getHandle("good")), 0);
        EXPECT_THAT(log, ElementsAre(HasSubstr(complaint)));
        EXPECT_EQ(halts, 1);
        EXPECT_EQ(lua_gettop(scripts->getState()), 0);
    }
}

TEST_F(Scripts, HaveTheirStepsAnewInEachCallAndDoNotPayForGarbage) {
    // kept is 2^19 bytes, so 140 joined copies make about 70 MB of garbage in a call. It must be
    // reclaimed although the script stops the collector. The xpcall lines check that results and
    // handlers pass through unchanged, and the match is expected to fail inside its pcall.
    scripts->run(R"(
        kept = ("x"):rep(2^10):rep(2^9)
        function work()
            for i = 1, 5e6 do end
            collectgarbage("stop")
            for i = 1, 140 do local garbage = kept .. i end
            assert(select("#", xpcall(function() return 1, 2 end, print)) == 3)
            assert(select(2, xpcall(function() error("a", 0) end, string.upper)) == "A")
            return not pcall(string.match, ("a"):rep(3e5), ("a?"):rep(3e5))
        end)",
                 "main.lua");
    // The loop of 5 million rounds has to fit into the limit in each of the three calls, so steps
    // must not add up between them.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(scripts->call(getHandle("work")), 1);
    EXPECT_THAT(log, IsEmpty());
}
