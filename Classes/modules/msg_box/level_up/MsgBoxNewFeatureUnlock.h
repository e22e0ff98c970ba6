/*
 * Declares one box for two features, with setupUi choosing between their pictures and texts.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"

class Picture;

// A level has opened the jackpots, or the matches against others.
class MsgBoxNewFeatureUnlock : public MsgBoxBase {
  public:
    enum UNLOCKED_TYEP { UNLOCKED_JACKPOT = 0, UNLOCKED_PVP = 1 };

    MsgBoxNewFeatureUnlock() : MsgBoxBase("ui/huds/1280x720/MsgBoxNewFeatureUnlock.xml", TYPE_LEVEL_UP) {}
    static MsgBoxNewFeatureUnlock* getInstance();

    // Anything other than UNLOCKED_JACKPOT shows the matches, so callers must filter unknown
    // numbers beforehand.
    void setupUi(int feature);

    bool postAttachedFromXml() override;

  private:
    Picture* m_PicPvp = nullptr;
    Picture* m_PicJackpot = nullptr;
    Label* m_Lb_JackpotDes = nullptr;
    Label* m_Lb_PvppotDes = nullptr;
};
