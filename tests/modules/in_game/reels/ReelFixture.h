/*
 * Builds five reel columns from a small layout, so that tests can roll them without loading a game
 * room. The columns stand side by side, 110 apart and 50 from the top, and are loaded into the
 * fixture's screen, with plain pointers to them in a list. Tests put a known grid in and compare
 * it with the one read back from the columns.
 */
#pragma once

#include <string>
#include <vector>

#include "modules/in_game/reels/NReel.h"
#include "modules/in_game/reels/NRollingATL.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "tests/support/UiFixture.h"
#include "ui/UiParser.h"

// Five columns without a room around them.
class ReelFixture : public UiFixture {
  public:
    static constexpr float ICON_HEIGHT = 100;

    explicit ReelFixture(int width = 320, int height = 180) : UiFixture(width, height) {
        for (int i = 0; i < GameDefine::COLUMNS; ++i) {
            auto* column = dynamic_cast<PanelRoller*>(UiParser::getInstance()->loadFromXml(
                R"(<PanelRoller width="110" height="300"><Panel id="m_PanelEffects"/>
                   <Picture id="m_Picture1" x="5" y="0" width="100" height="100"/>
                   <Picture id="m_Picture2"/><Picture id="m_Picture3"/></PanelRoller>)",
                screen.get()));
            column->setPosition(static_cast<float>(i * 110), 50);
            column->setRollerIndex(i);
            columns.push_back(column);
        }
    }

    // A grid with an icon of its own in every cell.
    static IconLayout makeResult() {
        IconLayout layout;
        for (int row = 0; row < layout.getRow(); ++row) {
            for (int column = 0; column < layout.getColumn(); ++column) {
                // Ids stay within 1 to 10, so no cell is the wild, 11; the bottom row repeats the
                // top one, as (2, 4) gives 1 + 14 % 10 = 5.
                layout.setIcon(row, column, {1 + (row * 5 + column) % 10, 0});
            }
        }
        return layout;
    }
    IconLayout getShown() const {
        IconLayout layout;
        for (int row = 0; row < layout.getRow(); ++row) {
            for (int column = 0; column < layout.getColumn(); ++column) {
                layout.setIcon(row, column, {columns[column]->getRollIconFromRowIndex(row)->getIconId(), 0});
            }
        }
        return layout;
    }

    std::vector<PanelRoller*> columns;
};
