/*
 * Shows won free spins or a won scatter game: the scatter icons first, then a particle text
 * chained to them, with one sound at the start. The children are added in the constructor, so no
 * copy of the info is kept for later.
 */
#include "modules/in_game/timeline/WinFreeSpinATL.h"

#include "modules/in_game/timeline/FeatureWinATL.h"
#include "modules/sound/SoundMgr.h"

WinFreeSpinATL* WinFreeSpinATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new WinFreeSpinATL(info, name) : nullptr;
}

WinFreeSpinATL::WinFreeSpinATL(const INFO_tag& info, const std::string& name) : TimeLine(name) {
    FeatureIconsATL::INFO_tag icons{info.reel, info.themeId,    info.resId, GameDefine::ICON_SCATTER,
                                    {},        info.effectLayer};
    // Fills the cells before FeatureIconsATL is built from the struct.
    info.layout.collectIconsById(icons.cells, icons.iconId);
    auto* scatters = new FeatureIconsATL(icons, "WinFreeSpinATL:scatterIcon");
    addSubTimeLine(scatters);
    addSubTimeLine(
        new FeatureTextATL({"particles/free_spin.png", 700, info.particleLayer, info.scene}, "WinFreeSpinATL"),
        scatters);
}

void WinFreeSpinATL::onStart() { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_PVE_PRIMING_SPECIAL_STYLE); }

WinScatterGameATL* WinScatterGameATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new WinScatterGameATL(info, name) : nullptr;
}
