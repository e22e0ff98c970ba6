#pragma once

#include <cstdint>
#include <string>

#include "engine/graphics/Texture.h"
#include "ui/IWindow.h"

class ColorStyle;

// A text, made smaller when it does not fit its window.
class Label : public IWindow {
  public:
    enum LABEL_STATE : uint32_t {
        LABEL_STATE_LEFT = 1,
        LABEL_STATE_CENTER = 2,
        LABEL_STATE_RIGHT = 4,
        LABEL_STATE_TOP = 8,  // lines at the top of the text's own picture
        LABEL_STATE_MIDDLE = 16,
        LABEL_STATE_BOTTOM = 32,
        LABEL_STATE_WORD_WRAP = 64,
        LABEL_STATE_BOLD = 128,
        LABEL_STATE_ITALIC = 256,
        LABEL_STATE_INVALIDATE = 512,  // the text has to be drawn anew
        LABEL_STATE_UNDERLINE = 1024,
        LABEL_STATE_DEFAULT = LABEL_STATE_LEFT | LABEL_STATE_MIDDLE,
    };

    explicit Label(IWindow* parent = nullptr);

    virtual bool setFontName(const std::string& name);
    virtual const std::string& getFontName() const { return m_fontName; }
    virtual bool setText(const std::string& text);
    virtual void setInt(int value);
    virtual void setInt64(int64_t value);
    virtual const std::string& getText() const { return m_text; }
    // Alignment, wrapping and font bits take effect with the next text, so set them before it.
    virtual bool setLabelState(uint32_t bits, bool on);
    virtual bool checkLabelState(uint32_t bits) const { return (m_labelState & bits) == bits; }
    virtual void renderBg(const Point& origin, int state);
    virtual void renderText(const Point& origin, int state);
    virtual void updateText();
    void render(const Point& origin, int state) override;

    void setFontSize(float size);
    float getFontSize() const { return m_fontSize; }
    bool setColorStyle(const std::string& id);
    bool setColorStyle(ColorStyle* style);
    ColorStyle* getColorStyle() const { return m_colorStyle; }
    uint32_t getLabelState() const { return m_labelState; }
    void resetLabelState(uint32_t state) { m_labelState = state; }
    Size getTextSize();  // draws the text anew

  protected:
    // Buttons and their content move by this while the finger is on them.
    Point getPressOffset() const;

  private:
    std::string m_text;
    std::string m_fontName = "Arial";
    engine::RefPtr<engine::Texture> m_texture;
    float m_fontSize = 12;
    ColorStyle* m_colorStyle;
    uint32_t m_labelState = LABEL_STATE_DEFAULT;
};
