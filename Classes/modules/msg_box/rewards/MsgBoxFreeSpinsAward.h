/*
 * Declares the free spins summary. Callers choose the outcome by overload: with spins and a total
 * for a win, without arguments for none.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// What a run of free spins has won.
class MsgBoxFreeSpinsAward : public MsgBoxBase {
  public:
    // The code reported when the player presses the button to return to the game.
    enum BUTTON_TYPE : uint32_t { BUTTON_BACK_TO_GAME = 6 };

    MsgBoxFreeSpinsAward() : MsgBoxBase("ui/huds/1280x720/MsgBoxFreeSpinsAward.xml") {}
    static MsgBoxFreeSpinsAward* getInstance();

    void setupUiFromCoinsFormat(int spins, int64_t total);
    void setupUiFromPointsFormat(int spins, int64_t total);
    // They have won nothing.
    void setupUiFromCoinsFormat();
    // The text for no win names neither coins nor points, so both formats can share it.
    void setupUiFromPointsFormat() { setupUiFromCoinsFormat(); }

    bool isInStage() const { return isShown(); }
    bool postAttachedFromXml() override;
    void onShow() override;

  private:
    // Common path of the two winning setups; it switches the award panel on and the other off.
    void showAward(int spins, int64_t total, const std::string& unit);
    void onBackToGame();

    Label* m_LblTitle = nullptr;
    Panel* m_PanelAward = nullptr;
    Label* m_LbFreeTime = nullptr;
    Label* m_LbFreeSpinBonus = nullptr;
    Label* m_LbUnits = nullptr;
    Panel* m_PanelNoAward = nullptr;
    Label* m_LbNoAwardDes = nullptr;
};
