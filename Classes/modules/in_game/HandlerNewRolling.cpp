/*
 * Keeps the reel strips sent by the server and turns spin results into columns for three themes.
 * Strips are stored by reel type and reel; the update methods choose the current type from the
 * game's state, and the getters copy out the strips of that type. For each result,
 * resolveNewGameResultIcon regroups the icons, lets the theme's handler judge the near wins and
 * then gathers bonus icons or prepares the bonus game.
 */
#include "modules/in_game/HandlerNewRolling.h"

#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/mise/HandlerMise.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

constexpr int FEATURE_UNLOCKED_STRIPS = 5;
// A reel turns for a while before its strip begins anew.
constexpr size_t LONG_STRIP = 80;

// Pads to two digits: icon 7 gives "07", icon 12 gives "12".
std::string picNameOf(int iconId) { return formatText("%02d", iconId); }

HandlerNewRolling::REEL_TYPE chooseReelType(HandlerNewRolling::REEL_TYPE locked) {
    const bool isUnlocked = HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_UNLOCKED_STRIPS);
    // Relies on the order of the enum: the unlocked variant of a type must come right after the
    // locked one.
    return static_cast<HandlerNewRolling::REEL_TYPE>(locked + (isUnlocked ? 1 : 0));
}

HandlerNewRolling::REEL_TYPE chooseMainReelType() {
    return chooseReelType(HandlerTheme::getInstance()->isFreeSpinState() ? HandlerNewRolling::RT_FREE_SPIN
                                                                         : HandlerNewRolling::RT_MAIN);
}

}  // namespace

HandlerNewRolling* HandlerNewRolling::getInstance() { return onlyOne<HandlerNewRolling>(); }

bool HandlerNewRolling::initialize() {
    subscribe(&HandlerNewRolling::onMsgEnterThemeReel);
    subscribe(&HandlerNewRolling::onMsgReelStopPos);
    return true;
}

bool HandlerNewRolling::reset() {
    // After this the getters return false until the strips have been sent again.
    m_strips.clear();
    m_stopPositions.clear();
    m_resultIcons.clear();
    m_bonusIconDetails.clear();
    m_curReelType = RT_MAIN;
    m_curThemeId = 0;
    m_nearWin1 = m_nearWin2 = false;
    return true;
}

HandlerNewRolling::REEL_TYPE HandlerNewRolling::updateAgeOfSteamReelType() {
    return m_curReelType = chooseMainReelType();
}

// The main game follows the free spin state; the bonus game follows whether the collection is
// complete. The choice is remembered for later calls of getRollerIcon.
HandlerNewRolling::REEL_TYPE HandlerNewRolling::updateNewoMeowingReelType(bool mainGame) {
    if (mainGame) return m_curReelType = chooseMainReelType();
    const bool isBonusMode = HandlerNewMeowing::getInstance()->isCollectionComplete();
    return m_curReelType = chooseReelType(isBonusMode ? RT_MEOWING_BONUS_MODE : RT_MEOWING_BONUS);
}

HandlerNewRolling::REEL_TYPE HandlerNewRolling::updateZeusReelType(bool mainGame) {
    // Free spins make no difference here, unlike in the main games of the other two themes.
    return m_curReelType = chooseReelType(mainGame ? RT_MAIN : RT_ZEUS_BONUS);
}

// Not a plain getter: it also switches the current reel type, as do the two below. getRollerIcon
// reads without switching.
bool HandlerNewRolling::getAgeOfSteamRollerIcon(RollerIcons& icons) {
    return getRollerIconFromReelType(icons, updateAgeOfSteamReelType());
}

bool HandlerNewRolling::getNewMeowingRollerIcon(RollerIcons& icons, bool mainGame) {
    return getRollerIconFromReelType(icons, updateNewoMeowingReelType(mainGame));
}

