/*
 * Counts the points in the chest and shows the heap of coins that matches them.
 */
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"

#include <algorithm>

#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<VikingTreasureChests, PictureParser>("VikingTreasureChests");

bool VikingTreasureChests::postAttachedFromXml() {
    bindRow(this, m_PicBoxCoins, "m_PicBoxCoins#0");
    bindRow(this, m_PicPoint, "m_PicPoint#0");
    resetChests();
    return true;
}

void VikingTreasureChests::updateView(int points) {
    m_points += points;
    // 250 points show heap 2, and 900 are held at the last, heap 4. A negative total gives -1,
    // which matches no picture and hides them all.
    const int heap = m_points < 0 ? -1 : std::min(m_points / POINTS_OF_A_HEAP, HEAPS - 1);
    for (int i = 0; i < HEAPS; ++i) m_PicBoxCoins[i]->setVisible(i == heap);
}

void VikingTreasureChests::resetChests() {
    m_points = 0;
    updateView(0);
}

// Adds 400 to what is there, which reaches the last heap from zero or above.
void VikingTreasureChests::filledChests() { updateView((HEAPS - 1) * POINTS_OF_A_HEAP); }

TimeLine* VikingTreasureChests::createChestsGoldLight() {
    return createClipATL(
        "VikingBoxFrontLightMc",
        {.file = "theme43/movie_clips/choose_bonus_07.xml", .window = this, .offset = {0, 100}, .additive = true});
}
