#pragma once

#include "timeline/TimeLine.h"

class MsgBoxCommon;
class MsgBoxEvent;
class ThemeResMgrEvent;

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

    void refuse(const std::string& text, const std::string& title = "");
    void waitForPackages();
    void onWaitingClosed(MsgBoxEvent& event);
    void startLoadingThemeRes(int resId);
    void onProgress(ThemeResMgrEvent& event);
    void onSuccess();
    void onFailed(ThemeResMgrEvent& event);
    void onFailureClosed(MsgBoxEvent& event);
    bool requestEnterTheme() const;

    int m_themeId;
    bool m_isRunning = false;
    MsgBoxCommon* m_waitingBox = nullptr;  // its own: others take the shared one without a word
};
