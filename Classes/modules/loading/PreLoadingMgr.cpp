/*
 * Downloads theme packages in the background, one theme at a time, so that they are there before
 * the player enters. Requests and the lobby's theme list fill three queues, and a daily pvp
 * request has a place of its own. internalStartPreLoading picks the next work and hands its files
 * to the one shared loader; onComplete reports the result and schedules the next start. After a
 * failure nothing more is scheduled, and the queues wait for the next request or theme list.
 */
#include "modules/loading/PreLoadingMgr.h"

#include <algorithm>
#include <utility>

#include "loader/PatchFileMgr.h"
#include "modules/loading/ThemePackages.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

constexpr int REMOTE_ACCESS_DENIED = 9;  // stands for a full or missing storage as well

bool contains(const std::list<int32_t>& queue, int32_t themeId) {
    return std::find(queue.begin(), queue.end(), themeId) != queue.end();
}

// Null when the lobby doesn't know the theme.
const auto* findTheme(int32_t themeId) { return HandlerLobby::getInstance()->findThemeInfo(themeId, false); }

// The packages of the theme and of its mini game, less those that are up to date. Empty for an
// unknown theme too, so findNextUnloadedThemeId passes over it.
std::vector<std::string> findOldPackages(int32_t themeId) {
    const auto* theme = findTheme(themeId);
    if (!theme) return {};
    std::vector<std::string> packages = getThemePackages(theme->resId);
    const auto ofMiniGame = getMiniGamePackages(theme->miniGameId);
    packages.insert(packages.end(), ofMiniGame.begin(), ofMiniGame.end());
    std::erase_if(packages, [](const std::string& fileId) { return PatchFileMgr::getInstance()->isUpToDate(fileId); });
    return packages;
}

}  // namespace

PreLoadingMgr* PreLoadingMgr::getInstance() {
    // Made at the first call and never deleted, so it outlasts whatever is torn down at exit.
    static auto* instance = new PreLoadingMgr;
    return instance;
}

PreLoadingMgr::PreLoadingMgr() = default;
PreLoadingMgr::~PreLoadingMgr() = default;

bool PreLoadingMgr::initialize() {
    m_loader.registerEvent(BatchLoaderEvent::DOWNLOAD_COMPLETE, this, &PreLoadingMgr::onComplete);
    m_loader.registerEvent(BatchLoaderEvent::DOWNLOAD_PROGRESS, this, &PreLoadingMgr::onProgress);
    auto* lobby = HandlerLobby::getInstance();
    lobby->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &PreLoadingMgr::onThemeListChanged);
    lobby->registerEvent(HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE, this, &PreLoadingMgr::onThemeListChanged);
    return true;
}

bool PreLoadingMgr::reset() {
    m_currentThemeId = 0;
    m_lastThemeId = 0;
    m_loader.reset();
    m_priorityQueue.clear();
    m_nextUnlockQueue.clear();
    resetDailyPvpResInfo();
    return true;
}

// Also called when a daily download ends, well or not, so a failed one isn't tried again by
// itself.
void PreLoadingMgr::resetDailyPvpResInfo() {
    m_mode = MODE_THEMES;
    m_dailyPending = false;
    m_dailyThemeId = 0;
    m_dailyMiniGameId = 0;
}

void PreLoadingMgr::onThemeListChanged(IEvent&) { startPreLoading(); }

// Rebuilds the queues without disturbing a running download. Its theme may be queued again by
// this, but is skipped later once its packages are up to date.
void PreLoadingMgr::startPreLoading() {
    updatePreLoadingQueue();
    internalStartPreLoading();
}

void PreLoadingMgr::stopPreloading() {
    // The queues stay, and the next start goes on with them. The theme in hand has left its queue
    // already.
    m_loader.reset();
    m_currentThemeId = 0;
}

// True for waiting themes as well, not just for the one being downloaded.
bool PreLoadingMgr::isLoadingTheme(int32_t themeId) const {
    return themeId == m_currentThemeId || contains(m_pvpQueue, themeId) || contains(m_priorityQueue, themeId) ||
           contains(m_nextUnlockQueue, themeId);
}

// After a failure those in the queue wait until somebody asks for one again.
bool PreLoadingMgr::isPvpThemeLoading(int32_t themeId) const {
    return isLoading() && (themeId == m_currentThemeId || contains(m_pvpQueue, themeId));
}

