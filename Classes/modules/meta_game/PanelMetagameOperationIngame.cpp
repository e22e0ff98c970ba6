/*
 * Plays the scenes that follow the win of a token, on top of the room. A new token grows in the
 * middle, shrinks and flies into its slot in the sign. If a game is then allowed, the tokens come
 * out of the case, the player touches one and the server is asked for the bet. The scenes are
 * chains of timed steps in m_sequences, and reset cuts them all and puts the windows back. The way
 * out is either finish, which returns to the room, or enterMetagame, which opens the board.
 */
#include "modules/meta_game/PanelMetagameOperationIngame.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/meta_game/MetaGameMgr.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/meta_game/PictureMetagameActCoin.h"
#include "modules/sound/SoundMgr.h"
#include "particles/MovieClipParticle.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered =
    registerWindow<PanelMetagameOperationIngame, PanelParser>("PanelMetagameOperationIngame");

bool PanelMetagameOperationIngame::postAttachedFromXml() {
    m_isComplete = bind(m_Panelmask, "m_Panelmask") && bind(m_PicPickAtoken, "m_PicPickAtoken") &&
                   bind(m_PanelOutline, "m_PanelOutline");
    for (int i = 0; m_isComplete && i < NUM_TOKENS; ++i) {
        Token& token = m_tokens[i];
        m_isComplete =
            bind(token.base, formatText("m_PicActBase%d", i)) && bind(token.picture, formatText("m_PicIcon%d", i));
        if (!m_isComplete) break;
        // The homes are read here, before anything has moved a token. The flights and
        // sendTokensHome rely on them.
        token.home = token.picture->getPosition();
        // The index travels with the window, so onTokenTouched can tell from the event alone which
        // token it was.
        token.picture->setCustomData(i);
        token.picture->registerEvent(TouchEvent::TOUCH_EVENT_END, this, &PanelMetagameOperationIngame::onTokenTouched);
    }
    if (m_isComplete) m_noticeHome = m_PicPickAtoken->getPosition();
    reset();
    return m_isComplete;
}

// Makes the panel idle from whatever state it is in, so a new token and both endings begin with
// it. The chains are stopped and the handler is let go before the windows are put back, so no late
// step or answer acts on a scene that is over.
void PanelMetagameOperationIngame::reset() {
    m_sequences.stopAll();
    HandlerMetaGame::getInstance()->unregisterEvent(this);
    m_outline = nullptr;
    m_isPlaying = m_isPickAllowed = m_hasChoice = false;
    m_picked = 0;
    // In an incomplete layout windows may be null, so only the plain state above is reset.
    if (!m_isComplete) return;
    sendTokensHome();
    m_Panelmask->setVisible(false);
    m_PicPickAtoken->setVisible(false);
}

void PanelMetagameOperationIngame::sendTokensHome() {
    for (const Token& token : m_tokens) {
        token.base->removeAllNodes();
        token.picture->setVisible(false);
        token.picture->setAlpha(1);
        token.picture->setScale(1);
        token.picture->setPosition(token.home);
    }
}

// Where a token stands that lies in the case: it shrinks around its middle.
Point PanelMetagameOperationIngame::getSlotPosition(int slot) const {
    const auto* sign = PanelMetagameInfo::ofTopBar();
    const Size& size = m_tokens[0].picture->getSize();
    // A picture scaled to 0.18 around its middle leaves 0.41 of its size free on each side. With a
    // size of 100 the visible part begins at 41, and the shift of -41 brings it back onto the
    // slot. Without a sign the origin of the screen stands in for the slot.
    return (sign ? sign->getMetagameCoinScreenPos(slot) : Point{}) - getScreenPosition() +
           Point{size.width, size.height} * ((COIN_SCALE - 1) / 2);
}

// --- A new token

