/*
 * Declares a token with three faces, one visible at a time: the inline methods choose a fixed
 * picture, the others write a bet that they get from the handler on the label.
 */
#pragma once

#include "ui/controls/Picture.h"

class LabelBMFont;

// A large token: its icon, a question mark or a bet.
class PictureMetagameActCoin : public Picture {
  public:
    inline static const std::string NUMBER_FONT_NAME = "fonts/square_font_157px.fnt";

    using Picture::Picture;
    bool postAttachedFromXml() override;

    void showMetagameIcon() { showOnly(m_PicBombBonanza); }
    void showQuestionMark() { showOnly(m_PicQuestionMark); }
    void setAddCoinView();
    void showSelectedBet();
    void showOthersBet();

  private:
    void showOnly(const IWindow* face);
    void showBet(int64_t bet);

    Picture* m_PicBombBonanza = nullptr;
    Picture* m_PicQuestionMark = nullptr;
    LabelBMFont* m_LbValue = nullptr;
};
