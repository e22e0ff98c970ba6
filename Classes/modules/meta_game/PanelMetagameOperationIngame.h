#pragma once

#include <array>
#include <memory>

#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/Sequences.h"
#include "particles/OutlineParticle.h"

class Picture;
class PictureMetagameActCoin;

struct MetagameOperationEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string REMOVE_METAGAME_OPERATION = "REMOVE_METAGAME_OPERATION";
    inline static const std::string ENTER_METAGAME = "ENTER_METAGAME";  // never raised
};

// Plays over the room when a spin has won a token: it flies into the case, and from a full case the player picks the
// token whose bet the board is played for.
class PanelMetagameOperationIngame : public Panel {
  public:
    inline static const std::string LAYOUT = "ui/huds/1280x720/metagame_oper.xml";
    static constexpr float COIN_SCALE = 0.18f;  // of a token in the case

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void playAddMetagameCoin();
    void playFullCase();  // that was full before
    void enterMetagame();
    void reset();
    bool isPlaying() const { return m_isPlaying; }
    bool isPickAllowed() const { return m_isPickAllowed; }

  private:
    static constexpr int NUM_TOKENS = HandlerMetaGame::METAGAME_CASE_COIN_NUM;
    static constexpr int MIDDLE = 1;

    struct Token {
        PictureMetagameActCoin* picture = nullptr;
        Picture* base = nullptr;
        Point home;
    };

    Point getSlotPosition(int slot) const;
    void sendTokensHome();
    void onTokenInCase();
    void layOutTokens();
    void allowPicking();
    void onTokenTouched(TouchEvent& event);
    void requestBoard();
    void onBaseBetSelected();
    void revealBets();
    void beginTurning(const Token& token, float clipScale);
    void endTurning(const Token& token);
    void finish();

    Panel* m_Panelmask = nullptr;
    Picture* m_PicPickAtoken = nullptr;
    Panel* m_PanelOutline = nullptr;
    std::array<Token, NUM_TOKENS> m_tokens;
    Point m_noticeHome;

    bool m_isComplete = false;  // the layout has every window
    bool m_isPlaying = false;
    bool m_isPickAllowed = false;
    bool m_hasChoice = false;
    int m_picked = 0;
    std::unique_ptr<LoopOutlineParticle> m_outline;
    Sequences m_sequences;
};
