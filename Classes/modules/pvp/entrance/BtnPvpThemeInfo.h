/*
 * Declares a button that doubles as a template cell, so that PanelPvpPlayNow can clone it once for
 * each room. The clone gets its room through setDataIndex, and the other methods build on that
 * index.
 */
#pragma once

#include "custom_controls/TemplateCell.h"
#include "custom_controls/UnlockCase.h"
#include "ui/controls/Button.h"

class Picture;
class PreLoadingMgrEvent;
class ProgressBarH;

// The card of a PvP room: its theme, what it costs, what it pays and how long it lasts.
class BtnPvpThemeInfo : public TemplateCell<BtnPvpThemeInfo, Button> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;

    void setDataIndex(int index);  // in HandlerPvp's list
    // A click handler uses this to get from the card back to its room.
    int getDataIndex() const { return m_index; }

    void setLockState();
    void showUnlockCase(bool show);
    bool isShowing() const { return m_unlockCase.isShowing(); }
    void setUnlockCaseActionId(uint32_t id) { m_unlockCase.setActionId(id); }

    void registerResDownloadEvent(int themeId);
    void unRegisterResDownloadEvent();
    void updateProgress(float fraction);

  private:
    void onLoadingProgress(PreLoadingMgrEvent& event);

    Picture* m_Pic_ThemeIcon = nullptr;
    Label* m_Lbl_BuyIn = nullptr;
    Label* m_Lbl_TotalPrize = nullptr;
    Label* m_Lbl_TotalDuration = nullptr;
    Panel* m_PanelProgress = nullptr;
    ProgressBarH* m_ProgressBarH = nullptr;
    Panel* m_PanelLock = nullptr;
    Label* m_LbCaseValue = nullptr;
    UnlockCase m_unlockCase;
    // -1 until setDataIndex is called.
    int m_index = -1;
    // 0 while no download is followed; otherwise the id that progress events are compared with.
    int m_downloadThemeId = 0;
};
