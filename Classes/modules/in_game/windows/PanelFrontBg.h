#pragma once

#include "ui/IWindow.h"

class Picture;

// A theme's foreground: the frame around the reels and the bars between them.
class PanelFrontBg : public Panel {
  public:
    static constexpr int SPLITTERS = 4;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    Panel* getParticleTrack() const { return m_PanelParticleTrack; }
    bool replaceParticleTrack(Panel* panel);  // the former one is destroyed
    Picture* getSplitter(int index) const;
    void collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper) const;  // their ends, on the screen

  private:
    Panel* m_PanelParticleTrack = nullptr;
    Picture* m_PicSpliter[SPLITTERS] = {};
};