bool HandlerNewRolling::getZeusRollerIcon(RollerIcons& icons, bool mainGame) {
    return getRollerIconFromReelType(icons, updateZeusReelType(mainGame));
}

bool HandlerNewRolling::getRollerIcon(RollerIcons& icons) const {
    return getRollerIconFromReelType(icons, m_curReelType);
}

bool HandlerNewRolling::getRollerIconFromReelType(RollerIcons& icons, int reelType) const {
    auto found = m_strips.find(reelType);
    // The caller's icons stay untouched when no strip of this type has arrived.
    if (found == m_strips.end()) return false;
    icons = found->second;
    return true;
}

void HandlerNewRolling::resolveNewGameResultIcon(const std::vector<IconCell>& icons, bool bonusGame) {
    // Icons are appended to their columns below, so those of the last spin would otherwise stay in
    // front.
    m_resultIcons.clear();
    for (size_t cell = 0; cell < icons.size(); ++cell) {
        const IconCell& icon = icons[cell];
        // The list runs row by row, so cell 7 goes to column 2 as its second icon, and each column
        // fills from top to bottom.
        m_resultIcons[static_cast<int>(cell % GameDefine::COLUMNS)].push_back(
            {icon.iconId, picNameOf(icon.iconId), icon.extra});
    }
    // Goes by the theme id kept here. With any other id the icons are regrouped and nothing more
    // is done, so the near-win flags keep their values.
    switch (m_curThemeId) {
        case GameDefine::THEME_AGE_OF_STEAM:
            HandlerAgeOfSteam::getInstance()->judgeNearWinState(m_resultIcons, m_nearWin1, m_nearWin2);
            collectBonusIconDetails();
            break;
        case GameDefine::THEME_NEW_MEOWING:
            HandlerNewMeowing::getInstance()->judgeNearWinState(m_resultIcons, m_nearWin1, m_nearWin2);
            // The main game ends here. In the bonus game the theme's handler works on the columns
            // instead, and the bonus details stay those of the main game.
            if (!bonusGame) return collectBonusIconDetails();
            HandlerNewMeowing::getInstance()->statisticalNoteIconInfo(m_resultIcons);
            HandlerNewMeowing::getInstance()->renameTargetIcon(m_resultIcons);
            break;
        case GameDefine::THEME_ZEUS:
            HandlerZeus::getInstance()->judgeNearWinState(m_resultIcons, m_nearWin1, m_nearWin2);
            if (!bonusGame) return collectBonusIconDetails();
            HandlerZeus::getInstance()->getMiningameLockRoller(m_resultIcons);
            break;
        default:
            break;
    }
}

void HandlerNewRolling::collectBonusIconDetails() {
    std::vector<ICON_DETAIL_INFO_tag> details;
    for (auto& [column, icons] : m_resultIcons) {
        // Stops at whichever comes first, the grid's height or the column's end, so a short result
        // is not read past its end.
        for (int row = 0; row < GameDefine::ROWS && row < static_cast<int>(icons.size()); ++row) {
            if (icons[row].iconId == GameDefine::ICON_BONUS)
                details.push_back({GameDefine::ICON_BONUS, 0, row, column});
        }
    }
    m_bonusIconDetails = {details};  // those of the last spin are over
}

void HandlerNewRolling::onMsgEnterThemeReel(const MsgEnteThemeReel& message) {
    // An empty strip leaves the one stored earlier in place.
    if (message.strip.empty()) return;
    std::vector<ROLLER_ICON_tag> strip;
    // A strip of 30 icons is laid out three times, making 90; one of 80 is laid out twice, making
    // 160.
    for (int round = message.strip.size() < LONG_STRIP ? 3 : 2; round > 0; --round) {
        for (const int iconId : message.strip) strip.push_back({iconId, picNameOf(iconId)});
    }
    // Replaces the whole strip, so receiving the same reel again doesn't lengthen it.
    m_strips[message.reelType][message.reelIndex] = strip;
}
