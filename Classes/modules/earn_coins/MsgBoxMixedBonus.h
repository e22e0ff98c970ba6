/*
 * Joins the tournament, earn-coins and daily-gift panels in one shared box. A table with one row
 * for each page ties the page to its button, its two looks and its counter, and PAGE gives the
 * row. Callers choose a page and show the box, while the handlers' counts and the panels' clicks
 * arrive through the private callbacks. The pop-up class at the end puts the same box into the
 * pop-up scheme.
 */
#pragma once

#include <array>

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/PopUpATL.h"

class PanelDailyGift;
class PanelEarnCoins;
class PanelTournamentBonus;

// Three pages of bonuses under a row of tabs. The page stays from one showing to the next.
class MsgBoxMixedBonus : public MsgBoxBase {
  public:
    // The values index both m_tabs and the titles in switchTab(), so they must stay in step with
    // those and run from 0 without gaps.
    enum PAGE { PAGE_TOURNAMENT = 0, PAGE_EARN_COINS = 1, PAGE_DAILY_GIFT = 2 };
    // Given to closeWith() to tell which page the player left by.
    enum BUTTON_TYPE : uint32_t { BUTTON_EARN_COINS = 3, BUTTON_DAILY_GIFT = 4, BUTTON_TOURNAMENT = 5 };

    MsgBoxMixedBonus() : MsgBoxBase("ui/huds/1280x720/MsgBoxMixedBonus.xml", TYPE_PROMOTION) {}
    static MsgBoxMixedBonus* getInstance();

    bool setSelectedIndex(int index);  // false for the page that is shown, and for one that there isn't
    // Is -1 until the layout has been attached for the first time.
    int getSelectedIndex() const { return m_selectedIndex; }
    void showMsgBoxMixedBonus(int index);

    PanelDailyGift* getPanelDailyGift() const { return m_PanelDailyGift; }
    PanelTournamentBonus* getPanelTournamentBonus() const { return m_PanelTournament; }
    void setNumTournament(int number) { showCount(PAGE_TOURNAMENT, number); }
    void setNumEarnCoins(int number) { showCount(PAGE_EARN_COINS, number); }

    void terminate() override;
    bool postAttachedFromXml() override;
    void onShow() override;

  private:
    struct _ST_MSG_BOX_TAB {
        // The same panel as in the typed member below, or null if the layout lacks it.
        Panel* page = nullptr;
        // Stays null for the daily gift.
        Label* counter = nullptr;
        Button* button = nullptr;
        Panel* selectedLook = nullptr;
        Panel* unselectedLook = nullptr;
    };

    void bindTab(PAGE index, Panel* page, const std::string& button, const std::string& looks,
                 const std::string& counter);
    void switchTab(int index);
    void showCount(PAGE index, int number);
    void onTab(ButtonEvent& event);
    void onEarnCoinsLeft() { closeWith(BUTTON_EARN_COINS); }
    void onDailyGiftCollected();
    void onTournamentBonusStarted() { closeWith(BUTTON_TOURNAMENT); }
    void onEarnCoinsCounted();
    void onTournamentGiftsCounted();
    void onTournamentReset();

    Label* m_LblTitle = nullptr;
    // The panels are null until postAttachedFromXml() has found them, so they are tested before
    // use.
    PanelTournamentBonus* m_PanelTournament = nullptr;
    PanelEarnCoins* m_PanelEarnCoins = nullptr;
    PanelDailyGift* m_PanelDailyGift = nullptr;
    std::array<_ST_MSG_BOX_TAB, 3> m_tabs;
    int m_selectedIndex = -1;
};

// On the page that was selected last.
class MixedBonusMsgATL : public PopUpATL<MixedBonusMsgATL, MsgBoxMixedBonus> {
    using PopUpATL::PopUpATL;
};
