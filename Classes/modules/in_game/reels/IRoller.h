#pragma once

#include <map>
#include <string>
#include <vector>

#include "modules/in_game/reels/IRollerIcon.h"

// A reel column of a special theme: a strip of named icons that scrolls by a continuous offset. The theme's own column
// fills the strip and makes the windows.
class IRoller : public Panel {
  public:
    using Panel::Panel;

    // Shows the strip scrolled down by that much; it starts again after its length.
    virtual void setIconsOffset(float offset) = 0;
    // Empties the column for a new strip.
    virtual void resetRoller() = 0;
    virtual void getIconSize(const std::string& name, Size& size);  // zero for an unknown one
    virtual void getIconSize(Size& size, int windowIndex);
    virtual std::string getIconPieceName(const std::string& /*name*/) { return {}; }
    virtual std::string getIconPieceName(int /*iconId*/) { return {}; }

    float getIconsOffset() const { return m_offset; }
    Point getIconScreenPosition(int row) const;  // the column's own outside its windows
    Point getIconScreenCenterPosition(int row) const;
    Point calculateIconScreenGenterPosition(int row) const;  // of any row
    void setIconVisable(int row, bool visible);

    // The strip icon that is at the top after so many more.
    int getShowTargetIconIndex(int steps) const;
    // The next offset that puts a strip icon at the top, and whole turns more.
    float getTargetIconOffset(int index, float turns) const;

  protected:
    struct ICON_INFO_tag {
        std::string name;
        int value = 0;
        IRollerIcon* window = nullptr;
    };
    // A strip icon that a result has replaced.
    struct BE_REPLACE_ICON_INFO_tag {
        std::string name;
        int index = 0;
        int iconId = 0;
    };

    bool hasWindow(int index) const { return index >= 0 && index < static_cast<int>(m_icons.size()); }

    std::vector<ICON_INFO_tag> m_icons;  // from top to bottom, one more than the visible rows
    float m_offset = 0;
    int m_currentIndex = 0;  // the strip icon in the first window
    int m_stripCount = 0;
    int m_rollerIndex = 0;
    std::vector<float> m_iconOffsets;  // of each strip icon, and the strip's length
    float m_stripLength = 0;
    Point m_firstIconPosition;
    Size m_iconSize;
    Picture::SCALE_MODE m_scaleMode = Picture::SCALE_MODE_NO_SCALE;
    std::map<std::string, Size> m_iconSizes;
    std::map<int, BE_REPLACE_ICON_INFO_tag> m_replacedIcons;  // by strip index
    int m_themeId = 0;
    int m_resId = 0;
};
