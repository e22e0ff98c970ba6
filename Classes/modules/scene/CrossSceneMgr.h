#pragma once

#include <vector>

#include "ui/IWindow.h"

class SceneMgrEvent;

// Some windows are there once and are seen in several scenes. When the scene changes, they move: which ones a scene
// gets depends on the kind of room that the player is in.
class CrossSceneMgr : public IEventDispatcher {
  public:
    enum SLOT_MODE_UI_ID : int32_t {
        MODE_STANDARD = 0,
        MODE_PVP = 1,
        MODE_DAILY_PVP = 2,
        MODE_VIKING = 3,
        MODE_AGE_OF_STEAM = 4,
        MODE_NEW_MEOWING = 5,
        MODE_ZEUS = 6,
    };

    static CrossSceneMgr* getInstance();

    bool initialize();
    void terminate();
    bool reset();

    void setSlotModeSceneUiId(SLOT_MODE_UI_ID mode) { m_mode = mode; }

  private:
    using Step = void (CrossSceneMgr::*)();
    struct Row {
        std::vector<SLOT_MODE_UI_ID> modes;  // none: any
        std::vector<int> sceneIds;
        std::vector<Step> steps;  // from back to front
    };
    static const std::vector<Row>& getTable();

    template <SLOT_MODE_UI_ID MODE>
    void onRoomChanged() {
        m_mode = MODE;
    }
    void onSceneTransitionEnd(SceneMgrEvent& event);
    void onRoundId();
    void takeWindows();
    void addWindows();
    void settleTopBar();

    // Until the scene changes. Into the scene, unless another parent is named.
    void place(IWindow* window, IWindow* parent = nullptr, uint32_t index = UINT32_MAX);

    void addLevelInfo();
    void addInsurance();
    void addJackpotBoard();
    void addJackpot();
    void addThemeJackpot();
    void addMetaGame();
    template <bool BUTTONS>
    void addPvpTitleBar();
    void addPvpRoomParts();
    void offerPvpSeat();
    void addDailyPvpPanels();
    void addParticleMask();
    void addTournamentPanels();
    template <bool LOBBY, bool SETTING, bool GOLD_LINES, bool EVENTS_AND_NEWS, bool MALL>
    void addTopBar();

    LivePtr<IWindow> m_root;
    SLOT_MODE_UI_ID m_mode = MODE_STANDARD;
    int m_sceneId = 0;
    std::vector<LivePtr<IWindow>> m_placed;
};
