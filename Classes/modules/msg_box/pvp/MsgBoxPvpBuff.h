/*
 * Declares the box shown for a new buff and the one shown for its result. They share the buff type
 * from HandlerPvp but no state, and neither keeps the values given to setupUi: these go straight
 * into the controls.
 */
#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/pvp/HandlerPvp.h"

class Label;
class Picture;

// A buff has begun.
class MsgBoxPvpBuffNotice : public MsgBoxBase {
  public:
    MsgBoxPvpBuffNotice() : MsgBoxBase("ui/huds/1280x720/MsgBoxPvpBuffNotice.xml") {}
    static MsgBoxPvpBuffNotice* getInstance();
    bool postAttachedFromXml() override;
    void setupUi(HandlerPvp::BUFF_TYPE buff);

  private:
    Label* m_Lbl_Title = nullptr;
    Label* m_Lbl_Desc = nullptr;
    Picture* m_PicBuffIcon = nullptr;
    Picture* m_PicBuffIce = nullptr;
};

// A buff is over, and what it has brought.
class MsgBoxPvpBuffSummary : public MsgBoxBase {
  public:
    MsgBoxPvpBuffSummary() : MsgBoxBase("ui/huds/1280x720/MsgBoxPvpBuffSummary.xml") {}
    static MsgBoxPvpBuffSummary* getInstance();
    bool postAttachedFromXml() override;
    // The bonus is written with AmountText::twoDecimals, so pass the raw amount, not a formatted
    // one.
    void setupUi(int roomId, HandlerPvp::BUFF_TYPE buff, int64_t bonus);

  private:
    Label* m_Lbl_Bonus = nullptr;
    Label* m_Lbl_BuffName = nullptr;
    Picture* m_Pic_ThemeIcon = nullptr;
    Picture* m_PicFireBuff = nullptr;
    Picture* m_PicIBuffIce = nullptr;
};
