#pragma once

#include <memory>
#include <string>
#include <vector>

#include "custom_controls/ClipPanel.h"
#include "custom_controls/TemplateCell.h"
#include "ui/controls/Label.h"

class MarqueeLabel : public TemplateCell<MarqueeLabel, Label> {
  public:
    using TemplateCell::TemplateCell;
};

// One line of any length, of which it shows what lies inside itself. The line is made of several labels, because a
// label's picture can be only so wide.
class Marquee : public ClipPanel {
  public:
    using ClipPanel::ClipPanel;

    void setText(const std::string& text, bool updateNow);
    const std::string& getText() const { return m_text; }
    float getTextLength() const { return m_textLength; }
    void setTextScrollPosX(float position, bool updateNow);  // how far it stands left of its place in the layout
    float getTextScrollPosX() const { return m_scrollPosition; }
    void updateUi();

    bool postAttachedFromXml() override;

  private:
    void fillLabels();

    std::unique_ptr<MarqueeLabel> m_TemplateLabel;
    std::vector<MarqueeLabel*> m_labels;
    std::string m_text;
    float m_textLength = 0;
    float m_scrollPosition = 0;
    bool m_hasTextChanged = false;
};
