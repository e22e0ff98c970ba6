#pragma once

#include <string>

#include "engine/base/Types.h"

class Label;

// A label for texts of any length. Their lines come out about equally long, so that no word is left alone in the last.
class WrappedText {
  public:
    void attach(Label* label);  // as the layout has it: that is the most room a text gets
    void set(const std::string& text);
    // The label becomes as high as its text, within reason. Answers by how much that is more than the layout gave it.
    float setAndFit(const std::string& text);

  private:
    float measure(float width);

    Label* m_label = nullptr;
    Rect m_room;
    float m_textHeight = 0;
};
