/*
 * Builds a dialog's card out of plates and labels and tells which button lies under a point. The
 * constructor stacks the parts from the bottom up in units of a 1280 wide design, then scales and
 * centres the card as a whole, so the children keep their design coordinates. The rectangles that
 * addButtons() stores serve the drawing as well as the hit test. Size and place are worked out
 * once, from the view as it is at construction.
 */
#include "engine/input/DialogCard.h"

#include <utf8.h>

#include <algorithm>
#include <cmath>

#include "engine/graphics/View.h"

namespace engine {
namespace {

constexpr float DESIGN_WIDTH = 1280;
constexpr float CARD_WIDTH = 640;
constexpr float MARGIN = 32;
constexpr float GAP = 16;
constexpr float INNER_WIDTH = CARD_WIDTH - 2 * MARGIN;
constexpr float ROW_HEIGHT = 56;
constexpr float TALLEST_TEXT = 380;

constexpr Color3B PAPER{246, 247, 250};
constexpr Color3B INK{28, 34, 48};
constexpr Color3B WHITE{255, 255, 255};
constexpr Color3B PLAIN{220, 225, 234};
constexpr Color3B MARKED{38, 104, 214};
constexpr Color3B PRESSED{22, 68, 150};

const TextStyle TYPED_STYLE{.size = 26};

// The pixels are white and only their alpha gives the shape, so that setColor() can supply the
// colour.
Image drawRoundedPlate(const Size& size, float radius) {
    Image image{static_cast<int>(size.width), static_cast<int>(size.height), {}};
    image.pixels.assign(4 * static_cast<size_t>(image.width) * image.height, 255);
    // How far a pixel's centre reaches into the corner zone along one axis, or 0 beyond that zone.
    // With radius 16, pixel 0 gives 15.5.
    const auto intoCorner = [radius](int pixel, int length) {
        return std::max(0.0F, radius - (static_cast<float>(std::min(pixel, length - 1 - pixel)) + 0.5F));
    };
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            // Distance from the centre of the corner's circle becomes a cover that fades over one
            // pixel. For radius 16 the outermost corner pixel is 21.9 away, which gives alpha 0,
            // while the middle of an edge is 15.5 away and stays opaque.
            const float cover = radius + 0.5F - std::hypot(intoCorner(x, image.width), intoCorner(y, image.height));
            image.pixels[4 * (static_cast<size_t>(y) * image.width + x) + 3] =
                static_cast<uint8_t>(255 * std::clamp(cover, 0.0F, 1.0F));
        }
    }
    return image;
}

}  // namespace

DialogCard::DialogCard(const std::string& title, const std::string& text, bool hasField,
                       const std::vector<std::string>& buttons) {
    const TextStyle titleStyle{.size = 28, .boxWidth = INNER_WIDTH, .bold = true};
    TextStyle textStyle{.size = 22, .boxWidth = INNER_WIDTH};
    // Measured while the style has no box height yet, then capped, so a long message cannot
    // stretch the card without limit.
    const float bodyHeight = hasField ? ROW_HEIGHT : std::min(measureText(text, textStyle).height, TALLEST_TEXT);
    textStyle.boxHeight = bodyHeight;
    // Margin, button row and margin again: 32 + 56 + 32 = 120. With a field the title then starts
    // at 120 + 56 + 16 = 192.
    const float bodyBottom = 2 * MARGIN + ROW_HEIGHT;
    const float titleBottom = bodyBottom + bodyHeight + GAP;
    const float height = titleBottom + measureText(title, titleStyle).height + MARGIN;

    addPlate({0, 0, CARD_WIDTH, height}, 16, PAPER);
    addLabel(title, titleStyle, {0, 0}, {MARGIN, titleBottom});
    if (hasField) {
        addField({MARGIN, bodyBottom, INNER_WIDTH, ROW_HEIGHT});
    } else {
        addLabel(text, textStyle, {0, 0}, {MARGIN, bodyBottom});
    }
    addButtons(buttons);

    const Size view = View::getInstance().getSize();
    // A view 1920 wide gives scale 1.5, so the card covers 960 pixels and starts at 480. Rounding
    // the position puts its corner on a whole pixel.
    const float scale = view.width / DESIGN_WIDTH;
    setScale(scale);
    setPosition(std::round((view.width - CARD_WIDTH * scale) / 2), std::round((view.height - height * scale) / 2));
}

