/*
 * Checks what the texture cache loads, keeps, reloads and refuses. The tests write pictures into a
 * temporary folder, add them by path and stretch the texture over the whole view, so that one or
 * two pixels tell its colour. The cache returns the same texture for the same path and can fetch
 * the picture from its file again once the graphics context is lost. It also remembers failures,
 * which keeps a picture that is asked for again and again from filling the log.
 */
#include "engine/graphics/TextureCache.h"

#include <gmock/gmock.h>
#include <SDL_image.h>

#include <array>

#include "engine/files/FileSystem.h"
#include "engine/graphics/Draw.h"
#include "engine/graphics/View.h"
#include "tests/support/GraphicsFixture.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"

using engine::FileSystem;
using engine::Image;
using engine::Texture;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

struct TextureCacheTest : GraphicsFixture {
    TemporaryFolder folder;
    engine::TextureCache& cache = engine::TextureCache::getInstance();

    // The cache is shared between tests, so its textures and the half-size setting must not stay
    // behind.
    ~TextureCacheTest() override {
        cache.removeAll();
        cache.setDownSample(false);
    }

    std::string write(const std::string& name, const Image& image) const {
        image.savePng(folder.path + name);
        return folder.path + name;
    }

    static Image fill(int width, int height, std::array<uint8_t, 4> color) {
        Image image{width, height, {}};
        for (int i = 0; i < width * height; ++i) image.pixels.insert(image.pixels.end(), color.begin(), color.end());
        return image;
    }

    std::string makeJpeg(int side, std::array<uint8_t, 4> color) const {
        Image image = fill(side, side, color);
        const std::string path = folder.path + "made.jpg";
        // The surface borrows the pixels instead of copying them, so image has to live until the
        // JPEG is saved; a row takes 4 bytes per pixel.
        SDL_Surface* surface =
            SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), side, side, 32, 4 * side, SDL_PIXELFORMAT_RGBA32);
        IMG_SaveJPG(surface, path.c_str(), 90);
        SDL_FreeSurface(surface);
        return FileSystem::getInstance().readText(path).value();
    }

    // Over the whole view.
    static Image show(const Texture& texture) {
        // On opaque black a see-through texture shows as a darker colour, which makes its alpha
        // measurable.
        engine::draw::clear({0, 0, 0, 1});
        const engine::TexturedVertex vertices[] = {{0, 0, 0, 1, {255, 255, 255, 255}},
                                                   {320, 0, 1, 1, {255, 255, 255, 255}},
                                                   {0, 240, 0, 0, {255, 255, 255, 255}},
                                                   {320, 240, 1, 0, {255, 255, 255, 255}}};
        engine::draw::texturedStrip(texture, BLEND_NORMAL, vertices, 4);
        return readPixels();
    }
};

}  // namespace

TEST_F(TextureCacheTest, LoadsByContentOnceAndReloadsFromTheFile) {
    // Holds PNG data under a .jpg name, so it loads only if the content decides about the format.
    const std::string path = write("picture.jpg", fill(6, 4, {200, 100, 50, 255}));
    Texture* texture = cache.add(path);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getSize(), (Size{6, 4}));
    // One reference, the cache's own: add returns a plain pointer, and a caller who wants to keep
    // the texture has to retain it.
    EXPECT_EQ(texture->getRetainCount(), 1);
    EXPECT_EQ(cache.add(path), texture);
    expectColor(show(*texture), 100, 100, {200, 100, 50});

    // The texture is still cached with the old colour; the new one appears only because losing the
    // context makes the cache read the file again.
    write("picture.jpg", fill(6, 4, {0, 100, 200, 255}));
    loseContext();
    expectColor(show(*texture), 100, 100, {0, 100, 200});
}

TEST_F(TextureCacheTest, ReadsPhotographs) {
    const std::string path = folder.path + "friend.png";
    FileSystem::replaceFile(path, makeJpeg(64, {200, 100, 50, 255}));
    expectColor(show(*cache.add(path)), 100, 100, {200, 100, 50});
}

