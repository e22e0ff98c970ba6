/*
 * Builds the standard room on a 1280x720 screen for tests to derive from. The constructor loads
 * the theme's images and styles, announces the theme to the lobby through the message queue and
 * reads the line offsets, and then initializes the shared room and adds it to the screen. The room
 * starts without a background; a test that needs one calls installTheme().
 */
#pragma once

#include <string>

#include "engine/files/FileSystem.h"
#include "engine/input/Dialogs.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "net/IMsgMgr.h"
#include "tests/support/UiFixture.h"
#include "ui/UiResMgr.h"

// The standard room with the first theme of the sample world.
class RoomFixture : public UiFixture {
  public:
    static constexpr int THEME = 1;

    RoomFixture() : UiFixture(1280, 720) {
        // A message box during a test becomes a failure that quotes its title and text. The
        // dialogs outlive the fixture, so the destructor takes the presenter away again.
        engine::Dialogs::getInstance().setPresenter(
            {.showMessage = [](const std::string& title, const std::string& text) { FAIL() << title << text; },
             .showTextInput = {}});
        auto* resources = UiResMgr::getInstance();
        const std::string folder = "theme01/";
        resources->loadImagePieceFromXml(folder + "ImagePieceList.xml");
        resources->loadBitmapStyleFromXml(folder + "BitmapStyleList.xml");
        resources->loadNineGridStyleFromXml(folder + "NineGridStyleList.xml");
        resources->loadColorStyleFromXml(folder + "ColorStyleList.xml");
        nameThemes();
        GameDefine::parseLineOffset(engine::FileSystem::getInstance().readText("config/line_offset.xml")->c_str());
        room = PanelGameRoom::getInstance();
        room->initialize();
        screen->addChild(room);
    }

    ~RoomFixture() override { engine::Dialogs::getInstance().setPresenter({}); }

    void installTheme(int themeId) {
        PanelBg theme;
        theme.initTheme(themeId);
        // The room's outline moves into the new foreground before that foreground is handed to the
        // room. Both steps must happen while the local theme still exists.
        theme.getFrontBgTemplate()->replaceParticleTrack(room->getPanelOutline());
        room->replaceBg(theme.getFrontBgTemplate(), theme.getBackBgTemplate());
    }

    PanelGameRoom* room;

  private:
    static void nameThemes() {
        auto* messages = IMsgMgr::getInstance();
        messages->initialize();
        HandlerLobby::getInstance()->initialize();
        auto* list = new MsgThemeList;
        list->themes.emplace_back();
        list->themes.back().themeId = list->themes.back().resId = THEME;
        // The list is queued after the lobby's handler is initialized and dispatched at once, so
        // the theme is known before the room is set up.
        messages->addDispatchMessage(list);
        messages->dispatchMessageQueue();
        messages->terminate();
    }
};
