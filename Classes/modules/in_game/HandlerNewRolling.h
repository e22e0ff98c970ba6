#pragma once

#include <map>
#include <vector>

#include "messages/SpinMessages.h"
#include "modules/in_game/reels/IconLayout.h"
#include "net/IMsgHandler.h"

// The reel strips of the three special themes, and the last result column by column.
class HandlerNewRolling : public IMsgHandler {
  public:
    // Main games are odd while feature 5 is locked, and one higher once it is unlocked.
    enum REEL_TYPE {
        RT_MAIN = 1,
        RT_MAIN_UNLOCKED = 2,
        RT_FREE_SPIN = 3,
        RT_FREE_SPIN_UNLOCKED = 4,
        RT_MEOWING_BONUS = 5,
        RT_MEOWING_BONUS_UNLOCKED = 6,
        RT_MEOWING_BONUS_MODE = 7,
        RT_MEOWING_BONUS_MODE_UNLOCKED = 8,
        RT_ZEUS_BONUS = 9,
        RT_ZEUS_BONUS_UNLOCKED = 10,
    };
    struct ROLLER_ICON_tag {
        int iconId = 0;
        std::string picName;  // "%02d" of the icon id
    };
    struct RESULT_ICON_INFO_tag {
        int iconId = 0;
        std::string picName;
        int extra = 0;
    };
    using ICON_DETAIL_INFO_tag = IconLayout::ICON_DETAIL_INFO_tag;
    using RollerIcons = std::map<int, std::vector<ROLLER_ICON_tag>>;       // by column
    using ResultIcons = std::map<int, std::vector<RESULT_ICON_INFO_tag>>;  // by column, top to bottom

    static HandlerNewRolling* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void setCurThemeId(int themeId) { m_curThemeId = themeId; }
    REEL_TYPE updateAgeOfSteamReelType();
    REEL_TYPE updateNewoMeowingReelType(bool mainGame);
    REEL_TYPE updateZeusReelType(bool mainGame);

    // False, with the map untouched, when the server has sent no strip of that type.
    bool getAgeOfSteamRollerIcon(RollerIcons& icons);
    bool getNewMeowingRollerIcon(RollerIcons& icons, bool mainGame);
    bool getZeusRollerIcon(RollerIcons& icons, bool mainGame);
    bool getRollerIcon(RollerIcons& icons) const;
    bool getRollerIconFromReelType(RollerIcons& icons, int reelType) const;

    void resolveNewGameResultIcon(const std::vector<IconCell>& icons, bool bonusGame);
    const ResultIcons& getResultIcons() const { return m_resultIcons; }
    const std::vector<int32_t>& getStopPositions() const { return m_stopPositions; }
    const std::vector<std::vector<ICON_DETAIL_INFO_tag>>& getBonusIconDetails() const { return m_bonusIconDetails; }
    bool isNearWin1() const { return m_nearWin1; }
    bool isNearWin2() const { return m_nearWin2; }

  private:
    void onMsgEnterThemeReel(const MsgEnteThemeReel& message);
    void onMsgReelStopPos(const MsgReelStopPos& message) { m_stopPositions = message.stopPositions; }
    void collectBonusIconDetails();

    std::map<int, RollerIcons> m_strips;  // by reel type
    REEL_TYPE m_curReelType = RT_MAIN;
    int m_curThemeId = 0;
    std::vector<int32_t> m_stopPositions;
    ResultIcons m_resultIcons;
    bool m_nearWin1 = false;
    bool m_nearWin2 = false;
    std::vector<std::vector<ICON_DETAIL_INFO_tag>> m_bonusIconDetails;
};
