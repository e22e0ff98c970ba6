#include "app/MsgBoxes.h"

#include "modules/lobby/account/MsgBoxAccountFreeze.h"
#include "modules/lobby/account/MsgBoxAccountInputBox.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/account/MsgBoxTermsOfServices.h"
#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"

template <class Box>
static MsgBoxBase* box() {
    return Box::getInstance();
}

const std::vector<MsgBoxMgr::GET_BOX>& getMsgBoxes() {
    static const std::vector<MsgBoxMgr::GET_BOX> boxes = {
        box<MsgBoxCommon>,        box<MsgBoxBonusGameStart>,  box<MsgBoxFreeSpinsAward>,     box<MsgBoxLoginPlatform>,
        box<MsgBoxAccountFreeze>, box<MsgBoxAccountInputBox>, box<MsgBoxFirstRechargeAward>, box<MsgBoxUnlockMiniGame>,
        box<MsgBoxOutOfCoins>,    box<MsgBoxError>,           box<MsgBoxBonusGameAward2>,    box<MsgBoxTermsOfServices>,
    };
    return boxes;
}
