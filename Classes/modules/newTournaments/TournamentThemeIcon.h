#pragma once

#include "custom_controls/TemplateCell.h"
#include "ui/controls/Button.h"

// A theme of a tournament, to be played by a tap.
class TournamentThemeIcon : public TemplateCell<TournamentThemeIcon, Button> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;

    void setIconData(int themeId);
    void updateRoleLeave();  // whether it is unlocked

    int getThemeId() const { return m_themeId; }
    bool isUnlocked() const { return m_isUnlocked; }
    bool canBePlayed() const { return m_themeId > 0 && m_isUnlocked; }
    // Out of the room that the player is in, and into this one. Nothing happens when he can't leave now.
    void switchToTheme() const;

  private:
    IWindow* m_PicLock = nullptr;
    int m_themeId = 0;
    bool m_isUnlocked = false;
};
