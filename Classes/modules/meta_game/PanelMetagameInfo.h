#pragma once

#include <array>

#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/Sequences.h"
#include "ui/IWindow.h"

class Button;
class ClipPanel;
class LabelBMFont;
class Label;
class Picture;
class UserImage;

// The sign in a room with a meta game. Five sheets lie on each other and are wiped away in turn: three that tell how
// the game goes, then, round and round, the last winner and the case with the player's tokens.
class PanelMetagameInfo : public Panel {
  public:
    inline static const std::string NUMBER_FONT_NAME = "fonts/mellow_26px.fnt";

    using Panel::Panel;
    static PanelMetagameInfo* ofTopBar();  // null while there is no bar

    bool postAttachedFromXml() override;

    void updateInfo();  // and the wiping goes on
    void reset();       // the first sheet, at rest
    void restartIntroduceAct();
    void updateMetagameCoinNum(bool animateNewest);
    void updateMetagameLastOwnerInfo();

    Point getMetagameCoinScreenPos(int index) const;
    void hidAllCoins() { setCoinsPicViewState(false, false, false); }
    void setCoinsPicViewState(bool first, bool second, bool third);

  private:
    static constexpr int NUM_STAGES = 3;

    void onBaseInfoInit();
    void onBaseInfoUpdate();
    void onCoinNumChanged() { m_areTokensUnchanged = false; }
    void onShowIntroduce();
    void onFrame(SystemEvent& event);

    void resetSign();
    void stopTicker();
    ClipPanel* getTopSheet() const;
    void wipeNextSheet();
    void uncoverTokens();
    Sequences::Steps wipe(ClipPanel* sheet);
    void setWipe(float progress);
    void greetToken(Picture* token);

    ClipPanel* m_PanelMetaGameCoin = nullptr;
    ClipPanel* m_PanelMetaGameWinner = nullptr;
    std::array<ClipPanel*, NUM_STAGES> m_stages{};
    std::array<Picture*, HandlerMetaGame::METAGAME_CASE_COIN_NUM> m_PicCoin{};
    UserImage* m_PicOwner = nullptr;
    Label* m_LbMetagameAward = nullptr;
    LabelBMFont* m_LbNum = nullptr;
    LabelBMFont* m_LbMaxBet = nullptr;
    Picture* m_PicHighlight = nullptr;
    Button* m_BtnShowIntroduce = nullptr;

    int m_stage = 0;  // NUM_STAGES once all are wiped away
    bool m_isWinnerOnTop = true;
    bool m_areTokensUnchanged = true;
    float m_sinceTick = 0;
    int64_t m_shownWinner = -1;
    ClipPanel* m_wipedSheet = nullptr;
    Sequences m_wipes;
    Sequences m_greetings;
};
