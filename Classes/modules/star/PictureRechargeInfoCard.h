/*
 * Shows one pack as a card that can be ticked, and tells its listeners when the player picks it.
 * setRechargeOrderInfo gives the card its pack and setIndex its number; a click then goes out
 * through onCheck as a RechargeInfoCardEvent with that number.
 */
#pragma once

#include "custom_controls/TemplateCell.h"
#include "modules/mall/HandlerRecharge.h"
#include "ui/controls/Picture.h"

class Label;
class ToggleButton;

struct RechargeInfoCardEvent : IEvent {
    inline static const std::string RECHARGE_BUTTON_CLICKED = "RECHARGE_BUTTON_CLICKED";
    // The index lets one listener serve several cards; -1 stands for a card that was given none.
    explicit RechargeInfoCardEvent(int index = -1) : IEvent(RECHARGE_BUTTON_CLICKED), index(index) {}
    int index;
};

// A pack of coins or gems, with what it brings at the player's star rank.
class PictureRechargeInfoCard : public TemplateCell<PictureRechargeInfoCard, Picture> {
  public:
    using TemplateCell::TemplateCell;

    bool postAttachedFromXml() override;

    void setRechargeOrderInfo(const HandlerRecharge::RECHARGE_ORDER_INFO_tag& pack, const std::string& packType);
    void showPromotions();  // that run now
    // Has to be called before the player can click, or the event goes out with -1.
    void setIndex(int index) { m_index = index; }
    void setChecked(bool checked);
    void setRightMostPartOffset(float dx);
    const std::string& getProductId() const { return m_productId; }
    int getCreditRate() const { return m_creditRate; }

  private:
    void onCheck() { dispatchEvent(RechargeInfoCardEvent(m_index)); }

    int m_index = -1;
    std::string m_productId;
    int m_creditRate = 0;
    float m_rightMostX = 0;

    ToggleButton* m_TB = nullptr;
    Picture* m_MoneyIcon = nullptr;
    Label* m_LbCoins = nullptr;
    Label* m_LbPercent = nullptr;
    Label* m_LbCoinsFinal = nullptr;
    Label* m_LbBuff = nullptr;
    Panel* m_PanelFreeCash = nullptr;
    Label* m_LblFreeCash = nullptr;
    Panel* m_PanelRightMost = nullptr;
    Label* m_LbMoney = nullptr;
    Picture* m_PicNew = nullptr;
};
