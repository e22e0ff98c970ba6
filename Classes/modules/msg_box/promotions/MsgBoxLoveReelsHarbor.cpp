#include "modules/msg_box/promotions/MsgBoxLoveReelsHarbor.h"

#include "modules/sound/SoundMgr.h"
#include "utils/OnlyOne.h"

MsgBoxLoveReelsHarbor* MsgBoxLoveReelsHarbor::getInstance() { return onlyOne<MsgBoxLoveReelsHarbor>(); }

bool MsgBoxLoveReelsHarbor::postAttachedFromXml() {
    bindButton("m_BtnYes", MsgBoxEvent::BUTTON_YES);
    bindButton("m_BtnNo", MsgBoxEvent::BUTTON_NO);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxLoveReelsHarbor::onShow() { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY); }
void MsgBoxLoveReelsHarbor::onClose() { SoundMgr::getInstance()->restoreBgm(); }
