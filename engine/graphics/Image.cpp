/*
 * Turns PNG and JPEG bytes into tightly packed RGBA rows, and also reads the surface back, writes
 * PNG files and shrinks pictures by half. Bytes first pass a check of their header, which bounds
 * the size and picks the decoder, so neither library allocates for a size outside the limits. load
 * adds the file access and the logging around decode. Failed decoding shows as an empty optional,
 * never as a partly filled picture.
 */
#include "engine/graphics/Image.h"

#include <GLES2/gl2.h>
#include <png.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"

namespace engine {
namespace {

constexpr int MAX_SIDE = 8192;
constexpr int MAX_AREA = 4096 * 4096;

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// The order matters: with both sides held to 8192 first, the product is at most 67108864 and can't
// overflow an int. A picture of 8192 × 2048 just fits the area, 8192 × 2049 does not.
bool isSane(int width, int height) {
    return width > 0 && height > 0 && width <= MAX_SIDE && height <= MAX_SIDE && width * height <= MAX_AREA;
}

bool isPng(const uint8_t* data, size_t size) {
    // Signature, chunk length, chunk type and the two sides make 24 bytes, so number(20) still
    // reads within the data.
    if (size < 24 || std::memcmp(data, "\x89PNG\r\n\x1a\n", 8) != 0) return false;
    // Big-endian. A side with its top bit set comes out negative and fails isSane.
    const auto number = [&](int at) { return data[at] << 24 | data[at + 1] << 16 | data[at + 2] << 8 | data[at + 3]; };
    return isSane(number(16), number(20));
}

// A whole one: the decoder fills what a truncated file lacks with grey, and takes memory for whatever size it names.
bool isJpeg(const uint8_t* data, size_t size) {
    if (size < 4 || data[0] != 0xff || data[1] != 0xd8) return false;
    size_t at = 2;
    bool sane = false;
    // Walks from segment to segment up to the scan. The furthest byte read in a step is at + 8,
    // hence the bound.
    while (at + 9 < size && data[at] == 0xff) {
        const uint8_t marker = data[at + 1];
        // A marker may be preceded by any number of 0xff fill bytes; they are skipped one at a
        // time.
        if (marker == 0xff) {
            ++at;
            continue;
        }
        // Frame headers are 0xc0 to 0xcf except for three: 0xc4 holds Huffman tables, 0xc8 is
        // reserved and 0xcc sets up arithmetic coding.
        const bool isFrame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        // Height comes before width here, the other way round than in a PNG.
        if (isFrame) sane = isSane(data[at + 7] << 8 | data[at + 8], data[at + 5] << 8 | data[at + 6]);
        // Compressed data starts here and has no length to step over, so the end marker is
        // searched for instead. Within that data a 0xff value is followed by a zero byte and can't
        // be mistaken for it.
        if (marker == 0xda) {
            constexpr uint8_t END[] = {0xff, 0xd9};
            return sane && std::search(data + at, data + size, END, END + 2) != data + size;
        }
        // The length counts its own two bytes but not the marker: a first segment with length 16
        // takes at from 2 to 20.
        at += 2 + (data[at + 2] << 8 | data[at + 3]);
    }
    return false;
}

// Straight into the picture: most of the time that a large one takes goes into fresh memory.
std::optional<Image> decodePng(const void* data, size_t size) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, data, size)) return std::nullopt;
    png.format = PNG_FORMAT_RGBA;
    // Otherwise libpng takes 16-bit samples without gamma information as linear, and their
    // brightness would change on the way to 8 bits.
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    Image image{static_cast<int>(png.width), static_cast<int>(png.height), std::vector<uint8_t>(PNG_IMAGE_SIZE(png))};
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) return std::nullopt;
    return image;
}

