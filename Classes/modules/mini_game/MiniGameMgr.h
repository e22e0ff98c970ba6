#pragma once

#include <string>

#include "events/UiEvents.h"
#include "ui/IWindow.h"

class IScreen;
class MsgBoxEvent;
class ThemeResMgrEvent;

// What a script builds its game in.
class PanelMiniGame : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;
};

// Brings the player into a scripted bonus game and back, and fetches the packages of every bonus game.
class MiniGameMgr : public IEventDispatcher {
  public:
    static MiniGameMgr* getInstance();
    bool initialize();
    void terminate() {}
    void reset();

    void startEnterMiniGame();
    bool isInMiniGame() const { return m_isInMiniGame; }  // from the first cut scene until the room is back

    // What is missing comes behind the loading screen. A scripted game starts then; for the games of the special themes
    // the room comes back.
    void requestEnterMiniGame(int miniGameId);
    void startLoadingMiniGameRes(int miniGameId);
    bool isFetchingPackages() const;  // until they are there and the loading screen has gone
    void switchToMiniGameScene();

    bool startMiniGame(IScreen* screen);
    void endMiniGame();
    // For a game whose script can't end it: leaves as soon as no answer is under way.
    void abandonMiniGame();

    void createPanelMiniGame(IScreen* screen);
    void destroyPanelMiniGame();
    PanelMiniGame* getPanelMiniGame() const { return m_panel.get(); }
    const std::string& getMiniGameRootDir() const { return m_rootDir; }
    const std::string& getMiniGameScriptRootDir() const { return m_scriptRootDir; }

  private:
    void playCutScene(void (MiniGameMgr::*begin)(ActionEvent&), float seconds, void (MiniGameMgr::*end)(ActionEvent&));
    void onEnterCutSceneBegin(ActionEvent& event);
    void onEnterCutSceneEnd(ActionEvent& event);
    void onTimeToFetch(SystemEvent& event);
    void onLeaveMiniGameResponse();
    void onLeaveCutSceneBegin(ActionEvent& event);
    void onLeaveCutSceneEnd(ActionEvent& event);
    void onTimeToReturn(SystemEvent& event);
    void onTimeToAbandon(SystemEvent& event);

    void onDownloadProgress(ThemeResMgrEvent& event);
    void onDownloadSuccess(ThemeResMgrEvent& event);
    void onDownloadFailed(ThemeResMgrEvent& event);
    void onDownloadFailedBox(MsgBoxEvent& event);

    LivePtr<PanelMiniGame> m_panel;
    std::string m_rootDir;
    std::string m_scriptRootDir;
    int m_miniGameId = 0;
    bool m_isInMiniGame = false;
    bool m_isWaitingForPackages = false;
    int m_roomSceneId = 0;  // which the loading screen has replaced
};
