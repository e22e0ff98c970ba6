#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/promotions/DownloadedPicture.h"
#include "modules/msg_box/promotions/PromotedPlace.h"

// A picture that is fetched while the box is open, and one button below it.
class PosterBox : public MsgBoxBase {
  public:
    void terminate() override;
    bool postAttachedFromXml() override;
    void onClose() override { m_poster.release(); }

  protected:
    using MsgBoxBase::MsgBoxBase;

    // Without a caption the button has the layout's.
    void setPoster(const std::string& imageName, const std::string& linkAddress, const PromotedPlace& place,
                   const std::string& caption);

  private:
    void onAct();

    Button* m_BtnAct = nullptr;
    Picture* m_PicPoster = nullptr;
    Picture* m_PicLoading = nullptr;
    std::string m_layoutCaption;
    DownloadedPicture m_poster;
    PromotedPlace m_place;
};
