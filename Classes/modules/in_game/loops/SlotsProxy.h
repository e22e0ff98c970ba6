#pragma once

#include <vector>

#include "modules/in_game/loops/GameProxy.h"
#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/timeline/FreeSpinEffectATL.h"
#include "modules/in_game/timeline/PostWinATL.h"
#include "modules/in_game/timeline/RollResultATL.h"
#include "timeline/ProxyTimeLine.h"

class LabelBMFont;
class PanelLines;
class PanelThemeIntroduction;

// The game loop of every room with reels: loads the room, rolls the reels while the server thinks, presents the result,
// and goes on with what follows from it. A room says which windows it has, where its spins come from and what comes
// next; whatever is not its own it leaves as it is here.
class SlotsProxy : public GameProxy {
  public:
    explicit SlotsProxy(const std::string& name);

    void setReel(Reel* reel) { m_reel = reel; }  // it stays the gateway's

    virtual bool requestSpin(bool freeSpin, bool autoSpin, bool quickSpin);
    void requestStop();
    void stopEnterThemeSfx();
    void onEnterScreen() override { resume(); }
    void onExitScreen() override { pause(); }

    // The windows that the presentation plays in.
    struct ROOM_tag {
        int sceneId = 0;
        IWindow* room = nullptr;          // it shakes
        IWindow* outlineLayer = nullptr;  // of lines, frames and lights
        IWindow* mask = nullptr;
        IWindow* particlePanel = nullptr;
        IWindow* winTipPanel = nullptr;
        Label* winTipLabel = nullptr;
        IWindow* freeSpinPanel = nullptr;
        Label* freeSpinLabel = nullptr;
        IWindow* autoSpinPanel = nullptr;
        IWindow* freeSpinBetPanel = nullptr;
        LabelBMFont* freeSpinBetLabel = nullptr;
        PanelLines* leftLines = nullptr;
        PanelLines* rightLines = nullptr;
        // Of the scatter game.
        IWindow* reelMask = nullptr;
        IWindow* subFloatLayer = nullptr;
        IWindow* subFloatMask = nullptr;
        IWindow* floatIconLayer = nullptr;
        std::vector<Point> lightPositions;                 // over each column, for nodes
        std::vector<FreeSpinLineATL::INFO_tag> splitters;  // the gaps between the reels
    };

  protected:
    struct PRE_SPIN_tag {
        int bonusGameCount = 0;
        int freeCount = 0;
        int64_t coins = 0;
        int64_t bet = 0;  // of each line
        int64_t totalBet = 0;
        int lines = 0;
    };
    struct POST_SPIN_tag {
        int bonusGameCount = 0;
        int freeCount = 0;
        int64_t coins = 0;
        int64_t bigWinCoins = 0;
        int64_t winCoins = 0;      // with the jackpot
        int64_t jackpotCoins = 0;  // what a jackpot win shows
        int64_t freeSpinAddCoinsBase = 0;
        bool wildSpeci = false;
        bool itemSpeci = false;
        bool jackpotWin = false;
        bool metaGameCoinsChanged = false;
        bool scatterGameAvailable = false;
        bool freeSpinning = false;
        MsgItemSpeciIconInfo itemReplacement;
        int spinAssId = 0;  // the boost that the spin has used
        int numSpinAssItems = 0;
        int flyCoins = 0;          // RollResultATL::WIN_KIND of what flies, 0 for nothing
        IconLayout displayLayout;  // the reels stop on it
        IconLayout boostedLayout;  // before an item turns its icon
        IconLayout resultLayout;   // in the end
        IconLayout::IconLines winIconLines;
        std::vector<int> winLines;
    };

    void removeResult();
    bool isIdle() const { return !m_rolling && !m_nextSequence; }

    // Its life.
    void onBegin() override;
    bool onInternalUpdate(float /*dt*/) override { return true; }
    bool onPostUpdate(float dt) override;
    void onPreEnd() override;
    void onEnd() override;
    void restoreRoom() override;

    // The room.
    virtual void collectRoom(ROOM_tag& room);  // the standard game room
    virtual void initGameRes();
    virtual void initInGameUi() = 0;
    virtual void initSpinBar() = 0;
    virtual void loadThemeRes();
    void resetLineButtons(PanelLines* left, PanelLines* right);
    virtual void initIcons() = 0;
    virtual void disposeThemeRes();
    virtual void disposeParticles();
    virtual void disposeGameRes();
    virtual void registerEvents() = 0;
    virtual void unregisterEvents() = 0;

    // Loading, one step after the other.
    virtual void onStartLoadingBubbleATLStart(TimeLineEvent& event);
    virtual void onStartLoadingBigWinATLStart(TimeLineEvent& event);
    virtual void onStartLoadingSuperBigWinATLStart(TimeLineEvent& event);
    virtual void onStartLoadingMegaBigWinATLStart(TimeLineEvent& event);
    virtual void onStartLoadingLinesATLStart(TimeLineEvent& event);
    virtual void onEndLoadingATLStart(TimeLineEvent& event);
    virtual bool onEnterRoomInternalUpdate(float dt);  // true until the room is seen

