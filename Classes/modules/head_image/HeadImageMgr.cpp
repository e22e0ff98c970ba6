/*
 * Shares players' pictures by id, counts their uses and downloads missing ones one at a time. A
 * request either raises the count of a known piece or creates an entry and puts its download at
 * the front of the queue. loadHeadImage moves one request into m_loading, and the completion event
 * clears it and starts the next. A game reset puts the running request back and holds the queue
 * until a timer calls onResetDone. HeadImage ties a counted use to the life of an object.
 */
#include "modules/head_image/HeadImageMgr.h"

#include <utility>

#include "loader/HandlerLoaderFromPlatform.h"
#include "loader/LoaderMgr.h"
#include "modules/mise/HandlerMise.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/UiResMgr.h"
#include "utils/OnlyOne.h"

HeadImageMgr* HeadImageMgr::getInstance() { return onlyOne<HeadImageMgr>(); }

HeadImageMgr::HeadImageMgr() {
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &HeadImageMgr::onResetGame);
}

PieceInfo* HeadImageMgr::getHeadImagePieceInfo(const std::string& pictureId, const std::string& url) {
    HeadPieceInfo* piece = nullptr;
    const auto known = m_pieces.find(pictureId);
    if (known != m_pieces.end()) {
        // The use counts even while the picture is still loading: callers share one piece, which
        // gets its texture later.
        ++known->second.refcount;
        piece = known->second.piece.get();
    } else {
        // Nothing is counted on this way out, so it must not be matched by a call of
        // decreasePieceUseTime.
        if (url.empty()) return UiResMgr::getInstance()->findPieceInfo(DEFAULT_PIC_ID);
        piece = createHeadPiece(pictureId);
    }
    if (piece->getLoadingState() == HeadPieceInfo::LOADING_STATE_NONE && !url.empty()) {
        addLoadPieceRequest(pictureId, url);
    }
    return piece;
}

HeadPieceInfo* HeadImageMgr::createHeadPiece(const std::string& pictureId) {
    auto& entry = m_pieces[pictureId];
    // The count starts at 1 for the caller, so the sweep below cannot remove the piece that is
    // about to be returned.
    entry = {std::make_unique<HeadPieceInfo>(pictureId), 1};
    HeadPieceInfo* piece = entry.piece.get();
    // The limit starts a sweep and is no hard cap: the twelfth entry triggers it, but pieces in
    // use stay, so the map can grow further.
    if (m_pieces.size() > MAX_PIECES) {
        deleteFutilePieceInfo();
        LogUtil::getInstance()->debug("current head piece info num is %d", static_cast<int>(m_pieces.size()));
    }
    return piece;
}

void HeadImageMgr::decreasePieceUseTime(const std::string& pictureId) {
    const auto known = m_pieces.find(pictureId);
    // Erasing destroys the piece, so pointers to it must no longer be used. A download that waits
    // or runs for it is not cancelled; onLoadPieceTextureEvent copes with the missing entry.
    if (known != m_pieces.end() && --known->second.refcount <= 0) m_pieces.erase(known);
}

void HeadImageMgr::deleteFutilePieceInfo() {
    std::erase_if(m_pieces, [](const auto& entry) { return entry.second.refcount <= 0; });
}

// What was asked for last is on the screen now, so it comes first.
void HeadImageMgr::addLoadPieceRequest(const std::string& pictureId, const std::string& url) {
    // A request may still wait from an earlier piece with this id that has been erased since. It
    // gives way to the new address.
    std::erase_if(m_requests, [&](const auto& request) { return request.pictureId == pictureId; });
    m_requests.push_front({pictureId, url});
    // The entry must exist by now, because operator[] would otherwise create one with a null
    // piece.
    m_pieces[pictureId].piece->setLoadingState(HeadPieceInfo::LOADING_STATE_LOADING);
    if (!m_loading) loadHeadImage();
}

void HeadImageMgr::loadHeadImage() {
    if (m_requests.empty() || m_isResetting) return;
    // This has to be a copy, as pop_front destroys the element.
    const auto request = m_requests.front();
    m_requests.pop_front();
    m_loading = request;
    if (ISystemUtil::getInstance()->isHttpsLoaderSupported()) {
        LoaderMgr::getInstance()->loadFile(request.pictureId, request.url, this,
                                           &HeadImageMgr::onLoadPieceTextureEvent);
    } else {
        HandlerLoaderFromPlatform::getInstance()->loadHeadPic(request.pictureId, request.url, this,
                                                              &HeadImageMgr::onLoadPieceTextureEvent);
    }
}

void HeadImageMgr::onLoadPieceTextureEvent(LoadFileEvent& event) {
    LogUtil::getInstance()->debug("#HeadImageMgr::onLoadPieceTextureEvent event id = %s, strPieceId =%s",
                                  event.getId().c_str(), event.fileId.c_str());
    if (event.getId() != LoadFileEvent::LOAD_FILE_COMPLETE) return;
    const auto known = m_pieces.find(event.fileId);
    if (known != m_pieces.end()) {
        HeadPieceInfo& piece = *known->second.piece;
        // A failed download counts as finished too. Without a path the piece shows the default
        // picture, and as its state is no longer NONE, it is not requested again while the entry
        // lives.
        piece.setLoadingState(HeadPieceInfo::LOADING_STATE_FINISHED);
        if (event.isSuccess()) {
            piece.setTexture(ISystemUtil::getInstance()->getExternalFileDir() + event.fileId);
        } else {
            piece.releaseTexture();
        }
    }
    // An event for another id may update its piece, but it must not move the queue on while the
    // current download is still awaited.
    if (!m_loading || m_loading->pictureId != event.fileId) return;
    m_loading.reset();
    loadHeadImage();
}

// The downloads are dropped in the course of the reset, and nobody hears of it. So what was being loaded waits in line
// again until the reset is over.
void HeadImageMgr::onResetGame(IEvent& /*event*/) {
    if (m_loading) m_requests.push_front(*std::exchange(m_loading, std::nullopt));
    // One pending timer is enough for several resets in a row, and with nothing waiting there is
    // nothing to hold back.
    if (m_isResetting || m_requests.empty()) return;
    m_isResetting = true;
    TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HeadImageMgr::onResetDone, 0, 1);
}

void HeadImageMgr::onResetDone(const TimerDispatcher::TIMER_INFO* /*info*/) {
    m_isResetting = false;
    if (!m_loading) loadHeadImage();
}

HeadImage::HeadImage(const std::string& pictureId, const std::string& url)
    : m_piece(HeadImageMgr::getInstance()->getHeadImagePieceInfo(pictureId, url)) {
    // The default piece is no HeadPieceInfo and was not counted, so the id stays empty and the
    // destructor gives nothing back.
    if (dynamic_cast<HeadPieceInfo*>(m_piece)) m_pictureId = pictureId;
}

// The old use moves into the other object and is given back when that one dies. If a new HeadImage
// for the same picture is assigned, the count goes from 1 to 2 and back to 1, so the piece
// survives.
HeadImage& HeadImage::operator=(HeadImage&& other) noexcept {
    std::swap(m_pictureId, other.m_pictureId);
    std::swap(m_piece, other.m_piece);
    return *this;
}

HeadImage::~HeadImage() {
    if (!m_pictureId.empty()) HeadImageMgr::getInstance()->decreasePieceUseTime(m_pictureId);
}
