/*
 * Goes through the built resources and the game's registries and looks for what is named but
 * missing, there twice or out of place. The fixture starts a game, loads the lists of its packages
 * and collects error lines and assert boxes. A test uses something and then calls takeComplaints,
 * which hands over what has come since the last call. Some lookups are made only for the complaint
 * they may cause, so the last test proves that missing things do cause one.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <set>
#include <thread>

#include "app/Modules.h"
#include "app/MsgBoxes.h"
#include "custom_controls/LabelBMFont.h"
#include "custom_controls/PanelMaskParticle.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "messages/MetaGameMessages.h"
#include "messages/TournamentMessages.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/jackpot/PanelJackpot.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/pvp/MsgBoxPvpRepeatEnter.h"
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"
#include "modules/newTournaments/room/TouranmentsInGameMainMenu.h"
#include "modules/pvp/room/PanelPvp.h"
#include "modules/pvp/room/PanelPvpTitleBar.h"
#include "modules/scene/CrossSceneMgr.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelLevelInfo.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "particles/MovieClipParticle.h"
#include "server/machines/SlotTheme.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"
#include "tests/support/GraphicsFixture.h"
#include "ui/controls/Picture.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;

// The game with all its packages open. No frame passes, so that nobody hears of the downloads that find no server.
class Inventory : public testing::Test {
  protected:
    Inventory() {
        // Set before the game is made, so that errors during its start are caught too.
        engine::setLogObserver([this](engine::LogPriority priority, const std::string&, const std::string& line) {
            // Other threads log as well. Only lines of the test's own thread are kept, so m_errors
            // needs no lock.
            if (priority == engine::LogPriority::Error && std::this_thread::get_id() == m_thread)
                m_errors.push_back(line);
        });
        m_game = std::make_unique<GameRun>();
        for (const std::string& list : findFiles("ImagePieceList.xml")) {
            if (list.starts_with("ui/")) continue;
            // The other lists lie beside this one: "a/b/ImagePieceList.xml" gives "a/b/". Without
            // a slash npos + 1 wraps round to 0 and the folder is empty.
            const std::string folder = list.substr(0, list.rfind('/') + 1);
            auto* resources = UiResMgr::getInstance();
            resources->loadImagePieceFromXml(list);
            resources->loadBitmapStyleFromXml(folder + "BitmapStyleList.xml");
            resources->loadNineGridStyleFromXml(folder + "NineGridStyleList.xml");
            resources->loadColorStyleFromXml(folder + "ColorStyleList.xml");
        }
    }
    ~Inventory() override {
        // The game goes first, as it may still log while it ends. The observer refers to this
        // object and must be gone before the members are.
        m_game.reset();
        engine::setLogObserver({});
    }

    // Those that were built, by a part of their path.
    static std::set<std::string> findFiles(const std::string& part) {
        // A set, so a path that is in both folders counts once and the order is the same in each
        // run.
        std::set<std::string> paths;
        for (const char* folder : {"resources", "downloads"}) {
            const std::string root = GraphicsFixture::getBuildFolder() + folder;
            for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
                // Relative to its root, because the tests hand these paths to the game's own file
                // system.
                const std::string path = file.path().lexically_relative(root);
                if (file.is_regular_file() && path.find(part) != std::string::npos) paths.insert(path);
            }
        }
        // Without this a loop over an empty result would pass, having looked at nothing.
        EXPECT_THAT(paths, testing::Not(IsEmpty())) << part;
        return paths;
    }

    // Error lines and assert boxes since the last time.
    std::vector<std::string> takeComplaints() {
        // exchange leaves both lists empty, so a complaint is told once and belongs to the steps
        // since the last call.
        auto complaints = std::exchange(m_game->assertBoxes, {});
        for (std::string& line : std::exchange(m_errors, {})) complaints.push_back(std::move(line));
        return complaints;
    }

    std::unique_ptr<GameRun> m_game;

  private:
    const std::thread::id m_thread = std::this_thread::get_id();
    std::vector<std::string> m_errors;
};

TEST_F(Inventory, MakesEverySceneAndOpensEveryBox) {
    EXPECT_THAT(takeComplaints(), IsEmpty()) << "the start";
    // Takes every number from the first id to the last, so a gap between them would fail.
    for (int id = SceneMgr::SCENE_LOADING; id <= SceneMgr::SCENE_ZEUS_MINI_GAME; ++id) {
        EXPECT_TRUE(SceneMgr::getInstance()->getScene(id)) << "scene " << id;
        EXPECT_THAT(takeComplaints(), IsEmpty()) << "scene " << id;
    }
    // Holds addresses. Two entries that give the same box leave it smaller than the list.
    std::set<MsgBoxBase*> boxes;
    for (const auto& getBox : getMsgBoxes()) {
        MsgBoxBase* box = getBox();
        SCOPED_TRACE(typeid(*box).name());
        boxes.insert(box);
        box->show();
        m_game->draw();
        EXPECT_EQ(box->isShown(), box != MsgBoxPvpRepeatEnter::getInstance());  // it has no seat to offer
        box->close();
        EXPECT_THAT(takeComplaints(), IsEmpty());
    }
    EXPECT_EQ(boxes.size(), getMsgBoxes().size()) << "one stands there twice";
}

// They share one namespace: of two packages, the one that was opened last would change the other's rooms.
TEST_F(Inventory, HasEachPictureAndStyleInOnePackage) {
    auto& files = engine::FileSystem::getInstance();
    std::map<std::string, std::string> lists;  // by name
    // "StyleList.xml" is the end of several names, so one search finds the bitmap, nine-grid and
    // colour styles.
    for (const char* kind : {"ImagePieceList.xml", "StyleList.xml"}) {
        for (const std::string& path : findFiles(kind)) {
            // A std::function, because a lambda held by auto can't call itself by name.
            const std::function<void(const engine::XmlElement&)> collect = [&](const engine::XmlElement& element) {
                const std::string id = element.getAttribute("id");
                // The key is the element's name with its id, so elements of different kinds may
                // share an id. emplace leaves a known entry as it is, which lets the message name
                // both files.
                const auto known = lists.emplace(element.getName() + " " + id, path);
                // Elements without an id share one key with others of their name, so they are let
                // through.
                EXPECT_TRUE(id.empty() || known.second) << id << " in " << path << " and " << known.first->second;
                for (const auto& child : element.getChildren()) collect(child);
            };
            const engine::XmlDocument list(*files.readText(path), path);
            collect(list.getRoot());
        }
    }
}

// Also what only a rare view of a window shows.
TEST_F(Inventory, HasAllThatLayoutsAndSoundListsName) {
    const std::function<void(const engine::XmlElement&)> check = [&](const engine::XmlElement& element) {
        const std::string name = element.getName();
        // A capital marks a window that needs a parser. Other elements are passed over, but their
        // children are still looked at.
        if (std::isupper(name[0])) {
            // Where implement_class is given, it decides about the parser, and not the element's
            // name.
            const std::string className = element.getAttribute("implement_class", name);
            EXPECT_TRUE(UiParser::getInstance()->findParser(className)) << className;
        }
        for (const auto& child : element.getChildren()) check(child);
    };
    auto& files = engine::FileSystem::getInstance();
    // Drops what the start has left, so that the first layout isn't blamed for it.
    takeComplaints();
    for (const std::string& path : findFiles("/huds/")) {
        SCOPED_TRACE(path);
        const engine::XmlDocument layout(*files.readText(path), path);
        check(layout.getRoot());
        Panel window;
        // check has only looked for parsers. Building the windows also brings out pictures and
        // styles that are missing.
        UiParser::getInstance()->attachFromFile(path, &window);
        EXPECT_THAT(takeComplaints(), IsEmpty());
    }
    for (const std::string& path : findFiles("SoundConfig.xml")) {
        const engine::XmlDocument list(*files.readText(path), path);
        for (const auto& sound : list.getRoot().getChildren("sound")) {
            // A sound's file name is relative to the folder of its list.
            const std::string file = path.substr(0, path.rfind('/') + 1) + sound.getAttribute("fileName");
            EXPECT_TRUE(files.exists(file)) << file;
        }
    }
}

// A server's packages may name them, though no layout of ours does.
TEST_F(Inventory, MakesTheWindowsThatNoLayoutNames) {
    for (const std::string name : {"PanelMaskCircle", "PanelLobbyBg", "RollIcon", "PanelBetOperation",
                                   "PanelProductList", "RollSpecialIcon", "PanelTopPalette"}) {
        IWindowParser* parser = UiParser::getInstance()->findParser(name);
        ASSERT_TRUE(parser) << name;
        // No parent is given, so the pointer here owns the window.
        const std::unique_ptr<IWindow> window(parser->createWindow(nullptr));
        // The name from typeid has its length in front, as in "12PanelLobbyBg", so only the end is
        // compared.
        EXPECT_THAT(typeid(*window).name(), testing::EndsWith(name));
    }
}

TEST_F(Inventory, GivesEachSceneOfEachRoomItsSharedWindows) {
    using Mgr = CrossSceneMgr;
    for (const int scene : {SceneMgr::SCENE_LOBBY, SceneMgr::SCENE_GAME}) SceneMgr::getInstance()->getScene(scene);
    auto* tournament = PanelTournmentsIngameUI::getInstance();
    auto* daily = PanelDailyPvpRank::getInstance();
    tournament->initialize();
    daily->initialize();
    deliver(MsgRewardMetaGameInfo());
    deliver<MsgTournamentsEnterSuccess>([](auto& entry) { entry.roundId = 1; });
    auto* bar = PanelTopPalette::getInstance();
    // Only these ten windows are looked for. Another child of the screen is passed over below and
    // fails nothing.
    const std::map<const IWindow*, std::string> names = {
        {bar, "bar"},
        {bar->getLevelInfoPanel(), "level"},
        {bar->getInsurancePanel(), "insurance"},
        {bar->getJackpotBBSPanel(), "board"},
        {bar->getJackPotPanel(), "jackpot"},
        {bar->getMetaGameInfoPanel(), "tokens"},
        {PanelLobby::getInstance()->getPanelMaskParticle(), "mask"},
        {PanelPvp::getInstance()->getTitleBar(), "pvp"},
        {daily->getDPRankMainMenu(), "daily"},
        {tournament->getMainMenu(), "tournament"},
    };
    const char* withTokens = "level insurance board bar jackpot tokens mask tournament ";
    const char* withoutTokens = "level insurance board bar jackpot mask tournament ";
    // The string lists the windows by their index on the screen, with a space after each. In the
    // mini game of MODE_PVP only the title bar is there, which gives "pvp ".
    const struct {
        Mgr::SLOT_MODE_UI_ID mode;
        int scene;
        const char* windows;  // from bottom to top
    } cases[] = {
        {Mgr::MODE_STANDARD, SceneMgr::SCENE_LOBBY, "level insurance bar "},
        {Mgr::MODE_STANDARD, SceneMgr::SCENE_GAME, withTokens},
        {Mgr::MODE_STANDARD, SceneMgr::SCENE_MINI_GAME, "level bar insurance "},
        {Mgr::MODE_STANDARD, SceneMgr::SCENE_MALL, ""},
        {Mgr::MODE_PVP, SceneMgr::SCENE_GAME, "pvp mask "},
        {Mgr::MODE_PVP, SceneMgr::SCENE_MINI_GAME, "pvp "},
        {Mgr::MODE_PVP, SceneMgr::SCENE_LOBBY, "level bar insurance "},
        {Mgr::MODE_DAILY_PVP, SceneMgr::SCENE_GAME, "level insurance board bar mask daily "},
        {Mgr::MODE_DAILY_PVP, SceneMgr::SCENE_DAILY_PVP_BONUS, "level bar insurance "},
        {Mgr::MODE_VIKING, SceneMgr::SCENE_VIKING, "level insurance bar tournament "},
        {Mgr::MODE_VIKING, SceneMgr::SCENE_FORT_KNOX, "bar "},
        {Mgr::MODE_VIKING, SceneMgr::SCENE_MLP_BONUS, "bar "},
        {Mgr::MODE_AGE_OF_STEAM, SceneMgr::SCENE_AGE_OF_STEAM, withTokens},
        {Mgr::MODE_AGE_OF_STEAM, SceneMgr::SCENE_AGE_OF_STEAM_MINI_GAME, "level bar insurance "},
        {Mgr::MODE_NEW_MEOWING, SceneMgr::SCENE_NEW_MEOWING, withoutTokens},
        {Mgr::MODE_NEW_MEOWING, SceneMgr::SCENE_NEW_MEOWING_MINI_GAME, "level bar mask "},
        {Mgr::MODE_ZEUS, SceneMgr::SCENE_ZEUS, withoutTokens},
        {Mgr::MODE_ZEUS, SceneMgr::SCENE_ZEUS_MINI_GAME, "level bar mask "},
    };
    // Sends the event for the end of a change of scene. With a null screen and SCENE_NONE it takes
    // the windows off again.
    const auto show = [](IScreen* screen, int scene) {
        SceneMgr::getInstance()->dispatchEvent(SceneMgrEvent(SceneMgrEvent::SCENE_TRANSITION_END, screen, scene));
    };
    for (const auto& shown : cases) {
        SCOPED_TRACE(testing::Message() << "room " << shown.mode << ", scene " << shown.scene);
        ParticleScreen screen;
        // Set before the event, which names only the screen and the scene.
        Mgr::getInstance()->setSlotModeSceneUiId(shown.mode);
        show(&screen, shown.scene);
        std::string windows;
        for (uint32_t i = 0; i < screen.getNumChildren(); ++i) {
            if (const auto name = names.find(screen.getChild(i)); name != names.end()) windows += name->second + " ";
        }
        EXPECT_EQ(windows, shown.windows);
        show(nullptr, SceneMgr::SCENE_NONE);
        // ASSERT, because the windows are shared and this screen is destroyed at the end of the
        // pass. One that stayed on it would spoil the cases after it.
        ASSERT_EQ(screen.getNumChildren(), 0u);
    }
}

// By the names in docs/themes.md.
TEST_F(Inventory, HasAllOfEveryTheme) {
    auto* resources = UiResMgr::getInstance();
    // Has to be loaded before getResIdFromThemeId can be compared with the server's table.
    HandlerTheme::getInstance()->loadThemeNameXml();
    takeComplaints();
    for (const SlotTheme& theme : SlotTheme::all()) {
        SCOPED_TRACE(theme.id);
        // Pictures and styles go by the resource id, which is a different field from the theme's
        // own id.
        const int id = theme.resId;
        EXPECT_EQ(HandlerTheme::getInstance()->getResIdFromThemeId(theme.id), id) << "config/themeInfo.xml";
        // The results are dropped, because a name that isn't found leaves an error line. Resource
        // 7 with icon 3 asks for "ingame_icon_07_03".
        for (int icon = 1; icon <= 13; ++icon) resources->findPieceInfo(formatText("ingame_icon_%02d_%02d", id, icon));
        resources->findPieceInfo(formatText("slots_lobby_icon%02d", id));
        resources->findColorStyle(formatText("cs_line_color_%02d", id));
        resources->findGraphicsStyle(formatText("bs_slots_lobby_icon%02d", id));
        // No leading zero in this one: 7 gives "bs_theme7_bg_connection", while the next line asks
        // for "ngs_theme07_bg_mask4".
        resources->findGraphicsStyle(formatText("bs_theme%d_bg_connection", id));
        resources->findGraphicsStyle(formatText("ngs_theme%02d_bg_mask4", id));
        EXPECT_THAT(takeComplaints(), IsEmpty());
    }
}

TEST(Modules, AllStartOverAndEndButThoseThatOutliveALogin) {
    // call selects one of the function pointers in Module. A module that has it set must stand in
    // the order exactly once, so both a missing and a doubled one are returned. Those with a null
    // pointer there have nothing to call and don't count.
    const auto findLeftOut = [](const std::vector<Module>& order, void (*Module::*call)()) {
        std::vector<std::string> names;
        for (const Module& module : getModules()) {
            const auto times = std::ranges::count(order, std::string_view(module.name), &Module::name);
            if (module.*call && times != 1) names.push_back(module.name);
        }
        return names;
    };
    // A subset: these six may be left out of a reset but needn't be. Any other module that has a
    // reset must be in the order.
    EXPECT_THAT(findLeftOut(getModulesToReset(), &Module::reset),
                testing::IsSubsetOf(
                    {"ExternalFileCacheMgr", "PatchFileMgr", "UpdateMgr", "SoundMgr", "MsgBoxMgr", "SceneMgr"}));
    EXPECT_THAT(findLeftOut(getModulesToTerminate(), &Module::terminate), IsEmpty());
}

// An error line is what fails a chapter of the tour.
TEST_F(Inventory, TellsOfWhatIsMissing) {
    Panel holder;
    // The holder has to be on show, so that drawing reaches the label within it.
    UiSystem::getInstance()->showModalWindow(&holder);
    auto* picture = new Picture(&holder);
    auto* label = new LabelBMFont(&holder);
    // Draws at once, so that a font or glyph that is looked up only while drawing is asked for
    // within its own case.
    const auto write = [&](const std::string& font, const std::string& text) {
        label->setFontName(font);
        label->setText(text);
        m_game->draw();
    };
    // Its layout doesn't exist, which comes out when it is shown in the table below.
    MsgBoxBase unlisted("no_box.xml");
    // Each use must bring a complaint that contains the text in named. 8364 is the code point of
    // the euro sign, U+20AC. For "no_movement" the clip itself exists and only the movement is
    // missing.
    const struct {
        const char* named;
        std::function<void()> use;
    } cases[] = {
        {"no_piece", [&] { picture->setPieceInfo("no_piece"); }},
        {"no_style", [&] { picture->setBgStyle("no_style"); }},
        {"no_colour", [&] { label->setColorStyle("no_colour"); }},
        {"no_layout.xml", [&] { UiParser::getInstance()->attachFromFile("no_layout.xml", &holder); }},
        {"no_font.fnt", [&] { write("no_font.fnt", "1"); }},
        {"glyph 8364", [&] { write(*findFiles(".fnt").begin(), "€"); }},
        {"no_clip", [] { MovieClipParticle::create("no_clip.xml"); }},
        {"no_movement", [] { MovieClipParticle::create("movie_clips/bonus.xml")->play("no_movement"); }},
        {"SFX_NONE", [] { SoundMgr::getInstance()->playSfx("SFX_NONE"); }},
        {"BGM_NONE", [] { SoundMgr::getInstance()->playSpecialBgm("BGM_NONE"); }},
        {"no_box.xml", [&] { unlisted.show(); }},
        {"no_sound.ogg", [] { SoundMgr::getInstance()->playSfxByFile("no_sound.ogg", false); }},
    };
    takeComplaints();
    for (const auto& missing : cases) {
        missing.use();
        // Other complaints may stand beside the expected one. Taking them all leaves the list
        // empty, so none can count for the next case.
        EXPECT_THAT(takeComplaints(), testing::Contains(HasSubstr(missing.named)));
    }

    picture->setPieceInfo("");
    // The word "null" asks for no style, as SFX_NULL asks for no sound, so nothing is missing.
    picture->setBgStyle("null");
    // The first case of the table asked for this name already, and one complaint about it is
    // enough. These lines must therefore stay behind the loop.
    picture->setPieceInfo("no_piece");
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_NULL);
    EXPECT_THAT(takeComplaints(), IsEmpty()) << "for nothing, or a second time";
    // holder is a local variable, so it has to leave the UI before it is destroyed.
    UiSystem::getInstance()->closeModalWindow(&holder);
}

}  // namespace
