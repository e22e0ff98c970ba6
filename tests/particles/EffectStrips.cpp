/*
 * Renders effects at chosen moments and joins the halved pictures into one PNG for each effect,
 * four to a row, to be judged by eye; nothing is asserted. strip() builds a room, a layer over it
 * and a cell in the middle, lets the given function start an effect on them, then steps the time
 * from moment to moment and draws. clip() is its short form for movie clips, and the tests supply
 * the effects and their times.
 */
#include <filesystem>

#include "custom_controls/PanelMaskParticle.h"
#include "engine/graphics/Draw.h"
#include "engine/scene/Sprite.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/effects/CoinParticle.h"
#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/in_game/effects/IconParticles.h"
#include "modules/in_game/effects/LineLinkerParticle.h"
#include "modules/in_game/effects/MegaBigWinParticle.h"
#include "modules/in_game/effects/NumIncreasingParticle.h"
#include "modules/in_game/effects/SuperBigWinParticle.h"
#include "modules/in_game/GameDefine.h"
#include "particles/GeneralParticle.h"
#include "particles/LobbyThemeParticle.h"
#include "particles/NumMovableParticle.h"
#include "particles/OutlineParticle.h"
#include "particles/ScreenTextParticle.h"
#include "tests/support/EffectFixture.h"

// Moments of every effect side by side, to be looked at:
//
//     test_particles --gtest_also_run_disabled_tests --gtest_filter=*Strips*
//
// writes build/test/pictures/effects/NAME.png.

namespace {

struct Strips : EffectFixture {
    static constexpr int COLUMNS = 4;

    // Over a dark room, with a cell of the reels where effects of icons play.
    struct Room : Panel {
        using Panel::Panel;
        // The light cell is the same rectangle that strip() gives to its cell panel. The sprite is
        // visited by hand, after both rectangles, so that it lies on top of them.
        void render(const Point&, int) override {
            engine::draw::filledRect({0, 0, 1280, 720}, {0.07f, 0.14f, 0.27f, 1});
            if (!symbol) return;
            engine::draw::filledRect({561, 281, 158, 158}, {0.95f, 0.94f, 0.9f, 1});
            symbol->visit();
        }
        engine::RefPtr<engine::Sprite> symbol;
    };

    // Play gets the layer and the cell and returns the effect; the moments are seconds since the
    // start and have to ascend. With icon set, a coin is shown in the cell beneath the effect.
    template <class Play>
    void strip(const std::string& name, const std::vector<float>& moments, const Play& play, bool icon = false) {
        auto* room = new Room(screen.get());
        room->setSize(1280, 720);
        if (icon) {
            engine::SpriteFrameCache::getInstance().addSheet("sprite_frames/bigcoin.plist");
            room->symbol = engine::Sprite::createWithFrame("bigcoins_0000.png");
            room->symbol->setPosition(640, 360);
            room->symbol->setScale(0.36f);
        }
        auto* layer = new PanelMaskParticle(screen.get());
        layer->setSize(1280, 720);
        auto* cell = addPanel({561, 281, 158, 158});
        // A fixed seed, so that effects drawing on this generator look the same in each run.
        srand48(5);
        // Held until the function returns, so that the effect lasts through all the moments.
        const auto held = play(*layer, *cell);

        // Rounds up: 6 moments need (6 + 3) / 4 = 2 rows, and 4 need 7 / 4 = 1.
        const int rows = (static_cast<int>(moments.size()) + COLUMNS - 1) / COLUMNS;
        engine::Image strip{COLUMNS * 640, rows * 360, {}};
        // Filled with 255, so places without a moment stay white; alpha is not written below and
        // stays opaque.
        strip.pixels.resize(strip.width * strip.height * 4, 255);
        float now = 0;
        for (size_t i = 0; i < moments.size(); ++i) {
            // The moments are counted from the start, so only the step since the last one is run:
            // 0.1 and 0.3 give steps of 0.1 and 0.2.
            run(moments[i] - now);
            now = moments[i];
            const engine::Image picture = draw();
            for (int y = 0; y < 360; ++y) {
                for (int x = 0; x < 640; ++x) {
                    // Moment 5 goes to column 5 % 4 = 1 and row 5 / 4 = 1, so its corner lies at
                    // 640, 360.
                    const size_t column = i % COLUMNS * 640 + x;
                    const size_t row = i / COLUMNS * 360 + y;
                    for (int c = 0; c < 3; ++c) {
                        // Averages a block of 2 by 2 pixels, which turns 1280 by 720 into 640 by
                        // 360. The sum reaches up to 1020 and needs an int; a quarter of it fits a
                        // byte again.
                        const int sum = picture.at(2 * x, 2 * y)[c] + picture.at(2 * x + 1, 2 * y)[c] +
                                        picture.at(2 * x, 2 * y + 1)[c] + picture.at(2 * x + 1, 2 * y + 1)[c];
                        strip.pixels[(row * strip.width + column) * 4 + c] = static_cast<uint8_t>(sum / 4);
                    }
                }
            }
        }
        const std::string folder = getBuildFolder() + "pictures/effects/";
        std::filesystem::create_directories(folder);
        strip.savePng(folder + name + ".png");
        // The screen serves the next strip as well, so the windows of this one have to go.
        for (IWindow* window : std::initializer_list<IWindow*>{room, layer, cell}) {
            screen->removeChild(window, true);
        }
    }

