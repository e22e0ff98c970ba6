#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"

#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

constexpr uint32_t BUTTON_START = 6;

}  // namespace

MsgBoxBonusGameStart* MsgBoxBonusGameStart::getInstance() { return onlyOne<MsgBoxBonusGameStart>(); }

bool MsgBoxBonusGameStart::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_PicBg, "m_PanelContent/m_PicBg");
    bind(m_LblWelcome, "m_PanelContent/m_LblWelcome");
    bind(m_LblDesc, "m_PanelContent/m_LblDesc");
    bind(m_BtnStart, "m_BtnStart");
    onClick(m_BtnStart, &MsgBoxBonusGameStart::onStart);
    return true;
}

void MsgBoxBonusGameStart::setupUi(const std::string& welcome, const std::string& description,
                                   const std::string& background) {
    m_LblWelcome->setText(welcome);
    m_LblDesc->setText(description);
    m_PicBg->setBgStyle("bs_" + StringUtil::getFileNameWithoutExt(background));
}

void MsgBoxBonusGameStart::onStart() {
    close();
    notifyEvent(BUTTON_START);
}
