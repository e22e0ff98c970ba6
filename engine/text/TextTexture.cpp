#include "engine/text/TextTexture.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/text/TextLayout.h"

namespace engine {
namespace {

void cover(Image& image, int x, int y, int alpha) {
    if (x < 0 || y < 0 || x >= image.width || y >= image.height) return;
    uint8_t& covered = image.pixels[4 * (static_cast<size_t>(y) * image.width + x) + 3];
    covered = std::max(covered, static_cast<uint8_t>(alpha));
}

void drawRun(Image& image, const TextLayout::Run& run, int left, int top) {
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        TTF_RenderUTF8_Blended(run.font, run.text.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return;  // nothing to be seen, as a blank in some fonts
    const auto* row = static_cast<const uint8_t*>(surface->pixels);
    for (int y = 0; y < surface->h; ++y, row += surface->pitch) {
        const auto* pixels = reinterpret_cast<const uint32_t*>(row);
        for (int x = 0; x < surface->w; ++x) {
            const uint32_t alpha = (pixels[x] & surface->format->Amask) >> surface->format->Ashift;
            if (alpha) cover(image, left + x, top + y, static_cast<int>(alpha));
        }
    }
}

void drawUnderline(Image& image, const TextLayout::Line& line, int left, int baseline, float size) {
    const int thickness = std::max(1, static_cast<int>(size / 14));
    const int top = baseline + thickness + 1;
    for (int y = top; y < top + thickness; ++y) {
        for (int x = left; x < left + line.width; ++x) cover(image, x, y, 255);
    }
}

Image render(const std::string& text, const TextStyle& style) {
    // A line is drawn whole before it is cut to the picture, and a text from outside can be of any length.
    constexpr size_t LONGEST_TEXT = 8192;
    const TextLayout layout(text.substr(0, LONGEST_TEXT), style);
    if (!layout.getMainFont()) return {};
    Image image{layout.getWidth(), layout.getHeight(), {}};
    image.pixels.resize(4 * static_cast<size_t>(image.width) * image.height);
    for (size_t i = 0; i < image.pixels.size(); i += 4) std::fill_n(&image.pixels[i], 3, 255);

    const int height = static_cast<int>(layout.getLines().size()) * layout.getLineHeight();
    int top = 0;
    if (style.verticalAlign == TextVerticalAlign::Center) top = (image.height - height) / 2;
    if (style.verticalAlign == TextVerticalAlign::Bottom) top = image.height - height;
    for (const auto& line : layout.getLines()) {
        int left = 0;
        if (style.align == TextAlign::Center) left = (image.width - line.width) / 2;
        if (style.align == TextAlign::Right) left = image.width - line.width;
        const int baseline = top + TTF_FontAscent(layout.getMainFont());
        if (style.underline) drawUnderline(image, line, left, baseline, style.size);
        for (const auto& run : line.runs) {
            drawRun(image, run, left, baseline - TTF_FontAscent(run.font));
            left += run.width;
        }
        top += layout.getLineHeight();
    }
    return image;
}

}  // namespace

RefPtr<Texture> createTextTexture(const std::string& text, const TextStyle& style) {
    if (text.empty()) return nullptr;
    Image image = render(text, style);
    if (image.pixels.empty()) return nullptr;
    const Size size{static_cast<float>(image.width), static_cast<float>(image.height)};
    // The first picture is handed over; a later context gets a new one from the text.
    return Texture::create(
        [image = std::move(image), text, style]() mutable {
            return image.pixels.empty() ? render(text, style) : std::exchange(image, {});
        },
        size);
}

Size measureText(const std::string& text, const TextStyle& style) {
    if (text.empty()) return {};
    // A line is drawn whole before it is cut to the picture, and a text from outside can be of any length.
    constexpr size_t LONGEST_TEXT = 8192;
    const TextLayout layout(text.substr(0, LONGEST_TEXT), style);
    return {static_cast<float>(layout.getWidth()), static_cast<float>(layout.getHeight())};
}

}  // namespace engine
