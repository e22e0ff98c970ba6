/*
 * Opens the lobby with no server behind it. The constructor loads the icon lists and theme names
 * and overwrites what the singletons kept from earlier tests. A test then delivers a theme list
 * with tellThemes, enters the lobby and looks at the cards through menu and isShown. Messages go
 * through the normal delivery, so the handlers treat them like those of a server.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "loader/PatchFileMgr.h"
#include "messages/ThemeMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/PanelThemeMenu.h"
#include "net/IMsgMgr.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"
#include "ui/UiResMgr.h"

// The lobby without a server, and what a test tells it in the server's place.
class LobbyFixture : public testing::Test {
  protected:
    using Theme = MsgThemeList::THEME_INFO_tag;

    LobbyFixture() : LobbyFixture(GameRun::Options()) {}
    // The game is built before the body runs, so it is there when the lists are loaded and the
    // first messages are delivered.
    explicit LobbyFixture(const GameRun::Options& options) : game(options) {
        UiResMgr::getInstance()->loadImagePieceFromXml("lobby_icons/ImagePieceList.xml");
        UiResMgr::getInstance()->loadBitmapStyleFromXml("lobby_icons/BitmapStyleList.xml");
        HandlerTheme::getInstance()->loadThemeNameXml();
        // There is nothing to fetch, whatever a server offered before. The rest the lobby keeps from login to login.
        PatchFileMgr::getInstance()->initRemotePatchFileList("<Root><PatchList redir=\"packages\"/></Root>");
        tell(MsgUnlockCashInfo());
        tell(MsgRecommendThemeInfo());
        tell(MsgThemeFeatureInfo());
    }

    template <class Msg>
    static void tell(Msg message) {
        deliver(std::move(message));
    }
    // Gives the theme and its resources the same number, so theme(3) uses the resources of 3. A
    // locked theme has no state bits at all; its level and lock type are what tell the lobby how
    // it can be opened.
    static Theme theme(int id, bool isUnlocked = true, int level = 1, int lockType = 0) {
        Theme theme;
        theme.themeId = theme.resId = id;
        theme.stateBits = isUnlocked ? HandlerLobby::UNLOCKED : 0;
        theme.levelLimit = level;
        theme.lockType = lockType;
        return theme;
    }
    static void tellThemes(std::vector<Theme> themes, int lastEnterThemeId = 1) {
        MsgThemeList list;
        list.lastEnterThemeId = lastEnterThemeId;
        list.themes = std::move(themes);
        tell(std::move(list));
    }

    void enterLobby() {
        SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_LOBBY);
        // The switch needs a frame to take effect, so the panels can be looked for after this.
        game.step();
    }
    PanelThemeMenu* menu() const { return game.find<PanelThemeMenu>("m_PanelThemeMenu"); }
    void turnPage(const std::string& button) {
        game.tap(button);
        // Lets the page come to rest before the next look or tap.
        game.run(0.5f);
    }
    // Something on the card of a theme.
    bool isShown(const std::string& card, const std::string& id) const { return game.find(card + "/" + id) != nullptr; }

    GameRun game;
};
