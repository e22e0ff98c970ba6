#pragma once

#include <string>

class IWindow;
class TimeLine;

// Shows the bet multiple of a free spin.
class VikingFreespinBetFireATL {
  public:
    struct INFO_tag {
        IWindow* panel = nullptr;
        IWindow* label = nullptr;
        int multiple = 0;
        int colourSet = 0;
        int colourIndex = 0;
    };

    // Null: nothing is shown.
    static TimeLine* createATL(const INFO_tag&, const std::string& /*name*/) { return nullptr; }
};
