#include "modules/msg_box/promotions/DownloadedPicture.h"

#include <utility>

#include "engine/graphics/TextureCache.h"
#include "loader/LoaderMgr.h"
#include "platform/ISystemUtil.h"
#include "utils/Localization.h"

void DownloadedPicture::attach(Picture* picture, Picture* waitingIcon) {
    release();
    m_picture = picture;
    m_PicLoading = waitingIcon;
    m_layoutPiece = picture ? picture->getPieceInfo() : nullptr;
}

void DownloadedPicture::load(const std::string& name, const std::string& url) {
    release();
    const std::string fileName = name.substr(name.rfind('/') + 1);
    if (fileName == "." || fileName == ".." || fileName.find('\\') != std::string::npos) return;
    m_waitingIcon.start(m_PicLoading.get());
    if (fileName.empty()) return;
    // A file that is there already is answered inside the call.
    const std::string fileId = m_fileId = formatText("eventposter/%s", fileName);
    LoaderMgr::getInstance()->loadFile(fileId, url, this, &DownloadedPicture::onLoaded);
}

void DownloadedPicture::onLoaded(LoadFileEvent& event) {
    if (event.getId() != LoadFileEvent::LOAD_FILE_COMPLETE || event.fileId != m_fileId) return;
    m_waitingIcon.stop();
    const std::string path = ISystemUtil::getInstance()->getExternalFileDir() + std::exchange(m_fileId, "");
    // For a broken file the piece would show a player's default portrait.
    if (!event.isSuccess() || !m_picture || !engine::TextureCache::getInstance().add(path)) return;
    m_piece = std::make_unique<HeadPieceInfo>(event.fileId);
    m_piece->setTexture(path);
    m_piece->setLoadingState(HeadPieceInfo::LOADING_STATE_FINISHED);
    m_piece->getTexture();  // from which it learns its size
    m_picture->setPieceInfo(m_piece.get());
    dispatchEvent(IEvent(PICTURE_SHOWN));
}

void DownloadedPicture::release() {
    m_fileId.clear();
    m_waitingIcon.stop();
    if (m_piece && m_picture) m_picture->setPieceInfo(m_layoutPiece);
    m_piece.reset();
}
