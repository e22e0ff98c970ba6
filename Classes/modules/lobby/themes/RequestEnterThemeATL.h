#pragma once

#include "modules/loading/ThemeResOpener.h"
#include "timeline/TimeLine.h"

class MsgBoxCommon;
class MsgBoxEvent;

// For who wants to go on from his room into another theme. False when its packages are still to come: he is told so
// where he is, and they are fetched next.
bool canGoOnTo(int themeId);

// The player's way from the lobby into a theme: its packages are opened behind the loading screen, then the server is
// asked. Whatever stops him, he ends in the lobby.
class RequestEnterThemeATL : public TimeLine {
  public:
    struct INFO_tag {
        int themeId = 0;
    };
    ~RequestEnterThemeATL() override;
    static RequestEnterThemeATL* createATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_isRunning; }
    void onAbort() override;

  private:
    RequestEnterThemeATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_themeId(info.themeId) {}

    void refuse(const std::string& text);
    void waitForPackages();
    void onWaitingClosed(MsgBoxEvent& event);
    void startLoadingThemeRes(int resId);
    void onSuccess();
    void onGivenUp() { m_isRunning = false; }
    bool requestEnterTheme() const;

    int m_themeId;
    bool m_isRunning = false;
    ThemeResOpener m_opener;
    MsgBoxCommon* m_waitingBox = nullptr;  // its own: others take the shared one without a word
};
