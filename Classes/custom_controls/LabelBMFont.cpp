/*
 * Draws a label's text through the engine's bitmap label. A new font or colour marks the label as
 * invalid, updateText() builds a fresh engine label from the current values, and renderText()
 * aligns and draws it between the batches of UiRenderer.
 */
#include "custom_controls/LabelBMFont.h"

#include <algorithm>

#include "engine/base/ColorByte.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"

static const bool registered = registerWindow<LabelBMFont, LabelParser>("LabelBMFont");

bool LabelBMFont::setFontName(const std::string& name) {
    if (name == m_fontName) return false;
    m_fontName = name;
    setLabelState(LABEL_STATE_INVALIDATE, true);
    return true;
}

void LabelBMFont::setColor(const Color4F& color) {
    if (color == m_color) return;
    m_color = color;
    setLabelState(LABEL_STATE_INVALIDATE, true);
}

void LabelBMFont::updateText() {
    const auto align = checkLabelState(LABEL_STATE_RIGHT)    ? engine::TextAlign::Right
                       : checkLabelState(LABEL_STATE_CENTER) ? engine::TextAlign::Center
                                                             : engine::TextAlign::Left;
    const float maxWidth = checkLabelState(LABEL_STATE_WORD_WRAP) ? getSize().width : 0;
    m_label = engine::BitmapLabel::create(getText(), m_fontName, maxWidth, align);
    // Without a label, renderText() draws nothing.
    if (!m_label) return;
    m_label->setAnchorPoint({0, 0});
    m_label->setColor({engine::toByte(m_color.r), engine::toByte(m_color.g), engine::toByte(m_color.b)});
}

void LabelBMFont::renderText(const Point& origin, int /*state*/) {
    if (!m_label) return;
    const Size& text = m_label->getContentSize();
    // The anchor is the text's lower left corner and y runs downwards in the UI, so the height is
    // added. A text 30 high in the middle of a label 100 high ends 30 + 35 = 65 below its top.
    Point corner = origin + getPosition() + Point{0, text.height};  // its lower left one
    if (checkLabelState(LABEL_STATE_CENTER)) {
        corner.x += (getSize().width - text.width) / 2;
    } else if (checkLabelState(LABEL_STATE_RIGHT)) {
        corner.x += getSize().width - text.width;
    }
    if (checkLabelState(LABEL_STATE_MIDDLE)) {
        corner.y += (getSize().height - text.height) / 2;
    } else if (checkLabelState(LABEL_STATE_BOTTOM)) {
        corner.y += getSize().height - text.height;
    }
    auto* renderer = UiRenderer::getInstance();
    // What is batched so far has to be drawn first, or it would cover the text.
    renderer->flush();
    m_label->setPosition(CoordinateUtil::uiPosition2ScenePosition(corner));
    m_label->setOpacity(
        engine::toByte(m_color.a * std::min(renderer->getTintColor().a, 1.0f)));  // it fades with its window
    m_label->visit();
    // The engine's label may have changed the blending, so it is set again for what the UI draws
    // next.
    renderer->setBlenFun(renderer->getBlendFun());
}
