#pragma once

#include <array>
#include <vector>

#include "messages/RoleMessages.h"
#include "modules/msg_box/MsgBoxBase.h"

class HBox;
class LevelUpReawardCard;
class Picture;

// What the two boxes of a new level share: the row of reward cards, and a theme's picture.
class LevelRewardBox : public MsgBoxBase {
  public:
    using RewardItems = std::vector<MsgLevelupRewardInfo::LEVELUP_REWARD_ITEM_INFO_tag>;

    void setAward(int64_t reward1, int64_t reward2, int64_t reward3, const RewardItems& items);

    bool postAttachedFromXml() override;

  protected:
    explicit LevelRewardBox(std::string layoutFile) : MsgBoxBase(std::move(layoutFile), TYPE_LEVEL_UP) {}

    static void showTheme(Picture* picture, int themeId);

  private:
    HBox* m_PosHBox = nullptr;
    std::array<LevelUpReawardCard*, 4> m_cards{};
};
