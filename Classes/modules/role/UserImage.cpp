/*
 * Shows a player's picture by account id, from the handler's data if they are there and otherwise
 * after a request that onGetUserInfo() answers. Both ways, and showPicture() too, go through
 * setRemotePieceId(), which swaps the image only when its key changes.
 */
#include "modules/role/UserImage.h"

#include "modules/role/HandlerOtherUserInfo.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<UserImage, PictureParser>("UserImage");

static std::string getPictureId(long long orvId) {
    constexpr const char* ORV_ICON_FORMAT = "orv/%lld.png";
    return formatText(ORV_ICON_FORMAT, orvId);
}

bool UserImage::postAttachedFromXml() {
    const bool done = LoadingPicture::postAttachedFromXml();
    setNormalHeadPic();
    return done;
}

void UserImage::setOrvId(long long orvId) {
    if (orvId == m_orvId) return;
    m_orvId = orvId;
    updateImg();
}

void UserImage::updateImg() {
    auto* users = HandlerOtherUserInfo::getInstance();
    if (m_orvId != 0 && users->isOwnPlatformData(m_orvId)) {
        return setRemotePieceId(getPictureId(m_orvId), users->getOtherUserInfo(m_orvId)->picUrl);
    }
    setRemotePieceId("", "");
    if (m_orvId == 0) return;
    users->getUserInfoFromOrvId(m_orvId, this, &UserImage::onGetUserInfo, HandlerOtherUserInfo::NAME_AND_PICTURE);
}

void UserImage::onGetUserInfo(HandlerOtherUserInfoEvent& event) {
    const bool isKnown = HandlerOtherUserInfo::getInstance()->isOwnPlatformData(m_orvId);
    // Without isKnown, an answer that brought no data would make updateImg() ask again.
    if (event.result == HandlerOtherUserInfoEvent::ANSWERED && event.orvId == m_orvId && isKnown) updateImg();
}

void UserImage::showPicture(long long orvId, const std::string& url) {
    setRemotePieceId(url.empty() ? "" : getPictureId(orvId), url);
    // The call above returns early when the key hasn't changed, so the default picture is set here
    // in any case.
    if (url.empty()) setPieceInfo(DEFAULT_PIC_ID);
}

void UserImage::setRemotePieceId(const std::string& key, const std::string& url) {
    if (key == m_pieceId) return;
    m_pieceId = key;
    HeadImage image;
    if (!url.empty()) image = HeadImage(key, url);
    if (image.getPiece()) {
        setPieceInfo(image.getPiece());
    } else {
        setPieceInfo(DEFAULT_PIC_ID);
    }
    // The old image is let go only after the control has been given its new piece.
    m_image = std::move(image);
}
