/*
 * Sets a text in about the narrowest width that needs no more height than the full width does, and
 * centres the label in the room it had in the layout.
 */
#include "modules/msg_box/WrappedText.h"

#include <algorithm>
#include <cmath>

#include "ui/controls/Label.h"

void WrappedText::attach(Label* label) {
    m_label = label;
    if (!label) return;
    m_room = {label->getPosition().x, label->getPosition().y, label->getSize().width, label->getSize().height};
}

float WrappedText::measure(float width) {
    m_label->setSize(width, m_room.height);
    return m_label->getTextSize().height;
}

void WrappedText::set(const std::string& text) {
    constexpr float NEAR_ENOUGH = 24;
    if (!m_label) return;
    m_label->setText(text);
    m_textHeight = measure(m_room.width);
    float enough = m_room.width;
    const bool hasOneLine = m_textHeight < 2 * m_label->getFontSize();
    // Halves the range between a width that fits and one taken as too narrow. From 400 the first
    // try is 2 * round(600 / 4) = 300; if the text gets taller there, 350 is next.
    for (float tooLittle = enough / 2; !hasOneLine && enough - tooLittle > NEAR_ENOUGH;) {
        const float width = 2 * std::round((enough + tooLittle) / 4);
        (measure(width) > m_textHeight ? tooLittle : enough) = width;
    }
    // The last width tried may have been too narrow, so the one that fits is set again.
    measure(enough);
    m_label->setPosition(m_room.x + (m_room.width - enough) / 2, m_room.y);
}

float WrappedText::setAndFit(const std::string& text) {
    constexpr float MOST_HEIGHT = 380;  // a longer text shrinks
    if (!m_label) return 0;
    set(text);
    // Rounded up to an even number, 61 to 62. std::clamp requires that the layout's height is not
    // above MOST_HEIGHT.
    const float height = std::clamp(2 * std::ceil(m_textHeight / 2), m_room.height, MOST_HEIGHT);
    m_label->setSize(m_label->getSize().width, height);
    return height - m_room.height;
}