void PreLoadingMgr::insertLoadPriorityTheme(int32_t themeId) {
    if (themeId == 0) return;
    // Nothing to fetch, so whoever waits for this theme is told at once. It is still queued below,
    // and dropped when its turn comes.
    if (findOldPackages(themeId).empty()) {
        dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, themeId, 1));
    }
    if (themeId == m_currentThemeId) return;
    // Removed first, so that a theme stands in the queue once. At the front it comes before the
    // other unlocked themes, but still after daily and pvp requests, and a running download isn't
    // interrupted.
    m_priorityQueue.remove(themeId);
    m_priorityQueue.push_front(themeId);
    internalStartPreLoading();  // a failure has stopped it
}

void PreLoadingMgr::loadPvpTheme(int32_t themeId) {
    if (themeId == 0) return;
    if (findOldPackages(themeId).empty()) {
        dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, themeId, 1));
    }
    if (isPvpThemeLoading(themeId)) return;
    // Pvp themes are loaded in the order of asking. After a failure a theme that still waits moves
    // to the end: asking for 3 again with 3, 5 in the queue gives 5, 3.
    m_pvpQueue.remove(themeId);
    m_pvpQueue.push_back(themeId);
    internalStartPreLoading();
}

void PreLoadingMgr::loadDailyPvpRes(int32_t themeId, int32_t miniGameId) {
    if (themeId == 0 || miniGameId == 0) return;
    if (ThemeResMgr::checkDailyPvpResUpToDate(HandlerLobby::getInstance()->getThemeResId(themeId), miniGameId)) {
        dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, themeId, 1));
        return;
    }
    // There is one place for this: a later request replaces one that still waits behind a theme.
    // internalStartPreLoading looks here before the queues.
    m_dailyPending = true;
    m_dailyThemeId = themeId;
    m_dailyMiniGameId = miniGameId;
    internalStartPreLoading();
}

// First what the player can enter, then what comes next.
void PreLoadingMgr::updatePreLoadingQueue() {
    auto* log = LogUtil::getInstance();
    auto* lobby = HandlerLobby::getInstance();
    // m_pvpQueue is left alone, as its themes were asked for and don't come from the lobby's list.
    m_priorityQueue.clear();
    m_nextUnlockQueue.clear();
    log->debug("pre loading queue reset");
    const int count = lobby->getNumThemes();
    for (int i = 0; i < count; ++i) {
        const int32_t themeId = lobby->getNextThemeIdFromIndex(i);
        if (!lobby->isUnlocked(themeId)) continue;
        m_priorityQueue.push_back(themeId);
        log->debug("pre loading queue %d", themeId);
    }
    for (int i = 0; i < count; ++i) {
        const int32_t themeId = lobby->getNextThemeIdFromIndex(i);
        const auto* theme = findTheme(themeId);
        // The lobby also lists places where a theme is still to come.
        if (themeId == 0 || !theme || lobby->isUnlocked(themeId) || theme->lockType != HandlerLobby::LOCKED_BY_LEVEL)
            continue;
        m_nextUnlockQueue.push_back(themeId);
        log->debug("pre loading queue %d", themeId);
        // One theme ahead is enough. With 1 and 2 unlocked and 3 and 4 locked by level, the queues
        // hold 1, 2 and 3.
        break;
    }
}

// Pvp requests come first, then the unlocked themes, then the next one to unlock. The theme is
// taken out, so after a failure it doesn't come round again by itself. 0 means that all three are
// empty.
int32_t PreLoadingMgr::getNextPreLoadingThemeId() {
    // Pointers, because a list of the queues themselves would hold copies and the pop would be
    // lost.
    for (auto* queue : {&m_pvpQueue, &m_priorityQueue, &m_nextUnlockQueue}) {
        if (queue->empty()) continue;
        const int32_t themeId = queue->front();
        queue->pop_front();
        return themeId;
    }
    return 0;
}

// Takes themes from the queues until one has something to fetch, and leaves its files in packages.
// With 0 there is nothing left to do.
int32_t PreLoadingMgr::findNextUnloadedThemeId(std::vector<std::string>& packages) {
    int32_t themeId = 0;
    do {
        themeId = getNextPreLoadingThemeId();
        packages = findOldPackages(themeId);
    } while (themeId != 0 && packages.empty());
    return themeId;
}

