#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Label;

// What a run of free spins has won.
class MsgBoxFreeSpinsAward : public MsgBoxBase {
  public:
    MsgBoxFreeSpinsAward() : MsgBoxBase("ui/huds/1280x720/MsgBoxFreeSpinsAward.xml") {}
    static MsgBoxFreeSpinsAward* getInstance();

    void setupUiFromCoinsFormat(int spins, int64_t total);
    void setupUiFromPointsFormat(int spins, int64_t total);
    // They have won nothing.
    void setupUiFromCoinsFormat();
    void setupUiFromPointsFormat() { setupUiFromCoinsFormat(); }

    bool isInStage() const { return m_isInStage; }
    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override { m_isInStage = false; }

  private:
    void showAward(int spins, int64_t total, const std::string& unit);
    void onBackToGame();

    Label* m_LblTitle = nullptr;
    Panel* m_PanelAward = nullptr;
    Label* m_LbFreeTime = nullptr;
    Label* m_LbFreeSpinBonus = nullptr;
    Label* m_LbUnits = nullptr;
    Panel* m_PanelNoAward = nullptr;
    Label* m_LbNoAwardDes = nullptr;
    Button* m_BtnBackToGame = nullptr;
    bool m_isInStage = false;
};
