/*
 * Declares a box made of five panels that are shown alone or in pairs. Its state is the mask of
 * visible panels and the id of the current offer; the show methods set the first view, and the
 * handlers' events update both while the box is open.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/WaitingIcon.h"
#include "modules/msg_box/WrappedText.h"
#include "ui/controls/Picture.h"

// The player has too few coins. It tells him of those he is granted, and sells him more; the offer loads while it is
// open.
class MsgBoxOutOfCoins : public MsgBoxBase {
  public:
    // BUTTON_BUY leads to the shop's coin page, BUTTON_BUY_NOW straight to the purchase of the
    // offer on show.
    enum BUTTON_TYPE : uint32_t { BUTTON_BACK_TO_GAME = 6, BUTTON_BUY = 7, BUTTON_BUY_NOW = 8 };

    MsgBoxOutOfCoins() : MsgBoxBase("ui/huds/1280x720/MsgBoxOutOfCoins.xml") {}
    static MsgBoxOutOfCoins* getInstance();

    void showBankrupcyprotect(const std::string& text);  // with what was granted
    // For a player who is granted nothing: the text is seen if no offer can be had, otherwise the
    // big offer takes its place.
    void showRechargeUi(const std::string& text);
    const std::string& getPcId() const { return m_productId; }  // of the offer that is shown; empty for none
    // Expects the event with which the box was closed, and starts the purchase or opens the shop
    // accordingly.
    void buyAsChosen(const MsgBoxEvent& closing) const;

    void terminate() override;
    bool postAttachedFromXml() override;

  private:
    // Powers of two, so that views can be joined with | and tested with &.
    enum VIEW : uint32_t { GRANT = 1, SMALL_OFFER = 2, PLAIN_BUY = 4, RECHARGE = 8, BIG_OFFER = 16 };
    // Tells which panel's button and waiting icon to use while loading.
    enum OFFER_KIND { OFFER_SMALL = 0, OFFER_BIG = 1 };

    void showViews(uint32_t views);
    void loadingRechargeInfo(OFFER_KIND kind);
    void loadRechargeInfoEnd();
    void onStarExpUpdate();
    void showOfferInfo(bool isKnown);
    void setOfferInfo(int64_t coins, float price);
    void startLoadingAct(Picture* picture) { m_waitingIcon.start(picture); }
    void removeLoadingAct(bool enable);

    Panel* m_PanelBankrupcyprotect = nullptr;
    Label* m_LbBankrupcyprotectDes = nullptr;
    Panel* m_NPanelCoin = nullptr;
    Label* m_LbSmallForOnly = nullptr;
    Label* m_LbSmallBuyPrice = nullptr;
    Label* m_LbSmallResult = nullptr;
    Button* m_BtnSmallBuyNow = nullptr;
    Picture* m_PicSmallLoading = nullptr;
    Panel* m_PanelCoin = nullptr;
    Panel* m_PanelRecharge = nullptr;
    Label* m_Lbl_RechargeMsg = nullptr;
    Button* m_BtnGetCoinsNow = nullptr;
    Panel* m_PanelNeverRecharge = nullptr;
    Label* m_LbBigForOnly = nullptr;
    Label* m_LbBigBuyPrice = nullptr;
    Label* m_LbBigResult = nullptr;
    Button* m_BtnBuyNow = nullptr;
    Picture* m_PicBigLoading = nullptr;

    // Both texts are attached to their labels with the layout, before a show method sets them.
    WrappedText m_grantText;
    WrappedText m_rechargeText;
    WaitingIcon m_waitingIcon;
    // Kept because the answer to a request must know whether a grant is on show.
    uint32_t m_views = 0;
    // Also serves as the sign that an offer can be bought: while it is empty, the purchase buttons
    // are not enabled.
    std::string m_productId;
};