std::optional<Image> decodeJpeg(const void* data, size_t size) {
    SDL_RWops* stream = SDL_RWFromConstMem(data, static_cast<int>(size));
    if (!stream) return std::nullopt;
    // The loader leaves the stream open, so it is closed here whether or not decoding worked.
    const Surface decoded(IMG_LoadJPG_RW(stream));
    SDL_RWclose(stream);
    // RGBA32 names the order of the bytes in memory, whatever the machine's endianness.
    const Surface surface(decoded ? SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!surface) return std::nullopt;
    Image image{surface->w, surface->h, {}};
    const size_t row = 4 * static_cast<size_t>(image.width);
    image.pixels.resize(row * image.height);
    for (int y = 0; y < image.height; ++y) {
        // Row by row, because a surface may pad its rows: pitch can be more than 4 * width.
        std::memcpy(&image.pixels[row * y], static_cast<uint8_t*>(surface->pixels) + surface->pitch * y, row);
    }
    return image;
}

}  // namespace

std::optional<Image> Image::decode(const void* data, size_t size) {
    const auto* bytes = static_cast<const uint8_t*>(data);
    if (isPng(bytes, size)) return decodePng(data, size);
    return isJpeg(bytes, size) ? decodeJpeg(data, size) : std::nullopt;
}

std::optional<Image> Image::load(const std::string& path) {
    const auto data = FileSystem::getInstance().read(path);
    if (!data) {
        logError("picture %s is missing", path.c_str());
        return std::nullopt;
    }
    auto image = decode(data->data(), data->size());
    if (!image) logError("picture %s is broken", path.c_str());
    return image;
}

// Reads the whole surface, side bars included. It needs a current context and belongs before
// swapBuffers, after which the back buffer's content is undefined.
Image Image::readPixels() {
    const Size size = View::getInstance().getSurfaceSize();
    Image image{static_cast<int>(size.width), static_cast<int>(size.height), {}};
    const size_t row = 4 * static_cast<size_t>(image.width);
    image.pixels.resize(row * image.height);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    std::vector<uint8_t> held(row);
    // GL delivers the bottom row first, so rows trade places from the outside in. With a height of
    // 5, rows 0 and 4 and rows 1 and 3 are swapped, and row 2 stays.
    for (int y = 0; y < image.height / 2; ++y) {
        uint8_t* upper = &image.pixels[row * y];
        uint8_t* lower = &image.pixels[row * (image.height - 1 - y)];
        std::memcpy(held.data(), upper, row);
        std::memcpy(upper, lower, row);
        std::memcpy(lower, held.data(), row);
    }
    // Nothing shines through the view, whatever blending left in its alpha.
    for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    return image;
}

bool Image::savePng(const std::string& path) const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    // Quicker to compress, at the price of a larger file.
    png.flags = PNG_IMAGE_FLAG_FAST;
    const bool saved = png_image_write_to_file(&png, path.c_str(), 0, pixels.data(), 0, nullptr);
    if (!saved) logError("picture %s was not written: %s", path.c_str(), png.message);
    return saved;
}

// Odd sides round up, and the last row or column then stands in for its absent neighbour: a width
// of 5 gives 3, and the last pixel averages column 4 with itself.
Image Image::halved() const {
    Image half{(width + 1) / 2, (height + 1) / 2, {}};
    half.pixels.reserve(4 * static_cast<size_t>(half.width) * half.height);
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            const int right = std::min(2 * x + 1, width - 1);
            const int below = std::min(2 * y + 1, height - 1);
            const uint8_t* four[] = {at(2 * x, 2 * y), at(right, 2 * y), at(2 * x, below), at(right, below)};
            int alpha = 0;
            for (const uint8_t* pixel : four) alpha += pixel[3];
            for (int channel = 0; channel < 3; ++channel) {
                // Weighted, so that the color of transparent pixels leaves no rim.
                int sum = 0;
                // One pixel of red 200 and alpha 255 among three clear ones gives 200 * 255 / 255
                // = 200, with alpha 255 / 4 = 63. When all four are clear, each counts once and
                // the divisor is 4.
                for (const uint8_t* pixel : four) sum += pixel[channel] * (alpha ? pixel[3] : 1);
                half.pixels.push_back(static_cast<uint8_t>(sum / (alpha ? alpha : 4)));
            }
            half.pixels.push_back(static_cast<uint8_t>(alpha / 4));
        }
    }
    return half;
}

}  // namespace engine
