#pragma once

#include <memory>
#include <vector>

#include "modules/loading/ThemeResOpener.h"
#include "modules/pvp/entrance/BtnPvpThemeInfo.h"

class ScrollContainer;
struct HandlerPvpEvent;

// The PvP rooms on pages, and the way from a room's card into the room.
class PanelPvpPlayNow : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateUi();
    void scrollToFirstPage();
    void scrollToNextPage();
    void scrollToPrevPage();

    void enterThemeOper();  // into the selected room
    bool startLoadingThemeRes(int themeResId) { return m_opener.open(themeResId); }

  private:
    void scrollToPage(int page);
    void updatePageButtons();
    void onScrollStart();

    int getSelectedIndex() const;
    BtnPvpThemeInfo* getSelectedButton() const;
    void onRoomClicked(ButtonEvent& event);
    void onEntryBoxClosed(MsgBoxEvent& event);
    void onRepeatEnterRequest(HandlerPvpEvent& event);
    void offerDownload(int themeId);
    void onDownloadAnswered(MsgBoxEvent& event);
    void onThemeOpened();
    void onEnterRoomReturn();
    void onEnterRoomFail();
    void onReset() { m_opener.cancel(); }

    Button* m_Btn_Prev = nullptr;
    Button* m_Btn_Next = nullptr;
    ScrollContainer* m_Scr_Themes = nullptr;
    IWindow* m_Panel_Bg = nullptr;
    std::unique_ptr<BtnPvpThemeInfo> m_template;
    float m_columnStep = 0;
    std::vector<BtnPvpThemeInfo*> m_buttons;
    int m_selectedRoomId = 0;    // not its index: the list may change on the way in
    bool m_isReturning = false;  // to a seat that is paid for
    ThemeResOpener m_opener;
};
