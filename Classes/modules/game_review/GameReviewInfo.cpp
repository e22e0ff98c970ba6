/*
 * Collects diagnostic lines and shows them as one text in a modal window. The gameReview methods
 * just store their line; updateUi joins the lines with values read from the configuration, the
 * patch list and the lobby. recordClickedNum counts taps and opens the window, loading its layout
 * the first time. A line that arrives while the window is open shows up at the next opening.
 */
#include "modules/game_review/GameReviewInfo.h"

#include <vector>

#include "loader/PatchFileMgr.h"
#include "modules/game_setting/PanelGameSetting.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "ui/controls/Button.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

// The last three parts of an address of four; another one whole.
std::string shorten(const std::string& address) {
    std::vector<std::string> parts;
    // a.b.c.d becomes "b - c - d"; a host name of three parts comes back unchanged.
    if (StringUtil::splitString(parts, address, ".") != 4) return address;
    return formatText("%s - %s - %s", parts[1], parts[2], parts[3]);
}

}  // namespace

GameReviewInfo* GameReviewInfo::getInstance() { return onlyOne<GameReviewInfo>(); }

void GameReviewInfo::recordClickedNum() {
    auto* ui = UiSystem::getInstance();
    // The first tap starts the one timer and later taps don't extend it, so all 30 have to fall
    // within 60 seconds of the first.
    if (++m_tapCount == 1) ui->scheduleUpdateOnce(SECONDS_TO_TAP, this, &GameReviewInfo::forgetTaps);
    if (m_tapCount < TAPS_TO_OPEN) return;
    PanelGameSetting::getInstance()->close();
    // The first opening gets its text from postAttachedFromXml, which also sets m_isLoaded. Later
    // openings keep the layout and need a fresh text here.
    if (m_isLoaded) {
        updateUi();
    } else {
        UiParser::getInstance()->attachFromFile("ui/huds/1280x720/panelGameReview.xml", this);
    }
    ui->showModalWindow(this);
    // The count goes back to 0 so that the next tap starts a new timer. The old timer has to go as
    // well, or it would wipe out the taps of a new attempt halfway.
    m_tapCount = 0;
    ui->unscheduleUpdate(this, &GameReviewInfo::forgetTaps);
}

void GameReviewInfo::forgetTaps(SystemEvent& /*event*/) { m_tapCount = 0; }

void GameReviewInfo::gameReviewUpdateInfo(int updateBehave, const std::string& versionLast,
                                          const std::string& versionForce, const std::string& versionPrompt) {
    m_updateLine =
        formatText("UPDATE INFO: updateBehave = %d, versionLast = %s, versionForce = %s, versionPrompt = %s\n",
                   updateBehave, versionLast, versionForce, versionPrompt);
}

void GameReviewInfo::gameReviewInfoLS(const std::string& address, int port, int64_t accountId) {
    m_loginServerLine = formatText("LS: %s - %d | %lld\n", shorten(address), port, accountId);
}

void GameReviewInfo::gameReviewInfoGS(const std::string& address, int port) {
    m_gameServerLine = formatText("GS: %s - %d\n", shorten(address), port);
}

void GameReviewInfo::gameReviewInfoRoleInfo(int level, int64_t coins, int cash, int64_t exp) {
    m_roleLine = formatText("ROLE: lv:%d, coins:%lld, cash:%d, exp:%lld\n", level, coins, cash, exp);
}

bool GameReviewInfo::postAttachedFromXml() {
    bind(m_BtnClose, "m_BtnClose");
    bind(m_Info, "m_Info");
    bind(m_Lbl_Content, "m_Info/m_Lbl_Content");
    onClick(m_BtnClose, &GameReviewInfo::close);
    if (m_Info) {
        m_Info->setScrollState(ScrollContainer::SCROLL_STATE_HORIZONTAL | ScrollContainer::SCROLL_STATE_PAGING, false);
        m_Info->setScrollState(ScrollContainer::SCROLL_STATE_LIMITED, true);
    }
    updateUi();
    m_isLoaded = true;
    return Panel::postAttachedFromXml();
}

void GameReviewInfo::updateUi() {
    if (!m_Lbl_Content) return;
    auto* lobby = HandlerLobby::getInstance();
    std::string text = formatText("G_ID: %s\n", Config::get().GAME_ID);
    text +=
        formatText("LOCAL VERSION: %s (%s)\n", ISystemUtil::getInstance()->getVersionName(), Config::get().SVN_VERSION);
    // A line that nobody has reported yet is an empty string and leaves no gap, since each line
    // brings its own line break.
    text += m_updateLine + m_loginServerLine + m_gameServerLine;
    text += formatText("PATCH: %s\n", PatchFileMgr::REMOTE_PATCH_FILE_LIST);
    text += m_roleLine;
    text += formatText("THEME INFO: current theme num is %d, recommend theme num is%d\n", lobby->getNumThemes(),
                       lobby->getRecommendThemeId().size());
    for (const auto& theme : lobby->getAllThemeInfo()) {
        text += formatText("id=%d, resId=%d, miniGameId=%d, lockType=%d, levelLimit=%d\n", theme.themeId, theme.resId,
                           theme.miniGameId, theme.lockType, theme.levelLimit);
    }
    m_Lbl_Content->setText(text);
    // The width stays and the height follows the text, so this has to come after setText. The
    // container is updated last, when its content has its final size.
    m_Lbl_Content->setSize(m_Lbl_Content->getSize().width, m_Lbl_Content->getTextSize().height);
    m_Info->updateContainer();
}

void GameReviewInfo::close() {
    UiSystem::getInstance()->closeModalWindow(this);
    UiSystem::getInstance()->unscheduleUpdate(this, &GameReviewInfo::forgetTaps);
}
