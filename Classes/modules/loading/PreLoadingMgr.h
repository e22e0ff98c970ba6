/*
 * Declares a downloader that fetches theme packages in the background, and the event that reports
 * how far it is. Theme ids wait in three lists, while the daily tournament is kept apart as a
 * pending flag with a theme id and a bonus game id. Both kinds of work share one BatchLoader, with
 * m_mode telling them apart, so they do not run side by side. The loader's events come back into
 * private handlers, and callers start, stop, queue and ask.
 */
#pragma once

#include <cstdint>
#include <list>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "events/UiEvents.h"
#include "loader/BatchLoader.h"

class PreLoadingMgrEvent : public IEvent {
  public:
    inline static const std::string LOADING_PROGRESS = "LOADING_PROGRESS";

    PreLoadingMgrEvent(const std::string& id, int32_t themeId, float progress, bool daily = false)
        : IEvent(id), themeId(themeId), progress(progress), daily(daily) {}

    int32_t themeId;
    float progress;  // 0 to 1
    bool daily;      // of the daily tournament's packages
};

// Fetches packages in the background, one theme at a time, so that a theme is usually there before the player enters.
class PreLoadingMgr : public IEventDispatcher {
  public:
    static PreLoadingMgr* getInstance();

    bool initialize();
    void terminate() {}
    bool reset();

    void startPreLoading();
    void stopPreloading();

    void insertLoadPriorityTheme(int32_t themeId);
    void loadPvpTheme(int32_t themeId);
    void loadDailyPvpRes(int32_t themeId, int32_t miniGameId);

    bool isLoading() const { return m_loader.isDownloading(); }
    bool isLoadingTheme(int32_t themeId) const;
    bool isPvpThemeLoading(int32_t themeId) const;
    // Goes by the mode and not by the loader, so it can be true while isLoading() is false; it
    // turns false when the mode is MODE_THEMES again.
    bool isDailyPvpResLoading() const { return m_mode == MODE_DAILY_PVP; }
    void resetDailyPvpResInfo();

  private:
    enum MODE { MODE_THEMES, MODE_DAILY_PVP };

    PreLoadingMgr();
    ~PreLoadingMgr() override;

    void onThemeListChanged(IEvent& event);
    void onProgress(BatchLoaderEvent& event);
    void onComplete(BatchLoaderEvent& event);
    void onFileLoaded(BatchLoaderEvent&) {}
    void onFileFailed(BatchLoaderEvent& event);
    void onNextStart(SystemEvent& event);

    void updatePreLoadingQueue();
    int32_t getNextPreLoadingThemeId();
    int32_t findNextUnloadedThemeId(std::vector<std::string>& packages);
    void internalStartPreLoading();
    void startThemeOperation();
    void startDailyPvpOperation();
    void addFile(const std::string& fileId);
    void showFailure();

    BatchLoader m_loader;
    std::list<int32_t> m_pvpQueue;
    std::list<int32_t> m_priorityQueue;
    std::list<int32_t> m_nextUnlockQueue;
    int32_t m_currentThemeId = 0;
    int32_t m_lastThemeId = 0;
    MODE m_mode = MODE_THEMES;
    bool m_dailyPending = false;
    int32_t m_dailyThemeId = 0;
    int32_t m_dailyMiniGameId = 0;
    std::string m_failedFile;  // for the box
    int32_t m_failedCode = 0;
};
