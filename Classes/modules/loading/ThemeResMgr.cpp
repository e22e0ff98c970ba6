/*
 * Brings the packages of a room, a bonus game or the daily tournament up to date and then makes
 * them usable. Each download call lists what is not current, has a BatchLoader of its own fetch
 * it, and goes on to a ready step that opens the packages, loads styles and sounds and sends the
 * success event. With nothing to fetch, the ready step runs inside the download call, so listeners
 * must be registered before it. The mounted maps remember which versions were opened, which keeps
 * a second visit from opening them again.
 */
#include "modules/loading/ThemeResMgr.h"

#include <utility>
#include <vector>

#include "loader/PatchFileMgr.h"
#include "messages/HostFileMessages.h"
#include "modules/in_game/GameDefine.h"
#include "modules/loading/ThemePackages.h"
#include "modules/sound/SoundMgr.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

namespace {

constexpr int32_t FALLBACK_THEME_RES_ID = 34;

using Files = std::vector<std::string>;

// theme07_sound.zip and theme07_minigame.zip match, theme07.zip and theme07_script.zip do not: a
// bonus game has its sounds in its main package.
bool containSoundRes(const std::string& fileId) {
    return fileId.find("sound") != std::string::npos || fileId.find("minigame.zip") != std::string::npos;
}

// Where the host can't play sounds out of a package, they are taken out once.
void checkUnzippingFile(const std::string& fileId) {
    auto* system = ISystemUtil::getInstance();
    if (!containSoundRes(fileId) || system->isSoundPatchSupported() ||
        PatchFileMgr::getInstance()->isFileUnzipped(fileId))
        return;
    // The mark is set only after a successful extraction, so a failed one is tried again the next
    // time the package comes through here.
    if (system->extractFilesFromZip(PatchFileMgr::getLocalPath(fileId), system->getExternalFileDir())) {
        PatchFileMgr::getInstance()->setFileUnzipped(fileId, true);
    } else {
        LogUtil::getInstance()->error("falied to extrat sound res");
    }
}

bool openWithSounds(const std::string& fileId) {
    if (!PatchFileMgr::isInstalled(fileId)) return false;
    checkUnzippingFile(fileId);
    PatchFileMgr::open(fileId);
    MsgAddAssets message;
    message.packagePath = PatchFileMgr::getLocalPath(fileId);
    ISystemUtil::getInstance()->sendLocalMessage(&message);
    return true;
}

void discardDamaged(const Files& files) {
    for (const std::string& fileId : files) PatchFileMgr::getInstance()->discardDamaged(fileId);
}

bool areUpToDate(const Files& files) {
    for (const std::string& fileId : files) {
        if (!PatchFileMgr::getInstance()->isUpToDate(fileId)) return false;
    }
    return true;
}

// Whether they have come, or others in their place, since they were last noted.
bool noteVersions(std::map<int32_t, std::string>& known, int32_t id, const Files& files) {
    std::string versions;
    // Each file adds its MD5, or nothing when it is not installed, and then a blank. With two
    // files of which only the first is there, the note is one MD5 and two blanks. The blanks keep
    // the note from being empty, so the first call for an id reports a change even with nothing
    // installed.
    for (const std::string& fileId : files) {
        if (PatchFileMgr::isInstalled(fileId)) versions += PatchFileMgr::getInstance()->getLocalFileMd5(fileId);
        versions += ' ';
    }
    // exchange stores the new note and hands back the old one, so asking already counts as noting:
    // who gets true has to do the mounting, or erase the note.
    return std::exchange(known[id], versions) != versions;
}

// Only what is not current.
void addFiles(BatchLoader& loader, const Files& files) {
    for (const std::string& fileId : files) {
        std::string url;
        if (PatchFileMgr::getInstance()->isUpToDate(fileId)) continue;
        // A package without a remote URL is left out, so an empty batch means nothing to fetch,
        // not that every package is installed.
        if (PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId)) loader.addFile(fileId, url);
    }
    LogUtil::getInstance()->debug("number of theme files to download %d", loader.getNumFiles());
}

}  // namespace

ThemeResMgr* ThemeResMgr::getInstance() {
    static auto* instance = new ThemeResMgr;
    return instance;
}

ThemeResMgr::ThemeResMgr() = default;
ThemeResMgr::~ThemeResMgr() = default;

