#pragma once

#include <string>

#include "ui/controls/Picture.h"

// An icon on a column of a special theme.
class IRollerIcon : public Picture {
  public:
    using Picture::Picture;

    void setIcon(const std::string& piece) { setPieceInfo(piece); }
    void setIconIndex(int index) { m_iconIndex = index; }  // its place on the strip
    int getIconIndex() const { return m_iconIndex; }
    void setIconId(int id) { m_iconId = id; }
    int getIconId() const { return m_iconId; }

  private:
    int m_iconIndex = 0;
    int m_iconId = 0;
};
