#pragma once

#include <string>
#include <vector>

#include "modules/in_game/reels/IRoller.h"
#include "modules/in_game/vikingTheme/reels/VikingBigIcon.h"
#include "modules/in_game/vikingTheme/VikingGameDefine.h"

class VikingRollIcon : public IRollerIcon {
  public:
    using IRollerIcon::IRollerIcon;
};

// A column of the Viking reels: the server's strip, with the last result written into it, and one big icon.
class PanelVikingRoller : public IRoller {
  public:
    using IconCodes = VikingGameDefine::IconCodes;
    static constexpr float ROLING_BACK_OFFSET = 20;

    using IRoller::getIconPieceName;
    using IRoller::IRoller;
    bool postAttachedFromXml() override;
    void setIconsOffset(float offset) override;
    void resetRoller() override;
    std::string getIconPieceName(const std::string& code) override;

    void initIcons(int themeId, int iconWindows, const IconCodes& templateStrip, const std::string& replacementIcon,
                   int columnIndex);
    void updateIcons(const std::string& code) { m_replacementIcon = code; }  // from the next result on
    bool setResultIcon(int stripIndex, const IconCodes& icons);
    void replaceRollerIconFromIndex(const std::vector<int>& indices, const std::string& code);
    static void filterIconIndexFromName(const std::string& code, const IconCodes& strip, std::vector<int>& indices);
    void calculateRollerIconTargetPosY(const IconCodes& strip);
    IRollerIcon* findRollIconFromIndex(int stripIndex) const;  // null while it is in no window
    const IconCodes& getStrip() const { return m_strip; }
    IconCodes getShownIcons() const;  // of the rows, from the top

    VikingBigIcon* getBigIcon() const { return m_bigIcon.get(); }
    void changeBigIcon(int firstRow, const std::string& code, int rows);
    void moveBigIcon();
    bool setBigIconClipRect(float dt) { return m_bigIcon && m_bigIcon->setBigIconClipRect(dt); }
    void removePreludeMcParticle();
    void playBigIconAct(int movement, bool loop);
    void playFireParticle(int rows);
    void playBottomFireParticle(int rows);
    void removeFireParticle();

  private:
    Size getStripIconSize(const std::string& code);
    void hideBigIcon();

    IconCodes m_templateStrip;
    IconCodes m_strip;
    std::string m_replacementIcon;
    std::vector<int> m_placeholders;   // where the template has ICON_AN
    LivePtr<VikingBigIcon> m_bigIcon;  // a win lifts it onto another layer
    int m_bigIconIndex = 0;            // the first strip icon that it covers
};
