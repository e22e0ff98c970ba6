/*
 * Runs the sign that shows the tokens won, the last winner and some introductory sheets. The
 * sheets lie on top of each other; a frame listener wipes the top one away at intervals, first the
 * stages in turn, then the winner and the tokens alternately without end. m_stage and
 * m_isWinnerOnTop record what lies on top and have to match the real order of the panels. When the
 * tokens change, the round gives way to uncovering them, and it takes reset and updateInfo, as in
 * restartIntroduceAct, to begin again.
 */
#include "modules/meta_game/PanelMetagameInfo.h"

#include "custom_controls/ClipPanel.h"
#include "custom_controls/LabelBMFont.h"
#include "modules/role/UserImage.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "particles/MovieClipParticle.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelMetagameInfo, PanelParser>("PanelMetagameInfo");

// Undoes both a wipe and a hiding, the two ways in which a sheet gets out of sight.
static void showWhole(ClipPanel* sheet) {
    if (!sheet) return;
    sheet->setClipRect(true);
    sheet->setVisible(true);
}

PanelMetagameInfo* PanelMetagameInfo::ofTopBar() { return PanelTopPalette::getInstance()->getMetaGameInfoPanel(); }

bool PanelMetagameInfo::postAttachedFromXml() {
    bind(m_PanelMetaGameCoin, "m_PanelMetaGameCoin");
    for (int i = 0; i < std::ssize(m_PicCoin); ++i) {
        if (bind(m_PicCoin[i], formatText("m_PanelMetaGameCoin/m_PicCoin%d", i))) m_PicCoin[i]->setCustomData(i);
    }
    bind(m_PanelMetaGameWinner, "m_PanelMetaGameWinner");
    bind(m_PicOwner, "m_PanelMetaGameWinner/m_PicOwner");
    bind(m_LbMetagameAward, "m_PanelMetaGameWinner/m_LbMetagameAward");
    bind(m_stages[0], "m_PanelFirstStage");
    bind(m_stages[1], "m_PanelSecondStage");
    bind(m_stages[2], "m_PanelThirdStage");
    if (bind(m_LbNum, "m_PanelFirstStage/m_LbNum")) m_LbNum->setFontName(NUMBER_FONT_NAME);
    if (bind(m_LbMaxBet, "m_PanelThirdStage/m_LbMaxBet")) m_LbMaxBet->setFontName(NUMBER_FONT_NAME);
    if (bind(m_PicHighlight, "m_PicHighlight")) m_PicHighlight->setVisible(false);
    bind(m_BtnShowIntroduce, "m_BtnShowIntroduce");
    onClick(m_BtnShowIntroduce, &PanelMetagameInfo::onShowIntroduce);

    using Event = HandlerMetaGameEvent;
    auto* handler = HandlerMetaGame::getInstance();
    handler->registerEvent(Event::INIT_METAGAME_BASE_INFO, this, &PanelMetagameInfo::onBaseInfoInit);
    handler->registerEvent(Event::UPDATE_METAGAME_BASE_INFO, this, &PanelMetagameInfo::onBaseInfoUpdate);
    handler->registerEvent(Event::METAGAME_COIN_NUM_CHANGED, this, &PanelMetagameInfo::onCoinNumChanged);
    return true;
}

void PanelMetagameInfo::onBaseInfoInit() {
    if (m_LbMaxBet) m_LbMaxBet->setInt(HandlerMetaGame::getInstance()->getMaxRatio());
    updateMetagameCoinNum(false);
}

void PanelMetagameInfo::onBaseInfoUpdate() {
    setTextIfPresent(m_LbMaxBet, CoinsUtil::formatMoney(HandlerMetaGame::getInstance()->getMaxRatio(), 0, 0));
}

// --- The case and the winner

