/*
 * Fits a loop, given as the template argument, to a room with special reels. PLACE_tag names the
 * room, the scene and the background timeline. onBegin() creates that timeline before the base
 * begins, so that initIcons() and createRollingATL() can pass it on as the host of the icon
 * animations.
 */
#pragma once

#include "modules/in_game/loops/SlotsProxy.h"
#include "modules/in_game/special/SpecialGameRoom.h"
#include "modules/in_game/special/SpecialReel.h"
#include "modules/in_game/special/SpecialRollingATL.h"

void describeRoom(SpecialGameRoom& panel, SlotsProxy::ROOM_tag& room);

// What a loop is in a room with special reels, be it a theme's main game or its bonus game. Its reel is a SpecialReel.
template <class Loop>
class SpecialLoop : public Loop {
  public:
    bool requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) override {
        // Both resets come before the base answers, so a refused request also ends the animations
        // of the last result.
        if (m_background) m_background->removeAllSubTimeLines();
        getSpecialReel().spinResetRoller();
        return Loop::requestSpin(freeSpin, autoSpin, quickSpin);
    }

  protected:
    struct PLACE_tag {
        SpecialGameRoom* room = nullptr;
        int sceneId = 0;
        const char* backgroundName = "";
    };

    template <class... Arguments>
    explicit SpecialLoop(const PLACE_tag& place, const Arguments&... arguments) : Loop(arguments...), m_place(place) {}

    // The cast is not checked: m_reel has to be set and to be a SpecialReel.
    SpecialReel& getSpecialReel() const { return static_cast<SpecialReel&>(*this->m_reel); }
    SpecialRollingATL* getRolling() const { return static_cast<SpecialRollingATL*>(this->m_rolling.get()); }
    SpecialGameRoom& getGameRoom() const { return *m_place.room; }

    void onBegin() override {
        m_background = new ProxyTimeLine(m_place.backgroundName, nullptr, nullptr, true, -1);
        m_background->setFlag(TimeLine::FLAG_RELEASE_ENDED, true);
        this->addSubTimeLine(m_background.get());
        Loop::onBegin();
    }
    void onEnd() override {
        Loop::onEnd();
        // Only after the base has ended, since this takes the strips and the results away from the
        // columns.
        getSpecialReel().resetRoller();
    }

    void collectRoom(SlotsProxy::ROOM_tag& room) override {
        room.sceneId = m_place.sceneId;
        describeRoom(getGameRoom(), room);
    }
    void loadThemeRes() override {
        // Another room may have moved the pay lines to its own cells, so they are taken back here.
        getGameRoom().updateIconPoints();
        this->resetLineButtons(getGameRoom().getWindows().m_PanelLineLeft, getGameRoom().getWindows().m_PanelLineRight);
    }
    void initIcons() override {
        HandlerNewRolling::RollerIcons strips;
        getSpecialReel().getStrips(strips);
        getSpecialReel().initIcons(this->m_themeId, strips, m_background.get());
    }
    TimeLine* createOnGameBeginATL() override { return nullptr; }
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override {
        RollingATL::PRE_SPIN_INFO_tag hosted = info;
        hosted.backgroundHost = m_background.get();
        // Names SlotsProxy and not Loop, so an override in Loop is passed over.
        return SlotsProxy::createRollingATL(hosted);
    }

  private:
    PLACE_tag m_place;
    LivePtr<TimeLine> m_background;  // the animations of the icons run on it, until the next spin
};
