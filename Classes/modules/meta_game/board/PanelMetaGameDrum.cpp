// What the board shows in its middle, and over its cards.
#include <cmath>

#include "modules/meta_game/board/PanelMetaGame.h"
#include "modules/meta_game/board/PanelMetaGameCard.h"
#include "modules/meta_game/board/PanelMetaGameMask.h"
#include "modules/role/HandlerRole.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

namespace {

constexpr float COUNTING_SECONDS = 0.8f;

const HandlerMetaGame::METAGAME_RESULT_INFO_tag& getResult() {
    return HandlerMetaGame::getInstance()->getMetagameResultInfo();
}

// What has been turned away is flat and dark.
void tiltFace(IWindow* face, float share, const Point& position) {
    face->setVisible(true);
    face->setAchorPoint({0.5f, 1});
    face->setScale(1, share);
    face->setTintColor({share, share, share, 1});
    face->setPosition(position);
}

}  // namespace

// Moves the angle within 0.4 s from 0, the normal face, to a quarter turn, the reset face, or
// back. Both turns write to the same two windows, so whichever is running is stopped first. The
// new one starts from its full angle, also when the last was cut short.
void PanelMetaGame::turnDrum(bool toResetFace) {
    constexpr float QUARTER = 1.57f;
    m_sequences.stop(ACTID_SHOW_RESET_OPER_PANEL);
    m_sequences.stop(ACTID_SHOW_NORMAL_OPER_PANEL);
    m_sequences.start(toResetFace ? ACTID_SHOW_RESET_OPER_PANEL : ACTID_SHOW_NORMAL_OPER_PANEL)
        .then(new ActionLerp(this, &PanelMetaGame::showReversalOperPanelLerp, toResetFace ? 0 : QUARTER,
                             toResetFace ? QUARTER : 0, 0.4f))
        .call([this, toResetFace] { showDrumFace(toResetFace); });
}

// Cosine and sine give the shares of the two faces. At an angle of 0.785 both are about 0.71, and
// with a normal face 200 high the reset face lies about 141 from its home. That is the height the
// normal face still takes up, so the two stay edge to edge.
void PanelMetaGame::showReversalOperPanelLerp(float angle) {
    tiltFace(m_PicOperNormalArea, std::cos(angle), m_faceHome);
    tiltFace(m_PicOperResetArea, std::sin(angle),
             m_faceHome - Point{0, std::cos(angle) * m_PicOperNormalArea->getSize().height});
}

void PanelMetaGame::showDrumFace(bool resetFace) {
    IWindow* front = resetFace ? m_PicOperResetArea : m_PicOperNormalArea;
    IWindow* back = resetFace ? m_PicOperNormalArea : m_PicOperResetArea;
    for (IWindow* face : {front, back}) {
        // A share of 1 undoes the squeezing and darkening of a turn on both faces. It also makes
        // both visible, which is why the back is hidden after the loop.
        tiltFace(face, 1, m_faceHome);
        face->setAchorPoint({0, 0});
    }
    back->setVisible(false);
    // The swap depends on the present order, so showing the same face twice changes nothing.
    if (m_PanelOper->getChildIndex(front) < m_PanelOper->getChildIndex(back)) m_PanelOper->swapChidren(front, back);
}

void PanelMetaGame::updateCards() {
    for (PanelMetaGameCard* card : m_cards) card->updataCard(true);
}

void PanelMetaGame::updatePrices() {
    auto* handler = HandlerMetaGame::getInstance();
    m_PanelOnSale->setVisible(handler->getResetCash() != handler->getBeforeCash());
    // The percentage is what remains to be paid: 80 reads as 20% OFF.
    m_LbOnSaleValue->setText(formatTranslated("%d%% OFF", int64_t{100} - handler->getOnSalePercent()));
    m_LbResetPrice->setText(CoinsUtil::formatMoney(handler->getResetCash(), 0, 0));
    updateGems();
}

void PanelMetaGame::updateGems() {
    m_LbCurGems->setText(CoinsUtil::formatMoney(HandlerRole::getInstance()->getCash(), 0, 0));
}

void PanelMetaGame::showPlainScore() {
    m_LbNormalPanelBonus->setColorStyle("cs_White");
    m_LbNormalPanelBonus->setInt(getResult().collectMultiplier);
    m_LbNormalPanelLost->setInt(0);
}

