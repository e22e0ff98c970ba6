/*
 * Declares the box for a level that opened a theme, which is filled by setupUi and answers with
 * the code of the button pressed.
 */
#pragma once

#include "modules/msg_box/level_up/LevelRewardBox.h"

// A new level that has opened a theme, and the way there.
class MsgBoxLevelupAndThemeUnlock : public LevelRewardBox {
  public:
    // The level-up timeline acts on BUTTON_ENTER_NEW_GAME and ignores other codes.
    enum BUTTON_TYPE : uint32_t { BUTTON_BACK_TO_GAME = 6, BUTTON_ENTER_NEW_GAME = 7 };

    MsgBoxLevelupAndThemeUnlock() : LevelRewardBox("ui/huds/1280x720/MsgBoxLevelupAndThemeUnlock.xml") {}
    static MsgBoxLevelupAndThemeUnlock* getInstance();

    // canEnter decides whether the enter button shows; without it the back button moves to the
    // middle.
    void setupUi(int themeId, int64_t reward1, int64_t reward2, int64_t reward3, const RewardItems& items,
                 bool canEnter);

    bool postAttachedFromXml() override;

  private:
    void addLight();
    void onBackToGame() { choose(BUTTON_BACK_TO_GAME); }
    void onEnterNewGame() { choose(BUTTON_ENTER_NEW_GAME); }
    void choose(uint32_t code);

    Panel* m_PanelParticle = nullptr;
    Picture* m_PicThemeIcon = nullptr;
    Button* m_BtnBackToGame = nullptr;
    Button* m_BtnEnterNewGame = nullptr;
    Point m_backToGamePosition;
};
