#pragma once

#include <functional>
#include <type_traits>
#include <vector>

#include "ui/WindowParsers.h"

// Makes windows of one class, and reads from the layout what their base's parser reads.
template <class Window, class Parser>
class ParserOf : public Parser {
  public:
    explicit ParserOf(const std::string& className) : Parser(className) {}

    IWindow* createWindow(IWindow* parent) override {
        if constexpr (std::is_constructible_v<Window, IWindow*>) {
            return new Window(parent);
        } else {
            auto* window = new Window;
            if (parent) parent->addChild(window);
            return window;
        }
    }
};

using ParserFactory = std::function<IWindowParser*()>;
std::vector<ParserFactory>& getRegisteredParsers();

// Lets layouts name a window class. One line in the source file of the class:
//
//     static const bool registered = registerWindow<PanelStarBenefit, PanelParser>("PanelStarBenefit");
//
// Several in one file are joined with &&. A parser that creates its windows itself goes without the window class:
// registerWindow<MarqueeParser>("Marquee").
template <class Window, class Parser>
bool registerWindow(const char* className) {
    static_assert(std::is_base_of_v<IWindow, Window> && std::is_base_of_v<IWindowParser, Parser>);
    getRegisteredParsers().push_back([className] { return new ParserOf<Window, Parser>(className); });
    return true;
}
template <class Parser>
bool registerWindow(const char* className) {
    getRegisteredParsers().push_back([className] { return new Parser(className); });
    return true;
}
