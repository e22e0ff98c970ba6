#pragma once

#include "net/Message.h"

// From the server after the login: every item there is.
struct MsgItemConifg : Message<MsgItemConifg, 1054> {
    struct _ST_MSG_ITEM_CONFIG_INFO {
        int32_t itemId = 0;
        int32_t itemType = 0;   // ItemConfig::ITEM_TYPE
        int32_t itemParam = 0;  // what one piece is worth

        void body(auto& wire) { wire(itemId, itemType, itemParam); }
    };

    std::vector<_ST_MSG_ITEM_CONFIG_INFO> items;

    void body(auto& wire) { wire(list<uint8_t>(items)); }
};

// From the server after the login: what the player holds.
struct MsgBagDataInit : Message<MsgBagDataInit, 1070> {
    struct _ST_BAG_ITEM_INFO {
        int32_t itemId = 0;
        int32_t amount = 0;

        void body(auto& wire) { wire(itemId, amount); }
    };

    std::vector<_ST_BAG_ITEM_INFO> items;

    void body(auto& wire) { wire(list<uint8_t>(items)); }
};

// From the server when the player gets or loses an item.
struct MsgBagDataUpdate : Message<MsgBagDataUpdate, 1071> {
    int8_t operation = 0;  // 1 add, anything else remove
    int32_t itemId = 0;
    int32_t amount = 0;

    void body(auto& wire) { wire(operation, itemId, amount); }
};

// The player uses an item.
struct MsgItemUseReq : Message<MsgItemUseReq, 1072> {
    int32_t itemId = 0;

    void body(auto& wire) { wire(itemId); }
};

// Answers MsgItemUseReq.
struct MsgItemUseAck : Message<MsgItemUseAck, 1073> {
    int8_t result = 0;  // 0 in use

    void body(auto& wire) { wire(result); }
};

// The player cancels the boost in use.
struct MsgBoostCancelReq : Message<MsgBoostCancelReq, 1074> {
    void body(auto&) {}
};

// Answers MsgBoostCancelReq.
struct MsgBoostCancelAck : Message<MsgBoostCancelAck, 1075> {
    int8_t result = 0;  // 0 cancelled

    void body(auto& wire) { wire(result); }
};

// From the server: the double-experience buff runs.
struct MsgDoubleBuff : Message<MsgDoubleBuff, 1131> {
    int32_t remainSeconds = 0;
    int32_t expAddRatePercent = 0;

    void body(auto& wire) { wire(remainSeconds, expAddRatePercent); }
};

// Asks how long the buff lasts for which purchase.
struct MsgQueryDoubleBuffCfg : Message<MsgQueryDoubleBuffCfg, 1132> {
    void body(auto&) {}
};

// Answers MsgQueryDoubleBuffCfg.
struct MsgQueryDoubleBuffRet : Message<MsgQueryDoubleBuffRet, 1133> {
    struct CDoubleBuffCfgData_tag {
        int64_t minCoins = 0;
        int32_t buffSeconds = 0;

        void body(auto& wire) { wire(minCoins, buffSeconds); }
    };

    std::vector<CDoubleBuffCfgData_tag> cfgs;  // ascending by coins

    void body(auto& wire) { wire(list<uint8_t>(cfgs)); }
};

// From the server: an item as a present.
struct MsgItemSysGift : Message<MsgItemSysGift, 5092> {
    int32_t itemId = 0;
    int32_t itemCount = 0;
    int32_t giftValue = 0;

    void body(auto& wire) { wire(itemId, itemCount, giftValue); }
};

using ItemMessages =
    MessageList<MsgItemConifg, MsgBagDataInit, MsgBagDataUpdate, MsgItemUseReq, MsgItemUseAck, MsgBoostCancelReq,
                MsgBoostCancelAck, MsgDoubleBuff, MsgQueryDoubleBuffCfg, MsgQueryDoubleBuffRet, MsgItemSysGift>;
