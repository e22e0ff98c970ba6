#pragma once

#include "modules/msg_box/promotions/PosterBox.h"

// The poster of a holiday or an event.
class MsgBoxEventPoster : public PosterBox {
  public:
    MsgBoxEventPoster() : PosterBox("ui/huds/1280x720/MsgBoxEventPoster.xml") {}
    static MsgBoxEventPoster* getInstance();

    void setupUi(const std::string& imageName, const std::string& linkAddress, int action, const std::string& siteUrl,
                 const std::string& appUrl, const std::string& extra);
};
