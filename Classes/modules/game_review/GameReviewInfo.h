#pragma once

#include <string>

#include "ui/IWindow.h"

class Button;
class Label;
class ScrollContainer;

// What the support staff asks for: versions, servers, player and themes. Many taps on the version in the settings
// window open it.
class GameReviewInfo : public Panel {
  public:
    static constexpr int TAPS_TO_OPEN = 30;
    static constexpr float SECONDS_TO_TAP = 60;

    static GameReviewInfo* getInstance();

    void recordClickedNum();

    // Each line as it is known last.
    void gameReviewUpdateInfo(int updateBehave, const std::string& versionLast, const std::string& versionForce,
                              const std::string& versionPrompt);
    void gameReviewInfoLS(const std::string& address, int port, int64_t accountId);
    void gameReviewInfoGS(const std::string& address, int port);
    void gameReviewInfoRoleInfo(int level, int64_t coins, int cash, int64_t exp);

    bool postAttachedFromXml() override;

  private:
    void updateUi();
    void close();
    void forgetTaps(SystemEvent& event);

    Button* m_BtnClose = nullptr;
    ScrollContainer* m_Info = nullptr;
    Label* m_Lbl_Content = nullptr;
    std::string m_updateLine;
    std::string m_loginServerLine;
    std::string m_gameServerLine;
    std::string m_roleLine;
    int m_tapCount = 0;
    bool m_isLoaded = false;
};
