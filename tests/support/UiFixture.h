#pragma once

#include <memory>
#include <string>

#include "tests/support/GraphicsFixture.h"
#include "ui/IScreen.h"
#include "ui/UiSystem.h"

// An empty screen, over the resources that ship with the game. Points are design units from the top left.
class UiFixture : public GraphicsFixture {
  public:
    explicit UiFixture(int width = 1280, int height = 720);
    ~UiFixture() override;

    // One frame: what happens in that time, then what it looks like.
    static void step(float dt = 1.0f / 60) { UiSystem::getInstance()->systemUpdate(dt); }
    static engine::Image draw();

    static void touchBegin(const Point& point);
    static void touchMove(const Point& point);
    static void touchEnd(const Point& point);
    static void touchCancelled(const Point& point);
    static void tap(const Point& point);

    // The color at a design point of a drawn picture.
    static void expectColorAt(const engine::Image& image, const Point& point, const Color3B& expected,
                              int tolerance = 3);

    struct Screen : IScreen {
        bool initialize() override { return true; }
        void terminate() override {}
    };
    std::unique_ptr<Screen> screen;  // owns its windows
};