void PanelMetagameOperationIngame::playAddMetagameCoin() {
    constexpr float OUTLINE_SPEED = 1400;
    reset();
    if (!m_isComplete) return;
    m_isPlaying = true;
    m_outline.reset(LoopOutlineParticle::create(m_PanelOutline, "particles/outline.plist", OUTLINE_SPEED));
    auto* token = m_tokens[MIDDLE].picture;
    token->setAddCoinView();
    token->setAlpha(0);
    token->setVisible(true);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_ADD_COIN);
    const Point slot = getSlotPosition(HandlerMetaGame::getInstance()->getNewAddBetIndex());
    m_sequences.start()
        .together({new ActionAlphaTo(token, 0, 1, 0.3f), new ActionScaleTo(token, 0.8f, 1.1f, 0.3f)})
        .wait(0.3f)
        .scale(token, 1.1f, 1, 0.1f)
        .wait(0.1f)
        .scale(token, 1, 1.1f, 0.1f)
        .wait(0.1f)
        .scale(token, 1.1f, COIN_SCALE, 0.3f)
        .wait(0.3f)
        .then(new ActionMoveTo(token, m_tokens[MIDDLE].home, slot, 0.3f))
        .wait(0.2f)
        .call([this] {
            // The large token is hidden in the same step in which the sign draws the new coin, so
            // the one seems to turn into the other.
            sendTokensHome();
            if (auto* sign = PanelMetagameInfo::ofTopBar()) sign->updateMetagameCoinNum(true);
            m_outline = nullptr;
        })
        .wait(0.8f)
        .call([this] { onTokenInCase(); });
}

void PanelMetagameOperationIngame::onTokenInCase() {
    HandlerMetaGame::getInstance()->isAllowPlayMetagame() ? playFullCase() : finish();
}

// The room goes on.
void PanelMetagameOperationIngame::finish() {
    // Comes first, so that listeners to the events below find isPlaying false. A refused request
    // ends here as well, and this also drops the registrations made in requestBoard.
    reset();
    HandlerMetaGame::getInstance()->resetMetagameCoinNumChangeState();
    if (auto* sign = PanelMetagameInfo::ofTopBar()) {
        sign->updateMetagameCoinNum(false);
        sign->restartIntroduceAct();
    }
    dispatchEvent(MetagameOperationEvent(MetagameOperationEvent::REMOVE_METAGAME_OPERATION));
    MetaGameMgr::getInstance()->dispatchEvent(MetaGameMgrEvent(MetaGameMgrEvent::ADD_COIN_END));
}

// --- A full case

void PanelMetagameOperationIngame::playFullCase() {
    if (!m_isComplete) return;
    m_isPlaying = true;
    if (auto* sign = PanelMetagameInfo::ofTopBar()) sign->hidAllCoins();
    // Kept for the answer of the server: onBaseBetSelected reveals bets only if tokens were laid
    // out, and otherwise goes straight to the board.
    m_hasChoice = HandlerMetaGame::getInstance()->isNeedSelectBet();
    m_hasChoice ? layOutTokens() : requestBoard();
}

void PanelMetagameOperationIngame::layOutTokens() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_CHOOSE_COIN);
    auto* flight = new ActionCombine;
    for (int i = 0; i < NUM_TOKENS; ++i) {
        auto* token = m_tokens[i].picture;
        token->showMetagameIcon();
        // The flight below reads its starting point from the token, so the token must stand in its
        // slot before the actions are made.
        token->setPosition(getSlotPosition(i));
        token->setScale(COIN_SCALE);
        token->setVisible(true);
        flight->addAction(new ActionScaleTo(token, COIN_SCALE, 1, 0.4f));
        flight->addAction(new ActionMoveTo(token, token->getPosition(), m_tokens[i].home, 0.4f));
    }
    m_sequences.start()
        .wait(0.1f)
        .then(flight)
        .wait(0.4f)
        .call([this] {
            for (const Token& token : m_tokens) beginTurning(token, 1.1f);
        })
        .wait(0.4f)
        .call([this] {
            m_Panelmask->setVisible(true);
            for (const Token& token : m_tokens) {
                token.picture->showQuestionMark();
                endTurning(token);
            }
            allowPicking();
        });
}

// A clip of a turning coin stands in for the token.
void PanelMetagameOperationIngame::beginTurning(const Token& token, float clipScale) {
    // If no clip can be made, the token just stays hidden for that time. The chain runs by its own
    // waits, and endTurning shows the token again.
    token.picture->setVisible(false);
    const auto clip = MovieClipParticle::create("movie_clips/jinbi.xml");
    if (!clip) return;
    clip->setScale(clipScale);
    clip->bindToWindow(token.base);
    clip->play(0, true);
}

void PanelMetagameOperationIngame::endTurning(const Token& token) {
    token.base->removeAllNodes();
    token.picture->setVisible(true);
}

