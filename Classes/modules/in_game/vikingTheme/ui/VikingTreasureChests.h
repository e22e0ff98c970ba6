#pragma once

#include <array>

#include "ui/controls/Picture.h"

class TimeLine;

// The chest that the wilds' coins fly into. Its heap grows with every hundred points.
class VikingTreasureChests : public Picture {
  public:
    using Picture::Picture;
    bool postAttachedFromXml() override;

    void updateView(int points);  // so many more
    void resetChests();
    void filledChests();
    int getPoints() const { return m_points; }
    Point getScreenCenterPosition() const { return getScreenPositionCenter(); }
    TimeLine* createChestsGoldLight();

  private:
    static constexpr int HEAPS = 5;
    static constexpr int POINTS_OF_A_HEAP = 100;

    std::array<Picture*, HEAPS> m_PicBoxCoins{};
    std::array<Picture*, HEAPS> m_PicPoint{};
    int m_points = 0;
};
