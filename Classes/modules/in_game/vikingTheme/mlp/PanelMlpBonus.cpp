/*
 * Holds the board of the token game and builds the timelines that MlpBonusATL plays on it. A click
 * on a token leaves here as an event with its index; the game answers with a level, and
 * createShowTokenATL() turns the token over and lights a bulb on the board of that level. With the
 * last tap the glows are removed and the mask comes up, and ShowResultATL then lifts the winning
 * tokens above it. The glows are kept in m_taps from the tap that started them until then.
 */
#include "modules/in_game/vikingTheme/mlp/PanelMlpBonus.h"

#include <algorithm>

#include "modules/in_game/vikingTheme/mlp/MlpJackpotBoard.h"
#include "modules/in_game/vikingTheme/mlp/MlpToken.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "modules/sound/SoundMgr.h"
#include "ui/CoordinateUtil.h"

bool PanelMlpBonus::initialize() {
    // There is one panel at a time, and a second call leaves it as it is.
    if (m_instance) return false;
    m_instance = new PanelMlpBonus;
    return true;
}

bool PanelMlpBonus::postAttachedFromXml() {
    bindRow(this, m_TokenHolder, "m_PanelFront/m_PanelBoard/m_PanelTokenContainer/m_TokenHolder#0");
    for (int i = 0; i < TOKENS; ++i) {
        m_TokenHolder[i]->bind(m_tokens[i], "m_Token");
        // The index comes back with the click, and also finds the token's holder and light.
        m_tokens[i]->setCustomData(i);
        onClick(m_tokens[i], &PanelMlpBonus::onTokenClicked);
    }
    bind(m_PanelMask, "m_PanelFront/m_PanelMask");
    bindRow(m_PanelMask, m_SelMcHost, "m_SelMcHost#0");
    bindRow(this, m_MlpJackpotBoard, "m_PanelFront/m_JackPotFront/m_MlpJackpotBoard#0");
    bindRow(this, m_LbEffectNode, "m_PanelFront/m_JackPotFront/m_LbEffectNode#0");
    bindRow(this, m_LblJackpot, "m_PanelFront/m_JackPotBack/m_LblJackpot#0");
    m_PanelMask->setVisible(true);
    // Visible but transparent, since the tween of the last tap changes just the alpha.
    m_PanelMask->setAlpha(0);
    return true;
}

void PanelMlpBonus::reset() {
    for (auto* token : m_tokens) token->reset();
    for (auto* board : m_MlpJackpotBoard) board->reset();
    m_PanelMask->setAlpha(0);
    // This forgets the glows without stopping them, which is the work of removeBulbGlows().
    m_taps.clear();
}

TimeLine* PanelMlpBonus::createInitATL() {
    // A step, so the board is cleared when the timeline gets there and not when it is built.
    return createStep("PanelMlpBonus:initATL", [this] { reset(); });
}

void PanelMlpBonus::updateJackpotPool(const std::vector<int64_t>& pools) {
    // Pools without a label are left out, and labels without a pool keep their text.
    for (size_t i = 0; i < pools.size() && i < m_LblJackpot.size(); ++i) {
        m_LblJackpot[i]->setText(formatVikingBoardPool(pools[i]));
    }
}

// --- A tap

std::vector<IWindow*> PanelMlpBonus::getTokens() const { return {m_tokens.begin(), m_tokens.end()}; }

void PanelMlpBonus::disableAllToken() {
    for (auto* token : m_tokens) token->setEnable(false);
}

void PanelMlpBonus::onTokenClicked(ButtonEvent& event) {
    dispatchEvent(PanelMlpBonusEvent(static_cast<IWindow*>(event.getEventDispatcher())->getCustomData()));
}

void PanelMlpBonus::swapTokenIndex(int index) {
    // The holder is moved and not the token, because the holders are the neighbours that could
    // cover it.
    if (IWindow* holder = windowAt(m_TokenHolder, index)) bringToFront(holder);
}

void PanelMlpBonus::calculateJackpotLightBulbIndex(int& bulb, const MlpShowTokenData& data) {
    // The levels include this tap: with 2, 3, 2 so far and level 2 now, the count is 2 and the
    // bulb is 1, the second one. Without its own level in the list the result would be -1.
    bulb = static_cast<int>(std::ranges::count(data.levels, data.level)) - 1;
}

