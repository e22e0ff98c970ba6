/*
 * Declares a page of the shop that lists packs of one type as cards and keeps track of the card
 * chosen among them. The type is coins unless init is given another. The base class tells the page
 * when it is shown and hidden, clicks and the handlers' events arrive through the private on…
 * methods, and a timer callback refreshes the promotions in between.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "modules/mall/PassingTip.h"
#include "modules/mall/SubPagePanel.h"
#include "modules/star/PictureRechargeInfoCard.h"
#include "utils/TimerDispatcher.h"

class Button;
class MsgBoxEvent;
class ProgressBarH;
struct HandlerRechargeEvent;

// The shop's page of coin packs, or that of gem packs.
class PanelRecharge : public SubPagePanel {
  public:
    static constexpr bool SHOW_OFFER = true;
    static constexpr float RESTORE_TIME_INTERVAL = 300;

    explicit PanelRecharge(IWindow* parent = nullptr);
    ~PanelRecharge() override;

    void init(const std::string& packType);
    bool postAttachedFromXml() override;
    void onPageShow() override;
    void onPageHide() override;

  private:
    void showRank();
    void showPacks();
    void showPromotions();
    // The timer's own data is not needed: a tick only has the promotions worked out again.
    void onSecond(const TimerDispatcher::TIMER_INFO* /*timer*/) { showPromotions(); }
    void choosePack(const HandlerRecharge::Packs& packs);
    // With 6 cards, 0 to 5 pass. The -1 of m_chosenCard fails, so this check has to come before an
    // index is used on m_cards.
    bool isCard(int index) const { return index >= 0 && index < m_cards.getCount(); }
    std::string getChosenCreditRate() const;
    void showSpinner(bool spins);

    void onStarExpUpdate();
    void onPacksReceived();
    void onCardClicked(RechargeInfoCardEvent& event);
    void onBuy();
    void enableBuy(SystemEvent& event);
    void onBuffHelp();
    void onFreeCoins();
    void onRestore();
    void onRestoreAnswered(MsgBoxEvent& event);
    void enableRestore(SystemEvent& event);
    void updateRestoreState(HandlerRechargeEvent& event);

    std::string m_packType = HandlerRecharge::PC_TYPE_COIN;
    bool m_isLoading = false;
    bool m_isRestoreAsked = false;  // on this page; the other one hears the answer too
    CellList<PictureRechargeInfoCard> m_cards;
    // -1 while no card is chosen, which isCard refuses.
    int m_chosenCard = -1;
    std::string m_chosenProduct;  // by the player, since the page was shown
    int m_timer = 0;
    PassingTip m_buffTip;
    // Being const, it has to be set in the constructor's initializer list and stays the same for
    // the page's life.
    const uint32_t m_spinnerActionId;

    // These pointers are null until the controls are found, so code that may run earlier has to
    // check them.
    Button* m_BtnRestore = nullptr;
    Label* m_LbStar = nullptr;
    Picture* m_PicStarNow = nullptr;
    Picture* m_PicStarNext = nullptr;
    ProgressBarH* m_Progress = nullptr;
    Label* m_LbProgress = nullptr;
    Label* m_LblComingSoon = nullptr;
    Panel* m_Panel2 = nullptr;
    Panel* m_PanelExpBffBg = nullptr;
    Panel* m_PanelFreeCashBg = nullptr;
    Panel* m_PanelBuffTips = nullptr;
    Button* m_BtnBuy = nullptr;
    Label* m_LbBenefitsPrompt = nullptr;
    Label* m_LbBenefits = nullptr;
    Picture* m_PicLoading = nullptr;
};
