#pragma once

#include "modules/msg_box/promotions/PosterBox.h"

// The poster that welcomes a new player, with a gift or an offer. What he gets stands in the picture.
class MsgBoxNewPlayerPoster : public PosterBox {
  public:
    MsgBoxNewPlayerPoster() : PosterBox("ui/huds/1280x720/MsgBoxNewPlayerPoster.xml") {}
    static MsgBoxNewPlayerPoster* getInstance();

    void setupUi(const std::string& imageName, const std::string& linkAddress, int action, int64_t award);

    bool postAttachedFromXml() override;

  private:
    Label* m_LbAward = nullptr;
};