bool ThemeResMgr::initialize() {
    const auto listen = [this](BatchLoader& loader, auto onComplete, auto onProgress) {
        loader.registerEvent(BatchLoaderEvent::DOWNLOAD_COMPLETE, this, onComplete);
        loader.registerEvent(BatchLoaderEvent::DOWNLOAD_PROGRESS, this, onProgress);
    };
    listen(m_themeLoader, &ThemeResMgr::onThemeComplete, &ThemeResMgr::onThemeProgress);
    listen(m_miniGameLoader, &ThemeResMgr::onMiniGameComplete, &ThemeResMgr::onMiniGameProgress);
    listen(m_dailyPvpLoader, &ThemeResMgr::onDailyPvpComplete, &ThemeResMgr::onDailyPvpProgress);
    initThemeRes(FALLBACK_THEME_RES_ID);
    m_mountedThemes.clear();  // a package of it that was fetched is opened once the server has named it
    return true;
}

// The process may live on, and the next game begins with nothing mounted.
void ThemeResMgr::terminate() {
    m_mountedThemes.clear();
    m_mountedMiniGames.clear();
    m_mountedDailyPvp.clear();
}

// Clears the loaders and the current ids but keeps the mounted maps, so a package opened before is
// not opened again unless its version changes.
bool ThemeResMgr::reset() {
    m_themeLoader.reset();
    m_miniGameLoader.reset();
    m_dailyPvpLoader.reset();
    m_currentThemeResId = 0;
    m_currentMiniGameId = 0;
    return true;
}

bool ThemeResMgr::loadStyles(const std::string& folder) {
    auto* resources = UiResMgr::getInstance();
    const bool hasPictures = resources->loadImagePieceFromXml(folder + "/ImagePieceList.xml");
    resources->loadBitmapStyleFromXml(folder + "/BitmapStyleList.xml");
    resources->loadNineGridStyleFromXml(folder + "/NineGridStyleList.xml");
    resources->loadColorStyleFromXml(folder + "/ColorStyleList.xml");
    return hasPictures;
}

bool ThemeResMgr::checkThemeResUpToDate(int32_t resId) { return areUpToDate(getThemePackages(resId)); }

bool ThemeResMgr::checkMiniGameUpToDate(int32_t miniGameId) { return areUpToDate(getMiniGamePackages(miniGameId)); }

bool ThemeResMgr::checkDailyPvpResUpToDate(int32_t resId, int32_t miniGameId) {
    return areUpToDate(getDailyPvpPackages(resId, miniGameId));
}

bool ThemeResMgr::downloadThemeRes(int32_t resId) {
    // Returning before anything is touched keeps m_currentThemeResId on the running download,
    // whose events carry it.
    if (m_themeLoader.isDownloading()) return false;
    m_themeLoader.reset();
    m_currentThemeResId = resId;
    // Has to come before addFiles(), which passes over what counts as current; a package thrown
    // out here is then fetched anew.
    discardDamaged(getThemePackages(resId));
    addFiles(m_themeLoader, getThemePackages(resId));
    dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_START, resId));
    if (m_themeLoader.getNumFiles() == 0) {
        themeReady();
    } else {
        m_themeLoader.startDownload();
    }
    return true;
}

void ThemeResMgr::themeReady() {
    // A complete download is not yet a success: without a picture list the room cannot be drawn,
    // and listeners get a failure with RESULT_UNUSABLE instead of a code from the loader.
    if (!initThemeRes(m_currentThemeResId)) {
        dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_FAILED, m_currentThemeResId, 0, 0,
                                       LoadFileEvent::RESULT_UNUSABLE));
        return;
    }
    dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_SUCCESS, m_currentThemeResId));
}

void ThemeResMgr::onThemeProgress(BatchLoaderEvent& event) {
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_PROGRESS, m_currentThemeResId, 0, event.progress));
}

void ThemeResMgr::onThemeComplete(BatchLoaderEvent& event) {
    if (event.allFilesDownloadingSuccess) return themeReady();
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_FAILED, m_currentThemeResId, 0, 0, event.failedCode));
}

void ThemeResMgr::discardDamagedMiniGame(int32_t miniGameId) { discardDamaged(getMiniGamePackages(miniGameId)); }

// Unlike the other two downloads, this one does not discard damaged packages; who wants them
// replaced calls discardDamagedMiniGame() first. It sends no start event either.
bool ThemeResMgr::downloadMiniGameRes(int32_t miniGameId) {
    if (m_miniGameLoader.isDownloading()) return false;
    m_miniGameLoader.reset();
    m_currentMiniGameId = miniGameId;
    addFiles(m_miniGameLoader, getMiniGamePackages(miniGameId));
    if (m_miniGameLoader.getNumFiles() == 0) {
        miniGameReady();
    } else {
        m_miniGameLoader.startDownload();
    }
    return true;
}

void ThemeResMgr::miniGameReady() {
    initMiniGameRes(m_currentMiniGameId);
    dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_SUCCESS, 0, m_currentMiniGameId));
}

void ThemeResMgr::onMiniGameProgress(BatchLoaderEvent& event) {
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_PROGRESS, 0, m_currentMiniGameId, event.progress));
}

