#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "loader/LoaderEvents.h"
#include "modules/head_image/HeadPieceInfo.h"
#include "utils/TimerDispatcher.h"

// The pictures of players, each fetched once and kept while somebody shows it. Windows hold a HeadImage instead of
// counting here.
class HeadImageMgr : public IEventDispatcher {
  public:
    inline static const std::string DEFAULT_PIC_ID = "slots_border_avatar1";

    HeadImageMgr();
    static HeadImageMgr* getInstance();

    // Counts one more use, unless there is neither a picture nor an address: then it is the default one.
    PieceInfo* getHeadImagePieceInfo(const std::string& pictureId, const std::string& url);
    // The piece is gone when this was the last use.
    void decreasePieceUseTime(const std::string& pictureId);
    void deleteFutilePieceInfo();

  private:
    struct HEAD_PIECEINFO_USED_tag {
        std::unique_ptr<HeadPieceInfo> piece;
        int refcount = 0;
    };
    struct LOADING_PIECE_INFO_tag {
        std::string pictureId;
        std::string url;
    };
    static constexpr size_t MAX_PIECES = 11;

    HeadPieceInfo* createHeadPiece(const std::string& pictureId);
    void addLoadPieceRequest(const std::string& pictureId, const std::string& url);
    void loadHeadImage();
    void onLoadPieceTextureEvent(LoadFileEvent& event);
    void onResetGame(IEvent& event);
    void onResetDone(const TimerDispatcher::TIMER_INFO* info);

    std::map<std::string, HEAD_PIECEINFO_USED_tag> m_pieces;
    std::deque<LOADING_PIECE_INFO_tag> m_requests;
    std::optional<LOADING_PIECE_INFO_tag> m_loading;
    bool m_isResetting = false;
};

// One use of a player's picture, for as long as it lives. Whoever shows the piece takes the next one before it lets go
// of this.
class HeadImage {
  public:
    HeadImage() = default;
    HeadImage(const std::string& pictureId, const std::string& url);
    HeadImage(HeadImage&& other) noexcept { *this = std::move(other); }
    HeadImage& operator=(HeadImage&& other) noexcept;
    ~HeadImage();

    PieceInfo* getPiece() const { return m_piece; }

  private:
    std::string m_pictureId;  // empty when nothing was counted
    PieceInfo* m_piece = nullptr;
};
