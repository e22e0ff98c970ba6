/*
 * A label that keeps its own font name, colour and engine label, and replaces the text building
 * and drawing of its base.
 */
#pragma once

#include <string>

#include "engine/scene/Labels.h"
#include "ui/controls/Label.h"

// A text in a bitmap font, in its natural size.
class LabelBMFont : public Label {
  public:
    inline static const std::string DEFAULT_FONT_NAME = "fonts/myriad_pro_30.fnt";

    explicit LabelBMFont(IWindow* parent = nullptr) : Label(parent) {}

    bool setFontName(const std::string& name) override;
    const std::string& getFontName() const override { return m_fontName; }
    void setColor(const Color4F& color);
    const Color4F& getColor() const { return m_color; }
    void updateText() override;
    void renderText(const Point& origin, int state) override;

  private:
    std::string m_fontName = DEFAULT_FONT_NAME;
    Color4F m_color{1, 1, 1, 1};
    // Null until updateText() has succeeded; each update replaces it, and the text stays undrawn
    // while it is null.
    engine::RefPtr<engine::BitmapLabel> m_label;
};
