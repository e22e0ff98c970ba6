#pragma once

#include "net/Message.h"

// From the server when star experience changes.
struct MsgStarExpUpdate : Message<MsgStarExpUpdate, 1036> {
    int8_t starRank = 0;
    int32_t starExp = 0;

    void body(auto& wire) { wire(starRank, starExp); }
};

// From the server after the login: the experience that each star rank takes in all.
struct MsgStarRankInfo : Message<MsgStarRankInfo, 1037> {
    std::array<int32_t, 5> rankExp{};

    void body(auto& wire) { wire(rankExp); }
};

// From the server after the login: what the star ranks bring.
struct MsgStarBenefitInfo : Message<MsgStarBenefitInfo, 1038> {
    struct BENEFIT_INFO {
        int8_t benefitType = 0;           // StarDefine::BENEFIT_TYPE
        int8_t valueKind = 0;             // 1 rates in hundredths, 2 coins
        std::array<int32_t, 5> values{};  // for each star rank

        void body(auto& wire) { wire(benefitType, valueKind, values); }
    };

    std::vector<BENEFIT_INFO> benefits;

    void body(auto& wire) { wire(list<uint8_t>(benefits)); }
};

using StarMessages = MessageList<MsgStarExpUpdate, MsgStarRankInfo, MsgStarBenefitInfo>;
