#pragma once

#include "modules/in_game/reels/GameReel.h"
#include "modules/in_game/vikingTheme/reels/VikingRollingATL.h"

// The five columns of the Viking room.
class VikingReel : public GameReel {
  public:
    using GameReel::GameReel;

    void initIcons(int themeId, const VikingGameDefine::IconsByColumn& templates,
                   const VikingGameDefine::IconCodes& replacements);
    VikingRollingATL* createRollingATL(const VikingRollingATL::PRE_SPIN_INFO_tag& preSpin);
    void settle();  // after a spin without a result: each column rests on its nearest icon

    const std::vector<IRoller*>& getColumns() const { return m_columns; }
    void getIconSize(Size& size, int column, int row) const;
    void getIconPieceName(std::string& name, int column, const std::string& code) const;
};

// Null outside the reels, and for a column that the layout lacks.
PanelVikingRoller* getVikingColumn(const std::vector<IRoller*>& columns, int index);
