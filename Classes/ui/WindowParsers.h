/*
 * Pairs the class names used in layouts with the controls they stand for. A parser makes its
 * control in createWindow and fills it in parseWindow, and the parsers derive from one another so
 * that attributes shared by several controls are read in one place. A parser that doesn't override
 * parseWindow reads just what its base reads.
 */
#pragma once

#include "ui/controls/EditBox.h"
#include "ui/controls/Picture.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/controls/TabBar.h"
#include "ui/controls/ToggleButton.h"
#include "ui/IWindowParser.h"

// The parsers of the library's own controls, and the bases of those of the game's windows.

class PanelParser : public IWindowParser {
  public:
    // The name is a parameter so that a derived parser can pass its own and keep the rest.
    explicit PanelParser(const std::string& className = "Panel") : IWindowParser(className) {}
    // Returns a bare pointer to a new window that has been given its parent; the attributes come
    // later, through parseWindow.
    IWindow* createWindow(IWindow* parent) override { return new Panel(parent); }
};

class PictureParser : public IWindowParser {
  public:
    explicit PictureParser(const std::string& className = "Picture") : IWindowParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new Picture(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

class LabelParser : public IWindowParser {
  public:
    explicit LabelParser(const std::string& className = "Label") : IWindowParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new Label(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

// Has no parseWindow of its own, so LabelParser's runs. That one casts to Label, which means that
// a Button must be a Label for its layout to be accepted.
class ButtonParser : public LabelParser {
  public:
    explicit ButtonParser(const std::string& className = "Button") : LabelParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new Button(parent); }
};

// Relies on LabelParser in the same way: the edit box is read as a Label and has no attributes of
// its own here.
class EditBoxParser : public LabelParser {
  public:
    explicit EditBoxParser(const std::string& className = "EditBox") : LabelParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new EditBox(parent); }
};

class ProgressBarHParser : public IWindowParser {
  public:
    explicit ProgressBarHParser(const std::string& className = "ProgressBarH") : IWindowParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new ProgressBarH(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

class ScrollContainerParser : public IWindowParser {
  public:
    explicit ScrollContainerParser(const std::string& className = "ScrollContainer") : IWindowParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new ScrollContainer(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

// Its parseWindow calls ButtonParser's, which is the inherited LabelParser one, so a tab button
// takes the label attributes as well as its own.
class TabButtonParser : public ButtonParser {
  public:
    explicit TabButtonParser(const std::string& className = "TabButton") : ButtonParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new TabButton(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

// The panels that a tab bar shows stand before it in the layout.
class TabBarParser : public IWindowParser {
  public:
    // Upper limit for the page count that parseWindow accepts from the layout.
    static constexpr int MAX_TABS = 100;

    explicit TabBarParser(const std::string& className = "TabBar") : IWindowParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new TabBar(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};

// Builds on LabelParser directly, not on ButtonParser, so anything added to ButtonParser later
// won't reach toggle buttons.
class ToggleButtonParser : public LabelParser {
  public:
    explicit ToggleButtonParser(const std::string& className = "ToggleButton") : LabelParser(className) {}
    IWindow* createWindow(IWindow* parent) override { return new ToggleButton(parent); }
    bool parseWindow(const engine::XmlElement& element, IWindow* window) override;
};
