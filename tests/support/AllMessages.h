/*
 * Runs one piece of generic code for the message classes of all the families included here. The
 * caller hands in an object with a templated call operator, which gets each class as a template
 * argument only; no message is made. A new family needs its header and its own visitFamily() line,
 * for one left out is passed over without an error.
 */
#pragma once

#include "messages/CardGambleMessages.h"
#include "messages/DailyPvpMessages.h"
#include "messages/EarnCoinsMessages.h"
#include "messages/GiftMessages.h"
#include "messages/HeartbeatMessages.h"
#include "messages/HostBillingMessages.h"
#include "messages/HostFileMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/ItemMessages.h"
#include "messages/JackpotMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MallMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/NoticeMessages.h"
#include "messages/PlantMessages.h"
#include "messages/PromotionMessages.h"
#include "messages/PvpMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/StarMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/TimeBonusMessages.h"
#include "messages/TournamentMessages.h"
#include "messages/VikingMessages.h"
#include "net/MsgConnectionState.h"

// Calls `visit.template operator()<Msg>()` for every message class.
void forEachMessageClass(const auto& visit) {
    // The list is passed by value only so that its type gives away the classes. The fold then
    // calls the visitor for them one after another, in the order of the list; an empty list calls
    // nothing.
    const auto visitFamily = [&]<class... Messages>(MessageList<Messages...>) {
        (visit.template operator()<Messages>(), ...);
    };
    // This class comes from the net headers and not with a family, so it is wrapped in a list of
    // its own.
    visitFamily(MessageList<MsgConnectionState>());
    visitFamily(CardGambleMessages());
    visitFamily(DailyPvpMessages());
    visitFamily(EarnCoinsMessages());
    visitFamily(GiftMessages());
    visitFamily(HeartbeatMessages());
    visitFamily(HostBillingMessages());
    visitFamily(HostFileMessages());
    visitFamily(HostLoginMessages());
    visitFamily(HostMessages());
    visitFamily(ItemMessages());
    visitFamily(JackpotMessages());
    visitFamily(LoginMessages());
    visitFamily(MallMessages());
    visitFamily(MetaGameMessages());
    visitFamily(MiniGameMessages());
    visitFamily(NoticeMessages());
    visitFamily(PlantMessages());
    visitFamily(PromotionMessages());
    visitFamily(PvpMessages());
    visitFamily(RankMessages());
    visitFamily(RoleMessages());
    visitFamily(ScatterGameMessages());
    visitFamily(SpinMessages());
    visitFamily(StarMessages());
    visitFamily(ThemeMessages());
    visitFamily(TimeBonusMessages());
    visitFamily(TournamentMessages());
    visitFamily(VikingMessages());
}
