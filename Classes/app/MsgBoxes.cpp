#include "app/MsgBoxes.h"

#include "modules/lobby/MsgBoxAccountFreeze.h"
#include "modules/lobby/MsgBoxAccountInputBox.h"
#include "modules/lobby/MsgBoxLoginPlatform.h"
#include "modules/lobby/MsgBoxTermsOfServices.h"
#include "modules/lobby/MsgBoxUnlockMiniGame.h"
#include "modules/msg_box/MsgBoxBonusGameAward2.h"
#include "modules/msg_box/MsgBoxBonusGameStart.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/MsgBoxFirstRechargeAward.h"
#include "modules/msg_box/MsgBoxFreeSpinsAward.h"
#include "modules/msg_box/MsgBoxOutOfCoins.h"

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