void PanelMetaGame::showWinScore() {
    const auto& result = getResult();
    // Without a rise no counting starts and the bonus keeps its text; the other labels go to 0
    // either way.
    if (result.multiplier > result.previousMultiplier) {
        m_sequences.run(new ActionLerp(this, &PanelMetaGame::setRisingScore,
                                       static_cast<float>(result.previousMultiplier),
                                       static_cast<float>(result.multiplier), COUNTING_SECONDS));
    }
    for (Label* label : {m_LbNormalPanelLost, m_LbResetPanelBonus, m_LbResetPanelLost, m_LabCollect}) label->setInt(0);
}

// With 50 before, 0 now and 10 to collect, the normal face counts from x50 down to x0 and its loss
// up to -50. The reset face reads x0, -40 and Collect x10 at once.
void PanelMetaGame::showBombScore() {
    const auto& result = getResult();
    if (result.previousMultiplier > result.multiplier) {
        m_sequences.run(new ActionLerp(this, &PanelMetaGame::setFallingScore,
                                       static_cast<float>(result.previousMultiplier),
                                       static_cast<float>(result.multiplier), COUNTING_SECONDS));
    }
    m_LbResetPanelBonus->setText(formatText("x%d", result.multiplier));
    m_LbResetPanelLost->setText(formatText("-%d", int64_t{result.previousMultiplier} - result.collectMultiplier));
    m_LabCollect->setText(formatTranslated("Collect x%d", result.collectMultiplier));
}

void PanelMetaGame::setRisingScore(float multiplier) {
    m_LbNormalPanelBonus->setColorStyle("cs_White");
    m_LbNormalPanelBonus->setText(formatText("x%d", std::llround(multiplier)));
}

void PanelMetaGame::setFallingScore(float multiplier) {
    m_LbNormalPanelBonus->setColorStyle("cs_Redtxt");
    m_LbNormalPanelBonus->setText(formatText("x%d", std::llround(multiplier)));
    // The loss comes from the same rounded number as the bonus, so the two add up to the previous
    // multiplier: at 30.4 of 50 they read x30 and -20.
    m_LbNormalPanelLost->setText(formatText("-%d", getResult().previousMultiplier - std::llround(multiplier)));
}

void PanelMetaGame::showNotice(const std::string& text) {
    m_LbOperNotice->setText(text);
    // Without this the panel could be seen at full strength before the first step of the
    // animation.
    m_PanelOperNotice->setAlpha(0);
    m_PanelOperNotice->setVisible(true);
    m_sequences.start()
        .together(
            {new ActionAlphaTo(m_PanelOperNotice, 0, 1, 0.2f), new ActionScaleTo(m_PanelOperNotice, 2.5f, 0.9f, 0.2f)})
        .scale(m_PanelOperNotice, 0.9f, 1, 0.1f);
}

void PanelMetaGame::hideNotice() { m_sequences.run(new ActionAlphaTo(m_PanelOperNotice, 1, 0, 0.4f)); }

// Each offset counts from m_operHome and not from where the panel is, so the moves don't add up,
// and the last one, 0, brings it home after half a second. The smog shows on the three moves to
// the left.
void PanelMetaGame::shake() {
    auto steps = m_sequences.start();
    for (const float offset : {-10.0f, 10.0f, -10.0f, 10.0f, -10.0f, 0.0f}) {
        steps.call([this, offset] {
            m_PanelSmog->setVisible(offset < 0);
            m_PanelOper->setPosition(m_operHome + Point{offset, 0});
        });
        steps.wait(0.1f);
    }
}

void PanelMetaGame::showCashOut() {
    if (!m_BtnCashOut->setVisible(true)) return;
    m_BtnCashOut->setEnable(true);
    m_BtnCashOut->setAlpha(0);
    m_sequences.start().together({new ActionMoveTo(m_BtnCashOut, m_cashOutHome - Point{200, 0}, m_cashOutHome, 0.3f),
                                  new ActionAlphaTo(m_BtnCashOut, 0, 1, 0.3f)});
}

void PanelMetaGame::showMask() {
    m_Panel_Mask->setVisible(true);
    m_Panel_Mask->fadeIn();
}

void PanelMetaGame::hideMask() {
    m_Panel_Mask->setVisible(false);
    // The copies of cards go too, so the next showMask starts with an empty mask.
    m_Panel_Mask->clear();
}
