/*
 * Sets up a standard room whose reels have landed and fills in the descriptions from which the
 * result show is built. A test calls win first, then adds a big win, free spins or a bonus game to
 * the same description, and finally plays the time line frame by frame with run. The icon layout
 * is shared state: the helpers for free spins and bonus games change it and pass it to the reel
 * again, so their icons stay for the rest of the test.
 */
#pragma once

#include "custom_controls/PanelMaskParticle.h"
#include "modules/in_game/reels/NReel.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/timeline/RollResultATL.h"
#include "modules/in_game/windows/PanelInGameMask.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/role/HandlerRole.h"
#include "tests/modules/in_game/windows/RoomFixture.h"
#include "tests/support/EffectFixture.h"
#include "ui/controls/Label.h"

// A spin has ended in the standard room, on a grid of icons from 1 to 10.
class ResultFixture : public RoomFixture {
  public:
    static constexpr float FRAME = EffectFixture::FRAME;
    static constexpr int LINES = 25;

    ResultFixture() {
        installTheme(THEME);
        for (PanelRoller* roller : room->getRollers()) roller->initIcons(THEME, 13, nullptr, nullptr);
        reel = std::make_unique<NReel>(room->getRollers(), GameDefine::ROWS, NReel::ROLLING_STANDARD);
        for (int row = 0; row < GameDefine::ROWS; ++row) {
            for (int column = 0; column < GameDefine::COLUMNS; ++column) {
                // Counts from 1 to 10 and starts over: row 0 holds 1 to 5, row 1 holds 6 to 10,
                // row 2 again 1 to 5. Row 1, column 2 is therefore 1 + 7 % 10 = 8.
                layout.setIcon(row, column, {1 + (row * 5 + column) % 10, 0});
            }
        }
        reel->setIconLayout(layout);
        bar = PanelSpinBar::getInstance();
        bar->initialize();
        screen->addChild(bar);
        bar->adjustPopupLayer(screen.get());
        maskPanel = new PanelMaskParticle(screen.get());
        // The mask is built by hand here. It gets its id and size before postAttachedFromXml is
        // called on the panel around it.
        auto* mask = new Panel(maskPanel);
        mask->setId("m_PanelMask");
        mask->setSize(1280, 720);
        maskPanel->setSize(1280, 720);
        maskPanel->postAttachedFromXml();
    }

    // A win of so many coins on the first two lines, credited and held back as the spin handler does it.
    RollResultATL::INFO_tag win(int64_t coins) {
        // From here on the coins are held back from the display until the show releases them, so a
        // test has to take its starting figure before calling win.
        HandlerRole::getInstance()->setAddCoinsForDisplay(coins);
        RollResultATL::INFO_tag info;
        info.hasWinCoins = coins > 0;
        info.mask = room->getPanelMask();
        info.addCoins = {bar->getLblWin(), bar->getLabWinTitle(), 2, coins};
        info.scrollWinNum = {room->getLbWinTipCoins(), bar->getLblWin(), bar->getLabWinTitle(), room->getPanelWinTip(),
                             coins};
        info.outline = {true, room->getPanelOutline(), true};
        info.flyCoins = {
            coins > 0, bar->getLblWinScreenPos(), {100, 30}, UiSystem::getInstance()->getParticleLayer(), coins, true,
            true};
        // Without coins there is no line to show either, and win(0) describes a spin that has won
        // nothing.
        if (coins > 0) info.winLine = {{0, 3}, LINES, true, true, room->getPanelOutline(), 0, true, true};
        return info;
    }
    // Call it after win, as the coins are taken from the description. A duration of 0 stands for a
    // show that is not part of this win, although the particles of the three stages are created in
    // any case.
    void makeBigWin(RollResultATL::INFO_tag& info, float big, float super = 0, float mega = 0) {
        auto& bigWin = info.bigWin;
        bigWin.isBigWin = true;
        bigWin.coins = info.addCoins.coins;
        bigWin.bigDuration = big;
        bigWin.superDuration = super;
        bigWin.megaDuration = mega;
        bigWin.textLayer = UiSystem::getInstance()->getParticleLayer();
        bigWin.superLayer = bigWin.megaLayer = maskPanel;
        bigWin.bigLayer = room->getPanelParticle();
        bigWin.scene = screen.get();
        bigWin.bigWin = BigWinParticle::create();
        bigWin.superBigWin = SuperBigWinParticle::create();
        bigWin.megaBigWin = MegaBigWinParticle::create();
    }
    void addFreeSpins(RollResultATL::INFO_tag& info) {
        // The icons go into the layout before it is placed in the description, which has to match
        // what the reel shows.
        layout.setIcon(1, 1, {GameDefine::ICON_SCATTER, 0});
        layout.setIcon(0, 3, {GameDefine::ICON_SCATTER, 0});
        reel->setIconLayout(layout);
        info.winFreeSpin = {true,
                            reel.get(),
                            THEME,
                            THEME,
                            layout,
                            room->getPanelMask(),
                            UiSystem::getInstance()->getParticleLayer(),
                            screen.get()};
    }
    void addBonusGame(RollResultATL::INFO_tag& info) {
        layout.setIcon(1, 0, {GameDefine::ICON_BONUS, 0});
        reel->setIconLayout(layout);
        // The last two numbers of a cell are its row and column, so this line covers row 1,
        // columns 0 and 1. It is passed twice to make two winning lines share the same cells.
        const IconLayout::IconDetails line{{GameDefine::ICON_BONUS, 0, 1, 0}, {2, 0, 1, 1}};
        info.winBonus = {true,
                         reel.get(),
                         THEME,
                         THEME,
                         {line, line},
                         room->getPanelMask(),
                         UiSystem::getInstance()->getParticleLayer(),
                         screen.get()};
    }

    // The timeline must be retained by the caller, since it may end in here and is still asked
    // whether it is running.
    static void run(TimeLine& timeline, float seconds) {
        // Rounds to the nearest whole frame, so 0 seconds plays none and FRAME plays exactly one.
        // A time line that ends early stops the loop, which makes a generous limit harmless.
        for (int frames = static_cast<int>(seconds / FRAME + 0.5f); frames > 0 && timeline.isRunning(); --frames) {
            EffectFixture::stepFrame();
            timeline.update(FRAME);
        }
    }

    IconLayout layout;
    std::unique_ptr<NReel> reel;
    PanelSpinBar* bar;
    PanelMaskParticle* maskPanel;
};