TimeLine* PanelMlpBonus::createShowTokenATL(const MlpShowTokenData& data) {
    constexpr float BEFORE_BULB = 1.2f;
    constexpr float BEFORE_MASK = 0.4f;
    auto* show = new TimeLine("PanelMlpBonus:showTokenATL");
    auto* start = createStep("StartShowTokenATL", [this, index = data.index] { swapTokenIndex(index); });
    addAfter(show, nullptr, start)->setNid(data.index);
    auto* token = addAfter(show, start, m_tokens[data.index]->createShowTokenATL(data.level));

    // Level 1 belongs to board 0. A level without a board, such as 0, turns the token over but
    // lights nothing.
    if (auto* board = windowAt(m_MlpJackpotBoard, data.level - 1)) {
        int bulb = 0;
        calculateJackpotLightBulbIndex(bulb, data);
        // The glow has no end of its own, so it is stored with its parent, through which it has to
        // be removed.
        m_taps.push_back({show, addAfter(show, start, board->createLightBulbATL(bulb), BEFORE_BULB)});
    }
    if (data.isLast) {
        // Waits for the token to be turned and 0.4 s more, then the glows go out just as the mask
        // begins to show.
        addAfter(show, token, new WatchedTween(m_PanelMask, "t=0,a=0|t=0.3,a=1"), BEFORE_MASK)->whenStarted = [this] {
            removeBulbGlows();
        };
    }
    return show;
}

void PanelMlpBonus::removeBulbGlows() {
    // The list is emptied before the loop, so a removal that leads back here finds nothing left to
    // do.
    for (const Tap& tap : std::exchange(m_taps, {})) {
        // A show that is already gone has no glow left to remove.
        if (tap.show) tap.show->removeSubTimeLine(tap.bulb.get());
    }
}

// --- The result

TimeLine* PanelMlpBonus::createShowResultATL(const MLPShowResultData& data) {
    const int index = std::max(data.level - 1, 0);
    ShowResultATL::Info info{{}, this, windowAt(m_LbEffectNode, index), windowAt(m_MlpJackpotBoard, index)};
    for (size_t tap = 0; tap < data.levels.size() && tap < data.indices.size(); ++tap) {
        // Entry n of both lists is the same tap: levels 1, 3, 3 on tokens 4, 2, 5 with a result of
        // 3 pick out tokens 2 and 5.
        if (data.levels[tap] == data.level) info.tokens.push_back(data.indices[tap]);
    }
    return new ShowResultATL(std::move(info));
}

TimeLine* PanelMlpBonus::createResultLight(int index) {
    return createClipATL(
        "PanelMlpBonus:ResultLightATL",
        {.file = "theme43/movie_clips/choosebonus_5.xml", .window = windowAt(m_SelMcHost, index), .additive = true});
}

void PanelMlpBonus::ShowResultATL::onStart() {
    PanelMlpBonus& panel = *m_info.panel;
    for (const int index : m_info.tokens) {
        // Puts the winning tokens on the mask's layer, so that they stand out while the mask
        // covers the rest. onEnd() has to undo it.
        CoordinateUtil::shiftLayer(panel.m_tokens[index], panel.m_PanelMask);
        addSubTimeLine(panel.createResultLight(index));
    }
    // Without a board there is no jackpot to frame, and just the lights on the tokens are played.
    if (m_info.board) {
        auto* frame = createClipATL("PanelMlpBonus:ShowResultATL:frame", {.file = "theme43/movie_clips/MLP_frame.xml",
                                                                          .window = m_info.effectLabel,
                                                                          .offset = {2, -7},
                                                                          .loops = VikingClip::ENDLESS,
                                                                          .scale = 1.1f,
                                                                          .additive = true});
        addAfter(this, nullptr, frame)->whenStarted = [] {
            SoundMgr::getInstance()->playSfx(SoundConfig::SFX_MLP_WIN_JACKPOT);
        };
        addSubTimeLine(m_info.board->createResultBlowUpATL());
    }
    // An empty timeline with a delay, which keeps the result up for at least 0.5 s even if nothing
    // else lasts that long.
    addSubTimeLine(new TimeLine("PanelMlpBonus:ShowResultATL:showTime"), nullptr, 0.5f);
}

void PanelMlpBonus::ShowResultATL::onEnd() {
    PanelMlpBonus& panel = *m_info.panel;
    // Back to their own holders, which reset() doesn't see to; otherwise the next game would begin
    // with these tokens still on the mask.
    for (const int index : m_info.tokens) CoordinateUtil::shiftLayer(panel.m_tokens[index], panel.m_TokenHolder[index]);
}
