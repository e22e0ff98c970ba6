#include "modules/mall/PanelMall.h"

#include "modules/msg_box/MsgBoxCommon.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

PanelMall* PanelMall::getInstance() { return onlyOne<PanelMall>(); }

// Many come from a message box that is still closing.
void PanelMall::open() { UiSystem::getInstance()->scheduleUpdateOnce(0, this, &PanelMall::tellThatItIsClosed); }

void PanelMall::tellThatItIsClosed(SystemEvent& /*event*/) {
    MsgBoxCommon::getInstance()->showNotice(locateGetTranslation("The shop is closed at the moment."));
}
