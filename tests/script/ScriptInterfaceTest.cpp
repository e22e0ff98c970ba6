/*
 * Runs Lua texts inside a live game and judges them by the script errors in the log. A text is
 * written to a file behind a common preamble, run by the script manager and given frames to act
 * in; then the mini game is ended and the error lines come back to the test. Some scripts assert
 * and should leave no error, others should be refused, and some raise an error themselves to show
 * how far they got. The last test takes the bound methods from the generated sources and calls
 * them with hostile arguments.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <regex>

#include "engine/files/FileSystem.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mini_game/ScriptMgr.h"
#include "server/Folders.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"
#include "ui/UiSystem.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A window of every class that layouts can make.
constexpr const char* PREAMBLE = R"(
    root = MiniGameMgr:getInstance():getPanelMiniGame()
    game = HandlerMiniGame:getInstance()
    actions = ActionMgr:getInstance()
    local xml = '<Panel width="1280" height="720">'
    for class in ("Panel ClipPanel Label LabelBMFont Picture TouchablePicture Button TabButton ToggleButton EditBox "
                  .. "ProgressBarH TabBar RollIcon"):gmatch("%a+") do
        xml = xml .. ('<%s id="%s" width="200" height="80"/>'):format(class, class)
    end
    UiParser:getInstance():attachFromXml(xml .. [[
        <PanelRoller id="PanelRoller" width="172" height="474">
            <Panel id="m_PanelEffects"/><Picture id="m_Picture1" width="158" height="158"/></PanelRoller>
        <PanelLines id="PanelLines" width="48" height="500"><Button id="m_BtnLine1" width="48" height="34"/></PanelLines>
        <PanelFrontBg id="PanelFrontBg"><Panel id="m_PanelParticleTrack"/><Picture id="m_PicSpliter1"/>
            <Picture id="m_PicSpliter2"/><Picture id="m_PicSpliter3"/><Picture id="m_PicSpliter4"/></PanelFrontBg>
        </Panel>]], root)
    function find(id) return (root:findChildById(id)) end
)";

// Gtest makes a new fixture for each test, but run can be called many times in one test. Each call
// builds the mini game panel anew and ends it, so the cases of a table share one game without
// sharing windows of the panel.
struct ScriptInterfaceTest : testing::Test {
    // The errors that it logs, then and in the next frames.
    std::vector<std::string> run(const std::string& text, float seconds = 0.1F) {
        // Listens from before the panel is made until after it has ended, so errors raised while
        // things are torn down count too.
        const LogLines log;
        auto* host = MiniGameMgr::getInstance();
        // The panel has to exist before the script runs, as the first line of the preamble takes
        // it as root.
        host->createPanelMiniGame(UiSystem::getInstance()->getCurrentScreen());
        // The stream is a temporary: it is closed at the end of this statement, so the whole text
        // is on disk when the script manager opens the file.
        std::ofstream(folder.path + "test.lua") << PREAMBLE << text;
        ScriptMgr::getInstance()->runScriptFile(folder.path + "test.lua");
        // Actions and callbacks that the script leaves behind get their frames here, and drawing
        // also reaches what only fails when it is shown.
        game.run(seconds);
        game.draw();
        host->endMiniGame();
        std::vector<std::string> errors = log.all();
        // Other log lines are no verdict on the script; without this filter a test that expects an
        // empty list would fail on them.
        std::erase_if(errors, [](const std::string& line) { return !line.starts_with("Script error"); });
        return errors;
    }

    // Members are destroyed in reverse order, so the game goes first and the folder with the
    // script outlives it.
    TemporaryFolder folder;
    GameRun game;
};

// By class, from the generated code: {"method", "kind of the first argument", ...} for each overload.
std::map<std::string, std::string> readSignatures() {
    // Each overload has a C function of its own whose name ends in two digits, and that name is
    // the key under which its argument kinds are gathered.
    const std::regex function(R"(^static int (tolua_\w+?\d\d)\(lua)");
    // Either the first group matches, with a class name stripped of const, or the second, with a
    // basic kind; the other stays empty. A check for "const Point" gives Point, one by
    // tolua_isnumber gives number.
    const std::regex argument(
        R"re((?:isObject|tolua_isusertable)\(tolua_S,\d+,"(?:const )?(\w+)"|tolua_is(number|boolean|cppstring)\()re");
    const std::regex module(R"re(tolua_beginmodule\(tolua_S,"(\w+)")re");
    // Ties the name that scripts use to the C function behind it. The dot is allowed because tolua
    // binds operators under names that begin with one.
    const std::regex bound(R"re(tolua_function\(tolua_S,"([.\w]+)",(\w+?\d\d)\))re");
    std::map<std::string, std::string> classes;
    for (const auto& file : std::filesystem::directory_iterator(getPackageFolder() + "/../bindings/Classes_script")) {
        std::map<std::string, std::string> kinds;
        std::string name;
        std::string className;
        std::ifstream code(file.path());
        std::smatch found;
        for (std::string line; std::getline(code, line);) {
            // A function whose name does not fit clears the name, so that its checks are not
            // counted as arguments of the function before it.
            if (line.starts_with("static int")) name = std::regex_search(line, found, function) ? found.str(1) : "";
            // The cheap text tests come first, so the slow regular expression only sees lines that
            // are indented and hold a negated check.
            if (line.starts_with("     ") && line.find('!') != std::string::npos && !name.empty() &&
                std::regex_search(line, found, argument)) {
                // This check is for the class table itself, the first argument of a static method.
                // Its kind is written as "class", which the script turns into the global table
                // named by CLASS.
                const bool isStatic = line.find("isusertable") != std::string::npos;
                // Only one of the two groups holds text, so joining them gives the kind. A static
                // method with a number after the class collects ,'class','number' in this way.
                kinds[name] += ",'" + (isStatic ? "class" : found.str(1) + found.str(2)) + "'";
            }
            if (line.find("tolua_beginmodule") != std::string::npos && std::regex_search(line, found, module)) {
                className = found.str(1);
            }
            if (line.find("tolua_function") != std::string::npos && !className.empty() &&
                std::regex_search(line, found, bound)) {
                // Writes one Lua table per overload, such as {'create','class','number'}. The file
                // is read once from top to bottom, so the checks of a function must stand before
                // the line that binds it; a function without checks gets a table with its name
                // alone.
                classes[className] += "{'" + found.str(1) + "'" + kinds[found.str(2)] + "},\n";
            }
        }
    }
    return classes;
}

// Gives each argument of each method, among harmless others, nil, a wrong kind and every hostile value of its kind (the
// first two of a kind are the harmless ones); then hostile values to all at once.
constexpr const char* ASSAULT = R"(
    local screen = UiSystem:getInstance():getCurrentScreen()
    local function destroyed()
        local window = PanelBg:new(root)
        CoordinateUtil:replaceWindow(window, PanelBg:new(nil), true, false, false)
        return window
    end
    local function deleted(object) object:delete() return object end
    local function ended(action) actions:runAction(action) actions:removeAction(action) return action end
    local function filled(list, a, b) list:push_back(a) list:push_back(b) return list end
    local function points() return filled(PointList(), Point(0, 0), Point(300, 200)) end
    local function clip() return (MovieClipParticle:create("movie_clips/jinbi.xml", 0)) end
    local event = nil
    local probe = ActionDelay:new(1, 0)
    probe:registerEvent(ActionEvent.ACTION_STARTED, function(raised) event = raised end)
    actions:runAction(probe)
    local reel = find("PanelRoller")

    local kinds = {
        number = { 1, 2, 0, -1, 0.5, 98, 255, 4000, 2^20, 1e9, -1e9, 2^31 - 1, -2^31, 2^32 - 1, 2^53, 1e300, 0/0, 1/0 },
        boolean = { true, false },
        cppstring = { "null", "icon_coin", "", "%s%n%d", "../../x", "/dev/zero", ("W"):rep(2000), ("W"):rep(100000), "\255\0", "<a",
                      "ngs_panel", "cs_White", "particles/star.plist", "movie_clips/jinbi.xml", "turn",
                      "sprite_frames/smallcoin.plist", "smallcoins_a%04d.png", "particles/bonus_game.png",
                      "ui/huds/1280x720/sample_controls.xml", "HIGH_FREQ_UPDATE", "ACTION_STARTED", "WINDOW_DESTROYED" },
        ScriptFunction = { function() end },
        Point = { Point(), Point(1e9, -1e9) }, Size = { Size(-1, 0), Size(1e9, 1e9), Size(4000, 4000) },
        Rect = { Rect(), Rect(-1e9, 1e9, -1e9, 1e9) }, Color = { Color(-1e9, 1e9, 0, 1e9) },
        PointList = { PointList(), points, filled(PointList(), Point(), Point()), deleted(PointList()) },
        vector_int_ = { vector_int_(), filled(vector_int_(), -5, 2^31 - 1), deleted(vector_int_()) },
        vector_short_ = { filled(vector_short_(), 1, 2) }, vector_string_ = { filled(vector_string_(), "a", "b") },
        ByteArray = { ByteArray, ByteArray(8), game:getResultByteArray(), deleted(ByteArray()) },
        IEvent = { event }, MsgBoxEvent = { event },
        IWindow = { root, find("Panel"), screen, reel, reel:findChildById("m_PanelEffects"), find("Label"), destroyed,
                    MsgBoxBonusGameAward:getInstance(), function() return PanelBg:new(nil) end },
        IAction = { probe, function() return ActionDelay(1, 5) end, function() return ended(ActionDelay(1, 5)) end,
                    ActionSequeue(1) },
        ActionSequeue = { ActionSequeue(1), function() return ActionSequeue(1) end }, ActionCombine = { ActionCombine(1) },
        IEventDispatcher = { UiSystem:getInstance(), root, destroyed, probe },
        MsgBoxBase = { MsgBoxBonusGameStart:getInstance() }, PanelBg = { PanelBg:new(root), destroyed },
        IGraphicsStyle = { root:getBgStyle() }, PieceInfo = { find("Picture"):getPieceInfo() },
        Node = { clip }, MovieClipParticle = { clip, clip() },
        LineLinkerParticle = { LineLinkerParticle:create(root, 0, 25), LineLinkerParticle:create(nil, 98, -1) },
        LineParticle = { (LineParticle:create("particles/line.plist", points(), 100, -1, root, 0)) },
    }
    kinds.Panel = kinds.IWindow
    local function poolOf(kind)
        return kind == "class" and { _G[CLASS] } or kinds[kind] or { find(kind) or _G[kind]:getInstance() }
    end
    local function make(kind, value)
        return type(value) == "function" and kind ~= "ScriptFunction" and select(2, pcall(value)) or value
    end
    local function choose(kind, among)
        local pool = poolOf(kind)
        return make(kind, pool[math.random(math.min(#pool, among))])
    end
    local WRONG = { {}, "text", Point(), root, Point, print, coroutine.create(function() end) }

    math.randomseed(1)
    for _, signature in ipairs(SIGNATURES) do
        local method, count = _G[CLASS][signature[1]], #signature - 1
        assert(type(method) == "function", signature[1])
        local gotThrough = false
        local function try(among, place, value)
            local arguments = {}
            for i = 1, count do arguments[i] = choose(signature[i + 1], among) end
            if place then arguments[place] = value end
            local ok, result = pcall(method, unpack(arguments, 1, math.max(count, place or 0)))
            gotThrough = gotThrough or ok or not result:find("expected")
            if type(result) ~= "userdata" then return end
            pcall(actions.runAction, actions, result)
            pcall(root.addNode, root, result, 18, 0, Point())
        end
        for place = 1, count do
            local kind = signature[place + 1]
            try(1, place, nil)
            try(2, place, WRONG[math.random(#WRONG)])
            for _, value in ipairs(poolOf(kind)) do try(2, place, make(kind, value)) end
        end
        try(2, count + 1, root)
        for round = 1, 10 do try(100) end
        pcall(method)
        assert(gotThrough or CLASS == "MsgBoxEvent", signature[1] .. " was never given fitting arguments")
    end
    collectgarbage()
)";

}  // namespace

// The checks are made in Lua: an assert that fails is logged as a script error, and the list must
// be empty. The tolua binding of findChildById gives the id back as a second result, which one
// script asserts; this is why find in the preamble puts the call in parentheses, which keep only
// the window. The number -2^40 does not fit 32 bits, so it shows that writeInt64 and readInt64
// keep the upper half, and setPosition(0) goes back to the start before reading.
TEST_F(ScriptInterfaceTest, OffersTheGameUnderItsNames) {
    const char* scripts[] = {
        "assert(ButtonEvent.BUTTON_CLICKED == 'BUTTON_CLICKED' and SoundConfig.SFX_CUT_SCENE == 'SFX_CUT_SCENE')",
        "assert(Label.WINDOW_STATE_DEFAULT == 6 and Label.LABEL_STATE_DEFAULT == 17 and TweenUtil.EASE_INOUT == 2)",
        "assert(GameDefine.DEFAULT_THEME_ID == 34 and GameDefine.ICON_ID_HIGH5 == 10 and _T('x') == 'x')",
        "root:setPosition(Point(1, 2)) assert(root:getPosition().y == 2) root:setPosition(3, 4)"
        "assert(root:getPosition().x == 3)",
        "find('Button'):setText('a') assert(find('Button'):getText() == 'a' and find('Button'):getParent() == root)",
        "assert(select(2, root:findChildById('Label')) == 'Label')",
        "assert(root:addChild(PanelBg:new(nil), -1) and luautil:bringToTop(find('Panel')))"
        "assert(root:getChildIndex(find('Panel')) == root:getNumChildren() - 1 and not "
        "luautil:bringToTop(PanelBg(nil)))",
        "local list = vector_string_:new_local() list:push_back('a') list[0] = 'b' assert(list[0] == 'b')",
        "local bytes = ByteArray:new() bytes:writeInt64(-2^40) bytes:writeString('hi') bytes:setPosition(0)"
        "assert(bytes:readInt64() == -2^40 and bytes:readString() == 'hi') bytes:delete()",
        "root:registerEvent('A', print) assert(root:findRegisterEvent('A', print)) root:unregisterEvent('A', print)"
        "assert(not root:findRegisterEvent('A', print))",
        "local point = Point() root:setCustomDataPtr(point) collectgarbage() assert(root:getCustomDataPtr() == point)",
        "assert(not UiParser:getInstance():attachFromXml(5, root))",
        "assert(LineLinkerParticle:create(root, 4, 25):getLineIndex() == 4)",
    };
    for (const char* script : scripts) EXPECT_THAT(run(script, 0), IsEmpty()) << script;
}

TEST_F(ScriptInterfaceTest, RunsActionsThatCallBack) {
    const LogLines log;
    // The lerp goes from 1 to 7 in 0.05 seconds and is looped twice, so the callback is due after
    // about 0.1 seconds, well within the half second of the run. The callback reports by raising
    // an error: the event's id, whether the sequence still runs, the action id 42 and the last
    // lerp value, 7. The loop, the lerp and the functions have no Lua variable of their own, so
    // the collection at the end checks that the running sequence keeps them alive.
    const auto errors = run(R"(
        local sequence, last = ActionSequeue(0), nil
        sequence:addAction(ActionLoop:new(ActionLerp:new(function(value) last = value end, 1, 7, 0.05), 2, 0))
        sequence:addAction(ActionCallback(function(event)
            error(("%s %s %d %d"):format(luautil:toIEvent(event):getId(), tostring(sequence:isRunning()), event.actId, last))
        end, 42))
        actions:runAction(sequence)
        collectgarbage())",
                            0.5F);
    EXPECT_THAT(errors, Contains(HasSubstr("ACTION_CALLBACK true 42 7")));
}

TEST_F(ScriptInterfaceTest, SaysWhatIsWrongWithACall) {
    // Stores the event in a global, so that the script still has it after the callback, when its
    // fields may no longer be read.
    const std::string keptEvent =
        "local action = ActionDelay(1, 0) action:registerEvent('ACTION_STARTED', function(e) kept = e end)";
    // Each script stands with a part of the complaint it must cause. Arguments are counted with
    // self: game:getIconId(1) passes the game as #1 and 1 as #2, so the missing one is #3. The
    // scripts with "while true" end only because a limit raises an error; without the limit they
    // would run on. The loop over 100 ByteArrays is the opposite case: it makes 100 times 2^20
    // bytes in all but keeps none, so it must reach its own error instead of the memory limit.
    const std::pair<std::string, const char*> cases[] = {
        {"game:getIconId(1)",
         "error in function 'getIconId'.\n     argument #3 is '[no object]'; 'number' expected.\n"},
        {"game.getIconId(nil, 1, 2)", "invalid 'self' in function 'getIconId'"},
        {"root.addChild(nil, root)", "invalid 'self' in function 'addChild'"},
        {"game.getIconId(root, 1, 2)", "argument #1 is 'PanelMiniGame'; 'HandlerMiniGame' expected."},
        {"ButtonEvent.BUTTON_CLICKED = 'x'", "cannot be assigned"},
        {"Point().x = 'left'", "invalid type in variable assignment."},
        {"local list = vector_int_() list:push_back(1) print(list[1])", "out of range"},
        {"ByteArray(2^30)", "out of range"},
        {"luautil:toIEvent(root)", "'IEvent' expected"},
        {keptEvent + "actions:runAction(action) print(kept.actId)", "invalid 'self' in accessing variable 'actId'"},
        {"local old = find('Label') CoordinateUtil:replaceWindow(old, find('Panel'), true, true, true) old:getId()",
         "invalid 'self' in function 'getId'"},
        {"root:addChild(root:getParent())", "belongs to the game"},
        {"root:addChild((find('PanelRoller'):findChildById('m_PanelEffects')))", "part of another"},
        {"local a, b = ActionCombine(0), ActionCombine(0) a:addAction(b) b:addAction(a)", "part of itself"},
        {"local a = ActionDelay(1, 0) for i = 1, 100 do a = ActionLoop(a, 1, 0) end", "nested too deeply"},
        {"game:getResultByteArray():delete()", "belongs to the game"},
        {"local t = {} while true do t[#t + 1] = ByteArray(2^20) end", "lists take too much memory"},
        {"local l, s = vector_string_(), ('x'):rep(2^20) while true do l:push_back(s) end",
         "lists take too much memory"},
        {"for i = 1, 100 do ByteArray(2^20) end error('garbage is free')", "garbage is free"},
        {"local s = ('x'):rep(2^18) while true do game:getResultByteArray():writeString(s) end", "too long"},
        {"local xml = '<Panel>' .. ('<Panel/>'):rep(1000) .. '</Panel>'"
         "while true do UiParser:getInstance():attachFromXml(xml, PanelBg(nil)) end",
         "too many windows"},
    };
    // The script is printed with a failure, as the line number is the same for all cases.
    for (const auto& [script, complaint] : cases) EXPECT_THAT(run(script, 0), Contains(HasSubstr(complaint))) << script;
}

// The callback starts an action that calls back at once and starts the next, so one frame would
// never finish. The limit on actions breaks the chain with an error, and run can return.
TEST_F(ScriptInterfaceTest, AnActionThatStartsTheNextAtOnceGivesTheFrameBack) {
    EXPECT_THAT(run("local function again() actions:runAction(ActionCallback(again, 0)) end again()"),
                Contains(HasSubstr("too many actions")));
}

// Each ends by saying that it got there.
TEST_F(ScriptInterfaceTest, ACallbackMayDestroyWhatCalledIt) {
    // The handler of doom destroys first and raises its error afterwards, so "heard" in the log
    // proves that the handler went on after the destruction. Without a victim the window that
    // raised the event is itself destroyed.
    const std::string helpers = R"(
        function destroy(window) CoordinateUtil:replaceWindow(window, PanelBg(nil), true, false, false) end
        function doom(window, event, victim)
            window:registerEvent(event, function() destroy(victim or window) error("heard") end)
        end
    )";
    // In turn: a roller is destroyed by its own ROLL_END, a window by the start of the action that
    // moves it, and a sequence is removed by the lerp running inside it, with a garbage collection
    // right after. In the last case the front panel would be destroyed while its particle track is
    // being destroyed. That is refused with an error inside destroy, so the handler never comes to
    // "heard" and the refusal is what must be logged.
    const std::pair<const char*, const char*> cases[] = {
        {"local r = find('PanelRoller') doom(r, 'ROLL_END') r:initIcons(34, 10) r:startRolling() r:stopRolling(1, 2, "
         "3, 0)",
         "heard"},
        {"local w = find('Panel') local a = ActionMoveBy(w, Point(1, 1), 0.1, 0) doom(a, 'ACTION_STARTED', w)"
         "actions:runAction(a)",
         "heard"},
        {"local s = ActionSequeue(7) s:addAction(ActionLerp(function() actions:removeActionById(7) collectgarbage()"
         "error('heard') end, 0, 1, 1)) s:addAction(ActionDelay(1, 0)) actions:runAction(ActionLoop(s, 2, 7))",
         "heard"},
        {"local front = find('PanelFrontBg') doom(front:getParticleTrack(), 'WINDOW_DESTROYED', front)"
         "front:replaceParticleTrack((find('Panel')))",
         "a window is being destroyed"},
    };
    for (const auto& [script, said] : cases) {
        // Two seconds, because the roll has to come to its end before ROLL_END is raised.
        EXPECT_THAT(run(helpers + script, 2), Contains(HasSubstr(said))) << script;
    }
}

// The sanitizers judge this one.
TEST_F(ScriptInterfaceTest, NoArgumentsBringTheGameDown) {
    const auto classes = readSignatures();
    // If the regular expressions no longer fitted the generated code, the map would be empty or
    // thin and the loop below would pass without testing much. Three known classes guard against
    // that.
    ASSERT_TRUE(classes.contains("IWindow") && classes.contains("SoundMgr") && classes.contains("ActionLoop"));
    // Counted before the first script, as the state that each run has to return to.
    const uint32_t windows = UiSystem::getInstance()->getCurrentScreen()->getNumChildren();
    for (const auto& [name, signatures] : classes) {
        // The script reads the globals CLASS and SIGNATURES, so they are set in front of it.
        // Refused calls are caught by pcall and leave no trace; what can be logged is mostly a
        // failed assert of the script itself. Its main one demands that some call of a method got
        // past the argument checks, which it sees from an error without the word "expected" or
        // from no error. A new kind of argument therefore needs fitting values in the kinds table.
        // The random seed is fixed, so the choices can be repeated.
        EXPECT_THAT(run("CLASS = '" + name + "' SIGNATURES = {" + signatures + "}" + ASSAULT), IsEmpty()) << name;
        // The scripts also get the screen itself as an argument, so windows could be left on it or
        // lost from it; either would change the count and spoil the runs for the next classes.
        EXPECT_EQ(UiSystem::getInstance()->getCurrentScreen()->getNumChildren(), windows) << name;
    }
}