void ThemeResMgr::onMiniGameComplete(BatchLoaderEvent& event) {
    if (event.allFilesDownloadingSuccess) return miniGameReady();
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_FAILED, 0, m_currentMiniGameId, 0, event.failedCode));
}

bool ThemeResMgr::downloadDailyPvpRes(int32_t resId, int32_t miniGameId) {
    if (m_dailyPvpLoader.isDownloading()) return false;
    m_dailyPvpLoader.reset();
    m_dailyThemeId = resId;
    m_dailyMiniGameId = miniGameId;
    discardDamaged(getDailyPvpPackages(resId, miniGameId));
    addFiles(m_dailyPvpLoader, getDailyPvpPackages(resId, miniGameId));
    dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_START, resId));
    if (m_dailyPvpLoader.getNumFiles() == 0) {
        dailyPvpReady();
    } else {
        m_dailyPvpLoader.startDownload();
    }
    return true;
}

void ThemeResMgr::dailyPvpReady() {
    initDialyPvpRes(m_dailyThemeId);
    initMiniGameRes(m_dailyMiniGameId);
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::DAILY_PVP_RES_DOWNLOAD_SUCCESS, m_dailyThemeId, m_dailyMiniGameId));
}

void ThemeResMgr::onDailyPvpProgress(BatchLoaderEvent& event) {
    dispatchEvent(
        ThemeResMgrEvent(ThemeResMgrEvent::DAILY_PVP_RES_DOWNLOAD_PROGRESS, m_currentThemeResId, 0, event.progress));
}

void ThemeResMgr::onDailyPvpComplete(BatchLoaderEvent& event) {
    if (event.allFilesDownloadingSuccess) return dailyPvpReady();
    dispatchEvent(ThemeResMgrEvent(ThemeResMgrEvent::DAILY_PVP_RES_DOWNLOAD_FAILED, m_dailyThemeId, m_dailyMiniGameId,
                                   0, event.failedCode));
}

bool ThemeResMgr::initThemeRes(int32_t resId) {
    // The same versions as last time are open already and their styles are loaded, so this counts
    // as drawable.
    if (!noteVersions(m_mountedThemes, resId, getThemePackages(resId))) return true;
    auto* log = LogUtil::getInstance();
    const auto canMount = [](const std::string& fileId) {
        return PatchFileMgr::getInstance()->isRemoteFileExist(fileId) && PatchFileMgr::isInstalled(fileId);
    };
    const std::string ui = getThemePackage(resId);
    if (canMount(ui)) {
        log->debug("ttt:ThemeResMgr::initThemeRes add local file path to file system, ui strFileId = %s", ui.c_str());
        PatchFileMgr::open(ui);
    }
    // The result hangs on the folder and not on the package: the styles are tried even when no
    // package was opened.
    const bool canBeDrawn = loadStyles(formatText("theme%02d", resId));
    // With the note left in place, the next call would return true at once for a room that still
    // has no pictures. Once it is erased, the next call tries the mounting again.
    if (!canBeDrawn) m_mountedThemes.erase(resId);
    const std::string sound = getThemeSoundPackage(resId);
    // Missing sounds do not fail the room. When their package arrives later, its MD5 changes the
    // note and the next call mounts everything again.
    if (canMount(sound)) {
        log->debug("ttt:ThemeResMgr::initThemeRes add local file path to file system, sound strFileId = %s",
                   sound.c_str());
        openWithSounds(sound);
        SoundMgr::getInstance()->loadThemeResConfig(resId);
    }
    return canBeDrawn;
}

void ThemeResMgr::initMiniGameRes(int32_t miniGameId) {
    // Ordinary and tournament play share this map, so a bonus game opened for one is not opened
    // again for the other while its package stays the same.
    if (!noteVersions(m_mountedMiniGames, miniGameId, {getMiniGamePackage(miniGameId)})) return;
    openWithSounds(getMiniGamePackage(miniGameId));
    loadStyles(formatText("theme%02d_minigame", miniGameId));
}

void ThemeResMgr::initDialyPvpRes(int32_t resId) {
    const std::string sound = getThemeSoundPackage(resId);
    // The tournament has its own map, so a room opened here is not noted for initThemeRes(), which
    // goes by m_mountedThemes.
    if (!noteVersions(m_mountedDailyPvp, resId, {getThemePackage(resId), sound, DAILY_PVP_PACKAGE})) return;
    PatchFileMgr::open(getThemePackage(resId));
    loadStyles(formatText("theme%02d", resId));
    PatchFileMgr::open(DAILY_PVP_PACKAGE);
    loadStyles("slot_dailypvp_ui");
    if (openWithSounds(sound)) SoundMgr::getInstance()->loadThemeResConfig(resId);
}
