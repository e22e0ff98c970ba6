/*
 * Plays the celebration of a won bonus or meta game as a chain of child timelines: the winning
 * icons, then the text if there is one, and the normal win sound. The children are built when the
 * timeline starts, not in the constructor, so a derived class can first change the icon and
 * replace the text. WinMetaGameATL does both and reuses the rest.
 */
#include "modules/in_game/timeline/WinBonusATL.h"

#include "modules/in_game/timeline/FeatureWinATL.h"
#include "modules/sound/SoundMgr.h"

namespace {

constexpr int ICON_META_GAME = 15;

// A cell may lie on several lines.
IconLayout::IconDetails collectCells(const IconLayout::IconLines& lines) {
    IconLayout::IconDetails cells;
    for (const auto& line : lines) {
        for (const auto& cell : line) {
            // The check against the cells kept so far lets a shared cell in once: two lines that
            // cross in row 1, column 2 give one entry.
            if (!IconLayout::isInWinIconLine({cells}, cell.row, cell.column)) cells.push_back(cell);
        }
    }
    return cells;
}

// Only a sound.
class NormalWinSoundATL : public TimeLine {
  public:
    NormalWinSoundATL() : TimeLine("WinBosusATL:normalWinSoundATL") {}

  protected:
    void onStart() override { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_NORMAL_WIN); }
};

}  // namespace

WinBonusATL* WinBonusATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new WinBonusATL(info, name) : nullptr;
}

WinBonusATL::WinBonusATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}

void WinBonusATL::createSubTimeLines() {
    if (m_featureIcon != ICON_META_GAME) {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_PVE_PRIMING_SPECIAL_STYLE);
    }
    auto* icons = new FeatureIconsATL(
        {m_info.reel, m_info.themeId, m_info.resId, m_featureIcon, collectCells(m_info.winIconLines), m_info.mask},
        "WinBosusATL:iconATL");
    addSubTimeLine(icons);
    auto* text = createTextATL();
    if (text) addSubTimeLine(text, icons);
    addSubTimeLine(new NormalWinSoundATL, text);
}

TimeLine* WinBonusATL::createTextATL() {
    return new FeatureTextATL({"particles/bonus_game.png", 900, m_info.particleLayer, m_info.scene},
                              "WinBonusATL:TextATL");
}

WinMetaGameATL* WinMetaGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new WinMetaGameATL(info, name) : nullptr;
}

WinMetaGameATL::WinMetaGameATL(const INFO_tag& info, const std::string& name) : WinBonusATL(info, name) {
    // Set after the base constructor has run, which is early enough: createSubTimeLines reads it
    // only when the timeline starts.
    m_featureIcon = ICON_META_GAME;
}
