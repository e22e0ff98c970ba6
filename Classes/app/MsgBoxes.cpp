/*
 * Gives MsgBoxMgr a list of functions, each of which returns one message box. ReelHarbor hands the
 * list over before it starts the first module, when there is no interface yet; as the list holds
 * functions and not boxes, no box has to exist at that moment. A box comes into play when its
 * function is called, which nothing here does. To add a box, include its header and put an entry
 * at the place where it should be made.
 */
#include "app/MsgBoxes.h"

#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/lobby/account/MsgBoxAccountFreeze.h"
#include "modules/lobby/account/MsgBoxAccountInputBox.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/account/MsgBoxTermsOfServices.h"
#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"
#include "modules/lobby/account/MsgBoxWelcomeBack.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "modules/msg_box/level_up/MsgBoxLevelUp.h"
#include "modules/msg_box/level_up/MsgBoxLevelupAndThemeUnlock.h"
#include "modules/msg_box/level_up/MsgBoxNewFeatureUnlock.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "modules/msg_box/offers/MsgBoxOutOfGems.h"
#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "modules/msg_box/promotions/MsgBoxEventPoster.h"
#include "modules/msg_box/promotions/MsgBoxLoveReelsHarbor.h"
#include "modules/msg_box/promotions/MsgBoxNewPlayerPoster.h"
#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"
#include "modules/msg_box/promotions/MsgboxQvaPromotion.h"
#include "modules/msg_box/pvp/MsgBoxEnterPvpTheme.h"
#include "modules/msg_box/pvp/MsgBoxPvpBuff.h"
#include "modules/msg_box/pvp/MsgBoxPvpIntroduction.h"
#include "modules/msg_box/pvp/MsgBoxPvpOutOfCoins.h"
#include "modules/msg_box/pvp/MsgBoxPvpRepeatEnter.h"
#include "modules/msg_box/pvp/MsgBoxPvpResult.h"
#include "modules/msg_box/rewards/MsgboxBillboardReward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "modules/msg_box/rewards/MsgBoxEarnCoins.h"
#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"
#include "modules/msg_box/rewards/MsgboxMetagameAward.h"
#include "modules/msg_box/rewards/MsgBoxPushAward.h"
#include "modules/msg_box/rewards/MsgBoxStartMetaGame.h"
#include "modules/msg_box/tournaments/MsgBoxTournamentEnd.h"
#include "modules/msg_box/tournaments/MsgBoxTournamentWinResult.h"

// Needed because a function that returns a pointer to a derived class can't stand in for one that
// returns MsgBoxBase*, even though the pointers themselves convert. The wrapper gives all boxes
// the same signature, so that they fit into one vector. Each use in the list below makes a
// separate function for that class.
template <class Box>
static MsgBoxBase* box() {
    // The conversion to the base happens here. It compiles just for a class that derives from
    // MsgBoxBase and is fully defined, so a forward declaration in place of the include won't do.
    return Box::getInstance();
}

// The list is built once and lives until the process ends. That lets ReelHarbor pass it again when
// a start with downloaded packages has failed and a second one follows with the shipped files.
const std::vector<MsgBoxMgr::GET_BOX>& getMsgBoxes() {
    // clang-format off
    static const std::vector<MsgBoxMgr::GET_BOX> boxes = {
        box<MsgBoxCommon>,
        box<MsgBoxBonusGameAward>,
        box<MsgBoxBonusGameStart>,
        box<MsgBoxFreeSpinsAward>,
        box<MsgBoxLoginPlatform>,
        box<MsgBoxAds>,
        box<MsgBoxEarnCoins>,
        box<MsgBoxLoveReelsHarbor>,
        box<MsgBoxAccountFreeze>,
        box<MsgBoxAccountInputBox>,
        box<MsgBoxFirstRechargeAward>,
        box<MsgBoxMixedBonus>,
        box<MsgBoxSpecialBonus>,
        box<MsgBoxUnlockMiniGame>,
        box<MsgBoxLevelUp>,
        box<MsgBoxLevelupAndThemeUnlock>,
        box<MsgBoxNewFeatureUnlock>,
        box<MsgBoxOutOfCoins>,
        box<MsgBoxError>,
        box<MsgBoxWelcomeBack>,
        box<MsgBoxEnterPvpTheme>,
        box<MsgBoxPvpResult>,
        box<MsgBoxPvpIntroduction>,
        box<MsgBoxPvpBuffIntroduction>,
        box<MsgBoxPvpOutOfCoins>,
        box<MsgBoxPvpBuffNotice>,
        box<MsgBoxPvpBuffSummary>,
        box<MsgBoxPvpRepeatEnter>,
        box<MsgBoxStartMetaGame>,
        box<MsgboxMetagameAward>,
        box<MsgBoxOutOfGems>,
        box<MsgBoxPushAward>,
        box<MsgboxBillboardReward>,
        box<MsgBoxDailyPvpIntroduction>,
        box<MsgBoxDailyPvpMiniGameAward>,
        box<MsgBoxDailyPvpReward>,
        box<MsgBoxEventPoster>,
        box<MsgBoxDailyPvpNotice>,
        box<MsgBoxOrvPromotion>,
        box<MsgboxQvaPromotion>,
        box<MsgBoxNewPlayerPoster>,
        box<MsgBoxBonusGameAward2>,
        box<MsgBoxTournamentWinResult>,
        box<MsgBoxTournamentEnd>,
        box<MsgBoxTermsOfServices>,
    };
    // clang-format on
    return boxes;
}