void PanelMetagameInfo::updateMetagameCoinNum(bool animateNewest) {
    const int needed = HandlerMetaGame::getInstance()->getLessMetaCoinNum();
    // With 2 needed there is 1 token and only the first picture shows. As needed stays within 0 to
    // 3, so does this, and tokens - 1 below is a valid index once tokens is above 0.
    const int tokens = HandlerMetaGame::METAGAME_CASE_COIN_NUM - needed;
    if (m_LbNum) m_LbNum->setInt(needed);
    setCoinsPicViewState(tokens > 0, tokens > 1, tokens > 2);
    if (animateNewest && tokens > 0 && m_PicCoin[tokens - 1]) greetToken(m_PicCoin[tokens - 1]);
    updateMetagameLastOwnerInfo();
}

void PanelMetagameInfo::greetToken(Picture* token) {
    if (const auto flash = MovieClipParticle::create("movie_clips/bingo_ingame_1.xml")) {
        flash->setScale(0.4f);
        flash->setBlendFunc(BLEND_ADDITIVE);
        flash->bindToWindow(token, EFFECT_UPDATED, 0, {-10, 0});
        flash->play(0);
    }
    // Swells the token and brings it back to its normal size in 0.4 seconds, then clears the nodes
    // attached to it.
    m_greetings.start()
        .scale(token, 1, 1.1f, 0.1f)
        .scale(token, 1.1f, 1.15f, 0.1f)
        .scale(token, 1.15f, 1, 0.2f)
        .call([token] { token->removeAllNodes(); });
}

void PanelMetagameInfo::updateMetagameLastOwnerInfo() {
    auto* handler = HandlerMetaGame::getInstance();
    // A negative id is treated like 0, as no winner.
    const int64_t winner = std::max<int64_t>(handler->getLastWinnerOrvId(), 0);
    // This runs with every update of the tokens, so the picture is set anew only when the winner
    // differs from the one shown. Without a picture m_shownWinner is left alone.
    if (m_PicOwner && std::exchange(m_shownWinner, winner) != winner) {
        m_PicOwner->setOrvId(0);
        m_PicOwner->setPieceInfo(UserImage::DEFAULT_PIC_ID);  // it stays for a winner of whom nothing can be learned
        m_PicOwner->setOrvId(winner);
    }
    setTextIfPresent(m_LbMetagameAward, CoinsUtil::formatMoney(handler->getLastWinnerCoins()));
}

Point PanelMetagameInfo::getMetagameCoinScreenPos(int index) const {
    // An index out of range or a token without a picture gives a default Point, which a caller
    // cannot tell from a real position there.
    if (index < 0 || index >= std::ssize(m_PicCoin) || !m_PicCoin[index]) return {};
    return m_PicCoin[index]->getScreenPosition();
}

void PanelMetagameInfo::setCoinsPicViewState(bool first, bool second, bool third) {
    showIfPresent(m_PicCoin[0], first);
    showIfPresent(m_PicCoin[1], second);
    showIfPresent(m_PicCoin[2], third);
}

// --- The sheets

void PanelMetagameInfo::updateInfo() {
    updateMetagameLastOwnerInfo();
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelMetagameInfo::onFrame);
}

void PanelMetagameInfo::stopTicker() {
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelMetagameInfo::onFrame);
}

void PanelMetagameInfo::reset() {
    stopTicker();
    resetSign();
}

void PanelMetagameInfo::restartIntroduceAct() {
    reset();
    updateInfo();
}

void PanelMetagameInfo::onShowIntroduce() {
    // Once the tokens have changed a click does nothing, so it cannot cover them with the sheets
    // again.
    if (m_areTokensUnchanged) resetSign();
}

