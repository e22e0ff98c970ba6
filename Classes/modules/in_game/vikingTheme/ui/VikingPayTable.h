/*
 * Declares the pay table as a carousel whose contents depend on the bet. It reads that bet through
 * a reference to the spin bar, so the bar has to live longer.
 */
#pragma once

#include <array>

#include "custom_controls/PanelCarousel.h"
#include "modules/in_game/vikingTheme/VikingGameDefine.h"

class Label;
class PanelVikingSpinBar;
class Picture;

// Five pages of rules, with the pays for the bet on the spin bar.
class VikingPayTable : public PanelCarousel {
  public:
    // The order of the rows: entry i belongs to m_PicIcon[i] and m_LbDes[i]. The length sizes both
    // arrays, so another name needs another row in the layout.
    static constexpr std::array<const char*, 8> PAY_ICON_NAME{
        VikingGameDefine::ICON_M1, VikingGameDefine::ICON_M2, VikingGameDefine::ICON_M3, VikingGameDefine::ICON_F4,
        VikingGameDefine::ICON_F5, VikingGameDefine::ICON_F6, VikingGameDefine::ICON_F7, VikingGameDefine::ICON_F8};

    explicit VikingPayTable(const PanelVikingSpinBar& spinBar) : m_spinBar(spinBar) {}
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show() override;
    void close() override;
    void reset() { turnToPage(0); }
    void updateIconPaysInfo();
    void updateFreeSpinRule();

  private:
    // Sizes the three label arrays and limits the loop in updateFreeSpinRule().
    static constexpr size_t SCHEMES = 3;

    const PanelVikingSpinBar& m_spinBar;  // its owner
    std::array<Picture*, PAY_ICON_NAME.size()> m_PicIcon{};
    std::array<Label*, PAY_ICON_NAME.size()> m_LbDes{};
    Label* m_LbBonusDec = nullptr;
    Label* m_LbIconPayDes = nullptr;
    std::array<Label*, SCHEMES> m_LbLowBetMultiple{};
    std::array<Label*, SCHEMES> m_LbHighBetMultiple{};
    std::array<Label*, SCHEMES> m_LbSpinTime{};
    Label* m_LbFreeSpinDes = nullptr;
};