void PanelMetagameOperationIngame::allowPicking() {
    // Picking is open at once, while the notice is still growing.
    m_isPickAllowed = true;
    m_PicPickAtoken->setPosition(m_noticeHome);
    m_PicPickAtoken->setScale(0.2f);
    m_PicPickAtoken->setAlpha(1);
    m_PicPickAtoken->setVisible(true);
    m_sequences.start()
        .together({new ActionScaleTo(m_PicPickAtoken, 0.2f, 1.1f, 0.2f),
                   new ActionMoveTo(m_PicPickAtoken, m_noticeHome, m_noticeHome + Point{0, 200}, 0.2f)})
        .wait(0.2f)
        .scale(m_PicPickAtoken, 1.1f, 1, 0.1f);
}

// The server chooses the bet; the token that was touched only shows it.
void PanelMetagameOperationIngame::onTokenTouched(TouchEvent& event) {
    // The tokens keep their touch handler all the time. Taking the flag back here makes only the
    // first touch count, so one pick sends one request.
    if (!std::exchange(m_isPickAllowed, false)) return;
    m_picked = static_cast<IWindow*>(event.getEventDispatcher())->getCustomData();
    m_sequences.run(new ActionAlphaTo(m_PicPickAtoken, 1, 0, 0.2f));
    requestBoard();
}

void PanelMetagameOperationIngame::requestBoard() {
    using Self = PanelMetagameOperationIngame;
    auto* handler = HandlerMetaGame::getInstance();
    // Both listeners are in place before the request goes out, so even an answer given during the
    // call is heard. Whichever comes, its handler takes both off again.
    handler->registerEvent(HandlerMetaGameEvent::METAGAME_BASE_BET_SELECTED, this, &Self::onBaseBetSelected);
    handler->registerEvent(HandlerMetaGameEvent::METAGAME_REQUEST_REFUSED, this, &Self::finish);
    handler->doSelectMetaGameCard(HandlerTheme::getInstance()->getCurrThemeId());
}

void PanelMetagameOperationIngame::onBaseBetSelected() {
    HandlerMetaGame::getInstance()->unregisterEvent(this);
    m_hasChoice ? revealBets() : enterMetagame();
}

void PanelMetagameOperationIngame::revealBets() {
    constexpr float OTHERS_SCALE = 0.8f;
    constexpr float GATHERING = 0.6f;
    // A copy, because the steps below run later and must not depend on m_picked, which reset sets
    // to 0.
    const Token picked = m_tokens[m_picked];
    std::vector<Token> others;
    auto* gathering = new ActionCombine;
    for (const Token& token : m_tokens) {
        gathering->addAction(new ActionMoveTo(token.picture, token.home, m_tokens[MIDDLE].home, GATHERING));
        if (token.picture == picked.picture) {
            gathering->addAction(new ActionScaleTo(token.picture, 1, 1.1f, GATHERING));
            continue;
        }
        others.push_back(token);
        gathering->addAction(new ActionScaleTo(token.picture, OTHERS_SCALE, 0.4f, GATHERING));
        gathering->addAction(new ActionAlphaTo(token.picture, 1, 0, GATHERING));
        // Lifts the picked token over the others before they meet in the middle. With token 0
        // picked and child indices 0, 1 and 2, it changes places with token 1, then with token 2,
        // and ends at 2.
        if (getChildIndex(token.picture) > getChildIndex(picked.picture)) swapChidren(token.picture, picked.picture);
    }
    m_sequences.start()
        .scale(picked.picture, 1, 1.1f, 0.2f)
        .wait(0.2f)
        .scale(picked.picture, 1.1f, 1, 0.1f)
        .call([this, picked] { beginTurning(picked, 0.5f); })
        .wait(0.5f)
        .call([this, picked] {
            picked.picture->showSelectedBet();
            endTurning(picked);
        })
        .wait(0.3f)
        .call([this, others] {
            for (const Token& token : others) beginTurning(token, 0.5f);
        })
        .wait(0.3f)
        .call([this, others] {
            for (const Token& token : others) {
                token.picture->showOthersBet();
                // The gathering shrinks these tokens from the same scale, so they do not jump when
                // it begins.
                token.picture->setScale(OTHERS_SCALE);
                endTurning(token);
            }
        })
        .wait(0.3f)
        .then(gathering)
        .wait(1.6f)
        .call([this] { enterMetagame(); });
}

void PanelMetagameOperationIngame::enterMetagame() {
    // The picks, listeners and steps of this scene are gone before the board is entered.
    reset();
    dispatchEvent(MetagameOperationEvent(MetagameOperationEvent::REMOVE_METAGAME_OPERATION));
    MetaGameMgr::getInstance()->enterMetagame();
}
