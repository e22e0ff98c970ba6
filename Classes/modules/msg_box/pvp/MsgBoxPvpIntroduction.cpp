/*
 * Runs the two PvP explanation boxes, which share a base that binds a toggle and an OK button.
 * Each subclass passes its layout and the setting that governs it to the base, then calls
 * bindChoice while attaching. Pressing the button stores the player's choice and closes the box.
 */
#include "modules/msg_box/pvp/MsgBoxPvpIntroduction.h"

#include "custom_controls/DynamicallyScrollContainer.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "ui/controls/ToggleButton.h"
#include "utils/OnlyOne.h"

void MsgBoxDismissible::bindChoice(const std::string& togglePath, const std::string& buttonPath) {
    // The toggle starts unticked on each attach, so hiding the explanation is always a fresh
    // choice by the player.
    if (bind(m_toggle, togglePath)) m_toggle->setChecked(false, false);
    bindButton(buttonPath, &MsgBoxDismissible::onOk);
}

void MsgBoxDismissible::onOk() {
    // The setting says whether to show the box, hence false for a ticked toggle. An unticked one
    // writes nothing, so the stored value stays as it is.
    if (m_toggle && m_toggle->isChecked()) GameSettingMgr::getInstance()->setBool(m_setting, false);
    closeWith(MsgBoxEvent::BUTTON_OK);
}

MsgBoxPvpIntroduction::MsgBoxPvpIntroduction()
    : MsgBoxDismissible("ui/huds/1280x720/MsgBoxPvpIntroduction.xml",
                        GameSettingMgrEvent::SETTING_SHOW_PVP_INTRODUCTION) {}

MsgBoxPvpIntroduction* MsgBoxPvpIntroduction::getInstance() { return onlyOne<MsgBoxPvpIntroduction>(); }

bool MsgBoxPvpIntroduction::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bindChoice("m_PanelMain/m_Panel4/m_Tgb_NotShowNextTime", "m_PanelMain/m_Btn_PlayNow");
    // These controls are needed only while the layout is attached, so they are locals and not
    // members.
    PanelVernier* scrollBar = nullptr;
    DynamicallyScrollContainer* container = nullptr;
    Label* content = nullptr;
    bind(scrollBar, "m_PanelCont/m_Panel_ScrollBar");
    // Both are needed, since the page takes its size from the content label. The label is looked
    // up only once the container has been found.
    if (bind(container, "m_PanelCont/m_ScrollContainer") &&
        bind(content, "m_PanelCont/m_ScrollContainer/m_Lbl_Content")) {
        container->setVernier(scrollBar);
        container->setPageSize(content->getSize().width, content->getSize().height);
        container->setBasePosition({}, DynamicallyScrollContainer::SHOWING_TYPE_VERTICAL);
        // Comes last, after the scroll bar, page size and position it has to work with are set.
        container->updateContainer();
    }
    return true;
}

MsgBoxPvpBuffIntroduction::MsgBoxPvpBuffIntroduction()
    : MsgBoxDismissible("ui/huds/1280x720/MsgBoxPvpBuffIntroduction.xml",
                        GameSettingMgrEvent::SETTING_SHOW_PVP_BUFF_INTRODUCTION) {}

MsgBoxPvpBuffIntroduction* MsgBoxPvpBuffIntroduction::getInstance() { return onlyOne<MsgBoxPvpBuffIntroduction>(); }

bool MsgBoxPvpBuffIntroduction::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bindChoice("m_PanelCont/m_Panel4/m_TB", "m_PanelCont/m_BtnOk");
    return true;
}
