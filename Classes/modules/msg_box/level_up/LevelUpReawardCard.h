#pragma once

#include "ui/controls/Label.h"
#include "ui/controls/Picture.h"

// One reward in the boxes that celebrate a new level.
class LevelUpReawardCard : public Picture {
  public:
    using Picture::Picture;

    void setCardInfo(int64_t amount, const std::string& pictureName);  // the card's picture stays

    bool postAttachedFromXml() override;

  private:
    Picture* m_PicItem = nullptr;
    Label* m_LbValue = nullptr;
};
