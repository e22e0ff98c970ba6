#pragma once

#include <memory>

#include "modules/msg_box/level_up/LevelRewardBox.h"
#include "ui/controls/Picture.h"

// A new level, what it brings, and how far it is to the next theme.
class MsgBoxLevelUp : public LevelRewardBox {
  public:
    MsgBoxLevelUp() : LevelRewardBox("ui/huds/1280x720/MsgBoxLevelUp.xml") {}
    static MsgBoxLevelUp* getInstance();

    void setupUi(int64_t reward1, int64_t reward2, int64_t reward3, const RewardItems& items);

    void terminate() override;
    bool postAttachedFromXml() override;

  private:
    void showLevelLine(int level, int unlockLevel);
    void addLevelNode(float x, int level);

    Label* m_LbCurLv = nullptr;
    Panel* m_PanelLvLine = nullptr;
    Label* m_LbFirstNodeLv = nullptr;
    Panel* m_PanelRule = nullptr;
    Picture* m_PicTheme = nullptr;
    Label* m_LbUnlockLv = nullptr;
    std::unique_ptr<Picture> m_PicLvNode;  // what the nodes look like
    float m_nodeLabelY = 0;
};