Sprite* DialogCard::addPlate(const Rect& rect, float radius, const Color3B& color) {
    const Size size{std::round(rect.width), std::round(rect.height)};
    // The drawing function copies size and radius, so it does not depend on this call's locals.
    const auto texture = Texture::create([size, radius] { return drawRoundedPlate(size, radius); }, size);
    const auto plate = Sprite::create(texture.get(), {0, 0, size.width, size.height});
    plate->setAnchorPoint({0, 0});
    plate->setPosition(rect.x, rect.y);
    plate->setColor(color);
    addChild(plate);
    return plate.get();
}

SystemLabel* DialogCard::addLabel(const std::string& text, const TextStyle& style, const Point& anchor,
                                  const Point& position) {
    const auto label = SystemLabel::create(text, style);
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    label->setColor(INK);
    addChild(label);
    return label.get();
}

void DialogCard::addField(const Rect& rect) {
    addPlate(rect, 10, MARKED);
    // Lies 2 units inside the marked plate, whose rim stays visible as the field's border.
    addPlate({rect.x + 2, rect.y + 2, rect.width - 4, rect.height - 4}, 8, WHITE);
    m_typed = addLabel("", TYPED_STYLE, {0, 0.5F}, {rect.x + GAP, rect.y + rect.height / 2});
    m_caret = addPlate({rect.x + GAP, rect.y + 12, 2, rect.height - 24}, 1, MARKED);
}

// Side by side, up to the right edge.
void DialogCard::addButtons(const std::vector<std::string>& texts) {
    // Two buttons get the full 200 and start at 192 and 408, ending at 608, the right margin. Four
    // share the row: 592 / 4 - 16 = 132 each.
    const auto count = static_cast<float>(texts.size());
    const float width = std::floor(std::min(200.0F, (INNER_WIDTH + GAP) / count - GAP));
    float x = CARD_WIDTH - MARGIN - count * (width + GAP) + GAP;
    for (const std::string& text : texts) {
        const Rect rect{x, MARGIN, width, ROW_HEIGHT};
        Sprite* plate = addPlate(rect, 10, PLAIN);
        SystemLabel* label =
            addLabel(text, {.size = 22, .bold = true}, {0.5F, 0.5F}, {x + width / 2, MARGIN + ROW_HEIGHT / 2 - 3});
        // Shrinks a text that is too wide but enlarges none. The lower bound of 1 keeps an empty
        // label from dividing by zero.
        label->setScale(std::min(1.0F, (width - GAP) / std::max(1.0F, label->getContentSize().width)));
        m_buttons.push_back({rect, plate, label});
        x += width + GAP;
    }
}

// Of a long text the end is shown, where the typing goes on.
void DialogCard::showTyped(const std::string& text) {
    if (!m_typed) return;
    // Drops whole characters from the front until the rest fits into 544 units. utf8::next()
    // throws on broken UTF-8, so the text must be valid.
    auto begin = text.begin();
    while (measureText({begin, text.end()}, TYPED_STYLE).width > INNER_WIDTH - 2 * GAP) utf8::next(begin, text.end());
    m_typed->setText({begin, text.end()});
    m_caret->setPosition(m_typed->getPosition().x + m_typed->getContentSize().width + 1, m_caret->getPosition().y);
}

// An index that fits no button, such as NO_BUTTON, leaves all of them plain.
void DialogCard::markButton(int marked, bool isPressed) {
    for (int i = 0; i < std::ssize(m_buttons); ++i) {
        m_buttons[i].plate->setColor(i != marked ? PLAIN : isPressed ? PRESSED : MARKED);
        m_buttons[i].label->setColor(i == marked ? WHITE : INK);
    }
}

int DialogCard::findButton(const Point& point) const {
    // Undoes the card's position and scale, as the rectangles are in design units.
    // getButtonCenter() goes the opposite way.
    const Point onCard = (point - getPosition()) * (1 / getScaleX());
    const auto found =
        std::ranges::find_if(m_buttons, [&](const Button& button) { return button.rect.contains(onCard); });
    return found == m_buttons.end() ? NO_BUTTON : static_cast<int>(found - m_buttons.begin());
}

Point DialogCard::getButtonCenter(int button) const {
    const Rect& rect = m_buttons.at(button).rect;
    return getPosition() + Point{rect.x + rect.width / 2, rect.y + rect.height / 2} * getScaleX();
}

void DialogCard::draw() {
    const Size view = View::getInstance().getSize();
    const float scale = getScaleX();
    // The whole view expressed in the card's own units: at position 480 and scale 1.5 the
    // rectangle starts at -320 and is 1280 wide.
    draw::filledRect({-getPosition().x / scale, -getPosition().y / scale, view.width / scale, view.height / scale},
                     {0, 0, 0, 0.6F});
}

}  // namespace engine
