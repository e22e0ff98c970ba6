/*
 * Lays a long text out as a row of labels and shifts the row to scroll it. updateUi clones the
 * template label as often as the text needs and places the clones side by side. The setters only
 * store their value unless updateNow is set, so a caller can change text and position and lay out
 * once.
 */
#include "modules/system_notice/Marquee.h"

#include <utility>

#include "ui/registerWindow.h"
#include "utils/StringUtil.h"

static const bool registered =
    registerWindow<Marquee, PanelParser>("Marquee") && registerWindow<MarqueeLabel, LabelParser>("MarqueeLabel");

bool Marquee::postAttachedFromXml() {
    MarqueeLabel* label = nullptr;
    if (!bind(label, "m_TemplateLabel")) return false;
    // Taken out without being deleted, as m_TemplateLabel owns it from here.
    removeChild(label, false);
    m_TemplateLabel.reset(label);
    return true;
}

void Marquee::setText(const std::string& text, bool updateNow) {
    if (text == m_text) return;
    m_text = text;
    m_hasTextChanged = true;
    if (updateNow) updateUi();
}

void Marquee::setTextScrollPosX(float position, bool updateNow) {
    m_scrollPosition = position;
    if (updateNow) updateUi();
}

void Marquee::updateUi() {
    if (!m_TemplateLabel) return;
    if (std::exchange(m_hasTextChanged, false)) fillLabels();
    // With the template at x 10 and a scroll position of 30, the first label stands at -20.
    Point place = m_TemplateLabel->getPosition() - Point{m_scrollPosition, 0};
    for (MarqueeLabel* label : m_labels) {
        label->setPosition(place);
        place.x += label->getSize().width;
    }
}

void Marquee::fillLabels() {
    constexpr int LEAST_CHARACTERS = 30, MOST_CHARACTERS = 50;
    constexpr unsigned IDEOGRAPHIC_SPACE = 0x3000;
    std::vector<std::string> pieces;
    StringUtil::splitUTFStr(pieces, m_text, LEAST_CHARACTERS, MOST_CHARACTERS, {' ', ',', '.', IDEOGRAPHIC_SPACE});
    for (; m_labels.size() > pieces.size(); m_labels.pop_back()) removeChild(m_labels.back(), true);
    while (m_labels.size() < pieces.size()) addChild(m_labels.emplace_back(m_TemplateLabel->clone()));
    m_textLength = 0;
    for (size_t i = 0; i < pieces.size(); ++i) {
        m_labels[i]->setText(pieces[i]);
        // The widths place the next label and add up to m_textLength, so each label has to be as
        // wide as its text.
        m_labels[i]->setSize(m_labels[i]->getTextSize());
        m_textLength += m_labels[i]->getSize().width;
    }
}
