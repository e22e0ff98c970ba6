#pragma once

#include <array>

#include "modules/sound/SoundPanel.h"

class PanelBillboardContent;
class TabBar;

// The ranking challenges: experience and coins, each by the hour, the day and the week.
class PanelBillboard : public SoundPanel {
  public:
    static PanelBillboard* getInstance();
    PanelBillboard();
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void close();
    void showBillboardInfo(int mainTab);

  private:
    void onMainTabChanged();
    void stopSpinners();

    std::array<PanelBillboardContent*, 2> m_contents{};  // by main tab
    TabBar* m_TabBarMain = nullptr;
    IWindow* m_BtnClose = nullptr;
    int m_mainTab = 0;
};
