#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Node.h"

// Where the engine's frames, drawing and input reach the game. Everything visible is drawn inside it.
class LayerMain : public engine::Node, public engine::InputListener {
  public:
    static engine::RefPtr<LayerMain> create();

    void update(float dt) override;
    void draw() override;

    bool touchBegan(const Point& point) override;
    void touchMoved(const Point& point) override;
    void touchEnded(const Point& point) override;
    void touchCancelled(const Point& point) override;
    void keyPressed(engine::Key key) override;
    void textInserted(const std::string& text) override;
    void deletedBackward() override;
    void keyboardWillShow(float height) override;
    void keyboardWillHide() override;

  private:
    LayerMain() = default;
    ~LayerMain() override;
    void moveScene(float y, float seconds);

    float m_keyboardOffset = 0;  // by which the scene was raised for the keyboard
};
