/*
 * Five thin pop-up classes each pair a message box type with the shared PopUpATL template, handing
 * over their own type first so that the template can work with the concrete class. Each class
 * fills its box through its setupBox override. The event poster and ORV pop-ups also hand the
 * template an info tag from their handler.
 */
#pragma once

#include "modules/game_events/HandlerEventPoster.h"
#include "modules/game_events/HandlerOrvPromotion.h"
#include "modules/msg_box/PopUpATL.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "modules/msg_box/promotions/MsgBoxEventPoster.h"
#include "modules/msg_box/promotions/MsgBoxNewPlayerPoster.h"
#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"
#include "modules/msg_box/promotions/MsgboxQvaPromotion.h"

// The box is filled already.
class AdsMsgATL : public PopUpATL<AdsMsgATL, MsgBoxAds> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
};

class EventPosterMsgATL
    : public PopUpATL<EventPosterMsgATL, MsgBoxEventPoster, HandlerEventPoster::EVENT_POSTER_INFO_tag> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
};

class NewPlayerPosterMsgATL : public PopUpATL<NewPlayerPosterMsgATL, MsgBoxNewPlayerPoster> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
};

class OrvPromotionMsgATL
    : public PopUpATL<OrvPromotionMsgATL, MsgBoxOrvPromotion, HandlerOrvPromotion::ORV_PROMOTION_INFO_tag> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
    // Overridden here and in the QVA pop-up alone; the other three classes keep what PopUpATL does
    // with a reported code.
    void onReported(uint32_t code) override;
};

class QvaPromotionMsgATL : public PopUpATL<QvaPromotionMsgATL, MsgboxQvaPromotion> {
    using PopUpATL::PopUpATL;
    void setupBox() override;
    void onReported(uint32_t code) override;
};
