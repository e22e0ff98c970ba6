#pragma once

#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/loops/SlotsProxy.h"
#include "modules/in_game/timeline/ScatterGameStackIconsATL.h"

// The scatter game: a loop inside the room's loop, on the same reels. Its special icons stay and pile up from spin to
// spin; in the end they are counted and paid together.
class ScatterGameATL : public SlotsProxy {
  public:
    struct INFO_tag {
        ROOM_tag room;  // where its icons, its lines and its win are shown
        bool quickSpin = false;
        Reel* reel = nullptr;
        int lines = 0;
        int themeId = 0;
        int resId = 0;
        int maxLines = 0;
        std::string maskStyle = "ngs_slots_border_mask1";
        float reelMaskOpacity = 0.5f;
        engine::RefPtr<BigWinShow> bigWin;
        engine::RefPtr<SuperBigWinShow> superBigWin;
        engine::RefPtr<MegaBigWinShow> megaBigWin;
    };

    static ScatterGameATL* createATL(const INFO_tag& info, const std::string& name) {
        return new ScatterGameATL(info, name);
    }
    ScatterGameATL(const INFO_tag& info, const std::string& name);

    int getFreeSpinCount() const;  // still to show

    void requestExitGame() override {}

  protected:
    void onBegin() override;
    bool onInternalUpdate(float dt) override { return m_step != FINISHED; }
    bool onPostUpdate(float dt) override;
    void onEnd() override;

    void initInGameUi() override {}
    void initSpinBar() override {}
    void initIcons() override {}
    void registerEvents() override;
    void unregisterEvents() override;
    void onPreSpin() override {}
    bool isPreparedToSpin() override { return true; }
    int sendSpinRequestToServer() override { return 0; }
    void collectThemeInfo() override;
    void collectPreSpinInfo() override;
    void collectPostSpinInfo() override;
    TimeLine* createOnGameBeginATL() override { return nullptr; }

  private:
    enum STEP { OPENING = 1, FIRST_SPIN = 2, WAITING_FOR_RESULT = 3, RESULT_ARRIVED = 4, PLAYING = 5, FINISHED = 8 };

    int getNumSpins() const;
    const HandlerScatterGame::ICON_LAYOUT_INFO_tag* getSpin(int index) const;
    void startSpin();
    void stopSpin();
    void finish();
    void moveIconsUp();
    void onSpinReturn(IEvent& event);
    void onClaimReturn(IEvent& event);
    void onClaimStart(TimeLineEvent& event);
    bool onClaimUpdate(float /*dt*/) { return m_isClaiming; }
    void onStackSkipOrEnd(TimeLineEvent& /*event*/) { m_stack = nullptr; }
    void removeRewards();

    INFO_tag m_info;
    int m_step = OPENING;
    int m_spinIndex = -1;
    bool m_isResultGiven = false;  // to the spin that runs
    bool m_isClaiming = false;
    std::vector<RollIcon*> m_floatingIcons;  // one a cell, row by row
    LivePtr<TimeLine> m_stack;
    LivePtr<TimeLine> m_summary;
};
