/*
 * Keeps the widgets of the seven days together with the wordings taken from the layout, so that
 * setupUi() can be run again whenever the gifts change. Clicks leave the panel as an event, and
 * the box that owns the page sends the request.
 */
#pragma once

#include <array>

#include "modules/item/HandlerItem.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"

struct PanelDailyGiftEvent : IEvent {
    using IEvent::IEvent;
    // Sent after the button has been disabled.
    inline static const std::string BUTTON_CLICKED = "BUTTON_CLICKED";
};

// The page of the bonus box with the gifts of seven days in a row.
class PanelDailyGift : public Panel {
  public:
    using Panel::Panel;

    void setupUi();
    void enableCollect() { m_BtnCollect->setEnable(true); }

    bool postAttachedFromXml() override;

  private:
    struct _ST_DAILY_GIFT_INFO {
        Picture* m_PicTitle = nullptr;
        Label* m_LblTitle = nullptr;
        Picture* m_PicGift = nullptr;
        Label* m_LblCount = nullptr;
        Label* m_LblGift = nullptr;
        Picture* m_PicGiftIcon = nullptr;
    };
    // How a kind of gift is written.
    struct Wording {
        // The amount is filled into a copy, so the text serves for each gift.
        std::string count;  // with a place for the amount
        std::string name;
    };

    // Days are counted from 1, here and in showDay(), and lie in m_days one place lower.
    bool bindDay(int number);
    void takeTextsFromLayout();
    void showGift(const HandlerItem::_ST_GIFT_INFO& gift, Picture* icon, Label* count) const;
    void showDay(int number, int today, const HandlerItem::_ST_GIFT_INFO& gift);
    void showCollected(bool isCollected);
    void onCollect();
    void onClaimed() { showCollected(true); }

    Button* m_BtnCollect = nullptr;
    Picture* m_PictOver = nullptr;
    Label* m_LblDays = nullptr;
    Label* m_LblTodayCount = nullptr;
    Picture* m_PicTodayIcon = nullptr;
    std::array<_ST_DAILY_GIFT_INFO, 7> m_days;
    // True once every widget was found; setupUi() does nothing before that.
    bool m_isBound = false;

    std::string m_daysText;
    std::string m_todayTitle;
    std::string m_tomorrowTitle;
    Wording m_coins;
    Wording m_items;
    // Taken from the first day's picture and shown for each gift of coins.
    PieceInfo* m_coinIcon = nullptr;
};