void PreLoadingMgr::internalStartPreLoading() {
    // The loader does one batch at a time. A request made meanwhile isn't lost: it stays noted,
    // and onNextStart gets to it after a success.
    if (m_loader.isDownloading()) return;
    // The noted failure belongs to one batch and must not show up in the message of the next.
    m_failedFile.clear();
    m_failedCode = 0;
    if (m_dailyPending) {
        startDailyPvpOperation();
    } else {
        startThemeOperation();
    }
}

void PreLoadingMgr::startThemeOperation() {
    m_mode = MODE_THEMES;
    std::vector<std::string> packages;
    m_currentThemeId = findNextUnloadedThemeId(packages);
    // The loader then rests, with 0 as the sign that no theme is in hand.
    if (m_currentThemeId == 0) return;
    LogUtil::getInstance()->debug("pre loader started ********** %d", m_currentThemeId);
    // Files of the batch before would otherwise still be in the loader.
    m_loader.reset();
    for (const std::string& fileId : packages) addFile(fileId);
    LogUtil::getInstance()->debug("number of files to load %d", m_loader.getNumFiles());
    m_loader.startDownload();
}

// Leaves m_currentThemeId alone, so onProgress and onComplete know this batch by m_mode and mark
// their events with a flag.
void PreLoadingMgr::startDailyPvpOperation() {
    m_mode = MODE_DAILY_PVP;
    m_loader.reset();
    const int32_t resId = HandlerLobby::getInstance()->getThemeResId(m_dailyThemeId);
    for (const std::string& fileId : getDailyPvpPackages(resId, m_dailyMiniGameId)) addFile(fileId);
    LogUtil::getInstance()->debug("daily pvp:number of files to load %d", m_loader.getNumFiles());
    m_loader.startDownload();
}

void PreLoadingMgr::addFile(const std::string& fileId) {
    std::string url;
    // A file without a remote address is left out of the batch.
    if (!PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId)) return;
    m_loader.addFile(fileId, url, this, &PreLoadingMgr::onFileLoaded, &PreLoadingMgr::onFileFailed);
}

// Just takes a note. When several files fail, the last one is kept, and showFailure names it in a
// single box after the whole batch.
void PreLoadingMgr::onFileFailed(BatchLoaderEvent& event) {
    m_failedFile = event.fileId;
    m_failedCode = event.failedCode;
}

// 1 is for the end alone: the first file seems to be all there is, until the second one tells its size.
void PreLoadingMgr::onProgress(BatchLoaderEvent& event) {
    constexpr float NEARLY_THERE = 0.99F;
    // A reported 0.995 goes out as 0.99; onComplete sends the 1.
    dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, m_currentThemeId,
                                     std::min(event.progress, NEARLY_THERE), m_mode == MODE_DAILY_PVP));
}

void PreLoadingMgr::onComplete(BatchLoaderEvent& event) {
    // Read first, because resetDailyPvpResInfo sets the mode back to themes.
    const bool isDaily = m_mode == MODE_DAILY_PVP;
    const int32_t themeId = std::exchange(m_currentThemeId, 0);  // one that failed may be asked for again
    if (isDaily) resetDailyPvpResInfo();
    // Returns before the next start is scheduled, so one failure doesn't bring a box for each
    // theme that waits.
    if (!event.allFilesDownloadingSuccess) return showFailure();
    if (!isDaily) m_lastThemeId = themeId;
    dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, themeId, 1, isDaily));
    // Not started right here, since a start resets the loader whose event is still being handled.
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &PreLoadingMgr::onNextStart);
}

void PreLoadingMgr::onNextStart(SystemEvent&) { internalStartPreLoading(); }

// Trouble with the storage gets a text that the player can act on; other failures show their code
// and the file.
void PreLoadingMgr::showFailure() {
    const std::string title = locateGetTranslation("Failed to access to storage");
    if (m_failedCode == LoadFileEvent::RESULT_CAN_NOT_WRITE || m_failedCode == REMOTE_ACCESS_DENIED) {
        auto* box = MsgBoxCommon::getInstance();
        box->setupUi(formatTranslated("writing file %s failed.\ncan not access your device storage, please make sure "
                                      "you have the sd-card inserted and accessable!",
                                      m_failedFile),
                     title, MsgBoxCommon::FLAG_OK, "", locateGetTranslation("OK"), "", "");
        box->show();
        return;
    }
    auto* box = MsgBoxError::getInstance();
    box->setupUi(title, formatTranslated("Error ID #%d", m_failedCode),
                 formatTranslated("Can not download file %s.", m_failedFile), locateGetTranslation("OK"));
    box->show();
}
