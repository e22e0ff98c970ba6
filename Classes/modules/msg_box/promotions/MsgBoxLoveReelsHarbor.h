#pragma once

#include "modules/msg_box/MsgBoxBase.h"

// Asks whether the player would like to rate the game.
class MsgBoxLoveReelsHarbor : public MsgBoxBase {
  public:
    MsgBoxLoveReelsHarbor() : MsgBoxBase("ui/huds/1280x720/MsgBoxLoveReelsHarbor.xml") {}
    static MsgBoxLoveReelsHarbor* getInstance();

    bool postAttachedFromXml() override;
    void onShow() override;
    void onClose() override;
};
