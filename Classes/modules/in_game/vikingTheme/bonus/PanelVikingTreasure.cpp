/*
 * Plays the bursting of the treasure chest inside a small window with a separate host for each
 * effect. The room's own chest is moved to the given layer and flown to this window, then replaced
 * by a clip of the opening box. Lights start as the flying chest is removed, coins and stars a
 * moment later. The host windows stay between runs, while the timelines that fill them are created
 * anew on each start.
 */
#include "modules/in_game/vikingTheme/bonus/PanelVikingTreasure.h"

#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/CoordinateUtil.h"

PanelVikingTreasure::PanelVikingTreasure()
    : m_starHost(new IWindow(this)),
      m_backLightHost(new IWindow(this)),
      m_chestHost(new IWindow(this)),
      m_coinHost(new IWindow(this)),
      m_frontLightHost(new IWindow(this)) {
    IWindow::setSize(1, 1);
    m_backLightHost->setPosition(0, 140);
}

TimeLine* PanelVikingTreasure::createOpenTreasureATL(PanelVikingGameRoom* room, IWindow* layer) {
    return new OpenTreasureATL(this, room, layer);
}

// Without a room there is no chest to fly, and the rest of the sequence plays without the flight.
PanelVikingTreasure::OpenTreasureATL::OpenTreasureATL(PanelVikingTreasure* panel, PanelVikingGameRoom* room,
                                                      IWindow* layer)
    : TimeLine("OpenTreasureATL"),
      m_panel(panel),
      m_chests(room ? room->getTreasureChests() : nullptr),
      m_layer(layer) {}

void PanelVikingTreasure::OpenTreasureATL::onStart() {
    TimeLine* flight = nullptr;
    if (auto* chests = m_chests.get()) {
        chests->filledChests();
        // The chest changes its parent first; the start of the curve is read afterwards, so that
        // it is the position within the new layer.
        CoordinateUtil::shiftLayer(chests, m_layer.get());
        const Size& size = chests->getSize();
        // The offset depends on the chest's size: for one of 200 by 160 it is -200/2 - 4 = -104
        // across and 101 - 160/2 = 21 up from the treasure's centre.
        const Point target = m_panel->getScreenPositionCenter() + Point{-size.width / 2 - 4, 101 - size.height / 2};
        flight =
            addAfter(this, nullptr, new SimpleCurveATL({chests, chests->getPosition(), target, 0.5f}, "FlyChestATL"));
    }
    // With no flight, `flight` is null and the 0.3 s count from now. This delay and that of the
    // box clip below must stay equal, or the chest would vanish early or be seen twice.
    auto* landed = addAfter(this, flight, createStep("RemoveFlyChestATL", [this] { removeFlyingChest(); }), 0.3f);
    // The clip takes the chest's place in the very frame in which that goes.
    addAfter(this, flight,
             createClipATL("VikingBoxMC", {.file = FILE_MC_BOX, .window = m_panel->m_chestHost, .movement = 1}), 0.3f);
    addAfter(this, landed,
             createClipATL("VikingBoxBackLightMc",
                           {.file = FILE_MC_BOX_LIGHT_BACK, .window = m_panel->m_backLightHost, .additive = true}));
    addAfter(this, landed,
             createClipATL("VikingBoxFrontLightMc",
                           {.file = FILE_MC_BOX_LIGHT_FRONT, .window = m_panel->m_frontLightHost, .additive = true}));
    addAfter(this, landed, createCoinsATL(), 0.2f);
    addAfter(this, landed, createStarsATL(), 0.2f);
}

// Only detaches the chest, which still belongs to the room; PanelSelMiniGame::close() has the room
// reset it later. The layer may have gone during the flight.
void PanelVikingTreasure::OpenTreasureATL::removeFlyingChest() {
    if (m_layer) m_layer->removeChild(m_chests.get(), false);
}

TimeLine* PanelVikingTreasure::OpenTreasureATL::createCoinsATL() const {
    ParticleSystemATL::Info coins;
    coins.window = m_panel->m_coinHost;
    coins.flags = EFFECT_CENTERED;
    coins.position = {0, -110};
    coins.file = FILE_PARTICLE_COIN;
    coins.frameSprite = true;
    coins.framesFile = FILE_FRAME_COIN;
    // The number is padded to four digits, so 3 gives "smallcoins_a0003.png".
    coins.frameNameFormat = "smallcoins_a%04d.png";
    coins.frameCount = 7;
    // The coins end when their particles are spent, whereas the stars below are given an emission
    // time and a duration.
    coins.endWhenSpent = true;
    coins.silence = 0.7f;
    return new ParticleSystemATL(coins, "VikingCoinParticleATL");
}

TimeLine* PanelVikingTreasure::OpenTreasureATL::createStarsATL() const {
    ParticleSystemATL::Info stars;
    stars.window = m_panel->m_starHost;
    stars.flags = EFFECT_CENTERED;
    stars.position = {0, 50};
    stars.file = FILE_PARTICLE_STAR;
    stars.emitTime = 0.2f;
    stars.duration = 0.5f;
    stars.silence = 0.5f;
    return new ParticleSystemATL(stars, "VikingStarParticleATL");
}