void PanelMetagameInfo::resetSign() {
    // Must come first: a wipe still under way would otherwise advance m_stage or swap the panels
    // after they were put back.
    m_wipes.stopAll();
    // Swapped only if the tokens are on top; a swap in the other case would leave the order
    // contrary to m_isWinnerOnTop.
    if (!m_isWinnerOnTop) swapChidren(m_PanelMetaGameCoin, m_PanelMetaGameWinner);
    m_stage = 0;
    m_isWinnerOnTop = m_areTokensUnchanged = true;
    m_sinceTick = 0;
    for (ClipPanel* stage : m_stages) showWhole(stage);
    showWhole(m_PanelMetaGameCoin);
    showWhole(m_PanelMetaGameWinner);
    showIfPresent(m_PicHighlight, false);
}

void PanelMetagameInfo::onFrame(SystemEvent& event) {
    // Keep this longer than a whole wipe with its pause: the next wipe replaces m_wipedSheet,
    // which the closing step of the one before still needs.
    constexpr float SECONDS_A_SHEET = 3;
    m_sinceTick += event.value;
    if (m_sinceTick < SECONDS_A_SHEET) return;
    // Starts from 0 instead of carrying the excess over, so after 3.02 seconds the next sheet
    // still gets its full time.
    m_sinceTick = 0;
    m_areTokensUnchanged ? wipeNextSheet() : uncoverTokens();
}

ClipPanel* PanelMetagameInfo::getTopSheet() const {
    // Once the stages are through, m_stage stays at NUM_STAGES and only the two panels below them
    // take turns.
    if (m_stage < NUM_STAGES) return m_stages[m_stage];
    return m_isWinnerOnTop ? m_PanelMetaGameWinner : m_PanelMetaGameCoin;
}

void PanelMetagameInfo::wipeNextSheet() {
    wipe(getTopSheet()).call([this] {
        if (m_stage < NUM_STAGES) {
            // A wiped stage stays clipped away until resetSign shows it whole again.
            ++m_stage;
            return;
        }
        // Swapped first, so that the wiped panel is already underneath when it becomes whole; the
        // other way round it would cover the one just revealed.
        swapChidren(m_PanelMetaGameCoin, m_PanelMetaGameWinner);
        showWhole(m_wipedSheet);
        m_isWinnerOnTop = !m_isWinnerOnTop;
    });
}

void PanelMetagameInfo::uncoverTokens() {
    // The tokens are uncovered once, after which the sign rests until updateInfo registers the
    // listener again.
    stopTicker();
    if (m_stage < NUM_STAGES) {
        // Hides what lies between the top stage and the tokens, so that a single wipe reveals
        // them. With stage 0 on top, the later stages and the winner go.
        for (int below = m_stage + 1; below < NUM_STAGES; ++below) showIfPresent(m_stages[below], false);
        showIfPresent(m_PanelMetaGameWinner, false);
    }
    // Nothing to wipe if the tokens already lie on top.
    if (getTopSheet() != m_PanelMetaGameCoin) wipe(getTopSheet());
}

Sequences::Steps PanelMetagameInfo::wipe(ClipPanel* sheet) {
    m_wipedSheet = sheet;
    // The steps are returned so that a caller can add what has to follow the wipe and its pause.
    return m_wipes.start().then(new ActionLerp(this, &PanelMetagameInfo::setWipe, 0, 1, 1)).wait(1);
}

void PanelMetagameInfo::setWipe(float progress) {
    if (!m_wipedSheet) return;
    const Size& size = m_wipedSheet->getSize();
    const float edge = size.width * progress;
    // Cuts the sheet from the left: 200 wide at progress 0.25, the edge is at 50 and the remaining
    // 150 stay visible. At 1 nothing is left.
    m_wipedSheet->setClipRect(false, {edge, 0, size.width - edge, size.height});
    if (!m_PicHighlight) return;
    m_PicHighlight->setVisible(progress < 1);
    // Centres the highlight on the edge: with the sheet at 10, the edge at 50 and a highlight 20
    // wide, x is 50. Its height on the sign does not change.
    m_PicHighlight->setPosition(m_wipedSheet->getPosition().x + edge - m_PicHighlight->getSize().width / 2,
                                m_PicHighlight->getPosition().y);
}
