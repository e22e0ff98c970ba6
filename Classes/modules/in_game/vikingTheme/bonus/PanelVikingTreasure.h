/*
 * Declares a scene-wide panel whose hosts are stacked from the stars at the back to the front
 * light, and the timeline that plays the opening of a treasure on them. Callers get that timeline
 * from createOpenTreasureATL, giving the room and a layer. The timeline keeps the panel as a plain
 * pointer, so the panel has to outlive it, while the chests and the layer are held through
 * LivePtr.
 */
#pragma once

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "timeline/TimeLine.h"

class PanelVikingGameRoom;
class VikingTreasureChests;

// The place where the room's chest lands and bursts open: nothing but hosts for effects.
class PanelVikingTreasure : public Panel {
  public:
    static constexpr const char* FILE_MC_BOX = "theme43/movie_clips/choose_bonus_01.xml";
    static constexpr const char* FILE_MC_BOX_LIGHT_BACK = "theme43/movie_clips/choose_bonus_03.xml";
    static constexpr const char* FILE_MC_BOX_LIGHT_FRONT = "theme43/movie_clips/choose_bonus_02.xml";
    static constexpr const char* FILE_PARTICLE_COIN = "theme43/particles/choose_bonus_coins.plist";
    static constexpr const char* FILE_FRAME_COIN = "sprite_frames/smallcoin.plist";
    static constexpr const char* FILE_PARTICLE_STAR = "theme43/particles/choose_bonus_star.plist";

    static PanelVikingTreasure* getInstance() { return oneForTheScene<PanelVikingTreasure>(); }
    PanelVikingTreasure();

    TimeLine* createOpenTreasureATL(PanelVikingGameRoom* room, IWindow* layer);

  private:
    class OpenTreasureATL : public TimeLine {
      public:
        OpenTreasureATL(PanelVikingTreasure* panel, PanelVikingGameRoom* room, IWindow* layer);

      protected:
        void onStart() override;
        // An abort cuts the sequence short, so the chest in flight is taken away here.
        void onAbort() override { removeFlyingChest(); }

      private:
        void removeFlyingChest();
        TimeLine* createCoinsATL() const;
        TimeLine* createStarsATL() const;

        PanelVikingTreasure* m_panel;
        LivePtr<VikingTreasureChests> m_chests;
        LivePtr<IWindow> m_layer;
    };

    // From back to front.
    IWindow* m_starHost;
    // Behind the chest, while m_frontLightHost lies before it and the coins, so the chest stands
    // between the two lights.
    IWindow* m_backLightHost;
    IWindow* m_chestHost;
    IWindow* m_coinHost;
    IWindow* m_frontLightHost;
};
