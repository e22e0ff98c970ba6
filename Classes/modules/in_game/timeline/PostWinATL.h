#pragma once

#include "modules/in_game/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// Shows the winning lines one after the other, until the next spin.
class PostWinATL : public TimeLine {
  public:
    struct INFO_tag {
        IconLayout::IconLines winIconLines;
        std::vector<int> winLines;  // line indexes, in the same order
        IWindow* outlineLayer = nullptr;
        Reel* reel = nullptr;
        int maxLines = 0;
        int plainIconId = 0;  // gets no frame; 0: all do
    };

    static PostWinATL* createPostWinATL(const INFO_tag& info, const std::string& name);  // null without lines
    PostWinATL(const INFO_tag& info, const std::string& name);
};