TEST_F(TextureCacheTest, DrawsInTheNextViewAsWell) {
    const std::string path = write("a.png", fill(2, 2, {200, 100, 50, 255}));
    Texture* texture = cache.add(path);
    // The texture was made in the view closed here, and the same pointer has to draw in the one
    // opened next.
    engine::View::getInstance().close();
    ASSERT_TRUE(engine::View::getInstance().open(320, 240, engine::View::Kind::Offscreen));
    expectColor(show(*texture), 100, 100, {200, 100, 50});
}

TEST_F(TextureCacheTest, TakesTheAlphaOfTheNeighbour) {
    const std::string path = write("glow.png", fill(2, 2, {255, 255, 255, 255}));
    // The grey of this file becomes the alpha of glow.png: white at 64 of 255 over black shows as
    // 64.
    write("glow_alpha.png", fill(2, 2, {64, 64, 64, 255}));
    Texture* texture = cache.add(path);
    expectColor(show(*texture), 100, 100, {64, 64, 64});
    // The reload must fetch the neighbour again too; without it the picture would come back as
    // plain white.
    loseContext();
    expectColor(show(*texture), 100, 100, {64, 64, 64});
}

TEST_F(TextureCacheTest, KeepsReportedSizesWhenItLoadsAtHalfSize) {
    Image image = fill(4, 4, {255, 0, 0, 255});
    // Clears the four bytes of the first pixel, the one at the top left.
    for (size_t i = 0; i < 4; ++i) image.pixels[i] = 0;  // transparent, and black
    cache.setDownSample(true);
    Texture* texture = cache.add(write("a.png", image));
    EXPECT_EQ(texture->getSize(), (Size{4, 4}));
    const Image shown = show(*texture);
    // Three of four pixels are opaque, so alpha is 255 * 3 / 4 = 191 and the red stays full. If
    // the black of the clear pixel were averaged in, red would sink to 191 as well and show as
    // about 143.
    expectColor(shown, 5, 235, {191, 0, 0});  // a quarter of nothing, and no black rim
    expectColor(shown, 315, 5, {255, 0, 0});
}

TEST_F(TextureCacheTest, RefusesBrokenPicturesWithALineInTheLog) {
    write("whole.png", fill(64, 64, {1, 2, 3, 255}));
    const auto png = FileSystem::getInstance().readText(folder.path + "whole.png").value();
    std::string huge = png;
    // The width is stored from byte 16 on, highest byte first, so 64 becomes 0x7f000040, more than
    // two thousand million.
    huge[16] = 0x7f;  // its width
    std::string wide = png;
    wide[18] = wide[22] = 0x20;  // 8192 x 8192
    const std::string jpeg = makeJpeg(64, {200, 100, 50, 255});
    const std::string cases[] = {png.substr(0, png.size() / 2),   png.substr(0, 20),  huge,        wide,
                                 jpeg.substr(0, jpeg.size() - 9), jpeg.substr(0, 30), "no picture"};
    for (const std::string& content : cases) {
        const std::string path = folder.path + "broken.png";
        FileSystem::replaceFile(path, content);
        // Made anew for each case, so the single line expected below belongs to this content.
        const LogLines log;
        EXPECT_FALSE(cache.add(path));
        // The second try fails as well but adds no line, because the failure is remembered.
        EXPECT_FALSE(cache.add(path));
        EXPECT_THAT(log.all(), ElementsAre(HasSubstr("broken.png is broken")));
        // The cases share one path; with the failure still remembered, the next one would leave no
        // line in the log.
        cache.forgetFailures();
    }
}

TEST_F(TextureCacheTest, FindsAMissingPictureOnceItWasDownloaded) {
    const LogLines log;
    const std::string path = folder.path + "friend.png";
    EXPECT_FALSE(cache.add(path));
    EXPECT_FALSE(cache.add(path));
    EXPECT_THAT(log.all(), SizeIs(1));
    write("friend.png", fill(1, 1, {1, 2, 3, 255}));
    // Works without forgetFailures: a missing file is reported once, but that doesn't stop the
    // cache from finding it later.
    EXPECT_TRUE(cache.add(path));
}
