/*
 * Declares a list cell that stands for one event by its index. The play handler sends out that
 * index, not the record, so the listener has to look the event up itself.
 */
#pragma once

#include "custom_controls/TemplateCell.h"
#include "modules/game_events/HandlerEventsModule.h"

// Forward declarations do, because only pointers to these types appear here.
class Button;
class Label;
class Picture;

struct PanelGameEventsCardEvent : IEvent {
    inline static const std::string PLAY_BTN_CLICKED = "PLAY_BTN_CLICKED";
    // Without an argument the index is -1, which is no position in a list.
    explicit PanelGameEventsCardEvent(int index = -1) : IEvent(PLAY_BTN_CLICKED), index(index) {}
    int index;
};

// One timed event: what it brings, when it begins or ends, and the way there.
class PanelGameEventsCard : public TemplateCell<PanelGameEventsCard> {
  public:
    using TemplateCell::TemplateCell;

    bool postAttachedFromXml() override;

    void updateUi(int index);  // in the list of events
    void updateCountDown();
    int getDataIndex() const { return m_index; }

  private:
    void showRunningButton(const HandlerEventsModule::Record& event);
    void setButton(const std::string& label, bool enabled);
    void showCountDown(int secondsLeft, bool isToTheEnd);
    void onPlay() { dispatchEvent(PanelGameEventsCardEvent(m_index)); }

    // -1 until the card gets a place; a play event sent before that carries -1 too.
    int m_index = -1;
    bool m_isEnded = false;
    Picture* m_PicIcon = nullptr;
    Picture* m_PicBenefit = nullptr;
    Picture* m_PicEventLogo = nullptr;
    Label* m_LbCountDown = nullptr;
    Label* m_LbTitle = nullptr;
    Label* m_LbDes = nullptr;
    Button* m_BtnPlayNow = nullptr;
    Label* m_LbOperBtnLabel = nullptr;
};
