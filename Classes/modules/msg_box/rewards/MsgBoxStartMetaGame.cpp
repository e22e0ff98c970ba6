/*
 * Binds the OK button of the introduction and the toggle that turns it off for later. A checked
 * toggle stores false as the setting, an unchecked one stores true.
 */
#include "modules/msg_box/rewards/MsgBoxStartMetaGame.h"

#include "modules/game_setting/GameSettingMgr.h"
#include "ui/controls/ToggleButton.h"
#include "utils/OnlyOne.h"

MsgBoxStartMetaGame* MsgBoxStartMetaGame::getInstance() { return onlyOne<MsgBoxStartMetaGame>(); }

bool MsgBoxStartMetaGame::postAttachedFromXml() {
    bindButton("m_PanelCont/m_BtnOk", MsgBoxEvent::BUTTON_OK);
    if (bind(m_TB, "m_PanelCont/m_TB")) {
        // Unchecked before onToggled is registered, so the starting state isn't taken for the
        // player's choice.
        m_TB->setChecked(false, false);
        m_TB->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &MsgBoxStartMetaGame::onToggled);
    }
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxStartMetaGame::onToggled() {
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_METAGAME_INTRODUCTION, !m_TB->isChecked());
}
