/*
 * Keeps one offscreen view between tests, hands each test a black picture with reset matrices, and
 * judges what was drawn. The constructor prepares the view, and a test then draws, reads the
 * pixels back and passes them to the expectations. Both picture comparison and single-colour
 * checks rest on one measure, the largest difference in a channel. The view, the shaders and the
 * textures are shared by the whole process, so a new context has to be followed by a reload of all
 * that lived in the old one.
 */
#include "tests/support/GraphicsFixture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/graphics/Draw.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/View.h"

using engine::Image;

namespace {

void reloadEverything() {
    engine::GLState::invalidate();
    engine::ShaderProgram::reloadStock();
    engine::TextureCache::getInstance().reloadAll();
}

// A file that can't be opened yields no bytes to decode, and expectPicture reports an empty result
// as nothing to compare with.
std::optional<Image> readPicture(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    const std::vector<char> data((std::istreambuf_iterator<char>(file)), std::istreambuf_iterator<char>());
    return Image::decode(data.data(), data.size());
}

// The largest of the four channel differences, not their sum: 10, 20, 30, 255 against 12, 20, 25,
// 255 gives 5.
int getDifference(const uint8_t* a, const uint8_t* b) {
    int difference = 0;
    for (int i = 0; i < 4; ++i) difference = std::max(difference, std::abs(a[i] - b[i]));
    return difference;
}

}  // namespace

GraphicsFixture::GraphicsFixture(int width, int height) {
    auto& view = engine::View::getInstance();
    const Size size{static_cast<float>(width), static_cast<float>(height)};
    // Tests of the same size go on with the open view; another size opens a new one, for which
    // shaders and textures must be loaded again.
    if (view.getSize() != size) {
        if (!view.open(width, height, engine::View::Kind::Offscreen)) throw std::runtime_error("no view");
        reloadEverything();
    }
    engine::MatrixStack::reset();
    engine::MatrixStack::setProjection(size);
    engine::draw::clear({0, 0, 0, 1});
    // Comes after the clearing, so that a test counts just its own draw calls.
    engine::GLState::resetDrawCalls();
}

void GraphicsFixture::loseContext() {
    ASSERT_TRUE(engine::View::getInstance().recreateContext());
    reloadEverything();
    engine::draw::clear({0, 0, 0, 1});
}

void GraphicsFixture::expectColor(const Image& image, int x, int y, const Color3B& expected, int tolerance) {
    ASSERT_TRUE(x >= 0 && y >= 0 && x < image.width && y < image.height);
    // Rows are stored from the top while y counts from the bottom: in a picture 240 high, y 0 is
    // row 239.
    const uint8_t* actual = image.at(x, image.height - 1 - y);
    // Alpha is taken from the pixel itself, so it adds no difference.
    const uint8_t wanted[] = {expected.r, expected.g, expected.b, actual[3]};
    EXPECT_LE(getDifference(actual, wanted), tolerance)
        << "at " << x << ", " << y << ": " << int{actual[0]} << " " << int{actual[1]} << " " << int{actual[2]}
        << " instead of " << int{expected.r} << " " << int{expected.g} << " " << int{expected.b};
}

double GraphicsFixture::compare(const Image& a, const Image& b, int tolerance) {
    if (a.width != b.width || a.height != b.height || a.pixels.empty()) return 1;
    size_t different = 0;
    for (size_t i = 0; i < a.pixels.size(); i += 4) {
        different += getDifference(&a.pixels[i], &b.pixels[i]) > tolerance;
    }
    // Four bytes make a pixel. At 320 x 240 there are 76,800 of them, so a share of 0.001 lets 76
    // differ and fails at 77.
    return 4.0 * static_cast<double>(different) / static_cast<double>(a.pixels.size());
}

void GraphicsFixture::expectPicture(const std::string& name, const Image& actual, int tolerance,
                                    double differentShare) {
    const std::filesystem::path wantedPath = getBuildFolder() + "../../tests/pictures/" + name + ".png";
    const auto wanted = readPicture(wantedPath);
    if (wanted && compare(*wanted, actual, tolerance) <= differentShare) return;

    const std::string folder = getBuildFolder() + "pictures/";
    std::filesystem::create_directories(folder);
    const std::string path = folder + name + ".png";
    actual.savePng(path);
    // FAIL returns from here, so the loop below can use one index for both pictures.
    if (!wanted || wanted->width != actual.width || wanted->height != actual.height) {
        FAIL() << (wanted ? "another size than " : "nothing to compare with at ") << wantedPath << "; see " << path;
    }
    Image difference = actual;
    for (size_t i = 0; i < difference.pixels.size(); i += 4) {
        const int strength = getDifference(&wanted->pixels[i], &actual.pixels[i]);
        // With a tolerance of 8, a difference of 5 stays a faint 5 and one of 9 becomes full
        // white. Alpha stays that of the actual picture.
        const auto shade = static_cast<uint8_t>(strength > tolerance ? 255 : strength);
        std::fill_n(&difference.pixels[i], 3, shade);
    }
    difference.savePng(folder + name + "_difference.png");
    FAIL() << "not as " << wantedPath << "; see " << path << " and the difference beside it";
}

std::string GraphicsFixture::getBuildFolder() {
    // The program lies one folder below the build folder: build/test/bin/run gives build/test/.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path().string() + "/";
}