    // A spin.
    virtual void onPreSpin() = 0;
    virtual bool isPreparedToSpin() = 0;
    virtual int sendSpinRequestToServer() = 0;  // the request's id, 0 when there is none
    virtual void collectThemeInfo() = 0;
    virtual void collectPreSpinInfo() = 0;
    virtual void collectPostSpinInfo() = 0;

    // The parts of the loop. Null for none.
    virtual TimeLine* createLoadingATL();
    virtual TimeLine* createEnterRoomATL(const std::string& name);
    virtual TimeLine* createOnGameBeginATL() = 0;
    virtual RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info);
    virtual TimeLine* createNextRollingATL(float& delay);
    virtual TimeLine* createPostWinATL(const PostWinATL::INFO_tag& info);
    virtual FreeSpinEffectATL* createFreeSpinEffectATL();
    virtual RollResultATL* createRollResultATL(const RollResultATL::INFO_tag& info);

    // Each part forgets itself here.
    virtual void onLoadinATLSkipOrEnd(TimeLineEvent& event);
    virtual void onEnterRoomATLSkipOrEnd(TimeLineEvent& event);
    virtual void onBeginATLSkipOrEnd(TimeLineEvent& event);
    virtual void onRollingATLSkipOrEnd(TimeLineEvent& event);
    virtual void onRollResultATLSkipOrEnd(TimeLineEvent& event);
    virtual void onNextRollingATLSkipOrEnd(TimeLineEvent& event);
    virtual void onPostWinATLSkipOrEnd(TimeLineEvent& event);
    virtual void onFreeSpinATLSkipOrEnd(TimeLineEvent& event);

    // What there is to present.
    virtual void collectRollResultATLInfo(RollResultATL::INFO_tag& info);
    virtual void collectWildSpecialWildATLInfo(WildSpecialATL::INFO_tag& info);
    virtual void collectBigWinATLInfo(BigWinATL::INFO_tag& info);
    void collectBigWinWindows(BigWinATL::INFO_tag& info);  // and its shows
    virtual void collectBigWinPointsATLInfo(BigWinPointsATL::INFO_tag& /*info*/) {}
    virtual void collectIBoostATLInfo(IBoostATL::INFO_tag& info);
    virtual void collectMBoostATLInfo(MBoostATL::INFO_tag& info);
    virtual void collectWinLineATLInfo(WinLineATL::INFO_tag& info);
    virtual void collectWinFreeSpinATLInfo(WinFreeSpinATL::INFO_tag& info);
    virtual void collectWinScatterGameATLInfo(WinScatterGameATL::INFO_tag& info);
    virtual void collectWinBonusATLInfo(WinBonusATL::INFO_tag& info);
    virtual void collectWinMetaGameATLInfo(WinMetaGameATL::INFO_tag& info);
    virtual void collectAddCoinsATLInfo(AddCoinsATL::INFO_tag& info);
    virtual void collectFlyCoinsATLInfo(FlyCoinsATL::INFO_tag& info);
    virtual void collectFlyPointsATLInfo(FlyPointsATL::INFO_tag& /*info*/) {}
    virtual void collectOutLineATLInfo(OutlineATL::INFO_tag& info);
    virtual void collectScrollWinTipATLInfo(RollResultATL::SCROLL_WIN_NUM_INFO_tag& info);
    virtual void collectPostWinATLInfo(PostWinATL::INFO_tag& info);
    virtual void collectFreeSpinEffectATLInfo(FreeSpinEffectATL::INFO_tag& info);
    virtual void collectHighRateIconATLInfo(RollingATL::HIGH_RATE_ICON_INFO_tag& info);

    int m_themeId = 0;
    int m_resId = 0;
    int m_maxLines = 0;
    Reel* m_reel = nullptr;
    ROOM_tag m_room;
    PRE_SPIN_tag m_preSpin;
    POST_SPIN_tag m_postSpin;
    int m_requestedSpinId = 0;
    int m_resultSpinId = 0;   // its result has arrived
    int m_handledSpinId = 0;  // and is being presented

    // The running parts; each empty when there is none.
    LivePtr<TimeLine> m_loading;
    LivePtr<TimeLine> m_enterRoom;
    LivePtr<TimeLine> m_gameBegin;
    LivePtr<RollingATL> m_rolling;
    LivePtr<RollResultATL> m_rollResult;
    LivePtr<TimeLine> m_nextSequence;
    LivePtr<TimeLine> m_postWin;
    LivePtr<FreeSpinEffectATL> m_freeSpinEffect;

    bool m_preloadBigWin = true;
    engine::RefPtr<BigWinShow> m_bigWin;
    engine::RefPtr<SuperBigWinShow> m_superBigWin;
    engine::RefPtr<MegaBigWinShow> m_megaBigWin;
    engine::RefPtr<MovieClipParticle> m_lights[2];
    PanelThemeIntroduction* m_introduction = nullptr;
    Point m_roomPosition;
    int m_enterSfx = -1;

  private:
    void onEnterRoomInternalStop(TimeLineEvent& event);
    void presentResult();

    int m_loadedLines = 0;
};
