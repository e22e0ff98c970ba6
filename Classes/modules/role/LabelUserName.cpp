/*
 * Shows the name of the player with the set account id, or a default text while that name isn't
 * known. A change of id goes through updateInfo(), which either reads the name from the handler or
 * asks for it and comes back through onGetUserInfo().
 */
#include "modules/role/LabelUserName.h"

#include "modules/role/HandlerOtherUserInfo.h"
#include "platform/ISystemUtil.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<LabelUserName, LabelParser>("LabelUserName");

LabelUserName::LabelUserName(IWindow* parent) : Label(parent) {
    Label::setFontName(ISystemUtil::getInstance()->getDefaultCJKFont());
}

bool LabelUserName::postAttachedFromXml() {
    setText(m_defaultName);
    return Label::postAttachedFromXml();
}

void LabelUserName::setOrvId(long long orvId) {
    if (orvId == m_orvId) return;
    m_orvId = orvId;
    updateInfo();
}

void LabelUserName::updateInfo() {
    auto* users = HandlerOtherUserInfo::getInstance();
    if (m_orvId != 0 && users->isOwnPlatformData(m_orvId)) {
        setText(users->getOtherUserInfo(m_orvId)->name);
        return;
    }
    setText(m_defaultName);
    if (m_orvId == 0) return;
    users->getUserInfoFromOrvId(m_orvId, this, &LabelUserName::onGetUserInfo, HandlerOtherUserInfo::NAME_AND_PICTURE);
}

void LabelUserName::onGetUserInfo(HandlerOtherUserInfoEvent& event) {
    const bool isKnown = HandlerOtherUserInfo::getInstance()->isOwnPlatformData(m_orvId);
    // An answer for an id that was set earlier is dropped. isKnown keeps updateInfo() from sending
    // another request out of the answer to the last one.
    if (event.result == HandlerOtherUserInfoEvent::ANSWERED && event.orvId == m_orvId && isKnown) updateInfo();
}

void LabelUserName::setDefaultName(const std::string& name) {
    m_defaultName = name;
    if (m_orvId == 0) setText(name);
}
