#pragma once

#include "modules/msg_box/AwardBox.h"

class Label;
class ToggleButton;

// A word on the daily tournament that the player may switch off. His choice holds however the box is closed.
class MsgBoxDailyPvpHint : public MsgBoxBase {
  public:
    bool postAttachedFromXml() override;
    void onClose() override;

  protected:
    MsgBoxDailyPvpHint(std::string layoutFile, int setting) : MsgBoxBase(std::move(layoutFile)), m_setting(setting) {}
    virtual void onPlayNow() = 0;

  private:
    int m_setting;
    ToggleButton* m_Tgb_NotShowNextTime = nullptr;
};

// Its rules, in the room.
class MsgBoxDailyPvpIntroduction : public MsgBoxDailyPvpHint {
  public:
    MsgBoxDailyPvpIntroduction();
    static MsgBoxDailyPvpIntroduction* getInstance();

  private:
    void onPlayNow() override { closeWith(MsgBoxEvent::BUTTON_CLOSE); }
};

// The lobby's invitation.
class MsgBoxDailyPvpNotice : public MsgBoxDailyPvpHint {
  public:
    static constexpr uint32_t BUTTON_PLAY_NOW = 6;

    MsgBoxDailyPvpNotice();
    static MsgBoxDailyPvpNotice* getInstance();
    void onShow() override;

  private:
    void onPlayNow() override;
};

// The prize of a day that is over. Whoever shows it closes it.
class MsgBoxDailyPvpReward : public MsgBoxBase {
  public:
    static constexpr uint32_t BUTTON_COLLECT = 6;

    MsgBoxDailyPvpReward() : MsgBoxBase("ui/huds/1280x720/MsgBoxDailyPvpReward.xml") {}
    static MsgBoxDailyPvpReward* getInstance();
    bool postAttachedFromXml() override;
    void setupUi(int rank, int64_t coins);

  private:
    Label* m_LbDes1 = nullptr;
    Label* m_LbDes2 = nullptr;
};

// What the card game has won.
class MsgBoxDailyPvpMiniGameAward : public AwardBox {
  public:
    static constexpr uint32_t BUTTON_BACK_TO_GAME = 6;

    MsgBoxDailyPvpMiniGameAward() : AwardBox("ui/huds/1280x720/MsgBoxDailyMinigameAward.xml") {}
    static MsgBoxDailyPvpMiniGameAward* getInstance();
    bool postAttachedFromXml() override;
    void setupUi(int64_t total, int multiplier, int64_t base);  // the total in whole points, the base in hundredths

  private:
    Label* m_LbTotalBonusCoins = nullptr;
    Label* m_LbBonusFormula = nullptr;
};
