#pragma once

#include <memory>
#include <string>

#include "modules/head_image/HeadPieceInfo.h"
#include "modules/msg_box/WaitingIcon.h"
#include "ui/controls/Picture.h"

class LoadFileEvent;

// Fetches a poster or a logo into a picture of a layout. Until it is there, and when it fails, the picture stays as the
// layout has it.
class DownloadedPicture : public IEventDispatcher {
  public:
    inline static const std::string PICTURE_SHOWN = "PICTURE_SHOWN";

    ~DownloadedPicture() override { release(); }

    void attach(Picture* picture, Picture* waitingIcon);
    // Name and address come from outside: of the name only the last part counts. Without one the icon turns for ever.
    void load(const std::string& name, const std::string& url);
    void release();  // what still comes is ignored

  private:
    void onLoaded(LoadFileEvent& event);

    LivePtr<Picture> m_picture;
    LivePtr<Picture> m_PicLoading;
    PieceInfo* m_layoutPiece = nullptr;
    WaitingIcon m_waitingIcon;
    std::string m_fileId;  // empty while nothing is awaited
    std::unique_ptr<HeadPieceInfo> m_piece;
};
