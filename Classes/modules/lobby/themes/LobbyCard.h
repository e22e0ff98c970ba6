#pragma once

#include <string>

#include "custom_controls/UnlockCase.h"
#include "events/UiEvents.h"
#include "ui/IWindow.h"

class Label;
class ProgressBarH;
class TouchableButton;

// What the cards of the lobby have in common: a picture to press, the progress of a download, and a lock whose
// condition slides in for a moment when the player asks.
class LobbyCard : public Panel {
  public:
    static constexpr float CASE_HIDDEN_X = UnlockCase::CASE_HIDDEN_X;

    explicit LobbyCard(IWindow* parent);

    bool postAttachedFromXml() override;
    void fetchXmlData(const std::string& text) override { m_layout = text; }

    void showUnlockCase(bool show);  // slides in and out again; false changes nothing
    bool isShowing() const { return m_unlockCase.isShowing(); }

  protected:
    // Another one with the same layout, under no parent.
    IWindow* createCopy() const;
    void hideUnlockCase() { m_unlockCase.hide(); }
    void showDownloadProgress(float progress);  // gone at 1
    virtual void onIconClicked() = 0;

    TouchableButton* m_BtnIcon = nullptr;
    ProgressBarH* m_PbrDownloadProgress = nullptr;
    Panel* m_PanelLock = nullptr;
    Panel* m_PanelCaseOther = nullptr;
    Panel* m_PanelCaseAction = nullptr;
    Label* m_LbCase = nullptr;
    Label* m_LbCaseValue = nullptr;

  private:
    std::string m_layout;
    UnlockCase m_unlockCase;
};
