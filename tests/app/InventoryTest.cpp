#include <gmock/gmock.h>

#include <filesystem>
#include <set>
#include <thread>

#include "app/MsgBoxes.h"
#include "custom_controls/LabelBMFont.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/pvp/MsgBoxPvpRepeatEnter.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "particles/MovieClipParticle.h"
#include "tests/support/GameRun.h"
#include "tests/support/GraphicsFixture.h"
#include "ui/controls/Picture.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;

// The game with all its packages open. No frame passes, so that nobody hears of the downloads that find no server.
class Inventory : public testing::Test {
  protected:
    Inventory() {
        engine::setLogObserver([this](engine::LogPriority priority, const std::string&, const std::string& line) {
            if (priority == engine::LogPriority::Error && std::this_thread::get_id() == m_thread)
                m_errors.push_back(line);
        });
        m_game = std::make_unique<GameRun>();
        for (const std::string& list : findFiles("ImagePieceList.xml")) {
            if (list.starts_with("ui/")) continue;
            const std::string folder = list.substr(0, list.rfind('/') + 1);
            auto* resources = UiResMgr::getInstance();
            resources->loadImagePieceFromXml(list);
            resources->loadBitmapStyleFromXml(folder + "BitmapStyleList.xml");
            resources->loadNineGridStyleFromXml(folder + "NineGridStyleList.xml");
            resources->loadColorStyleFromXml(folder + "ColorStyleList.xml");
        }
    }
    ~Inventory() override {
        m_game.reset();
        engine::setLogObserver({});
    }

    // Those that were built, by a part of their path.
    static std::set<std::string> findFiles(const std::string& part) {
        std::set<std::string> paths;
        for (const char* folder : {"resources", "downloads"}) {
            const std::string root = GraphicsFixture::getBuildFolder() + folder;
            for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
                const std::string path = file.path().lexically_relative(root);
                if (file.is_regular_file() && path.find(part) != std::string::npos) paths.insert(path);
            }
        }
        EXPECT_THAT(paths, testing::Not(IsEmpty())) << part;
        return paths;
    }

    // Error lines and assert boxes since the last time.
    std::vector<std::string> takeComplaints() {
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
    for (int id = SceneMgr::SCENE_LOADING; id <= SceneMgr::SCENE_ZEUS_MINI_GAME; ++id) {
        EXPECT_TRUE(SceneMgr::getInstance()->getScene(id)) << "scene " << id;
        EXPECT_THAT(takeComplaints(), IsEmpty()) << "scene " << id;
    }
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
    EXPECT_EQ(boxes.size(), 45u);
}

// Also what only a rare view of a window shows.
TEST_F(Inventory, HasAllThatLayoutsAndSoundListsName) {
    const std::function<void(const engine::XmlElement&)> check = [&](const engine::XmlElement& element) {
        const std::string name = element.getName();
        if (std::isupper(name[0])) {
            const std::string className = element.getAttribute("implement_class", name);
            EXPECT_TRUE(UiParser::getInstance()->findParser(className)) << className;
        }
        for (const auto& child : element.getChildren()) check(child);
    };
    auto& files = engine::FileSystem::getInstance();
    takeComplaints();
    for (const std::string& path : findFiles("/huds/")) {
        SCOPED_TRACE(path);
        const engine::XmlDocument layout(*files.readText(path), path);
        check(layout.getRoot());
        Panel window;
        UiParser::getInstance()->attachFromFile(path, &window);
        EXPECT_THAT(takeComplaints(), IsEmpty());
    }
    for (const std::string& path : findFiles("SoundConfig.xml")) {
        const engine::XmlDocument list(*files.readText(path), path);
        for (const auto& sound : list.getRoot().getChildren("sound")) {
            const std::string file = path.substr(0, path.rfind('/') + 1) + sound.getAttribute("fileName");
            EXPECT_TRUE(files.exists(file)) << file;
        }
    }
}

// An error line is what fails a chapter of the tour.
TEST_F(Inventory, TellsOfWhatIsMissing) {
    Panel holder;
    UiSystem::getInstance()->showModalWindow(&holder);
    auto* picture = new Picture(&holder);
    auto* label = new LabelBMFont(&holder);
    const auto write = [&](const std::string& font, const std::string& text) {
        label->setFontName(font);
        label->setText(text);
        m_game->draw();
    };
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
        {"no_sound.ogg", [] { SoundMgr::getInstance()->playSfxByFile("no_sound.ogg", false); }},
    };
    takeComplaints();
    for (const auto& missing : cases) {
        missing.use();
        EXPECT_THAT(takeComplaints(), testing::Contains(HasSubstr(missing.named)));
    }

    picture->setPieceInfo("");
    picture->setBgStyle("null");
    picture->setPieceInfo("no_piece");
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_NULL);
    EXPECT_THAT(takeComplaints(), IsEmpty()) << "for nothing, or a second time";
    UiSystem::getInstance()->closeModalWindow(&holder);
}

}  // namespace
