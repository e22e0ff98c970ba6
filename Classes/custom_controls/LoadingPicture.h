#pragma once

#include "ui/Actions.h"
#include "ui/controls/Picture.h"

// A picture fitted into its window. As long as its texture is on the way, a spinner turns in its place.
class LoadingPicture : public Picture {
  public:
    static const uint32_t LOOP_ROTATE_ACTION_ID;

    explicit LoadingPicture(IWindow* parent = nullptr) : Picture(parent) {}
    ~LoadingPicture() override { stopLoading(); }

    bool postAttachedFromXml() override;
    using Picture::setPieceInfo;
    bool setPieceInfo(PieceInfo* piece) override;
    void render(const Point& origin, int state) override;

  private:
    void startLoading();
    void stopLoading();

    LivePtr<Picture> m_spinner;
    LivePtr<IAction> m_spinAction;
    bool m_hasNoPiece = true;
};
