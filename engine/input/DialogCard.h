#pragma once

#include <string>
#include <vector>

#include "engine/scene/Labels.h"

namespace engine {

// What a dialog looks like: a light card in the middle of a dimmed view, plainly no part of the game.
class DialogCard : public Node {
  public:
    static constexpr int NO_BUTTON = -1;

    // With a field, the text is the player's to type.
    DialogCard(const std::string& title, const std::string& text, bool hasField,
               const std::vector<std::string>& buttons);

    void showTyped(const std::string& text);
    void markButton(int marked, bool isPressed);
    // In the view's pixels.
    int findButton(const Point& point) const;
    Point getButtonCenter(int button) const;

    void draw() override;

  private:
    struct Button {
        Rect rect;
        Sprite* plate;
        SystemLabel* label;
    };

    Sprite* addPlate(const Rect& rect, float radius, const Color3B& color);
    SystemLabel* addLabel(const std::string& text, const TextStyle& style, const Point& anchor, const Point& position);
    void addField(const Rect& rect);
    void addButtons(const std::vector<std::string>& texts);

    std::vector<Button> m_buttons;
    SystemLabel* m_typed = nullptr;
    Sprite* m_caret = nullptr;
};

}  // namespace engine
