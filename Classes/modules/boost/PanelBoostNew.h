#pragma once

#include <vector>

#include "ui/IAction.h"
#include "ui/IWindow.h"

class MsgBoxEvent;
class TgbBoostItem;

struct PanelBoostNewEvent : IEvent {
    explicit PanelBoostNewEvent(const std::string& id, int itemId = 0) : IEvent(id), itemId(itemId) {}
    int itemId;

    inline static const std::string SLIDE_STATE_CHANGE = "SLIDE_STATE_CHANGE";
    inline static const std::string SELECT_ITEM = "SELECT_ITEM";
};

// The boosts to choose from. It slides up from under the spin bar.
class PanelBoostNew : public Panel {
  public:
    // One that has slid down stays at SS_SLIDING_DOWN.
    enum SLIDE_STATE { SS_CLOSED = 0, SS_SLIDING_DOWN = 1, SS_SLIDING_UP = 2, SS_OPEN = 3 };

    using Panel::Panel;

    bool postAttachedFromXml() override;

    void updateDownAndUpPos();  // it is open where it stands now; and closes
    void open(bool animated);
    void close(bool animated);
    SLIDE_STATE getSlideState() const { return m_slideState; }
    bool isOpenOrOpening() const { return m_slideState == SS_SLIDING_UP || m_slideState == SS_OPEN; }

    void selectItem(int itemId);
    void updateAllItems();
    void updateItem(int itemId);
    void clearAllItems();
    void correctToggleBtnStates();
    void reset();

  private:
    void onToggle(ButtonEvent& event);
    void onConfirmation(MsgBoxEvent& event);
    void onBuyMore();

    void slideUp();
    void slideDown();
    void startSlide(const Point& to, TweenUtil::EASE_TYPE ease);
    void stopSliding();
    void dropSlide();  // without a word from it
    void onSlideStopped();
    void onSlideAborted();
    void jumpOpen();
    void jumpClosed();
    void setSlideState(SLIDE_STATE state);

    std::vector<TgbBoostItem*> m_toggles;
    Point m_upPosition;
    Point m_downPosition;
    LivePtr<IAction> m_slide;
    SLIDE_STATE m_slideState = SS_CLOSED;
    int m_selectedItem = 0;
    int m_itemToConfirm = 0;
};
