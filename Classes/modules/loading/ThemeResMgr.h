#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "events/IEventDispatcher.h"
#include "loader/BatchLoader.h"

class ThemeResMgrEvent : public IEvent {
  public:
    inline static const std::string THEME_RES_DOWNLOAD_START = "THEME_RES_DOWNLOAD_START";
    inline static const std::string THEME_RES_DOWNLOAD_PROGRESS = "THEME_RES_DOWNLOAD_PROGRESS";
    inline static const std::string THEME_RES_DOWNLOAD_SUCCESS = "THEME_RES_DOWNLOAD_SUCCESS";
    inline static const std::string THEME_RES_DOWNLOAD_FAILED = "THEME_RES_DOWNLOAD_FAILED";
    inline static const std::string MINIGAME_RES_DOWNLOAD_PROGRESS = "MINIGAME_RES_DOWNLOAD_PROGRESS";
    inline static const std::string MINIGAME_RES_DOWNLOAD_SUCCESS = "MINIGAME_RES_DOWNLOAD_SUCCESS";
    inline static const std::string MINIGAME_RES_DOWNLOAD_FAILED = "MINIGAME_RES_DOWNLOAD_FAILED";
    inline static const std::string DAILY_PVP_RES_DOWNLOAD_PROGRESS = "DAILY_PVP_RES_DOWNLOAD_PROGRESS";
    inline static const std::string DAILY_PVP_RES_DOWNLOAD_SUCCESS = "DAILY_PVP_RES_DOWNLOAD_SUCCESS";
    inline static const std::string DAILY_PVP_RES_DOWNLOAD_FAILED = "DAILY_PVP_RES_DOWNLOAD_FAILED";

    explicit ThemeResMgrEvent(const std::string& id, int32_t themeId = 0, int32_t miniGameId = 0, float percent = 0,
                              int32_t failedCode = 0)
        : IEvent(id), themeId(themeId), miniGameId(miniGameId), percent(percent), failedCode(failedCode) {}

    int32_t themeId;  // the resource id
    int32_t miniGameId;
    float percent;
    int32_t failedCode;
};

// The packages of a theme, of its bonus game and of the daily tournament: fetched when they are needed, then opened,
// their styles and sounds made known. Where nothing must be fetched, the success comes before the call returns.
class ThemeResMgr : public IEventDispatcher {
  public:
    static ThemeResMgr* getInstance();

    bool initialize();
    void terminate();
    bool reset();

    // The lists that a package brings in this folder. False when there are no pictures in them.
    static bool loadStyles(const std::string& folder);

    static bool checkThemeResUpToDate(int32_t resId);
    static bool checkMiniGameUpToDate(int32_t miniGameId);
    static bool checkDailyPvpResUpToDate(int32_t resId, int32_t miniGameId);

    // False while one of the same kind runs.
    bool downloadThemeRes(int32_t resId);
    static void discardDamagedMiniGame(int32_t miniGameId);  // so that it is fetched again
    bool downloadMiniGameRes(int32_t miniGameId);
    bool downloadDailyPvpRes(int32_t resId, int32_t miniGameId);

    bool isDownloadingThemeRes() const { return m_themeLoader.isDownloading(); }
    bool isDownloadingMiniGame() const { return m_miniGameLoader.isDownloading(); }
    bool isDownloadingDailyPvp() const { return m_dailyPvpLoader.isDownloading(); }
    int32_t getCurrDownloadingThemeResId() const { return m_currentThemeResId; }
    int32_t getCurrDownloadingMiniGameId() const { return m_currentMiniGameId; }
    float getThemeResDownloadingPercent() const { return m_themeLoader.getDownloadingPercent(); }
    float getMiniGameDownloadingPercent() const { return m_miniGameLoader.getDownloadingPercent(); }
    void resetMiniGameDownloadingState() { m_miniGameLoader.reset(); }

  private:
    ThemeResMgr();
    ~ThemeResMgr() override;

    void onThemeProgress(BatchLoaderEvent& event);
    void onThemeComplete(BatchLoaderEvent& event);
    void onMiniGameProgress(BatchLoaderEvent& event);
    void onMiniGameComplete(BatchLoaderEvent& event);
    void onDailyPvpProgress(BatchLoaderEvent& event);
    void onDailyPvpComplete(BatchLoaderEvent& event);

    void themeReady();
    void miniGameReady();
    void dailyPvpReady();
    bool initThemeRes(int32_t resId);  // false when the room couldn't be drawn
    void initMiniGameRes(int32_t miniGameId);
    void initDialyPvpRes(int32_t resId);

    BatchLoader m_themeLoader;
    BatchLoader m_miniGameLoader;
    BatchLoader m_dailyPvpLoader;
    // By id, in which versions.
    std::map<int32_t, std::string> m_mountedThemes;
    std::map<int32_t, std::string> m_mountedMiniGames;
    std::map<int32_t, std::string> m_mountedDailyPvp;
    int32_t m_currentThemeResId = 0;
    int32_t m_currentMiniGameId = 0;
    int32_t m_dailyThemeId = 0;
    int32_t m_dailyMiniGameId = 0;
};
