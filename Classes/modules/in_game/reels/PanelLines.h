#pragma once

#include <vector>

#include "modules/in_game/GameDefine.h"
#include "ui/IWindow.h"

class Button;

class PanelLinesEvent : public IEvent {
  public:
    inline static const std::string LINE_SELECTED = "LINE_SELECTED";

    explicit PanelLinesEvent(int lineIndex) : IEvent(LINE_SELECTED), m_lineIndex(lineIndex) {}
    int getLineIndex() const { return m_lineIndex; }

  private:
    int m_lineIndex;
};

// The numbered buttons at one end of the pay lines.
class PanelLines : public Panel {
  public:
    using Panel::Panel;
    ~PanelLines() override;
    bool postAttachedFromXml() override;

    void reset(int themeId, int lineCount, bool isLeft, float scale = GameDefine::getScale());
    // The ends of the lines don't grow with a room: in an enlarged one they stop short of where its layout has them.
    void followLineEnds(bool isLeft);
    Button* getButton(int line);
    void animateButton(int line);

  private:
    void onButtonClicked(ButtonEvent& event);

    Size m_buttonSize;
    Point m_buttonPosition;
    float m_fontSize = 25;
    std::vector<Button*> m_cache;  // by line index; those that the room doesn't need have no parent
};
