#include "ui/controls/Label.h"

#include <algorithm>

#include "engine/text/TextTexture.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

using engine::TextAlign;
using engine::TextVerticalAlign;

Label::Label(IWindow* parent) : IWindow(parent), m_colorStyle(UiResMgr::getInstance()->findColorStyle("null")) {}

bool Label::setFontName(const std::string& name) {
    if (name == m_fontName) return false;
    m_fontName = name;
    m_labelState |= LABEL_STATE_INVALIDATE;
    return true;
}

void Label::setFontSize(float size) {
    if (size == m_fontSize) return;
    m_fontSize = size;
    m_labelState |= LABEL_STATE_INVALIDATE;
}

bool Label::setText(const std::string& text) {
    if (text == m_text) return false;
    m_text = text;
    m_labelState |= LABEL_STATE_INVALIDATE;
    return true;
}

void Label::setInt(int value) { setText(std::to_string(value)); }
void Label::setInt64(int64_t value) { setText(std::to_string(value)); }

bool Label::setLabelState(uint32_t bits, bool on) {
    const uint32_t state = on ? m_labelState | bits : m_labelState & ~bits;
    return std::exchange(m_labelState, state) != state;
}

bool Label::setColorStyle(const std::string& id) { return setColorStyle(UiResMgr::getInstance()->findColorStyle(id)); }

bool Label::setColorStyle(ColorStyle* style) {
    if (!style || style == m_colorStyle) return false;
    m_colorStyle = style;
    return true;
}

Size Label::getTextSize() {
    updateText();
    return m_texture ? m_texture->getSize() : Size{};
}

void Label::updateText() {
    m_texture = nullptr;
    if (m_text.find_first_not_of(" \t\r\n\v\f") == std::string::npos) return;
    engine::TextStyle style;
    style.font = m_fontName;
    style.size = m_fontSize;
    style.boxWidth = m_labelState & LABEL_STATE_WORD_WRAP ? getSize().width : 0;
    style.align = m_labelState & LABEL_STATE_RIGHT    ? TextAlign::Right
                  : m_labelState & LABEL_STATE_CENTER ? TextAlign::Center
                                                      : TextAlign::Left;
    style.verticalAlign = m_labelState & LABEL_STATE_TOP ? TextVerticalAlign::Top : TextVerticalAlign::Center;
    style.bold = m_labelState & LABEL_STATE_BOLD;
    style.italic = m_labelState & LABEL_STATE_ITALIC;
    style.underline = m_labelState & LABEL_STATE_UNDERLINE;
    m_texture = engine::createTextTexture(m_text, style);
}

void Label::render(const Point& origin, int state) {
    renderBg(origin, state);
    if (m_labelState & LABEL_STATE_INVALIDATE) {
        updateText();
        m_labelState &= ~LABEL_STATE_INVALIDATE;
    }
    renderText(origin, state);
}

void Label::renderBg(const Point& origin, int state) { IWindow::render(origin, state); }

void Label::renderText(const Point& origin, int state) {
    if (m_text.empty() || !m_texture) return;
    const Size& window = getSize();
    Size text = m_texture->getSize();
    // Too large a text shrinks, and keeps its side.
    if (text.width > window.width || text.height > window.height) {
        const float factor = std::min(window.width / text.width, window.height / text.height);
        text = {text.width * factor, text.height * factor};
    }
    Point corner = origin + getPosition();
    if (m_labelState & LABEL_STATE_CENTER) {
        corner.x += (window.width - text.width) / 2;
    } else if (m_labelState & LABEL_STATE_RIGHT) {
        corner.x += window.width - text.width;
    }
    if (m_labelState & LABEL_STATE_MIDDLE) {
        corner.y += (window.height - text.height) / 2;
    } else if (m_labelState & LABEL_STATE_BOTTOM) {
        corner.y += window.height - text.height;
    }

    UiSystem::getInstance()->addArea(text.width * text.height);
    auto* renderer = UiRenderer::getInstance();
    renderer->setTexture(m_texture.get());
    renderer->setColorMatrix(UiRenderer::COLOR_MATRIX_TYPE_IDENTITY);
    const Color4F tint = renderer->getTintColor();
    const Color4F& color = m_colorStyle->getColor(state);
    renderer->setTintColor({tint.r * color.r, tint.g * color.g, tint.b * color.b, tint.a * color.a});
    renderer->drawQuad({corner.x, corner.y, text.width, text.height}, {0, 0, 1, 1});
    renderer->setTintColor(tint);
}

Point Label::getPressOffset() const { return checkWindowState(WINDOW_STATE_TOUCHED) ? Point{1, 1} : Point{}; }
