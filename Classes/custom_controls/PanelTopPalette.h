#pragma once

#include "custom_controls/SoundPanel.h"

class PanelInsurance;
class PanelJackpot;
class PanelJackpotBBS;
class PanelLevelInfo;
class PanelMetagameInfo;

// The bar at the top of the lobby and of every room. It shows nothing yet.
class PanelTopPalette : public SoundPanel {
  public:
    static PanelTopPalette* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    bool isInited() const { return false; }  // its layout is there

    // Which buttons a scene has.
    void showComponents(bool /*lobby*/, bool /*setting*/, bool /*goldLines*/, bool /*eventsAndNews*/, bool /*mall*/) {}
    void setLobbyVisible(bool /*visible*/) {}  // in place of the news

    void updateCoins() {}
    void updateCash() {}
    void updateLevelInfo(bool /*force*/) {}
    void updateNews() {}
    void setStarRank() {}
    void setEventsNum() {}

    Point getPicCoinCenterPos() const { return getScreenPositionCenter(); }  // on the screen; where coins fly to
    Point getPicCoinScreenPos() const { return getScreenPosition(); }

    // Windows of their own, each placed where the scene wants it. Null while the bar has no layout.
    PanelLevelInfo* getLevelInfoPanel() const { return nullptr; }
    PanelInsurance* getInsurancePanel() const { return nullptr; }
    PanelJackpot* getJackPotPanel() const { return nullptr; }
    PanelJackpotBBS* getJackpotBBSPanel() const { return nullptr; }
    PanelMetagameInfo* getMetaGameInfoPanel() const { return nullptr; }
    void closeLevelInfo(bool /*now*/ = false) {}
    void actionJackpotHeadEffect() {}

    // How the coins of the insurance arrive.
    void startGrowCoinsAction() {}
    void growingCoinsAction() {}
    void endGrowCoinsAction(bool /*force*/) {}
    void detectionGrowingCoinsState() {}  // after another scene has come
};
