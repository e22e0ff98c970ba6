/*
 * Shows one face of a token at a time and fits the text of a bet to its width.
 */
#include "modules/meta_game/PictureMetagameActCoin.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"

static const bool registered = registerWindow<PictureMetagameActCoin, PictureParser>("PictureMetagameActCoin");

bool PictureMetagameActCoin::postAttachedFromXml() {
    bind(m_PicBombBonanza, "m_PicBombBonanza");
    bind(m_PicQuestionMark, "m_PicQuestionMark");
    if (bind(m_LbValue, "m_LbValue")) m_LbValue->setFontName(NUMBER_FONT_NAME);
    // A missing part is no failure: showOnly passes over null windows and showBet gives up without
    // a label.
    return true;
}

void PictureMetagameActCoin::setAddCoinView() { showBet(HandlerMetaGame::getInstance()->getMetagameNewBet()); }
void PictureMetagameActCoin::showSelectedBet() { showBet(HandlerMetaGame::getInstance()->getCurUsedBet()); }
void PictureMetagameActCoin::showOthersBet() { showBet(HandlerMetaGame::getInstance()->randGetNotSelectedBet()); }

void PictureMetagameActCoin::showOnly(const IWindow* face) {
    // The faces are compared by address. If the wanted one is null, it matches no window that is
    // there, and the token shows none of them.
    for (IWindow* each : std::initializer_list<IWindow*>{m_PicBombBonanza, m_PicQuestionMark, m_LbValue}) {
        showIfPresent(each, each == face);
    }
}

// Bets with more than three digits are made smaller, to stay on the token.
void PictureMetagameActCoin::showBet(int64_t bet) {
    constexpr float SCALE = 0.7f;
    constexpr float CHARACTERS_THAT_FIT = 3.4f;
    showOnly(m_LbValue);
    if (!m_LbValue) return;
    const std::string text = CoinsUtil::formatMoney(bet);
    m_LbValue->setText(text);
    // The length is that of the formatted text, separators included. Three characters keep 0.7,
    // while five give 3.4 / 5 = 0.68 and so a scale of 0.476.
    m_LbValue->setScale(SCALE * std::min(1.0f, CHARACTERS_THAT_FIT / static_cast<float>(text.size())));
}
