/*
 * Declares the bonus award box, which reports one code whichever way the player leaves it.
 */
#pragma once

#include "modules/msg_box/AwardBox.h"

// What a bonus game has won, as a multiple of the bet.
class MsgBoxBonusGameAward : public AwardBox {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_COLLECT = 6 };

    MsgBoxBonusGameAward() : AwardBox("ui/huds/1280x720/MsgBoxBonusGameAward.xml") {}
    static MsgBoxBonusGameAward* getInstance();

    void setupUi(int rate, int64_t bet);
    bool isInStage() const { return isShown(); }

    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override;

  private:
    // Going back counts as collecting, so the code that waits for the award gets the same answer
    // as from the button.
    void onBack() override { closeWith(BUTTON_COLLECT); }

    Label* m_LbTotalBonusCoins = nullptr;
    Label* m_LbBonusFormula = nullptr;
};
