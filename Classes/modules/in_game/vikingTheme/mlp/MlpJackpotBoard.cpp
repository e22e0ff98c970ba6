/*
 * Shows how far the player has come towards one jackpot, with three bulbs in a row. The owner asks
 * for the light of one bulb at a time and adds it to a timeline of its own; the bulb stays visible
 * after that until reset(). Holder, bulb and flash host of the same index belong together.
 */
#include "modules/in_game/vikingTheme/mlp/MlpJackpotBoard.h"

#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<MlpJackpotBoard, PanelParser>("MlpJackpotBoard");

bool MlpJackpotBoard::postAttachedFromXml() {
    bindRow(this, m_BulbHolder, "m_BulbHolder#0");
    bindRow(this, m_Bulb, "m_BulbHolder#0/m_Bulb");
    bindRow(this, m_SelMcHost, "m_SelMcHost#0");
    reset();
    return true;
}

void MlpJackpotBoard::reset() {
    for (int i = 0; i < BULBS; ++i) {
        // The holders stay in view as the empty places, and just the lit bulbs inside them are
        // hidden.
        m_Bulb[i]->setVisible(false);
        m_BulbHolder[i]->setScale(1);
        m_BulbHolder[i]->setAlpha(1);
    }
}

void MlpJackpotBoard::swapBulbholderIndex(int bulb) {
    // The holder swells to 2.5 times its size, and its neighbours would cover it if it weren't in
    // front.
    if (IWindow* holder = windowAt(m_BulbHolder, bulb)) bringToFront(holder);
}

TimeLine* MlpJackpotBoard::createLightBulbATL(int bulb) {
    IWindow* holder = windowAt(m_BulbHolder, bulb);
    if (!holder) return nullptr;
    auto* light = new Watched<>("ShowBulbATL");
    // An abort in the middle of a swell would otherwise leave the holder too large.
    light->whenAborted = [holder] { holder->setScale(1); };
    light->addSubTimeLine(createClipATL(
        "ShowBulbATL:FlashATL",
        {.file = "theme43/movie_clips/choosebonus_s11.xml", .window = m_SelMcHost[bulb], .additive = true}));

    auto* swell = addAfter(light, nullptr, new WatchedTween(holder, "t=0,s=1|t=0.1,s=2.5|t=0.2,s=1"));
    swell->setNid(bulb);
    swell->whenStarted = [this, bulb] { swapBulbholderIndex(bulb); };
    // The bulb comes on when the swell is over, at 0.2 s, and a smaller echo up to 1.5 follows.
    swell->setWhenOver([this, bulb] { m_Bulb[bulb]->setVisible(true); });
    auto* echo = addAfter(light, swell, new TweenTimeLine(holder, "t=0,s=1|t=0.1,s=1.5|t=0.2,s=1"));
    // Loops without end, which is why PanelMlpBonus remembers the light and removes it before the
    // result.
    addAfter(light, echo,
             createClipATL("ShowBulbATL:GlowATL", {.file = "theme43/movie_clips/choosebonus_s1.xml",
                                                   .window = holder,
                                                   .loops = VikingClip::ENDLESS,
                                                   .scale = 0.9f}));
    return light;
}

TimeLine* MlpJackpotBoard::createResultBlowUpATL() {
    auto* blowUp = new TimeLine("ResultBlowUpATL");
    // Nothing chains these clips, so the three holders play them together, whether or not their
    // bulbs are lit.
    for (IWindow* holder : m_BulbHolder) {
        blowUp->addSubTimeLine(createClipATL("ResultBlowUpATL:BulbATL",
                                             {.file = "theme43/movie_clips/MLP_frame_2.xml", .window = holder}));
    }
    return blowUp;
}