    void clip(const std::string& name, int index, bool additive, const std::vector<float>& moments) {
        strip(
            "clip_" + name, moments,
            [&](IWindow&, IWindow& cell) {
                auto clip = MovieClipParticle::create("movie_clips/" + name + ".xml");
                if (additive) clip->setBlendFunc(BLEND_ADDITIVE);
                clip->bindToWindow(&cell);
                clip->play(index, true);
                return clip;
            },
            true);
    }
};

}  // namespace

// GoogleTest leaves out names that begin with DISABLED_ unless told otherwise, so ordinary runs
// write no pictures.
TEST_F(Strips, DISABLED_Wins) {
    strip("big_win", {0.1f, 0.3f, 0.6f, 1.5f, 2.5f, 3.3f, 4, 5}, [](IWindow& layer, IWindow& cell) {
        auto show = BigWinParticle::create();
        show->play(&layer, 3.5f);
        const auto text = ScreenTextParticle::create(&layer, &cell, "particles/big_win.png", {0, 50});
        NumIncreasingParticle::create(&layer, 0, 1234500, 3, 5, {0, -220});
        return show;
    });
    strip("super_big_win", {0.1f, 0.2f, 0.35f, 0.8f, 1.5f, 3, 4.4f, 5}, [](IWindow& layer, IWindow&) {
        auto show = SuperBigWinParticle::create();
        // The cast is valid because strip() passes a PanelMaskParticle as the layer.
        show->play(static_cast<PanelMaskParticle*>(&layer), 4.5f);
        return show;
    });
    strip("mega_big_win", {0.1f, 0.2f, 0.4f, 0.8f, 1.5f, 3, 4.4f, 5.4f}, [](IWindow& layer, IWindow&) {
        auto show = MegaBigWinParticle::create();
        show->play(static_cast<PanelMaskParticle*>(&layer), 5);
        return show;
    });
}

TEST_F(Strips, DISABLED_Clips) {
    clip("scatter", 0, true, {0.05f, 0.15f, 0.3f, 0.6f, 0.9f, 1.2f});
    clip("bonus", 1, true, {0.05f, 0.15f, 0.3f, 0.6f, 0.9f, 1.2f});
    clip("wild", 1, true, {0.05f, 0.15f, 0.3f, 0.6f, 0.9f, 1.2f});
    clip("win_sfx_1", 0, true, {0.1f, 1, 2, 3});
    clip("win_sfx_3", 0, true, {0.1f, 0.5f, 1, 1.5f});
    clip("icon_sfx_1", 0, true, {0.1f, 0.2f, 0.3f, 0.4f});
    clip("wildspecial_1", 0, true, {0.05f, 0.1f, 0.2f, 0.4f});
    clip("wildspecial_2", 0, true, {0.05f, 0.4f, 0.8f, 1.5f});
    clip("wildspecial_3", 0, true, {0.05f, 0.4f, 0.8f, 1.5f});
    clip("wildspecial_4", 0, true, {0.05f, 0.4f, 0.8f, 1.2f});
    strip("cut_scene", {0.1f, 0.3f, 0.5f, 0.7f, 0.85f, 1.2f, 1.4f, 1.7f},
          [](IWindow& layer, IWindow&) { return CutSceneParticle::create(&layer, "play"); });
}

TEST_F(Strips, DISABLED_Sparks) {
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        for (int column = 0; column < GameDefine::COLUMNS; ++column) {
            // Centres of the icons, set before the strips are made: row 1, column 2 gives 290 +
            // 350 = 640 and 515 - 155 = 360, the centre of the cell.
            GameDefine::setIconPoint(row, column, {290 + 175.0f * column, 515 - 155.0f * row});
        }
    }
    strip("coins", {0.3f, 0.7f, 1.1f, 1.5f}, [](IWindow& layer, IWindow&) {
        return FlyCoinParticle::create({640, 150}, {110, 680}, 1000, &layer);
    });
    strip("pay_line", {0.1f, 0.3f, 0.6f, 0.9f}, [](IWindow& layer, IWindow&) {
        auto line = LineLinkerParticle::create(&layer, 3, 25, 1);
        line->blendIn();
        line->playParticle();
        return line;
    });
    for (const char* file : {"outline", "line03", "line_frame"}) {
        strip(
            std::string("outline_") + file, {0.05f, 0.15f, 0.3f, 0.5f},
            [&](IWindow&, IWindow& cell) {
                return OutlineParticle::create(&cell, std::string("particles/") + file + ".plist", 900);
            },
            true);
    }
    strip(
        "bonus_icon", {0.1f, 0.2f, 0.3f, 0.4f, 0.6f, 0.8f, 1, 1.3f},
        [](IWindow&, IWindow& cell) { return BonusIconParticle::create(&cell, 0, EFFECT_CENTERED); }, true);
    strip(
        "scatter_icon", {0.1f, 0.3f, 0.5f, 0.8f},
        [](IWindow&, IWindow& cell) { return ScatterIconParticle::create(&cell, 0); }, true);
    strip("lobby", {0.5f, 1, 2, 3}, [](IWindow&, IWindow& cell) {
        const auto light = LobbyThemeParticle::create();
        cell.addNode(light.get(), IWindow::NODE_LAYER_FLAG_BACK);
        enterByHand(*light);
        return light;
    });
    for (const char* file : {"bonus_free_star", "midline", "itemsreplace"}) {
        strip(std::string("line_") + file, {0.3f, 0.6f, 0.9f, 1.2f}, [&](IWindow& layer, IWindow&) {
            // The line is 780 long, from 250 to 1030, with its middle at 640, the centre of the
            // picture.
            return LineParticle::create(std::string("particles/") + file + ".plist", {{250, 450}, {1030, 450}}, 700, 1,
                                        &layer, 4);
        });
    }
}
