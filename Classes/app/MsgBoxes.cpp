#include "app/MsgBoxes.h"

#include "modules/lobby/MsgBoxAccountFreeze.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/MsgBoxOutOfCoins.h"

template <class Box>
static MsgBoxBase* box() {
    return Box::getInstance();
}

const std::vector<MsgBoxMgr::GET_BOX>& getMsgBoxes() {
    static const std::vector<MsgBoxMgr::GET_BOX> boxes = {
        box<MsgBoxCommon>,
        box<MsgBoxAccountFreeze>,
        box<MsgBoxOutOfCoins>,
        box<MsgBoxError>,
    };
    return boxes;
}
